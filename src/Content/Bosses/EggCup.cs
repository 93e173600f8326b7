using static Varno.Content.Bosses.EggCup.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of the five whom Dozz looks after: comes, does what its tool is for, and goes home until it is its turn again. When only two are left, they stay.</summary>
public abstract class EggCup : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Atk, Back = 5 }

    protected const int Tool = 1;
    private const float Waits = 1, Edge = 1;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Tool")] protected readonly CollideBullet Hits = null!;

    /// <summary>What one sees of their moods.</summary>
    protected enum Mood { Calm, Glad, Aims, Hurries, Fierce }

    private readonly Transform[] _faces = new Transform[5];
    private Dozz? _box;
    private bool _stays;
    private Arena _room;

    /// <summary>Thousandths a second.</summary>
    protected int RunSpeed = 4800;
    /// <summary>Which place in the box is its own.</summary>
    public int Kind { get; private set; }

    protected float Seconds => AiTimer.GetMillisecond() / 1000f;
    protected float Center => (_room.Min.X + _room.Max.X) / 2;
    protected float DistanceTo => Target is { } prey && Exists(prey) ? Vector3.Distance(prey.Transform.Position, NowPos) : 8;
    protected bool IsAtEnd => AtWall || (Side > 0 ? NowPos.X > _room.Max.X - Edge : NowPos.X < _room.Min.X + Edge);

    protected EggCup() => AimPoint = new(0, 0.6f, 0);

    public void SetParam(Dozz box, int kind, int health) => (_box, Kind, Hp) = (box, kind, health);

    /// <summary>All five come with their box, and one of them stays.</summary>
    public void ShowUp(bool stays)
    {
        _stays = stays;
        Go(Debut);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (Mood mood in Enum.GetValues<Mood>()) _faces[(int)mood] = Transform.FindDeep(mood.ToString())!;
    }

    protected void Looks(Mood now)
    {
        for (int i = 0; i < _faces.Length; i++) _faces[i].SceneObject.IsOn = i == (int)now;
    }

    /// <summary>How it comes out of the box for the first time.</summary>
    protected abstract Mood Comes { get; }

    protected override void OnSpawned()
    {
        (bDeadShock, _box) = (false, null);
        _room = BossController.RoomAround(this);
        Arm(_body, 0);
        Rustle("cup_comes");
        Go(Idle);
    }

    /// <summary>Straw flies when it comes out of the box, and when it goes back.</summary>
    private void Rustle(string cue)
    {
        FxManager.Instance.Play("fxuse_cup_leaves", AimPosition, Quaternion.Identity);
        PlaySE("BossSE", cue);
    }

    protected override void Statuses()
    {
        // Some have only their arms.
        if (ModelTransform!.FindDeep("Tool") is { } tool) Wields(tool, Atk);
        On(Idle, "idle_loop").Enter(() => { StopX(); Looks(Mood.Calm); }).Each(Choose);
        Greets().Then(() => Go(_stays ? Idle : Back));
        On(Back, "jump_start").Enter(() => { StopX(); Looks(Mood.Glad); Rustle("cup_leaves"); }).Then(Leave);
        Attack();
    }

    protected virtual Phase Greets() => On(Debut, "debut").Enter(() => Looks(Comes)).For(Waits);

    /// <summary>Lists what it does from Atk on. It ends with <see cref="Finish"/>.</summary>
    protected abstract void Attack();

    protected void Finish() => Go(_box is { SendsHome: true } ? Back : Idle);

    private void Choose()
    {
        if (Seconds < Waits || NearestOfAll is not { } hero) return;
        Target = hero;
        Decide(Atk);
    }

    protected override void Begin(int status)
    {
        UpdateDirection();
        base.Begin(status);
    }

    private void Leave()
    {
        _box = null;
        BackToPool();
    }

    protected void Run()
    {
        Advance(RunSpeed);
        FxManager.Instance.Play("fxuse_cup_runs", NowPos, Quaternion.Identity);
    }

    protected void Shoot(Vector3 way)
    {
        PlaySE("BossSE", "cup_shot");
        Fire(Tool, NowPos + new Vector3(Side * 0.6f, 0.95f, 0), way);
    }

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        if (hit.Weight > 0) _box?.Count(Kind, Math.Max(left, 0));
        return left;
    }
}

/// <summary>Hammer: four times across the room. At each end it puts it down for a moment.</summary>
public sealed class HammerCup : EggCup
{
    private const int Passes = 4;
    private const float Reach = 0.9f, Jolt = 0.5f, Down = 0.6f;

    private int _passes, _blows;

    protected override Mood Comes => Mood.Calm;

    public HammerCup() => RunSpeed = 3200;

    protected override void Attack()
    {
        On(Atk, "skill_01_start").Enter(() => { _passes = 0; Raise(); }).Then(1);
        On(Atk, 1, "run_loop").Strikes(Tool, Hits).Enter(() => { Run(); _blows = 0; }).Each(Pound).Until(() => IsAtEnd).Then(2);
        On(Atk, 2, "skill_01_end").Enter(() => { StopX(); Looks(Mood.Glad); }).Then(() => { if (++_passes < Passes) Go(Atk, 3); else Finish(); });
        On(Atk, 3, "skill_01_start").Enter(() => { UpdateDirection(-Side); Raise(); }).Then(1);
    }

    private void Raise()
    {
        Looks(Mood.Fierce);
        PlaySE("BossSE", "cup_raises");
    }

    /// <summary>At each step the hammer comes down, and what it meets flies up.</summary>
    private void Pound()
    {
        if (Played < _blows + Down) return;
        _blows++;
        PlaySE("BossSE", "cup_hammer");
        FxManager.Instance.Play("fxuse_cup_pound", NowPos + Reach * Ahead, Quaternion.Identity);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Jolt);
    }
}

/// <summary>Cannon: to the middle of the room, and eight shots from there. It looks to both sides first.</summary>
public sealed class CannonCup : EggCup
{
    private const int Shots = 8;
    private const float Every = 0.5f;

    private int _shots;
    /// <summary>It has been there already since it came out.</summary>
    private bool _hasRun;

    protected override Mood Comes => Mood.Fierce;

    protected override void OnSpawned()
    {
        _hasRun = false;
        base.OnSpawned();
    }

    protected override Phase Greets() => base.Greets().At(0.3f, () => UpdateDirection(1)).At(0.8f, () => UpdateDirection(-1));

    protected override void Attack()
    {
        On(Atk).Then(() => Go(Atk, _hasRun ? 1 : 4));
        On(Atk, 4, "run_loop").Enter(() => { UpdateDirection(Center > NowPos.X ? 1 : -1); Run(); Looks(Mood.Hurries); }).Until(() => AtWall || (NowPos.X - Center) * Side > 0).Then(() => { _hasRun = true; Go(Atk, 1); });
        On(Atk, 1, "skill_01_start").Enter(() => { StopX(); _shots = 0; Looks(Mood.Aims); }).Then(2);
        On(Atk, 2, "shot").Enter(() => { UpdateDirection(); Looks(Mood.Glad); Shoot(Ahead); }).For(Every).Then(() => Go(Atk, ++_shots < Shots ? 2 : 3));
        On(Atk, 3, "skill_01_end").Then(Finish);
    }
}

/// <summary>Cracker: runs up, jumps, and goes off. It is used to it.</summary>
public sealed class CrackerCup : EggCup
{
    private const float Near = 2, Jumps = 3.5f, Blast = 0.4f;
    /// <summary>Thousandths a second.</summary>
    private const int JumpSpeed = 14_000;

    protected override Mood Comes => Mood.Glad;

    protected override void Attack()
    {
        On(Atk, "run_loop").Enter(() => { Run(); Looks(Mood.Glad); PlaySE("BossSE", "cup_fuse"); }).Until(() => AtWall || Away <= Jumps).Then(1);
        On(Atk, 1, "jump_loop").Enter(Jump).Until(() => DistanceTo < Near && Seconds > Blast || Grounded && Seconds > Blast).Then(2);
        On(Atk, 2, "hurt_loop").Strikes(Tool, Hits).Enter(() => { Stop(); Looks(Mood.Fierce); FxManager.Instance.Play("fxuse_fuse_bang", AimPosition, Quaternion.Identity); PlaySE("BossSE", "nirl_bang"); }).For(Blast).Then(3);
        On(Atk, 3, "landing").Enter(() => Looks(Mood.Calm)).Until(() => Grounded && Played > 1).Then(Finish);
    }

    /// <summary>However high somebody is: it doesn't run past below.</summary>
    private float Away => Target is { } prey && Exists(prey) ? DistanceX(prey) : Jumps;

    private void Jump() => Motion.Velocity = Motion.CalculateJumpVelocity((int)(MathF.Min(Away, 2 * Jumps) * 1000), 0, JumpSpeed);
}

/// <summary>Popper: runs a little, then four shots at whoever it is for.</summary>
public sealed class PopperCup : EggCup
{
    private const int Shots = 4;
    private const float RunTime = 2.5f;

    private int _shots;

    protected override Mood Comes => Mood.Hurries;

    protected override void Attack()
    {
        On(Atk, "run_loop").Enter(() => { UpdateDirection(Center > NowPos.X ? 1 : -1); Run(); Looks(Mood.Hurries); }).Until(() => AtWall || Seconds > RunTime).Then(1);
        On(Atk, 1, "skill_01_start").Enter(() => { StopX(); _shots = 0; Looks(Mood.Aims); }).Then(2);
        On(Atk, 2, "shot").Enter(() => { UpdateDirection(); Shoot(Target is { } prey && Exists(prey) ? (Middle(prey) - NowPos - new Vector3(0, 0.95f, 0)) with { Z = 0 } : Ahead); }).For(1).Then(() => Go(Atk, ++_shots < Shots ? 2 : 3));
        On(Atk, 3, "skill_01_end").Then(Finish);
    }
}

/// <summary>Hug: runs at somebody and doesn't let go for a while. If it misses, it looks round and runs once more.</summary>
public sealed class HugCup : EggCup
{
    private const float HugTime = 3, RunTime = 3;

    private CatchPlayerTool _arms = null!;
    private bool _hasMissed;

    protected override Mood Comes => Mood.Aims;

    protected override void OnCreated()
    {
        base.OnCreated();
        _arms = SceneObject.GetOrAdd<CatchPlayerTool>();
        (_arms.CatchTime, _arms.PosOffset) = (HugTime, new(0, 0.2f, 0));
        Hits.HitCallback = _ => { if (Is(Atk) && Hp > 0) _arms.CatchTarget(VarnoBattleUtility.GetHitTargetVarnoCharacter(Hits.HitTarget)); };
    }

    protected override void Attack()
    {
        On(Atk, "run_start").Enter(() => { _hasMissed = false; Looks(Mood.Aims); }).Then(1);
        On(Atk, 1, "run_loop").Strikes(Tool, Hits).Enter(() => { Run(); PlaySE("BossSE", "cup_hug"); }).Until(() => AtWall || _arms.IsCatching || Seconds > RunTime).Then(() =>
        {
            bool again = !_arms.IsCatching && !_hasMissed;
            _hasMissed |= again;
            Go(Atk, again ? 4 : 2);
        });
        On(Atk, 4, "run_start").Enter(() => { StopX(); Looks(Mood.Hurries); UpdateDirection(); PlaySE("BossSE", "cup_misses"); }).Then(1);
        On(Atk, 2, "hurt_loop").Enter(() => { StopX(); Looks(_arms.IsCatching ? Mood.Glad : Mood.Calm); PlaySE("BossSE", _arms.IsCatching ? "cup_holds" : "cup_misses"); }).Each(_arms.MoveTarget).Until(() => !_arms.IsCatching || Seconds > HugTime).Then(3);
        On(Atk, 3, "skill_01_end").Enter(_arms.ReleaseTarget).Then(Finish);
    }
}
