using static Varno.Content.Bosses.Bulf.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// An armchair who offers everybody a seat: runs to where somebody stands, along a line that shows how far, or comes down on him.
/// He claws at whoever is near, and shoots spoons that were lost in him, and his springs. On moving day the stage hears of each run and leap, and of the time.
/// </summary>
public sealed class Bulf : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Run, Jump, Claw, Spoons, Springs, Dead }

    private const int Touch = 0, Claws = 1, Seat = 2, Spoon = 3, Spring = 4, Ram = 5;
    private const int LostSpoons = 3, AllSprings = 4;
    /// <summary>What he calls on moving day: by the clock at either side, when he has sat down, and twice at the end of each run.</summary>
    private const int LeftSide = 993, RightSide = 994, Sat = 995, RanLeft = 996, RanRight = 998;
    /// <summary>Ticks of a round on moving day, and when in it each side has its turn.</summary>
    private const int Round = 800, RightTurn = 40, LeftTurn = 440;
    /// <summary>Whoever is close is run over: he goes on so far.</summary>
    private const float Past = 6;
    private const float Close = 3.4f, Far = 8, Reach = 1.9f, Swipe = 80, Thud = 2, Steepest = -62, Flattest = -22;
    /// <summary>He never shoots from a corner, and his springs come down up to seven units ahead.</summary>
    private const float Corner = 1.5f, SpringRoom = 7;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int RunSpeed = 18_000, JumpSpeed = 19_000;
    private static readonly Vector3 Gap = new(1.3f, 1.45f, 0), Top = new(0.6f, 3.4f, 0), Height = new(0, 1.2f, 0);
    private static readonly Weights<MainStatus> Near = new((Claw, 450), (Run, 300), (Jump, 150), (Spoons, 100)),
        Between = new((Run, 250), (Jump, 250), (Spoons, 200), (Springs, 300)), Away = new((Run, 400), (Jump, 250), (Spoons, 350));

    [Part("Paws")] private readonly CollideBullet _paws = null!;
    [Part("Seat")] private readonly CollideBullet _seat = null!;

    private int _time;

    public Bulf() => BodySlot = Touch;

    protected override int Pause => EnemyData!.n_AI_TIMER;
    private bool IsMovingDay => AiState == AI_STATE.mob_003;

    protected override void OnSpawned()
    {
        _time = 0;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("bulf_ready");
        Rests(Idle);
        Reaches([Run, Spoons], up: OnLedge);
        Move(Run, "run", warns: () => ShowRush(ToQuarry < Close ? Past : 0, 1)).Strikes(Ram, _seat).Enter(() => { Advance(RunSpeed); Sound("bulf_run"); }).Until(() => HasRushed).Then(Arrive);
        Move(Jump, "jump", "landing").Enter(() => { LeapTo(Quarry.X, JumpSpeed); Sound("bulf_leap"); }).Until(() => Motion.Velocity.y <= 0).Then(3);
        On(Jump, 3, "fall_loop").Strikes(Seat, _seat).Until(() => Grounded).Then(SitDown);
        Move(Claw, "skill_01").At(0.14f, Scratch).At(0.72f, Scratch);
        Move(Spoons, "skill_02").Times(LostSpoons, 1, () => { Sound("bulf_spoon"); Fire(Spoon, At(Gap), Ahead); }, 0.2f).Until(() => Played > LostSpoons);
        Move(Springs, "skill_03").At(0.2f, () => { Sound("bulf_spring"); FireFan(Spring, At(Top), AllSprings, Steepest, Flattest); });
        Dies(Dead).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        float away = DistanceX(Target!);
        MainStatus next;
        do next = Vary(away < Close ? Near : away < Far ? Between : Away);
        while (next is Spoons or Springs && IsCornered(next));
        return next;
    }

    private bool IsCornered(MainStatus shot)
    {
        int toward = Target!.Transform.Position.X > NowPos.X ? 1 : -1;
        float ahead = toward > 0 ? Room.Max.X - NowPos.X : NowPos.X - Room.Min.X;
        return MathF.Min(NowPos.X - Room.Min.X, Room.Max.X - NowPos.X) < Corner || shot == Springs && ahead < SpringRoom;
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || Hp < 1 || Is(Debut)) return;
        int now = ++_time % Round;
        if (now is RightTurn or LeftTurn) Call(now == RightTurn ? RightSide : LeftSide);
    }

    private void Call(int number)
    {
        if (IsMovingDay) VarnoBattleUtility.CallSummonEnemyEvent(Transform, number);
    }

    private void Arrive()
    {
        int ran = Side < 0 ? RanLeft : RanRight;
        Call(ran);
        Call(ran + 1);
        Go(Run, 2);
    }

    private void SitDown()
    {
        Effect("fxuse_bulf_sit", NowPos);
        Sound("bulf_sit");
        Shake(Thud);
        Call(Sat);
        Go(Jump, 2);
    }

    /// <summary>Three claws, across everything before him.</summary>
    private void Scratch()
    {
        _paws.Transform.LocalPosition = Reach * Ahead;
        Arm(_paws, Claws);
        _paws.SetDuration((long)Swipe);
        Effect("fxuse_bulf_claw", At(Height with { X = Reach }));
        Sound("bulf_claw");
    }
}
