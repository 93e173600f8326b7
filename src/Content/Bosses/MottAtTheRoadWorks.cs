using static Varno.Content.Bosses.Mott.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Mott at the road works: runs down the street from ledge to ledge, always on to the next barrier, and minds nobody. At its foot he remembers that there was to be a fight, and hits harder.</summary>
public sealed class MottAtTheRoadWorks : Mott
{
    private const int Harder = 1, Closes = 993;
    private const float Foot = 0.5f;

    private bool _isDown;

    protected override void OnSpawned()
    {
        _isDown = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Rests(Idle).Enter(() => AllowAutoAim = _isDown);
        On(Fall, "fall_loop").Enter(StopX).Until(() => Grounded).Then(Arrive);
    }

    /// <summary>He may have come down right there.</summary>
    protected override void StartFight()
    {
        _isDown = IsAtFoot;
        base.StartFight();
    }

    protected override Enum NextMove() => _isDown ? base.NextMove() : DashAttack;

    private bool IsAtFoot => NowPos.Y < Room.Min.Y + Foot;
    protected override bool RunsOff => !Grounded;

    protected override void Bump()
    {
        if (RunsOff) Go(Fall);
        else base.Bump();
    }

    private void Arrive()
    {
        Land();
        if (_isDown = IsAtFoot) VarnoBattleUtility.CallSummonEnemyEvent(Transform, Closes);
        // The next barrier tells where the road goes on.
        bool isAhead = FreeAutoAimSystem.GetClosestEventSpot(Transform) is not { } barrier || (barrier.Position.X - NowPos.X) * Side > 0;
        Go(isAhead ? Idle : Turn);
    }

    /// <summary>The street is softer than he is.</summary>
    protected override int Blow(int move) => _isDown ? move + Harder : move;

    protected override void PassStance(StateText state) => _isDown = state.Pass(_isDown);

    /// <summary>Nobody can stop road works.</summary>
    public override bool IsGuarded(Vector3 way) => !_isDown;
}
