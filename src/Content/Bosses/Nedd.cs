using static Varno.Content.Bosses.Nedd.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Stands behind the fight and kneads it: a fist comes down where somebody stood, or wipes along the floor. Shots stick in his fists; only the trough feels them.</summary>
public class Nedd : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Intro, Punch, LeftSwing, RightSwing, Dead }

    private const int Blow = 0, Wipe = 1, LeftFist = 1, RightFist = 2;
    /// <summary>Units, and units a second.</summary>
    private const float Height = 5.5f, Half = 0.55f, Lifts = 12, Falls = 30, Wipes = 13, Goes = 9, LineTime = 0.9f, Deep = 7;
    /// <summary>How far his head turns, in degrees, and how quickly.</summary>
    private const float DegreesAUnit = 12, MostTurn = 48, Follows = 8;
    private static readonly Weights<MainStatus> Moves = new((Punch, 2), (LeftSwing, 1), (RightSwing, 1));

    [Part("L Dough")] private readonly SentPart _left = null!;
    [Part("R Dough")] private readonly SentPart _right = null!;

    private SentPart _fist = null!;
    private Transform _head = null!;
    private float _looks;
    private Vector3 _mark;

    public Nedd() => BodySlot = NoBody;

    protected override void OnCreated()
    {
        base.OnCreated();
        _head = ModelTransform!.FindDeep("Face")!;
    }

    protected override void OnSpawned()
    {
        base.OnSpawned();
        GuardTransform!.AddRange([LeftFist, RightFist]);
    }

    protected override void Statuses()
    {
        Enters(Intro);
        EntersFromBelow(Intro, "landing", "nedd_rise", Deep);
        Readies("nedd_ready");
        Rests(Idle).Enter(Home);
        Move(Punch, "skill_02", warns: Lift).Enter(() => Strike(Blow, _mark, Falls)).Until(() => _fist.Arrived && Played > 1);
        Move(LeftSwing, "skill_01", warns: () => Reach(Room.Max.X, Room.Min.X)).Enter(() => Strike(Wipe, _mark, Wipes)).Each(Dust).Until(() => _fist.Arrived);
        Move(RightSwing, "skill_01", warns: () => Reach(Room.Min.X, Room.Max.X)).Enter(() => Strike(Wipe, _mark, Wipes)).Each(Dust).Until(() => _fist.Arrived);
        // First his fists, then he.
        Dies(Dead).Enter(Home).At(0.05f, () => Crack(_left)).At(0.22f, () => Crack(_right)).At(0.4f, Explode);
    }

    protected override Enum NextMove() => Vary(Moves);

    /// <summary>The nearer fist rises over the place where his target stands.</summary>
    private void Lift()
    {
        Vector3 target = TargetPos.vec3;
        _fist = target.X < NowPos.X ? _left : _right;
        _mark = GroundBelow(target with { X = Inside(target.X), Y = target.Y + Half }, ledges: true) + Half * Vector3.UnitY;
        Vector3 above = _mark + Height * Vector3.UnitY;
        _fist.Send(above, Lifts);
        Warn(above, _mark, LineTime);
    }

    /// <summary>A fist goes to one wall, to come back along the floor.</summary>
    private void Reach(float from, float to)
    {
        CallCompany(every: 12);
        _fist = from < to ? _left : _right;
        Vector3 start = GroundBelow(TargetPos.vec3 + Half * Vector3.UnitY, ledges: true) with { X = Inside(from), Z = 0 } + Half * Vector3.UnitY;
        _mark = start with { X = Inside(to) };
        _fist.Send(start, Lifts);
        Warn(start, _mark, LineTime);
    }

    private void Strike(int slot, Vector3 to, float speed)
    {
        CollideBullet blow = _fist.SceneObject.Get<CollideBullet>()!;
        Arm(blow, slot);
        Sound(slot == Blow ? "nedd_punch" : "nedd_wipe");
        _fist.Send(to, speed, () =>
        {
            // The box is drawn on its way for one tick more.
            _fist.Send(to, speed, blow.BackToPool);
            if (slot == Wipe) return;
            Effect("fxuse_nedd_flour", to);
            Shake(1);
        });
    }

    /// <summary>What lies on the floor flies up behind a fist that wipes it.</summary>
    private void Dust() => Effect("fxuse_trail_flour", _fist.Place);

    private void Crack(SentPart fist) => Effect("FX_BOSS_EXPLODE1", fist.Place);

    /// <summary>His head turns after whoever he means, and to the place where he punches. While he wipes he has no eyes for anybody.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        float way = Hp < 1 || Is(LeftSwing) || Is(RightSwing) || !Exists(Target) ? 0 : (Is(Punch) ? _mark.X : Target!.Transform.Position.X) - Transform.Position.X;
        float turn = Math.Clamp(-way * DegreesAUnit, -MostTurn, MostTurn);
        _looks = float.Lerp(_looks, turn, MathF.Min(1, Follows * GameTime.Delta));
        _head.LocalEuler = _head.LocalEuler with { Y = _looks };
    }

    private void Home()
    {
        _left.Return(Goes);
        _right.Return(Goes);
    }
}
