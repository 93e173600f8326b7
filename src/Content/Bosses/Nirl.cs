using Varno.Content.Mobs;
using static Varno.Content.Bosses.Nirl.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A loom who hangs in her own web. She climbs down a thread and across every knot that she meets, or throws four bobbins;
/// on the floor she opens one eye, and only then can she be hurt.
/// </summary>
public class Nirl : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Appear, Moving, Skill1, Skill2, Skill0, Die }

    protected const int Touch = 0, Crawlers = 1, Fuses = 2;
    private const int Threads = 5, Rows = 6, Bobbins = 4, Rest = 500, Hop = 5000;
    private const float Apart = 2.4f, Below = 0.9f, Top = 4.2f, Lowest = 1.95f, Tall = 1.7f, Sky = 7.8f, Away = 14, Soon = 9, Seen = 1.8f, ThrowHeight = 3, Faster = 1.5f, Stretch = 3;
    /// <summary>Thousandths a second.</summary>
    private const int UpDownSpeed = 8000, LeftRightSpeed = 10_000;
    /// <summary>Seconds that her eye stays open.</summary>
    private const float EyeTime = 7;

    /// <summary>Where a web has knots, row by row from above. Two neighbours are tied to each other.</summary>
    private static readonly string[][] Webs =
    [
        ["##.##", ".##..", "..##.", "####.", ".##..", "...##"], [".##..", "...##", "####.", ".####", "..##.", ".##.."], ["..##.", "####.", "...##", "##.##", ".####", "####."],
        [".####", "##...", "..##.", "##.##", ".####", "####."], ["####.", ".####", "####.", ".####", "####.", ".####"], ["##.##", "##.##", ".####", "####.", "##.##", "##.##"],
    ];
    /// <summary>Some of them come more often.</summary>
    private static readonly int[] Patterns = [0, 1, 2, 2, 3, 3, 4, 5];
    /// <summary>How the four bobbins fly, and where each walks then: two of them come back below her.</summary>
    private static readonly (int Side, int Walks, VInt3 Speed)[] Throws = [(-1, -1, new(-800, 6000, 0)), (-1, 1, new(-400, 8000, 0)), (1, -1, new(800, 6000, 0)), (1, 1, new(600, 7000, 0))];

    [Part("Eye")] private readonly Transform _eye = null!;

    private readonly Deck<MainStatus> _moves;
    private readonly List<Vector3> _path = [];
    private int _thread, _knot;
    private float _middle, _heard;

    public Nirl() : this(Moving, Moving, Skill1, Skill2) { }

    protected Nirl(params MainStatus[] moves) => (BodySlot, _moves) = (Touch, new(moves));

    private bool IsHurried => Hp < MaxHp / 2;
    private int Hurry(int speed) => IsHurried ? (int)(speed * Faster) : speed;

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        IsInvincible = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // She comes down far enough to be seen whole, and goes up again to her web.
        On(Debut, "run_loop").Enter(() => { _middle = Room.Center.X; ComeDown(Threads / 2, Node(Threads / 2, 0) with { Y = Room.Min.Y + Seen }, Soon); }).Until(Arrived).Then(2);
        On(Debut, 3, "debut").Enter(Shut).Then(4);
        On(Debut, 4, "run_loop").Enter(() => MoveTo(Node(_thread, -1), UpDownSpeed)).Each(Heave).Until(Arrived).Then(StartFight);
        Readies("nirl_ready");
        On(Idle, "idle_loop").Enter(() => { Shut(); Stop(); }).Each(ChooseOn);

        On(Moving, "skill_01_start").Enter(Weave).Then(1);
        On(Moving, 1, "run_loop").Enter(() => Climb(0)).Until(Arrived).Then(() => { if (++_knot < _path.Count) Climb(_knot); else Go(Skill0); });

        ThrowsBobbins(Skill1, Crawlers);
        ThrowsBobbins(Skill2, Fuses);

        On(Skill0, "skill_03_start").Then(1);
        On(Skill0, 1, "fall_loop").Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded).Then(() => { Go(Skill0, 2); Land(); TakeDown(); });
        On(Skill0, 2, "eye_start").Enter(() => { StopX(); UpdateDirection(); }).Then(3);
        On(Skill0, 3, "eye_loop").Enter(Open).For(EyeTime).Then(4);
        On(Skill0, 4, "eye_end").Enter(() => { Shut(); Motion.Velocity.y = Hop; }).Then(Appear);

        On(Appear, "run_loop").Enter(() => { Shut(); Motion.IgnoreGravity = true; HangOn(); MoveTo(NowPos with { Y = Room.Min.Y + Away }, Hurry(UpDownSpeed)); }).Each(Heave).Until(Arrived).Then(1);
        On(Appear, 1, "run_loop").Enter(() => { int thread = Dice.Range(0, Threads); ComeDown(thread, Node(thread, -1), Away); }).Until(Arrived).Then(Idle);
        Dies(Die).Enter(() => { Shut(); TakeDown(); Motion.IgnoreGravity = false; }).At(0.4f, Explode);
    }

    private void ThrowsBobbins(MainStatus status, int slot)
    {
        On(status, "skill_02_start").Then(1);
        On(status, 1, "skill_02_loop").At(0.5f, () => Throw(slot)).Then(2);
        On(status, 2, "skill_02_end").Then(Appear);
    }

    protected override Enum NextMove() => _moves.Draw();

    private void ChooseOn()
    {
        if (AiTimer.GetMillisecond() <= Rest || !CheckHost()) return;
        Target = NearestOfAll;
        if (Target is not null) DecideNext();
    }

    /// <summary>Her next way begins at the thread on which she hangs.</summary>
    protected override void PassStance(StateText state) => _thread = Math.Clamp(state.Pass(_thread), 0, Threads - 1);

    /// <summary>Where her feet are when she holds on to a thread at that row; row -1 is above the web. Whoever stands on the floor sees all of it: on wide windows its rows are closer.</summary>
    private Vector3 Node(int thread, int row)
    {
        float top = Math.Min(Top, Arena.Sight - Tall);
        return new(_middle + (thread - Threads / 2) * Apart, Room.Min.Y + float.Lerp(top, Lowest, row / (Rows - 1f)) - Below, 0);
    }

    private static bool Knot(string[] web, int row, int thread) => web[row][thread] == '#';

    /// <summary>Ties a web with a thread right above whoever she is after, and finds the way that she will take through it.</summary>
    private void Weave()
    {
        float half = Threads / 2 * Apart + 1, prey = Inside(TargetPos.vec3.X);
        _middle = prey;
        while (_middle > Room.Max.X - half) _middle -= Apart;
        while (_middle < Room.Min.X + half) _middle += Apart;
        string[] web = Webs[Patterns[Dice.Range(0, Patterns.Length)]];
        Sound("nirl_weave");
        TakeDown();
        for (int thread = 0; thread < Threads; thread++) Hang(Node(thread, 0).X);
        for (int row = 0; row < Rows; row++)
            for (int thread = 0; thread < Threads - 1; thread++)
                if (Knot(web, row, thread) && Knot(web, row, thread + 1)) Tie("fxduring_nirl_knot", Node(thread++, row) + new Vector3(0, Below, 0));
        // Each way through it ends below another thread. She takes the one that ends above her prey.
        int below = Math.Clamp((int)MathF.Round((prey - _middle) / Apart) + Threads / 2, 0, Threads - 1), first = 0;
        do Follow(web, first++); while (_thread != below && first < Threads);
    }

    private void Follow(string[] web, int thread)
    {
        _thread = thread;
        _path.Clear();
        _path.Add(Node(_thread, -1));
        for (int row = 0; row < Rows; row++)
        {
            if (!Knot(web, row, _thread)) continue;
            _path.Add(Node(_thread, row));
            int tied = web[row].AsSpan(0, _thread + 1).Count('#');
            _thread += tied % 2 == 1 ? 1 : -1;
            _path.Add(Node(_thread, row));
        }
        if (_path[^1].Y > Node(0, Rows - 1).Y) _path.Add(Node(_thread, Rows - 1));
    }

    private void Climb(int knot)
    {
        _knot = knot;
        bool isSideways = MathF.Abs(_path[knot].X - NowPos.X) > 0.1f;
        MoveTo(_path[knot], Hurry(isSideways ? LeftRightSpeed : UpDownSpeed));
        Sound(isSideways ? "nirl_across" : "nirl_climb");
    }

    /// <summary>On her way up one hears each pull, until she is out of sight.</summary>
    private void Heave()
    {
        if (NowPos.Y > _heard && NowPos.Y < _heard + Stretch || NowPos.Y > Room.Min.Y + Sky) return;
        _heard = NowPos.Y;
        Sound("nirl_climb");
    }

    /// <summary>Along a thread, from so high above the floor.</summary>
    private void ComeDown(int thread, Vector3 to, float from)
    {
        _thread = thread;
        Motion.IgnoreGravity = true;
        Controller.SetLogicPosition(new VInt3(to with { Y = Room.Min.Y + from }));
        MoveTo(to, Hurry(UpDownSpeed));
        HangOn();
        Sound("nirl_climb");
    }

    /// <summary>Without a web she has the one thread that holds her, and takes it along.</summary>
    private void HangOn()
    {
        TakeDown();
        Effect("fxduring_nirl_hold", Transform);
    }

    /// <summary>A thread of her web, from the sky.</summary>
    private void Hang(float x) => Tie("fxduring_nirl_thread", new Vector3(x, Room.Min.Y + Top + Sky, 0));

    /// <summary>Her web goes with her.</summary>
    private void Tie(string looks, Vector3 at) => FxManager.Instance.Play(looks, at, Quaternion.Identity, new StageFXParam { By = this });

    private static void TakeDown() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.CLOSE_FX);

    private void Throw(int slot)
    {
        for (int i = 0; i < Bobbins; i++)
        {
            (int side, int walks, VInt3 speed) = Throws[i];
            if (Summon(slot, NowPos + new Vector3(0, ThrowHeight / 2, 0), side) is not BobbinAnt bobbin) continue;
            Sound("nirl_throw");
            bobbin.SetParent(this);
            bobbin.SetParameter(side, walks, speed);
        }
    }

    private void Open()
    {
        (IsInvincible, AllowAutoAim) = (false, true);
        Effect("fxuse_nirl_eye", _eye);
        Sound("nirl_eye");
    }

    private void Shut() => (IsInvincible, AllowAutoAim) = (true, false);
}
