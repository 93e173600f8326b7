using static Varno.Content.Bosses.Mott.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Runs, or walks and pounds, the way he looks and nowhere else, until a wall stops him. Then he must sit down, and turns round.</summary>
public class Mott : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, DashAttack, SwingAttack, Fall, Dead, Hurt = 6, Turn, Debut }

    protected const int Touch = 0, Dash = 1, Swing = 2;
    private const int LeftWall = 996, RightWall = 994, OneSide = 998, OtherSide = 997;
    private const float Dazed = 2, Crash = 1.5f, Reach = 1.9f, TurnTime = 1;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int MoveSpeed = 3000, DashSpeed = 5000;

    private static readonly Vector3 Heel = new(-0.8f, 0.1f, 0);
    /// <summary>Where his pestle is, from where it pounds the street: close to him while he runs, so that one can jump over both, and above him when it is lifted.</summary>
    private static readonly Vector3 Carried = new(-0.5f, 0, 0), Lifted = new(-1, 2.8f, 0);

    [Part("Mace")] private readonly CollideBullet _pestle = null!;

    private MainStatus _before;
    private bool _hasShaken, _wasOneSide;
    /// <summary>How fast he has met the wall: so fast he comes back from it.</summary>
    private int _pace;

    public Mott() => BodySlot = Touch;

    /// <summary>What he does shakes hot things down from above.</summary>
    private bool ShakesRoofs => AiState == AI_STATE.mob_003;

    /// <summary>His street has ended before a wall did.</summary>
    protected virtual bool RunsOff => false;

    protected override void OnSpawned()
    {
        (_before, _hasShaken, _wasOneSide) = (Idle, false, false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Rests(Idle).Hums("mott_breath_lp");
        Move(DashAttack, "run").With(_pestle).Hums("mott_run_lp").Each(Scrape).Enter(() => { Strike(Dash, Carried); Advance(DashSpeed); ShakeRoofs(); }).Until(() => AtWall || RunsOff).Then(Bump);
        Move(SwingAttack, "skill_02").With(_pestle).Hums("mott_run_lp").Enter(() => { Strike(Swing); Advance(MoveSpeed); }).Each(() => { if (AtWall) Bump(); }).Then(Pound);
        On(DashAttack, "run_start").Hums("mott_run_lp").Then(1);
        On(SwingAttack, "skill_02_start").Hums("mott_run_lp").Then(1);
        On(SwingAttack, 3, "lift").With(_pestle).Hums("mott_run_lp").Enter(() => { Strike(Swing, Lifted); Advance(MoveSpeed); }).Each(() => { if (AtWall) Bump(); }).Then(1);
        On(Fall, "idle_loop").Hums("mott_breath_lp").Then(Idle);
        On(MainStatus.Hurt, "hurt_loop").Enter(() => Motion.Velocity = new(-Side * _pace, 2 * _pace, 0)).Until(() => Grounded).Then(1);
        On(MainStatus.Hurt, 1, "sit").Enter(StopX).Until(() => Played > Dazed).Then(Turn);
        On(Turn, "idle_loop").Enter(() => Sound("mott_turn")).TurnsRound(TurnTime).Then(Idle);
        Dies(Dead).At(0.4f, Explode);
    }

    /// <summary>Now and then he stands and breathes, but once is enough.</summary>
    protected override Enum NextMove()
    {
        MainStatus next;
        do next = AnyFrom(DashAttack, Dead);
        while (next == Fall && _before == Fall);
        return _before = next;
    }

    /// <summary>Dust flies up at his heels.</summary>
    private void Scrape() => Effect("fxuse_mott_dust", At(Heel));

    /// <summary>While he lifts his pestle, whoever looks down from a ledge feels it.</summary>
    private void Strike(int move, Vector3 place = default)
    {
        _pestle.Transform.LocalPosition = place with { X = Side * place.X };
        Arm(_pestle, Blow(move));
    }

    /// <summary>The slot by which his pestle strikes in a move.</summary>
    protected virtual int Blow(int move) => move;

    /// <summary>He never looks for anybody.</summary>
    protected override void UpdateDirection(int force = 0)
    {
        if (force != 0) base.UpdateDirection(force);
    }

    private void Pound()
    {
        Effect("fxuse_mott_pound", NowPos + Reach * Ahead);
        Sound("mott_pound");
        Shake(0.6f);
        ShakeRoofs();
        Go(SwingAttack, 3);
    }

    protected virtual void Bump()
    {
        (_hasShaken, _pace) = (false, Is(SwingAttack) ? MoveSpeed : DashSpeed);
        Roofs(Side < 0 ? LeftWall : RightWall);
        if (_pace == DashSpeed) ShakeRoofs();
        Go(MainStatus.Hurt);
        Sound("mott_bump");
        Shake(Crash);
    }

    /// <summary>At one end of the street, then at the other, but only once until he has met the next wall.</summary>
    private void ShakeRoofs()
    {
        if (_hasShaken) return;
        (_hasShaken, _wasOneSide) = (true, !_wasOneSide);
        Roofs(_wasOneSide ? OneSide : OtherSide);
    }

    private void Roofs(int call)
    {
        if (ShakesRoofs) VarnoBattleUtility.CallSummonEnemyEvent(Transform, call);
    }
}
