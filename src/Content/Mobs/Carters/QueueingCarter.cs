using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Carter who stands in a queue and shoots out of it, always level. When the stage calls him he leaves it, angry.</summary>
public class QueueingCarter : Carter
{
    private const int BornWait = 2000;

    private readonly VarnoTimer _sinceBirth = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private bool _isAwake;

    protected override int AngryTicks => 1;
    protected override bool AimsFreely => _isAwake;

    protected override void OnSpawned()
    {
        _isAwake = false;
        _sinceBirth.TimerStart();
        base.OnSpawned();
    }

    protected override void Choose()
    {
        if (_isAwake) base.Choose();
        else if (_sinceBirth.GetMillisecond() > BornWait) Attack();
    }

    protected override Vector3 WayToShoot() => _isAwake ? base.WayToShoot() : new(Side, 0, 0);

    protected override void Wake()
    {
        if (_isAwake) return;
        _isAwake = true;
        Go(EventIdle, Angry);
    }
}
