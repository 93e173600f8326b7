using static Varno.Content.Bosses.Sisk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A hydrant who has waited years for a fire: sprays in lanes, bursts a great drop in the middle of the room, hangs there and pours, and rams behind his lid.
/// Sometimes the lid goes off on its own, until he whistles for it: that is the moment to strike.
/// </summary>
public sealed class Sisk : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Die }

    private const int Touch = 0, Jet = 1, Runs = 2, Bead = 3, Lid = 4, Ram = 5, Ceiling = 6, Rises = 19_000;
    private const int Volley = 6, Pours = 3, Rams = 2, RamSpeed = 11_000, Lifts = 15_000, LiftTicks = 20, Parts = 8;
    /// <summary>The lid on his arm takes one part of so many of each blow, and his health bar shows that.</summary>
    private const int Covers = 4, Covered = 1303;
    private const float Lane = 0.8f, Between = 0.2f, Charge = 1, Corner = 1.5f, High = 6, Holds = 0.4f;
    private static readonly Vector3 Nozzle = new(1.5f, 1.2f, 0), Lips = new(1.4f, 2, 0), Swung = new(2.2f, 2.4f, 0);

    [Part("Shield")] private readonly CollideBullet _shield = null!;
    [Part("Shield")] private readonly CatchPlayerTool _grip = null!;
    [Part("Crown")] private readonly CollideBullet _blow = null!;
    [Part("LidMesh")] private readonly Transform _lidOnArm = null!;

    private readonly Deck<MainStatus> _withLid = new(Skill0, Skill0, Skill2, Skill2, Skill5, Skill5), _withoutLid = new(Skill0, Skill0, Skill2, Skill2);
    private readonly Dictionary<MainStatus, int> _uses = [];
    private ManholeLid? _lid;
    private int _pattern, _shots, _ways, _lifted;

    /// <summary>His lid is before him to both sides.</summary>
    public Sisk() => (BodySlot, IsMirrored) = (Touch, true);

    protected override void OnCreated()
    {
        base.OnCreated();
        _shield.HitCallback = _ => { if (CheckActStatus((int)Skill5, 1) && Hp > 0) _grip.CatchTarget(Met(_shield)); };
    }

    protected override void OnSpawned()
    {
        (_lid, _pattern, _lidOnArm.SceneObject.IsOn) = (null, 0, true);
        _uses.Clear();
        _withLid.Shuffle();
        _withoutLid.Shuffle();
        base.OnSpawned();
    }

    protected override void StartFight()
    {
        HasLid = true;
        base.StartFight();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersWaiting(Debut, "waits_loop").Enter(() => Sound("sisk_wake"));
        Readies("sisk_ready");
        Rests(Idle);
        Move(Skill0, "skill_01").Enter(() => _shots = Volley).Times(Volley, Between, Spray, 0.0167f).Until(() => Played > Volley * Between);
        Move(Skill1, "skill_03", warns: () => UpdateDirection(Room.Center.X < NowPos.X ? -1 : 1)).Enter(() => Sound("sisk_charge")).For(Charge).Then(3);
        On(Skill1, 3, "skill_03_loop").Enter(BurstDrop).Then(2);
        Hangs(Skill2, "pour", Leap, falls: fall => fall.Enter(() => FallTo(Side > 0 ? Room.Max.X - 2 : Room.Min.X + 2))).Times(Pours, 1, Pour, 0.4f).Until(() => Played > Pours);
        // He comes down at a wall, and looks back into the room.
        On(Skill2, 2, "landing").Enter(() => { StopX(); UpdateDirection(-Side); }).Then(Idle);
        Move(Skill3, "skill_02").Enter(ThrowLid);
        Move(Skill4, "skill_02", warns: Whistle).Until(() => _lid is not { InGame: true } || _lid.IsBack).Then(TakeLid);
        Move(Skill5, "run", warns: () => _ways = Rams).Strikes(Ram, _shield).Trails("water").Enter(() => { Advance(RamSpeed); Sound("sisk_ram"); }).Until(() => AtWall || _grip.IsCatching).Then(Meet);
        On(Skill5, 3, "skill_02_start").Enter(() => { StopX(); _lifted = 0; Sound("sisk_catch"); }).Each(Lift).Until(() => !_grip.IsCatching).Then(5);
        // Then he runs on to the wall, and takes nobody along.
        On(Skill5, 5, "run_start").Then(6);
        On(Skill5, 6, "run_loop").Strikes(Ram, _shield).Trails("water").Enter(() => { Advance(RamSpeed); Sound("sisk_ram"); }).Until(() => AtWall).Then(() => { Shake(1); Go(Skill5, 2); });
        On(Skill5, 2, "run_end").Enter(() => { StopX(); _ways = 0; Sound("sisk_stop"); }).Then(Idle);
        On(Skill5, 4, "run_start").Enter(() => { StopX(); UpdateDirection(-Side); }).Then(1);
        Dies(Die).Enter(StayThere).At(0.4f, Explode);
    }

    /// <summary>Whatever he has done twice leads to something new: first the lid goes, and in the end it comes home.</summary>
    protected override Enum NextMove()
    {
        switch (_pattern)
        {
            case 0: return _uses.Values.Any(static n => n > 1) ? Next(1, Skill3) : Use(_withLid);
            case 1: return Next(2, Skill1);
            default: return _uses.Values.Any(static n => n > 1) ? Next(0, Skill4) : Use(_withoutLid);
        }
    }

    private MainStatus Next(int pattern, MainStatus move)
    {
        _pattern = pattern;
        _uses.Clear();
        return move;
    }

    private MainStatus Use(Deck<MainStatus> moves)
    {
        MainStatus move = moves.Draw();
        _uses[move] = _uses.GetValueOrDefault(move) + 1;
        return move;
    }

    // Water.

    /// <summary>In three lanes, and up every wall that it meets: over whoever stands, over whoever ducks, and below whoever jumps. He has landed before the next one comes.</summary>
    private void Spray()
    {
        Sound("sisk_jet");
        if (Fire(Jet, At(Nozzle), Ahead) is not SiskBullet jet) return;
        jet.Amplitude = (--_shots % 3 - 1) * Lane * Side;
        jet.BackCallback = _ => { if (InGame && jet.isHitBlock) Fire(Runs, jet.Transform.Position - 0.5f * jet.Direction, Vector3.UnitY); };
    }

    private void Leap()
    {
        LeapOver(Room.Center.X, Rises);
        Sound("sisk_leap");
    }

    private void BurstDrop()
    {
        Vector3 from = At(Lips), way = new Vector3(Room.Center.X, Room.Min.Y + High / 2, 0) - from;
        Sound("sisk_drop");
        if (Fire(Bead, from, way) is not BasicBullet drop) return;
        drop.FreeDISTANCE = way.Length();
        drop.BackCallback = _ =>
        {
            for (int i = 0; i < Parts && InGame; i++)
            {
                (float sin, float cos) = SteadyMath.SinCos(i * 2 * MathF.PI / Parts);
                Fire(Jet, drop.Transform.Position, new(cos, sin, 0));
            }
        };
    }

    /// <summary>Straight down, and from there to both walls.</summary>
    private void Pour()
    {
        Sound("sisk_jet");
        if (Fire(Jet, NowPos, -Vector3.UnitY) is not BasicBullet jet) return;
        jet.BackCallback = _ =>
        {
            if (!InGame || !jet.isHitBlock) return;
            Vector3 ground = jet.Transform.Position + 0.5f * Vector3.UnitY;
            Fire(Runs, ground, Vector3.UnitX);
            Fire(Runs, ground, -Vector3.UnitX);
        };
    }

    // The lid.

    private bool HasLid
    {
        get => Hp > 0 && _lidOnArm.SceneObject.IsOn;
        set
        {
            _lidOnArm.SceneObject.IsOn = value;
            if (value) selfBuffManager.AddBuff(Covered, 0, 0, 0, how: PerBuffManager.ADD_BUFF_BIT_PARAM.FromNet);
            else selfBuffManager.RemoveBuffByCONDITIONID(Covered);
        }
    }

    private void ThrowLid()
    {
        if (_lid is { InGame: true } || Summon(Lid, At(Swung)) is not ManholeLid lid) return;
        HasLid = false;
        Sound("sisk_lid");
        lid.GoTo(new(Inside(Room.FarEnd(NowPos.X), Corner), Room.Min.Y + High, 0));
    }

    protected override void Welcome(EnemyControllerBase mob) => _lid = mob as ManholeLid;

    /// <summary>For the lid, which comes back to him.</summary>
    private void Whistle()
    {
        if (_lid is not { InGame: true } lid) return;
        UpdateDirection(lid.Transform.Position.X > NowPos.X ? 1 : -1);
        lid.ComeBack(this);
    }

    private void TakeLid()
    {
        if (_lid is { InGame: true } lid) lid.Kill();
        _lid = null;
        HasLid = true;
        Sound("sisk_lid");
        Go(Skill4, 2);
    }

    /// <summary>With somebody on the shield, or at a wall.</summary>
    private void Meet()
    {
        if (_grip.IsCatching) Go(Skill5, 3);
        else
        {
            Shake(1);
            Go(Skill5, --_ways > 0 ? 4 : 2);
        }
    }

    /// <summary>He looks at him for a moment, and then up to the ceiling with him.</summary>
    private void Lift()
    {
        if (_grip.TargetVC is not { } hero || Seconds < Holds) return;
        if (_lifted == 0) Sound("sisk_lift");
        if (_grip.MoveTargetWithForce(new(0, Lifts, 0)) && ++_lifted < LiftTicks) return;
        _blow.Transform.Position = hero.Transform.Position;
        _grip.ReleaseTarget();
        Arm(_blow, Ceiling);
        _blow.SetDuration(200);
    }

    /// <summary>With the lid on his arm he feels less, and while he rams nothing gets past it. After the last time he stands open.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (HasLid) hit.dmg -= hit.dmg / Covers;
        return base.Hurt(hit);
    }

    public override bool IsGuarded(Vector3 way) => HasLid && Is(Skill5) && _ways > 0 && way.X * Side < 0;
}
