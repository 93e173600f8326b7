using static Varno.Content.Bosses.RullAlone.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Rull when Besk sends him: rolls, or goes round the room, until Snid has done his part, and waits in between.</summary>
public sealed class Rull : RullAlone, ICutlery
{
    private static readonly MainStatus[] Missions = [Run, Climbing];

    private Besk? _box;
    private MainStatus? _order;
    private bool _obeys, _climbs, _mayStop;

    public bool IsHere => InGame;
    public bool Rests => Is(Idle) && _order is null;
    public int Health => Hp;
    public int MostHealth => MaxHp;
    protected override int Pause => !_obeys ? base.Pause : _order is null ? int.MaxValue : 0;

    protected override void OnSpawned()
    {
        (_box, _obeys, _order) = (null, false, null);
        base.OnSpawned();
    }

    public void Serve(Besk box)
    {
        (_box, _obeys) = (box, true);
        Unlock();
    }

    /// <summary>He begins as soon as he can.</summary>
    public void Do(int mission)
    {
        if (Hp > 0 && _obeys) (_order, _mayStop) = (Missions[mission], false);
    }

    public void Finish() => _mayStop = true;

    public void GoOnAlone() => (_obeys, _order) = (false, null);

    protected override Enum NextMove() => _order ?? base.NextMove();

    protected override void Begin(int status)
    {
        // A hit that makes him jump is no order.
        if (status != (int)Jump) (_climbs, _order) = (status == (int)Climbing, null);
        base.Begin(status);
    }

    protected override bool MayStop => !_obeys || _mayStop;
    protected override int Rounds => _obeys ? 1 : base.Rounds;
    /// <summary>One errand is enough.</summary>
    protected override MainStatus AfterRolling => _obeys ? Idle : Climbing;
    protected override MainStatus AfterClimbing => _obeys && _climbs ? Idle : Run;

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        _box?.Count();
        return left;
    }
}
