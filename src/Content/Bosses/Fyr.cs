using static Varno.Content.Bosses.Fyr.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A harbour lamp between two shutters. Only while the right one stands is her eye open, and can anybody hurt her, and each carries a slice of her health. She stares, looks along the
/// floor for whoever is still awake, and sends light out of the left shutter.
/// </summary>
public sealed class Fyr : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die, Found }

    private const int Gaze = 0, Touch = 1, Light = 2, Share = 17, Shots = 3, Mirrors = 998, SummonTime = 10_000, LightTicks = 200, WarnTicks = 20;
    private const float Height = 1.5f, ChargeTime = 1.5f, Breath = 0.5f, Edge = 0.8f, Drops = 18, Away = 90, Storey = 1.8f, Below = 0.45f, Struck = 3.2f, Passes = 2.6f;
    /// <summary>Degrees from straight ahead to the right, downward.</summary>
    private const float Turn = 4, First = 4, Last = 176, Far = 30;
    /// <summary>How fast she turns, how far to whoever looks on, and how low.</summary>
    private const float TurnSpeed = 5, Viewer = 0.5f, Bow = 0.5f;
    private static readonly Vector3 Lens = new(0, 2.2f, 0), Pupil = new(1.05f, 2.2f, 0);
    private static readonly Vector3[] Blasts = [new(2, 1, 0), new(2.8f, 3, 0), new(1.3f, 5, 0)];
    private static readonly MainStatus[] Round = [Skill2, Skill0, Skill3, Skill1];
    private static readonly int[][] Storeys = [[1, 2], [2, 3], [1, 3], [2, 4]];

    [Part("L Shutter")] private readonly SentPart _left = null!;
    [Part("R Shutter")] private readonly SentPart _right = null!;
    [Part("Bip")] private readonly Transform _body = null!;
    [Part("Lid")] private readonly Transform _lid = null!;
    [Part("Shine")] private readonly Transform _shine = null!;
    [Part("Beam")] private readonly Transform _beam = null!;
    [Part("BeamEnd")] private readonly Transform _spot = null!;
    [Part("Spot")] private readonly ParticleSystem _glow = null!;
    [Part("Sparks")] private readonly ParticleSystem _sparks = null!;
    [Part("ChargeEffect")] private readonly ParticleSystem _charge = null!;

    private readonly List<(int Left, float Height)> _lights = [];
    private int _step, _shots, _breaksAt, _untilLight;
    private float _angle, _turned;
    private bool _leftStands, _rightStands;

    public Fyr() => BodySlot = Touch;

    /// <summary>As long as nobody can hurt her, her eye is shut.</summary>
    private bool IsShut => !RightStands && !Is(Debut) && !Is(Die);
    public override Transform? ClosedBy => IsShut ? _lid : null;
    private bool RightStands { get => _rightStands; set => _rightStands = AllowAutoAim = value; }

    protected override void OnSpawned()
    {
        (_step, _leftStands, _beam.SceneObject.IsOn) = (0, false, false);
        _lights.Clear();
        base.OnSpawned();
        RightStands = false;
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Floats(Debut, Height);
        On(Debut, 3, "debut").Enter(() => AllowAutoAim = false).Then(StartFight);
        Rests(Idle).Enter(() => { AllowAutoAim = RightStands; DismissMirrors(); });
        Move(Skill2, "skill_02").Enter(() => Shut(_right, Room.Max.X - Edge)).Until(() => _right.Arrived).Then(Stand);
        Move(Skill3, "skill_02").Enter(() => { RightStands = false; Shut(_right, Room.Max.X - Edge); Shut(_left, Room.Min.X + Edge); }).Until(() => _right.Arrived && _left.Arrived).Then(StandBoth);
        Move(Skill0, "skill_03").With(_charge).Enter(() => { _shots = Shots; Sound("fyr_charge"); }).For(ChargeTime).Then(3);
        On(Skill0, 3, "skill_03_loop").Enter(Stare).For(Breath).Then(() => Go(Skill0, _shots > 0 ? 4 : 2));
        On(Skill0, 4, "skill_03_loop").With(_charge).Enter(() => Sound("fyr_charge")).For(ChargeTime).Then(3);
        Move(Skill1, "skill_03", warns: () => VarnoBattleUtility.CallSummonEnemyEvent(Transform, Mirrors)).With(_glow).Hums("fyr_look_lp").Enter(LookOut).Each(Sweep).Until(static () => false);
        On(Skill1, 3, "skill_03_loop").For(Struck).Then(() => Go(Skill1, _leftStands && _untilLight <= 0 ? 4 : 1));
        On(Skill1, 4, "skill_03_loop").Enter(Announce).For(Passes).Then(1);
        On(Skill4, "hurt_loop").With(_sparks).Hums("fyr_spark_lp").Until(() => Played > 3).Then(Idle);
        Dies(Die).Enter(() => { BreakShutters(true); StayThere(); }).At(0.5f, Explode);
    }

    protected override Enum NextMove()
    {
        // Without the right shutter nobody could hurt her: she sends it again before she goes on.
        if (!RightStands && _step % 2 == 1) _step--;
        return Round[_step++ % Round.Length];
    }

    // Shutters.

    private void Shut(SentPart shutter, float x)
    {
        Vector3 foot = new(x, Room.Min.Y, 0);
        shutter.Put(foot + Drops * Vector3.UnitY);
        shutter.Send(foot, Drops, () => { Sound("fyr_shutter"); Shake(2); Effect("fxuse_mott_pound", foot); });
    }

    private void Stand()
    {
        RightStands = true;
        int slice = Math.Max(1, MaxHp * Share / 100);
        _breaksAt = Math.Max(0, MaxHp - ((MaxHp - Hp) / slice + 1) * slice);
        Go(Skill2, 2);
    }

    private void StandBoth()
    {
        Stand();
        (_leftStands, _untilLight) = (true, LightTicks / 4);
    }

    private void BreakShutters(bool falls = false)
    {
        _beam.SceneObject.IsOn = false;
        _lights.Clear();
        DismissMirrors();
        foreach (SentPart shutter in (SentPart[])[_left, _right])
        {
            if (!shutter.IsHome) Shatter(shutter.Place);
            shutter.Return(Away);
        }
        (RightStands, _leftStands) = (false, false);
        if (!falls) Go(Skill4);
    }

    /// <summary>All of it bursts, and pieces fly into the room.</summary>
    private void Shatter(Vector3 shutter)
    {
        int inward = shutter.X < Room.Center.X ? 1 : -1;
        Effect("FX_BOSS_EXPLODE1", shutter + 2 * Vector3.UnitY);
        foreach (Vector3 blast in Blasts) Effect("fxuse_explosion_000", shutter + blast with { X = inward * blast.X });
    }

    /// <summary>Without a shutter no blow reaches her, and none reaches further than its slice.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (Hp < 1) return base.Hurt(hit);
        if (!RightStands) return Hp;
        hit.dmg = Math.Clamp(hit.dmg, 0, Math.Max(0, Hp - _breaksAt));
        int left = base.Hurt(hit);
        if (left > 0 && left <= _breaksAt) BreakShutters();
        return left;
    }

    // Eyes.

    private void Stare()
    {
        _shots--;
        Target = NearestOfAll;
        UpdateDirection();
        Sound("fyr_stare");
        FireAt(Gaze, At(Pupil));
    }

    /// <summary>Her eye comes from the other side: whoever sees it can be ready.</summary>
    private void LookOut()
    {
        if (NearestOfAll is { } hero) UpdateDirection(hero.Transform.Position.X > NowPos.X ? -1 : 1);
        _angle = Side > 0 ? First : Last;
        PointEye();
        _beam.SceneObject.IsOn = true;
    }

    /// <summary>Her eye goes along the floor, there and back, until it meets somebody.</summary>
    private void Sweep()
    {
        if (bWaitNetStatus) return;
        _angle += Turn * Side;
        if (_angle is < First or > Last) UpdateDirection(-Side);
        (Vector2 from, Vector2 way) = PointEye();
        if (Fight.Now.Players.Find(hero => hero.Hp > 0 && StageUpdate.AnswersFor(hero) && IsInBeam(new Vector2(hero.AimPosition.X, hero.AimPosition.Y) - from, way)) is not { } seen) return;
        Target = seen;
        UploadEnemyStatus((int)Found);
    }

    /// <summary>Whoever jumps over her eye does so in his own game: that one says when she has found him, and in all others she has, too.</summary>
    public override bool IsForAll(int status) => status == (int)Found;

    protected override void Begin(int status)
    {
        if (status != (int)Found) base.Begin(status);
        else if (Is(Skill1) && !CheckActStatus((int)Skill1, 3) && Heard is { } said && StageUpdate.GetSOBByNetSerialID(said.sTarget ?? "") is VarnoCharacter seen)
        {
            _beam.SceneObject.IsOn = false;
            Sound("fyr_found");
            Vector3 place = new VInt3(said.TargetPosX, said.TargetPosY, said.TargetPosZ).vec3 + seen.AimPosition - seen.Transform.Position;
            foreach (var foe in Fight.Now.Foes) (foe.mEnemy as ITakesAim)?.SetAtkPos(place);
            Go(Skill1, 3);
        }
    }

    private (Vector2 From, Vector2 Way) PointEye()
    {
        float turn = _angle * (MathF.PI / 180);
        Vector2 way = new(SteadyMath.Cos(turn), -SteadyMath.Sin(turn)), from = new(NowPos.X, NowPos.Y + Lens.Y);
        Hit2D wall = Physics2D.Ray(from, way, Far, Layers.Mask("Block"));
        _spot.Position = new(wall.Found ? wall.Point : from + way * Far, 0);
        return (from, way);
    }

    /// <summary>She turns with her eye, and bows to what it has found.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        _lid.SceneObject.IsOn = IsShut;
        _shine.SceneObject.IsOn = !IsShut;
        bool looks = CheckActStatus((int)Skill1, 1) || CheckActStatus((int)Skill1, 3);
        _turned = Math.Clamp(_turned + (looks ? TurnSpeed : -TurnSpeed) * GameTime.Delta, 0, 1);
        if (_turned == 0) return;
        float turn = _angle * (MathF.PI / 180), ahead = SteadyMath.Cos(turn), down = SteadyMath.Sin(turn);
        Quaternion there = Quaternion.CreateFromYawPitchRoll(SteadyMath.Atan2(ahead, -Viewer - down), Bow * down, 0);
        _body.Rotation = Quaternion.Slerp(_body.Rotation, there, _turned);
    }

    private static void DismissMirrors()
    {
        foreach (var foe in Fight.Now.Foes.ToArray())
            if (foe.mEnemy is ITakesAim) foe.mEnemy.Kill();
    }

    private static bool IsInBeam(Vector2 to, Vector2 way) => Vector2.Dot(to, way) > 0 && MathF.Abs(to.X * way.Y - to.Y * way.X) < 0.6f;

    /// <summary>
    /// Light will come out of the left shutter, at two heights. Whoever ducks lets it pass. It comes after her mirrors, whose light leaves nothing to hurt,
    /// and is gone before she looks again, so that one can jump over her eye.
    /// </summary>
    private void Announce()
    {
        _untilLight = LightTicks;
        foreach (int storey in Storeys[Dice.Range(0, Storeys.Length)])
        {
            float y = Room.Min.Y + storey * Storey - Below;
            Warn(new(Room.Min.X + Edge, y, 0), new(Room.Max.X, y, 0), 1);
            _lights.Add((WarnTicks, y));
        }
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        // She may have been called away before she has found anybody.
        if (!Is(Skill1)) _beam.SceneObject.IsOn = false;
        if (!Activate || !InGame || Hp < 1 || Is(Debut)) return;
        CallHelp(SummonTime);
        _untilLight--;
        for (int i = _lights.Count - 1; i >= 0; i--)
        {
            _lights[i] = _lights[i] with { Left = _lights[i].Left - 1 };
            if (_lights[i].Left > 0) continue;
            Fire(Light, new Vector3(Room.Min.X + Edge, _lights[i].Height, 0), Vector3.UnitX);
            Sound("fyr_light");
            _lights.RemoveAt(i);
        }
    }
}
