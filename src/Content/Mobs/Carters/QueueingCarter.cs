using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Carter who stands in a queue and shoots out of it, always the same way: level, or as his stage says. When the stage calls him he leaves it, angry.</summary>
public class QueueingCarter : Carter
{
    private const int BornWait = 2000, OwnParams = 2;
    private const float Level = 90;

    private readonly VarnoTimer _sinceBirth = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private bool _isAwake;
    /// <summary>Degrees from straight up.</summary>
    private float _angle = Level;

    protected override int AngryTicks => 1;
    protected override bool AimsFreely => _isAwake;

    public override void SetStageCustomParams(int type, int[] values)
    {
        if (type == OwnParams) _angle = values[0];
    }

    protected override void OnGone()
    {
        base.OnGone();
        _angle = Level;
    }

    protected override void OnSpawned()
    {
        _isAwake = false;
        _sinceBirth.TimerStart();
        LiftSticks(true);
        base.OnSpawned();
    }

    protected override void Choose()
    {
        if (_isAwake) base.Choose();
        else if (_sinceBirth.GetMillisecond() > BornWait) Attack();
    }

    protected override Vector3 WayToShoot()
    {
        if (_isAwake) return base.WayToShoot();
        (float sin, float cos) = SteadyMath.SinCos(_angle * (MathF.PI / 180));
        return new(Side * sin, cos, 0);
    }

    protected override void Wake()
    {
        if (_isAwake) return;
        _isAwake = true;
        Go(EventIdle, Angry);
    }
}
