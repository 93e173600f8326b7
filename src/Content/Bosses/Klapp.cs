using static Varno.Content.Bosses.Klapp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Can't stop clapping. His gloves fly about while he comes down on people, throws flowers, or leaves a gap between two rows of them. Whom a glove holds he thanks in person.
/// Each time he has lost a quarter of himself, first the gloves come down from above and then he does, and a light goes over the stage.
/// </summary>
public sealed class Klapp : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Die }

    private const int Touch = 0, Gloves = 1, Shock = 2, Flower = 3, Row = 4, Fist = 5, Light = 6;
    private const int Rises = 9000, Ascends = 3000, Drifts = 6000, Falls = 17_000, Punches = 15_000, Throws = 8, Quarters = 4;
    private const float Gasps = 0.4f, Hover = 1.5f, High = 2.9f, LineTime = 0.9f, Beside = 4.5f, Near = 1.8f, Chest0 = 1, FromAngle = -18, ToAngle = 50, LightTime = 3.2f, Patience = 4, Seen = 5, Hangs = 0.7f, Sky = 10, AboveTime = 1.7f, ShootHandTime = 0.25f;
    /// <summary>From the far end of the room he would be cut off by the picture's edge.</summary>
    private const float Sight = 17;

    [Part("L Fist")] private readonly Transform _leftHand = null!;
    [Part("R Fist")] private readonly Transform _rightHand = null!;
    [Part("Fist")] private readonly CollideBullet _fist = null!;
    [Part("Wall")] private readonly CollideBullet _wall = null!;

    private KlappGlove? _left, _right;
    private int _quarters, _errands;
    private bool _wasBeaten;
    private bool _lightRises, _hasShone, _sends;
    /// <summary>Where he comes down before his light.</summary>
    private float _end;

    public Klapp() => BodySlot = Touch;

    protected override int Pause => 900;
    private bool IsOut => _left is { InGame: true } && _right is { InGame: true };
    private bool AreFree => !IsOut || _left!.IsFree && _right!.IsFree;
    /// <summary>The glove that holds somebody.</summary>
    private KlappGlove? Holding => _left is { InGame: true, Holds: true } ? _left : _right is { InGame: true, Holds: true } ? _right : null;

    protected override void OnSpawned()
    {
        (_quarters, _errands, _hasShone, _wasBeaten) = (Quarters - 1, 0, false, WasBeaten);
        TakeBack();
        base.OnSpawned();
        IsFlying = true;
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // He stands there like any curtain, rises, and claps.
        EntersFromNothing(Debut, "klapp_clap", -Hangs);
        On(Debut, 3, "idle_loop").Enter(() => MoveTo(Afloat, Ascends)).Until(Arrived).Then(4);
        On(Debut, 4, "debut").Then(StartFight);
        Readies("klapp_ready");
        Rests(Idle).Enter(Stop);
        Reaches([Skill1, Skill2], far: Sight + 1);

        On(Skill0, "idle_loop").Enter(() => MoveTo(new(Inside(Quarry.X), Room.Min.Y + High, 0), Rises)).Until(Arrived).Then(1);
        On(Skill0, 1, "skill_02_start").Enter(() => Warn(NowPos, Floor, LineTime)).For(LineTime).Then(2);
        On(Skill0, 2, "skill_02_loop").Enter(() => { MoveTo(Floor, Falls); Sound("klapp_fall"); }).Until(Arrived).Then(3);
        On(Skill0, 3, "skill_02_end").Enter(Crash).For(1).Then(4);
        On(Skill0, 4, "idle_loop").Enter(Rise).Until(Arrived).Then(5);
        MakesRoom(Skill0);

        Move(Skill1, "skill_05").Times(Throws, 0.5f, ThrowFlower, 0.3f).Until(() => Played > Throws / 2);
        Move(Skill2, "skill_04").At(0.4f, ThrowRows);
        Move(Skill5, "skill_05").At(0.1f, Send);

        // From the side of the nearer wall, so that his guest flies to the other one.
        On(Skill3, "idle_loop").Enter(() =>
        {
            // Nothing else hurts his guest.
            Harmless();
            _left?.Spares();
            _right?.Spares();
            Vector3 held = Holding?.Transform.Position ?? NowPos;
            UpdateDirection(held.X < Room.Center.X ? 1 : -1);
            held -= Near * Ahead;
            MoveTo(held with { X = Inside(held.X) }, Falls);
        }).Until(Arrived).Then(1);
        On(Skill3, 1, "skill_01_start").Then(2);
        On(Skill3, 2, "skill_01_loop").Strikes(Fist, _fist).Enter(() => { _fist.Transform.Position = Holding?.Transform.Position ?? NowPos + Near * Ahead; Sound("klapp_clap"); })
            .Until(() => Holding is not { } glove || Hurls(glove.Hand, new(Side * Punches, 0, 0))).Then(() => { if (Holding is { } glove) LetsFly(glove.Hand, _wall, Fist); Go(Skill3, 3); });
        On(Skill3, 3, "skill_01_end").Then(4);
        On(Skill3, 4, "idle_loop").Enter(() => { Body(Touch); Rise(); }).Until(Arrived).Then(5);
        MakesRoom(Skill3);

        On(Skill6, "idle_loop").Enter(() => Recall(_left, _right)).Until(() => AreFree || Seconds > Patience).Then(() => { PutOn(); Go(Skill4); });
        // Up and out of sight. His gloves come down first, and he after them, at the end where nobody was.
        On(Skill4, "idle_loop").Enter(() => { _lightRises = Dice.Range(0, 2) > 0; _end = EndAt(Room.FarEnd(Quarry.X)); MoveTo(NowPos with { Y = Room.Min.Y + Sky }, Rises); }).Until(Arrived).Then(1);
        On(Skill4, 1, "skill_04_start").Enter(() => { GoAbove(); Send(); }).Repeats(2, ShootHandTime, Dive).Until(() => Seconds > 1 && AreFree || Seconds > Patience).Then(5);
        On(Skill4, 5, "skill_02_loop").Enter(() => { MoveTo(Floor, Falls); Sound("klapp_fall"); }).Until(Arrived).Then(() => { Land(); Go(Skill4, 6); });
        On(Skill4, 6, "idle_loop").Enter(Rise).Until(Arrived).Then(2);
        On(Skill4, 2, "skill_04_loop").Enter(() => { Warn(Lamp, Lamp + 5 * Beam(0), LineTime); Sound("klapp_light"); }).For(LineTime).Then(3);
        On(Skill4, 3, "skill_04_loop").Spends(Light, () => Fire(Light, Lamp, Beam(Seconds / LightTime))).Until(() => Seconds > LightTime).Then(4);
        // He puts them on one after the other.
        On(Skill4, 4, "skill_04_end").Enter(() => Recall(_right)).Until(() => Played > 1 && IsHome(_right) || Seconds > Patience).Then(() => { PutOnRight(); Go(Skill4, 7); });
        On(Skill4, 7, "skill_04_end").Enter(() => Recall(_left)).Until(() => IsHome(_left) || Seconds > Patience).Then(() => { PutOn(); Go(Idle); });
        // The first time he is only out of breath, at the right wall, or as near to it as one sees him. Who beats him again bursts him.
        Dies(Die, "hurt_loop").Enter(TakeBack).For(Gasps).Then(() => Go(Die, _wasBeaten ? 1 : 3));
        On(Die, 1, "dead").At(0.4f, Explode);
        On(Die, 3, "hurt_loop").Enter(() => { Motion.IgnoreGravity = true; MoveTo(new(Inside(MathF.Min(Room.Max.X, Quarry.X + Seen)), Room.Min.Y, 0), Rises); }).Until(Arrived).Then(4);
        On(Die, 4, "dead").Enter(() => { Stop(); UpdateDirection(-1); Land(); }).At(0.5f, LieDown);
    }

    /// <summary>Between two lights he claps at least once, however fast he loses.</summary>
    protected override Enum NextMove()
    {
        bool owes = Hp * Quarters < MaxHp * _quarters && !_hasShone;
        if (owes) return IsOut ? Skill6 : Skill4;
        if (!IsOut) return Skill5;
        return Holding is not null ? Skill3 : AnyFrom(Skill0, Skill3);
    }

    protected override void StartFight()
    {
        Controller.SetLogicPosition(new VInt3(Afloat));
        base.StartFight();
    }

    /// <summary>Whom a glove holds he thanks at once.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (InGame && Hp > 0 && Holding is not null && (Is(Idle) || Is(Skill0) || Is(Skill1) || Is(Skill2))) Decide(Skill3);
    }

    /// <summary>Whether his gloves can be sent, and which errand is next.</summary>
    protected override void PassStance(StateText state) => (_sends, _errands, _wasBeaten) = (state.Pass(IsOut && AreFree), state.Pass(_errands), state.Pass(_wasBeaten));

    /// <summary>While he does something, his gloves do something else.</summary>
    protected override void Begin(int status)
    {
        base.Begin(status);
        _hasShone = Is(Skill4) || Is(Skill6);
        if (_hasShone) _quarters = Math.Min(_quarters, Math.Max(0, (Hp * Quarters - 1) / MaxHp));
        if (!IsOut || !_sends || !(Is(Skill0) || Is(Skill1) || Is(Skill2))) return;
        Vector3 middle = Quarry + Chest0 * Vector3.UnitY;
        if (++_errands % 3 == 0)
        {
            (Dice.Range(0, 2) == 0 ? _left : _right)!.Grabs(middle);
            return;
        }
        _left!.Claps(middle with { X = Inside(middle.X - Beside) }, middle);
        _right!.Claps(middle with { X = Inside(middle.X + Beside) }, middle);
    }

    private Vector3 Floor => NowPos with { Y = Room.Min.Y };
    private Vector3 Lamp => NowPos + new Vector3(Side, 1.2f, 0);
    private Vector3 Afloat => new(Inside(NowPos.X), Room.Min.Y + Hover, 0);
    private void Rise() => MoveTo(Afloat, Rises);
    /// <summary>At that wall, or as near to it as one sees him.</summary>
    private float EndAt(float wall) => Inside(Math.Clamp(wall, Quarry.X - Sight, Quarry.X + Sight), 2);

    /// <summary>Whoever he has come down on or thanked gets some room: he goes to the nearer wall, and turns round.</summary>
    private void MakesRoom(MainStatus status) => On(status, 5, "idle_loop").Enter(() => MoveTo(Afloat with { X = EndAt(NowPos.X < Room.Center.X ? Room.Min.X : Room.Max.X) }, Drifts)).Until(Arrived)
        .Then(() => { FaceMiddle(); Go(Idle); });

    private void GoAbove()
    {
        Controller.SetLogicPosition(new VInt3(NowPos with { X = _end }));
        FaceMiddle();
        Warn(NowPos, Floor, AboveTime);
    }

    /// <summary>His light goes from the floor before him upward, or comes down to it.</summary>
    private Vector3 Beam(float share)
    {
        float angle = float.DegreesToRadians(float.Lerp(FromAngle, ToAngle, _lightRises ? share : 1 - share));
        return new(Side * SteadyMath.Cos(angle), SteadyMath.Sin(angle), 0);
    }

    private void Crash()
    {
        Land();
        for (int side = -1; side < 2; side += 2) Fire(Shock, Floor + new Vector3(side, 0.5f, 0), new(side, 0, 0));
    }

    private void ThrowFlower()
    {
        UpdateDirection();
        Vector3 from = ((int)(Played * 2) % 2 == 0 ? _leftHand : _rightHand).Position with { Z = 0 };
        Sound("klapp_flower");
        FireAt(Flower, from);
    }

    /// <summary>Three above, and below as many as fit above the floor: there is room in between.</summary>
    private void ThrowRows()
    {
        Sound("klapp_flower");
        for (int i = 1; i < 4; i++)
            for (int side = -1; side < 2; side += 2)
            {
                Vector3 from = NowPos + new Vector3(Side * i * 0.5f, Chest0 + side * (1 + 0.8f * i), 0);
                if (from.Y <= Room.Min.Y) continue;
                Effect("fxuse_klapp_recall", from);
                Fire(Row, from, Ahead);
            }
    }

    // Gloves.

    /// <summary>One that was left alone comes back first.</summary>
    private void Send()
    {
        TakeBack();
        foreach (Transform hand in (ReadOnlySpan<Transform>)[_leftHand, _rightHand]) Summon(Gloves, hand.Position with { Z = 0 });
        _leftHand.SceneObject.IsOn = _rightHand.SceneObject.IsOn = !IsOut;
        Sound("klapp_send");
    }

    /// <summary>The left one comes first. Whoever hears of new ones late may still have the old ones.</summary>
    protected override void Welcome(EnemyControllerBase mob)
    {
        if (mob is not KlappGlove glove) return;
        glove.Belongs(this);
        (_left, _right) = (_right, glove);
    }

    /// <summary>The left one first, and the other one a moment later.</summary>
    private void Dive(int glove)
    {
        float third = Room.Width / 3;
        if (glove == 0) _left?.Dives(new(Room.Min.X + third, Room.Min.Y + 0.6f, 0));
        else _right?.Dives(new(Room.Max.X - third, Room.Min.Y + 0.6f, 0));
    }

    private static bool IsHome(KlappGlove? glove) => glove is not { InGame: true, IsFree: false };

    private void Recall(params ReadOnlySpan<KlappGlove?> gloves)
    {
        Stop();
        foreach (Transform hand in (ReadOnlySpan<Transform>)[_leftHand, _rightHand]) Effect("fxuse_klapp_recall", hand.Position);
        Sound("klapp_recall");
        foreach (KlappGlove? glove in gloves) glove?.Go(KlappGlove.MainStatus.Skill3);
    }

    private void PutOnRight()
    {
        if (_right is { InGame: true } glove) glove.BackToPool();
        _rightHand.SceneObject.IsOn = true;
        Sound("klapp_glove");
    }

    private void PutOn()
    {
        TakeBack();
        Sound("klapp_glove");
    }

    private void TakeBack()
    {
        foreach (KlappGlove? glove in (ReadOnlySpan<KlappGlove?>)[_left, _right])
            if (Exists(glove) && glove.InGame) glove.BackToPool();
        (_left, _right) = (null, null);
        _leftHand.SceneObject.IsOn = _rightHand.SceneObject.IsOn = true;
    }
}
