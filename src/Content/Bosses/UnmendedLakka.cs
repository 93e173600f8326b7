using static Varno.Content.Bosses.UnmendedLakka.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Lakka before she was mended: strikes from nowhere, from beside and from above in turn, throws three sticks, lets sparks stand in a row across the room,
/// and comes down hard. After each strike she runs off, and in the end she leaves before it is over.
/// </summary>
public class UnmendedLakka : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dash, Skill0, Skill1, Skill2, Skill3, Die }

    private const int Touch = 0, Stick = 1, Thrown = 2, Wave = 3, Spark = 4, Crack = 5;
    private const int Sticks = 3, DashSpeed = 12_000, Plunge = 20_000, JumpForce = 18_000;
    private const float Aside = 8, HideTime = 1, ShowTime = 0.5f, Beside = 2.6f, High = 7, Brakes = 3, Hangtime = 0.5f, ChargeTime = 1.2f, AtkTime = 1.4f, ShotDistance = 2.5f, Top = 11, Leaves = 0.9f, Gives = 1.5f;
    private static readonly Vector3 Hand = new(1.8f, 1.1f, 0), Knee = new(0, 0.6f, 0);
    private static readonly Weights<MainStatus> Moves = new((Skill0, 35), (Skill1, 35), (Skill2, 15), (Skill3, 15));

    [Part("Sticks")] private readonly CollideBullet _sticks = null!;

    private float _home;
    private bool isDownSlash;

    public UnmendedLakka() => BodySlot = Touch;

    protected override void OnSpawned()
    {
        isDownSlash = false;
        _home = NowPos.X;
        base.OnSpawned();
        if (AiState == AI_STATE.mob_002) Go(Debut, 2);
        else Controller.SetLogicPosition(new VInt3(NowPos with { X = Inside(_home - Side * Aside) }));
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // She waits beside the picture until she is called, runs in, and stops at her place. One of her forms stands there already.
        EntersWaiting(Debut, moves: "run_loop").Trails("smoke").Enter(() => { Advance(DashSpeed); Sound("lakka_run"); }).Until(() => (NowPos.X - _home) * Side >= 0 || AtWall).Then(4);
        On(Debut, 4, "run_end").Enter(() => { StopX(); Effect("fxuse_lakka_mark", NowPos); }).Then(2);
        On(Debut, 3, "debut").At(0.38f, () => Sound("lakka_cross")).Then(StartFight);
        Readies("lakka_ready");
        Rests(Idle);
        Reaches([Skill2, Skill3], up: OnLedge);

        On(Dash, "run_loop").Trails("smoke").Enter(RunOff).Until(() => WallWithin(Brakes, Side)).Then(1);
        On(Dash, 1, "run_end").Each(() => Advance((int)(DashSpeed / 2 * MathF.Max(0, 1 - Played)))).Then(Idle);

        Hides(Skill0, () => Go(Skill0, (isDownSlash = !isDownSlash) ? 3 : 5));
        On(Skill0, 3, "gone").Enter(() => Place(Side)).For(ShowTime).Then(4);
        On(Skill0, 4, "skill_01_loop").Strikes(Stick, _sticks).Enter(() => { Show(); Effect("fxuse_lakka_cut", NowPos + Knee); }).Then(() => { Motion.IgnoreGravity = false; Go(Skill0, NowPos.Y < Room.Min.Y + OnLedge ? 2 : 7); });
        On(Skill0, 7, "fall_loop").Until(() => Grounded).Then(() => { Go(Skill0, 2); Land(); });
        On(Skill0, 5, "gone").Enter(PlaceAbove).For(ShowTime).Then(6);
        On(Skill0, 6, "fall_loop").Strikes(Stick, _sticks).Trails("smoke").Enter(() => { Show(); Motion.Velocity = new(0, -Plunge, 0); }).Until(() => Grounded).Then(() => { Motion.IgnoreGravity = false; Go(Skill0, 2); Land(); });
        On(Skill0, 2, "skill_01_end").Then(Dash);

        Move(Skill1, "jab").Times(Sticks, 1, Throw).Until(() => Played > Sticks - 0.4f);

        Hides(Skill2, () => Go(Skill2, 3));
        On(Skill2, 3, "gone").Enter(() => Mark(new(Room.Center.X, Room.Min.Y, 0))).For(ShowTime).Then(4);
        On(Skill2, 4, "skill_04_loop").Enter(() => { Show(); Effect("fxuse_lakka_charge", NowPos + Knee); Sound("lakka_charge"); foreach (Vector3 foot in Feet()) Warn(foot with { Y = foot.Y + Top }, foot, ChargeTime); }).For(ChargeTime).Then(5);
        On(Skill2, 5, "skill_02_loop").Enter(Light).For(AtkTime).Then(2);
        On(Skill2, 2, "skill_02_end").Then(Dash);

        Hangs(Skill3, "skill_02_start", () => { Motion.Velocity = new(0, JumpForce, 0); Sound("osk_leap"); }).Enter(() => Sound("lakka_cross")).For(Hangtime);
        On(Skill3, 2, "landing").Enter(StopX).At(0.3f, () => { Sound("lakka_throw"); Fire(Crack, NowPos + Knee + Ahead, Ahead); }).Then(Idle);

        Dies(Die);
        On(Die, "hurt_loop").Enter(() => { StopX(); Motion.IgnoreGravity = false; }).For(Gives).Then(1);
        On(Die, 1, "run_loop").Trails("smoke").Enter(RunOff).For(Leaves).Then(3);
        On(Die, 3, "gone").Enter(() => { Stop(); Puff(); }).For(0).Then(Depart);
    }

    protected override Enum NextMove() => Vary(Moves);

    private bool IsHigh => Quarry.Y > NowPos.Y + OnLedge;

    /// <summary>She goes up in smoke, and is nowhere for a second.</summary>
    private void Hides(MainStatus status, Action then)
    {
        On(status, "skill_04_start").Enter(() => { UpdateDirection(); Stop(); }).Then(1);
        On(status, 1, "gone").Enter(() => { Puff(); IsAway = true; }).For(HideTime).Then(then);
    }

    private void Puff()
    {
        Effect("fxuse_lakka_gone", NowPos);
        Sound("lakka_gone");
    }

    private void Show()
    {
        IsAway = false;
        Sound("lakka_back");
    }

    /// <summary>Where she will stand smokes already.</summary>
    private void Mark(Vector3 place)
    {
        Stop();
        Controller.SetLogicPosition(new VInt3(place));
        Effect("fxuse_lakka_mark", place);
    }

    /// <summary>Behind him as she looked, also beside a ledge; where a wall is too near, on his other side.</summary>
    private void Place(int side)
    {
        float prey = Quarry.X, x = prey - side * Beside;
        if (Inside(x) != x) x = Inside(prey + side * Beside);
        Motion.IgnoreGravity = true;
        Mark(new(x, GroundBelow(Quarry + 0.1f * Vector3.UnitY, ledges: true).Y, 0));
        UpdateDirection(x < prey ? 1 : -1);
    }

    private void PlaceAbove()
    {
        Motion.IgnoreGravity = true;
        Vector3 place = new(Inside(Quarry.X), Room.Min.Y + High, 0);
        Mark(place);
        Warn(place, GroundBelow(place), ShowTime);
    }

    private void RunOff()
    {
        UpdateDirection(NowPos.X > Room.Center.X ? 1 : -1);
        Advance(DashSpeed);
        Sound("lakka_run");
    }

    private void Throw()
    {
        Sound("lakka_throw");
        Vector3 hand = NowPos + Hand with { X = Side * Hand.X };
        Fire(Thrown, hand, IsHigh ? Toward(hand) : Ahead);
    }

    /// <summary>From wall to wall, with room for a careful hero between two.</summary>
    private IEnumerable<Vector3> Feet()
    {
        for (float x = Room.Min.X + ShotDistance / 2; x < Room.Max.X; x += ShotDistance) yield return new(x, Room.Min.Y, 0);
    }

    private void Light()
    {
        Sound("lakka_sparks");
        foreach (int side in (int[])[-1, 1]) Fire(Wave, NowPos + Knee, new(side, 0, 0));
        foreach (Vector3 foot in Feet()) Fire(Spark, foot + Knee / 2, Vector3.UnitY);
    }
}
