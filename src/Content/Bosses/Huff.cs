using static Varno.Content.Bosses.Huff.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Airs the town. On the ground she blows everybody across the room, or sends whirls along the floor; in the air she drops ash, or leaves and comes by three times, low, along marked lines.</summary>
public class Huff : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dead = 3, AirIdle, SkillWind, SkillTornadoBuster, SkillDash, SkillEgg }

    protected const int Touch = 0, Rush = 1, Whirl = 2, Egg = 3;
    /// <summary>So far to the side, and so high, her dives begin.</summary>
    protected const float Steep = 9;
    private const int Wind = 5000, Flights = 3;
    private const float Aloft = 4.2f, Hover = 2, High = 10, Away = 15, Before = 3, LineTime = 0.8f, WindTime = 5, Farther = 0.6f, Turns = 0.2f;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int Sinks = 4800, RunSpeed = 5000, DashSpeed = 16_000;
    private static readonly Vector3 Nose = new(1.5f, 1.6f, 0), Below = new(1.5f, 0.6f, 0), Waist = new(0, 1, 0);
    private static readonly MainStatus[] OnGround = [AirIdle, SkillWind, SkillTornadoBuster], InAir = [Idle, SkillDash, SkillEgg];

    private MainStatus _last;
    private int _jobs, _flights;
    private float _home;
    private Vector3[] _way = [];

    public Huff() => BodySlot = Touch;

    protected override int Pause => Is(Idle) ? EnemyData!.n_AI_TIMER : 0;
    protected Vector3 Spout => NowPos + Nose with { X = Side * Nose.X };

    protected override void OnSpawned()
    {
        (_last, _jobs) = (Idle, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersBy(Debut, "fly_loop", Aloft).Enter(Sink).At(0.5f, () => Sound("huff_flap")).Until(() => Grounded).Then(1);
        On(Debut, 1, "landing").Enter(Settle).Then(2);
        On(Idle).Enter(() => IsFlying = false).For(0).Then(() => Go(Idle, Grounded ? 2 : 3));
        On(Idle, 3, "fly_loop").Enter(Sink).Until(() => Grounded).Then(1);
        On(Idle, 1, "landing").Enter(Settle).Then(2);
        Readies("huff_ready");
        Rests(Idle, 2, "idle_loop");

        On(AirIdle, "jump_start").Enter(() => { StopX(); UpdateDirection(); }).Then(1);
        On(AirIdle, 1, "fly_loop").Enter(() => { Fly(1); Sound("huff_flap"); }).Until(() => NowPos.Y > Room.Min.Y + Hover).Then(3);
        On(AirIdle, 2, "fly_loop").Enter(() => { Fly(-1); UpdateDirection(); }).Until(() => NowPos.Y < Room.Min.Y + Hover).Then(3);
        Rests(AirIdle, 3, "fly_loop");

        Blows();
        Whirls();
        Sheds();
        On(SkillDash, "sweep_start").Enter(() => UpdateDirection()).Then(1);
        On(SkillDash, 1, "fly_loop").Enter(() => { Fly(3); (_flights, _home) = (0, NowPos.X); }).Until(() => NowPos.Y > Room.Min.Y + High).Then(7);
        On(SkillDash, 2).Enter(Announce).For(LineTime).Then(3);
        On(SkillDash, 3, "sweep_loop").Trails("wind").Enter(Come).Until(Arrived).Then(() => Go(SkillDash, _way.Length > 2 ? 6 : 5));
        On(SkillDash, 6, "fly_loop").Enter(() => Sound("huff_flap")).For(Turns).Then(4);
        On(SkillDash, 4, "sweep_loop").Trails("wind").Enter(() => MoveTo(_way[2], DashSpeed)).Until(Arrived).Then(5);
        On(SkillDash, 5).Then(ComeAgain);
        AimsAnew(SkillDash, 7, 2);
        Dies(Dead).Enter(StayThere).At(0.4f, Explode);
    }

    /// <summary>She changes between ground and air only when she has done something there, and never does the same twice in a row.</summary>
    protected override Enum NextMove()
    {
        MainStatus[] may = [.. (Is(Idle) ? OnGround : InAir).Where(move => move != _last && (_jobs > 0 || !IsWay(move)))];
        _last = may[VarnoBattleUtility.Random(0, may.Length)];
        _jobs = IsWay(_last) ? 0 : _jobs + 1;
        return _last;

        static bool IsWay(MainStatus move) => move is Idle or AirIdle;
    }

    private void Fly(int way)
    {
        IsFlying = true;
        Motion.Velocity = new(0, way * RunSpeed, 0);
    }

    /// <summary>She comes down slowly, on her wings.</summary>
    private void Sink()
    {
        Motion.IgnoreGravity = true;
        Motion.Velocity = new(0, -Sinks, 0);
        Sound("huff_flap");
    }

    private void Settle()
    {
        Stop();
        Motion.IgnoreGravity = false;
        Effect("fxuse_huff_settle", NowPos);
    }

    // What she does in either place.

    protected virtual Phase Blows()
    {
        Phase blows = Move(SkillWind, "skill_03").Enter(() => { RaiseWind(Side * Wind); Sound("huff_wind"); }).Until(() => Seconds > WindTime);
        blows.Then(() => { RaiseWind(0); Go(SkillWind, 2); });
        return blows;
    }

    protected override bool HasCompany => AiState == AI_STATE.mob_003;

    protected virtual void Whirls() => Move(SkillTornadoBuster, "skill_02", warns: () => CallCompany()).Empties(Whirl, () =>
    {
        Sound("huff_whirl");
        Fire(Whirl, At(Below), Ahead);
    });

    protected virtual void Sheds() => Hovers().Empties(Egg, () => Shed(new(Side * Farther * (1 + EnemyWeapons[Egg].BulletData!.n_MAGAZINE - EnemyWeapons[Egg].MagazineRemain), -1, 0)));

    /// <summary>What she does in the air without leaving her place.</summary>
    protected Phase Hovers()
    {
        On(SkillEgg, "shed_start").Enter(() => UpdateDirection()).Then(1);
        On(SkillEgg, 2, "shed_end").Then(AirIdle, 2);
        Phase act = On(SkillEgg, 1, "shed_loop");
        act.Then(2);
        return act;
    }

    protected void Shed(Vector3 way)
    {
        Sound("huff_ash");
        Fire(Egg, Spout, way);
    }

    // Three low flights.

    /// <summary>From one side to the other along the floor, or down from above first.</summary>
    private void Announce()
    {
        IsAway = true;
        Stop();
        int side = 2 * Dice.Range(0, 2) - 1;
        Vector3 prey = Quarry, away = new(side * Away, 0, 0);
        _way = Dice.Range(0, 2) == 0 ? [prey - away, prey + away] : Dive(prey, side);
        for (int i = 1; i < _way.Length; i++) Warn(_way[i - 1] + Waist, _way[i] + Waist, LineTime);
        UpdateDirection(side);
    }

    /// <summary>Down from above, and on along the floor.</summary>
    protected virtual Vector3[] Dive(Vector3 prey, int side)
    {
        Vector3 low = prey - new Vector3(side * Before, 0, 0);
        return [low + new Vector3(-side * Steep, Steep, 0), low, prey + new Vector3(side * Away, 0, 0)];
    }

    private void Come()
    {
        Controller.SetLogicPosition(new VInt3(_way[0]));
        IsAway = false;
        Body(Rush);
        MoveTo(_way[1], DashSpeed);
        Sound("huff_dash");
    }

    private void ComeAgain()
    {
        if (++_flights < Flights)
        {
            Go(SkillDash, 7);
            return;
        }
        Controller.SetLogicPosition(new VInt3(new Vector3(Inside(_home), Room.Min.Y + High, 0)));
        Body(Touch);
        Go(AirIdle, 2);
    }
}
