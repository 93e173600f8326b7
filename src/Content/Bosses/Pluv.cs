using static Varno.Content.Bosses.Pluv.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Frees what is stuck: rushes at somebody, lifts him and throws him at the wall, comes down on the rest, and shoots cups that pull everybody to where they stick. His drain pulls, too: while one sort of it is open he only rushes, while the other is open he only leaps. Until he has opened it nothing hurts him.</summary>
public sealed class Pluv : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill2, Skill4, Skill3, Die, Fan }

    private const int Touch = 0, Rush = 1, Press = 2, Cup = 3, Wall = 4, Hole = 5;
    private const int JumpSpeed = 22_000, DashSpeed = 12_000, ThrowSpeed = 12_000, LockTime = 3000, HoleTicks = 100, Shown = 10, Draws = 300;
    private const float Crash = 2, Charge = 1.5f, CupSpeed = 8, Lift = 0.6f, HoleFlies = 10, Reach = 1.7f, Rim = 0.5f, Longest = 5;
    private static readonly int[] Angles = [-15, 0, 30, -90], Fanned = [-15, 0, 15];
    private static readonly Vector3 Hand = new(1.3f, 1.5f, 0);
    private static readonly Weights<MainStatus> Moves = new((Skill0, 4), (Skill2, 4), (Skill4, 2), (Skill3, 4)), AfterPress = new((Skill0, 4), (Skill2, 4), (Skill3, 4)), High = new((Skill4, 5), (Skill3, 3), (Skill0, 1));
    private static readonly Weights<MainStatus> Plain = new((Skill0, 4), (Skill2, 4), (Skill4, 2)), PlainAfterPress = new((Skill0, 4), (Skill2, 4)), PlainHigh = new((Skill4, 5), (Skill0, 1));

    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _grip = null!;
    [Part("Wall")] private readonly CollideBullet _wall = null!;
    [Part("Drain")] private readonly SentPart _drain = null!;
    [Part("L Arm")] private readonly Transform _arm = null!;
    [Part("Drain")] private readonly CollideBullet _water = null!;

    private MainStatus _last;
    private bool _isFirst, _wasFurious, _lifts, _opens;
    private int _holeLeft, _fanned;
    /// <summary>Degrees: his arm shows before the shot where it will go.</summary>
    private float _angle;

    /// <summary>One of his forms has none. Half beaten, it shoots three cups at once and rushes.</summary>
    private bool HasDrain => AiState != AI_STATE.mob_001;

    /// <summary>His cup is before him to both sides.</summary>
    public Pluv() => (BodySlot, IsMirrored) = (Touch, true);

    protected override void OnCreated()
    {
        base.OnCreated();
        _grip.CatchTime = Longest;
        _rush.HitCallback = _ => { if (Is(Skill2) && Hp > 0) _grip.CatchTarget(Met(_rush)); };
    }

    protected override void OnSpawned()
    {
        (_isFirst, _wasFurious, _last, _holeLeft, _drain.SceneObject.IsOn) = (true, false, Idle, 0, false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("pluv_ready");
        Rests(Idle);
        Move(Skill0, "left_punch", warns: () => _angle = Angles[Dice.Range(0, Angles.Length)]).Enter(Shoot);
        Move(Skill2, "run").Strikes(Rush, _rush).Trails("water").Enter(Dash).Until(() => AtWall || _grip.IsCatching).Then(Arrive);
        On(Skill2, 3, "skill_02_start").Enter(() => { StopX(); Carries(_grip); Sound("pluv_grab"); }).For(Lift).Then(4);
        On(Skill2, 4, "skill_02_loop").Enter(() => Sound("pluv_throw")).Each(PushOthers).Until(() => Hurls(_grip, new(ThrowSpeed * Side, 0, 0))).Then(() => { LetsFly(_grip, _wall, Wall); Go(Skill2, 2); });
        Lands(Skill4, Move(Skill4, "jump", "landing").IsSmall().Enter(() => { Body(Press); Leap(); }));
        Move(Skill3, "run", warns: () => { IsInvincible = true; UpdateDirection(-Side); }).Strikes(Rush, _rush).Trails("water").Enter(Dash).Until(() => AtWall).Then(3);
        On(Skill3, 3, "skill_03_start").Enter(() => { StopX(); UpdateDirection(); Sound("pluv_charge"); }).For(Charge).Then(5);
        On(Skill3, 5, "skill_03_start").Enter(() => Sound("pluv_ready")).For(Charge / 3).Then(4);
        On(Skill3, 4, "skill_03_loop").Enter(() => { IsInvincible = false; Open(); }).Then(2);
        On(Skill4, 2, "landing").Enter(() => { StopX(); Body(Touch); }).Then(Idle);
        Move(Fan, "left_punch", warns: () => _angle = Fanned[_fanned = 0]).Times(Fanned.Length, 0.3f, () => { _angle = Fanned[_fanned++]; Shoot(); }, 0.1f).Then(Skill2);
        Omits(HasDrain ? Fan : Skill3);
        Dies(Die).Enter(() => { StayThere(); IsInvincible = false; Close(); }).At(0.5f, Explode);
    }

    protected override Enum NextMove()
    {
        bool isAbove = Target!.Transform.Position.Y > NowPos.Y + OnLedge;
        if (_drain.SceneObject.IsOn) return _last = _lifts ? Skill4 : Skill2;
        if (!HasDrain && !_wasFurious && IsCross)
        {
            _wasFurious = true;
            return _last = Fan;
        }
        MainStatus next = Vary(HasDrain ? isAbove ? High : _last == Skill4 ? AfterPress : Moves : isAbove ? PlainHigh : _last == Skill4 ? PlainAfterPress : Plain);
        // First he shows what he brought.
        if (_isFirst) next = Skill0;
        _isFirst = false;
        return _last = next;
    }

    /// <summary>Ahead is 0, and up is 90.</summary>
    private Vector3 Way
    {
        get
        {
            (float sin, float cos) = SteadyMath.SinCos(_angle * (MathF.PI / 180));
            return new(Side * cos, sin, 0);
        }
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        // From his shoulder to the way of the cup, which begins lower.
        Points(Is(Skill0) || Is(Fan), At(Hand) + Reach * Way, _arm);
    }

    private void Shoot()
    {
        Sound("pluv_cup");
        CallCompany();
        Vector3 from = ShotFrom(At(Hand) + Reach * Way, Way);
        if (Summon(Cup, new(Inside(from.X, Rim), MathF.Max(from.Y, Room.Min.Y + Rim), 0)) is PlungerCup cup) cup.Fly(this, new VInt3(Way * CupSpeed));
    }

    // A rush, and what becomes of whoever is in its way.

    private void Dash()
    {
        Advance(DashSpeed);
        Sound("pluv_dash");
    }

    private void Arrive()
    {
        if (_grip.IsCatching)
        {
            // With a wall before him he would have no room to throw.
            if (WallWithin(3, Side)) UpdateDirection(-Side);
            Go(Skill2, 3);
            return;
        }
        Go(Skill2, 2);
        Sound("mott_bump");
        Shake(Crash);
        LockWalls(LockTime);
    }

    /// <summary>The blow that throws somebody takes everybody along.</summary>
    private void PushOthers()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero.Hp > 0 && hero != _grip.TargetVC) hero.AddForce(new(ThrowSpeed * Side, 0, 0));
    }

    private void Leap()
    {
        LeapOnto(TargetPos.vec3, JumpSpeed);
        Sound("osk_leap");
    }

    // A drain in the middle of the room, which pulls. No cup holds out against it.

    private void Open()
    {
        Sound("pluv_drain");
        // Nobody on a ledge is in the way of a rush.
        _lifts = Quarry.Y > NowPos.Y + OnLedge || Dice.Range(0, 2) != 0;
        _drain.SceneObject.IsOn = true;
        _drain.Put(NowPos + Hand);
        _drain.Send(new(Room.Center.X, Room.Min.Y + 2.2f, 0), HoleFlies);
        _opens = true;
    }

    private void Close()
    {
        (_holeLeft, _opens, _drain.SceneObject.IsOn) = (0, false, false);
        _water.BackToPool();
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (_opens && _drain.Arrived)
        {
            DestroyAllSpawnedMob();
            Arm(_water, Hole);
            (_opens, _holeLeft) = (false, HoleTicks);
        }
        if (_holeLeft == 0) return;
        Pull(_drain.Place, Draws);
        if (_holeLeft % Shown == 0) Effect(_lifts ? "fxuse_pluv_lifts" : "fxuse_pluv_sweeps", _drain.Place);
        if (--_holeLeft == 0) Close();
    }

    protected override void OnGone()
    {
        Close();
        base.OnGone();
    }
}
