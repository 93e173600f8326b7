using static Varno.Content.Bosses.SnidInTheLight.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A bread knife who flies: comes near, cuts on the spot, and draws its blade back to turn while it follows somebody. Whoever hits it then stops it, and it goes on where its point shows.
/// When nobody is near it comes from three corners of the room instead. Its blade can't be hurt.
/// </summary>
public class SnidInTheLight : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Die }

    private const int Touch = 0, Cut = 1, Blade = 1, Slices = 3, Corners = 4, RestTime = 500;
    protected const float Height = 1;
    private const float JudgeDis = 2.5f, StopTime = 0.5f, ThrustTime = 0.5f, LongThrust = 1.6f, HissTime = 0.3f, LineTime = 0.6f, UpWallDis = 8, HighCorner = 4.6f, Outside = 1, HandleFrom = 6, LampFrom = 6, LampSpeed = 12, LightTime = 0.5f, Turns = 1.4f, MostTurns = 2, BladeAt = 1.4f, Low = 1, GuestHeight = 0.7f;
    /// <summary>Degrees: so far it draws its blade back before it turns.</summary>
    private const float Drawn = 60;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 4500, AssaultSpeed = 7500;

    private static readonly Vector3 LampAt = new(2.2f, 2.6f, 0.6f);
    private static readonly MainStatus[] NearCircuit = [Skill0, Skill1, Skill2], FarCircuit = [Skill0, Skill4, Skill5, Skill2];

    [Part("Blade")] private readonly Transform _blade = null!;
    [Part("ShieldCollider")] private readonly Transform _guard = null!;
    [Part("Cut")] private readonly CollideBullet _cut = null!;

    private int _step, _slices, _corner, _known, _hisses;
    private float _angle, _frozenAt;
    private bool _isFar, _isStopped, _hasPassed;

    public SnidInTheLight() => BodySlot = Touch;

    protected override int Pause => RestTime;
    /// <summary>From afar it has thrust at somebody: the corners are next.</summary>
    protected bool HasThrust => _isFar && FarCircuit[_step] == Skill4;

    protected override void OnSpawned()
    {
        (_isFar, _step, _angle) = (false, -1, 0);
        GuardTransform!.Add(Blade);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Arrives();
        Readies("snid_ready");
        Rests(Idle).Enter(() => { Stop(); _angle = 0; });

        On(Skill0, "run_loop").Enter(() => { Come(); Sound("snid_fly"); }).Until(Arrived).Then(() => { Judge(); Go(Idle); });
        On(Skill1, "skill_01_start").Enter(() => UpdateDirection()).Then(1);
        On(Skill1, 1, "skill_01_loop").Strikes(Cut, _cut).Enter(() => { Sound("snid_cut"); _angle = 90 * Side; }).Then(Idle);

        On(Skill2, "skill_01_start").Enter(() => { UpdateDirection(); Stop(); }).Each(() => _angle = -Drawn * Played * Side).Then(1);
        On(Skill2, 1, "run_loop").Enter(() => { (_isStopped, _hasPassed, _known) = (false, false, Hp); Come(); Sound("snid_turn"); }).Strikes(Cut, _cut).Each(Spin)
            .Until(() => _isStopped ? Seconds > _frozenAt + StopTime : _hasPassed && Seconds * Turns > MostTurns).Then(() => Go(_isStopped ? Skill3 : Idle));
        On(Skill3, "run_loop").Strikes(Cut, _cut).Enter(() => Thrust(Way(_angle))).Each(Hiss).For(ThrustTime).Then(Idle);

        On(Skill4, "aims_loop").Enter(Aim).For(LineTime).Then(1);
        On(Skill4, 1, "run_loop").Strikes(Cut, _cut).Enter(() => Thrust(Way(_angle))).Each(Hiss).Until(() => Seconds > LongThrust || IsOut).Then(Idle);

        On(Skill5, "run_loop").Enter(() => { (_slices, _corner) = (0, -1); MoveTo(NowPos with { Y = Room.Min.Y + UpWallDis + Outside }, AssaultSpeed); }).Until(Arrived).Then(4);
        AimsAnew(Skill5, 4, 1);
        On(Skill5, 1, "aims_loop").Enter(TakeCorner).For(LineTime).Then(2);
        On(Skill5, 2, "run_loop").Strikes(Cut, _cut).Enter(() => Thrust(Way(_angle))).Each(Hiss).Until(() => Seconds > LongThrust && (!IsLast || IsOut)).Then(() => Go(Skill5, ++_slices < Slices ? 4 : 3));
        On(Skill5, 3, "run_loop").Enter(() => MoveTo(new((Room.Min.X + Room.Max.X) / 2, Room.Min.Y + Height, 0), AssaultSpeed)).Until(Arrived).Then(Idle);
        Dies(Die).Enter(Stop).At(0.4f, Explode);
    }

    /// <summary>At first there is only his handle. A lamp comes down, and in its light he shows his blade.</summary>
    protected virtual void Arrives()
    {
        SentPart lamp = Transform.FindDeep("Lamp")!.SceneObject.Get<SentPart>()!;
        ParticleSystem light = lamp.SceneObject.GetBelow<ParticleSystem>()!;
        ComesFrom = HandleFrom;
        Floats(Debut, Height, 4).Enter(() => _blade.SceneObject.IsOn = false);
        LampComes(Debut, 4, lamp, LampAt, LampFrom, LampSpeed).Then(5);
        On(Debut, 5, "idle_loop").With(light).Enter(() => { _blade.SceneObject.IsOn = true; Sound("snid_cut"); }).For(LightTime).Then(2);
        On(Debut, 3, "debut").Enter(() => lamp.Return(LampSpeed)).Then(StartFight);
    }

    protected override void StartFight()
    {
        _blade.SceneObject.IsOn = true;
        base.StartFight();
    }

    protected override Enum NextMove()
    {
        MainStatus[] circuit = _isFar ? FarCircuit : NearCircuit;
        _step = (_step + 1) % circuit.Length;
        return circuit[_step];
    }

    private static Vector3 Way(float angle) => new(SteadyMath.Sin(angle * MathF.PI / 180), SteadyMath.Cos(angle * MathF.PI / 180), 0);

    private Vector3 Guest => Quarry + GuestHeight * Vector3.UnitY;

    protected bool IsNear => Vector3.Distance(Guest, NowPos) < JudgeDis;

    private void Come()
    {
        UpdateDirection();
        MoveTo(Guest, MoveSpeed);
    }

    /// <summary>Whether somebody is near decides how it goes on, whoever it came for.</summary>
    private void Judge()
    {
        Target = NearestOfAll;
        bool isFar = !IsNear;
        if (isFar != _isFar) (_isFar, _step) = (isFar, 0);
    }

    private void Spin()
    {
        if (_isStopped) return;
        _angle = (Seconds * Turns * 360 - Drawn) * Side % 360;
        if (!_hasPassed) _hasPassed = Arrived();
    }

    private Vector3 Grip => NowPos + Low * Vector3.UnitY;

    /// <summary>A line shows how far it will come. The last thrust from a corner goes through the whole room.</summary>
    private void Aim()
    {
        UpdateDirection();
        Stop();
        Vector3 way = Vector3.Normalize((Guest - NowPos) with { Z = 0 } + new Vector3(0, 0.001f, 0));
        float far = IsLast ? Room.Width : AssaultSpeed * LongThrust / 1000;
        if (way.Y < 0) far = MathF.Min(far, (Room.Min.Y - NowPos.Y) / way.Y);
        _angle = SteadyMath.Atan2(way.X, way.Y) * 180 / MathF.PI;
        Warn(Grip, Grip + way * far, LineTime);
        Sound("snid_aim");
    }

    private void Thrust(Vector3 way)
    {
        Motion.Velocity = new VInt3(way * (AssaultSpeed * 0.001f));
        _hisses = 0;
    }

    /// <summary>Again and again, as long as it flies: one hears where it is.</summary>
    private void Hiss()
    {
        if (Seconds < _hisses * HissTime) return;
        _hisses++;
        Sound("snid_thrust");
    }

    private bool IsLast => Is(Skill5) && _slices == Slices - 1;

    /// <summary>It would leave the room.</summary>
    private bool IsOut => AtWall || Grounded || NowPos.Y > Room.Min.Y + UpWallDis;

    /// <summary>Never the same corner twice in a row.</summary>
    private void TakeCorner()
    {
        int next = Dice.Range(0, Corners);
        _corner = next == _corner ? (next + 1) % Corners : next;
        Controller.SetLogicPosition(new VInt3(new Vector3(Inside(Guest.X + (_corner % 2 == 0 ? -8 : 8), Outside), Room.Min.Y + (_corner < 2 ? Low : HighCorner), 0)));
        Aim();
    }

    /// <summary>Once it has turned halfway, a hit stops it, whoever's it is: others' hits have changed its health before they are told.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        int before = _known, left = _known = base.Hurt(hit);
        if (left >= before || left < 1 || !CheckActStatus((int)Skill2, 1) || _isStopped || Seconds * Turns < 0.5f) return left;
        (_isStopped, _frozenAt) = (true, Seconds);
        Stop();
        Sound("snid_stop");
        return left;
    }

    /// <summary>The blade points where it will go, and covers that side.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        _blade.LocalEuler = new(_angle * Side, 0, 0);
        _guard.LocalPosition = Way(_angle) * BladeAt + new Vector3(0, Low, 0);
    }
}
