namespace Varno.Content.Bosses;

/// <summary>What clay copies of the crew do alike.</summary>
public abstract class ClayCast : BossController
{
    protected const int Touch = 0;
    protected static readonly Vector3 Gun = new(1.7f, 0.8f, 0), Blade = new(1.8f, 0.9f, 0), Heart = new(0, 1.5f, 0);

    /// <summary>Whoever was hit is safe for so many seconds: the hardest blow waits for that.</summary>
    protected const float Breath = 0.8f;
    private const float Stands = 1.4f, Before = 4;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int Back = 2500;

    [Part("R Fist")] private readonly Transform _gunHand = null!;

    private Vector3 _way, _shot;

    protected ClayCast()
    {
        BodySlot = Touch;
        Readies("cast_load");
    }

    protected override int Pause => 200;

    /// <summary>Where its gun points just now, if it is out.</summary>
    protected virtual Vector3? GunWay => null;

    /// <summary>The way along which it shoots from its gun, or is about to.</summary>
    protected Vector3 ShotWay => _shot == Vector3.Zero ? Ahead : _shot;

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        Vector3? way = GunWay;
        if (way is { } aimed && aimed != Vector3.Zero) _way = aimed;
        Points(way is not null && _way != Vector3.Zero, At(Gun) + Before * Vector3.Normalize(_way), _gunHand);
    }

    /// <summary>Something gathers there: it will come out soon.</summary>
    protected void Load(Vector3 at)
    {
        if (at == At(Gun)) _shot = Ahead;
        Effect("fxuse_cast_load", at);
        Sound("cast_load");
    }

    /// <summary>He loads his gun, and a line shows where he aims.</summary>
    protected void Aim()
    {
        Load(At(Gun));
        _shot = Toward(At(Gun));
        Warn(At(Gun), At(Gun) + _shot, 0.8f);
    }

    protected BulletBase? Shoot(int slot, Vector3 from, Vector3 way, string cue = "cast_shot")
    {
        if (from == At(Gun)) _shot = way;
        Sound(cue);
        return Fire(slot, from, way);
    }

    /// <summary>Turns to where it sees its target: between two shots that may be behind it, and it would shoot through itself.</summary>
    protected void FaceTarget() => UpdateDirection(MathF.Sign(Toward(NowPos).X));

    /// <summary>From his gun, at his target.</summary>
    protected BulletBase? ShootAt(int slot, string cue = "cast_shot")
    {
        FaceTarget();
        _shot = Toward(At(Gun));
        Sound(cue);
        return FireAt(slot, At(Gun));
    }

    protected void Cut()
    {
        Effect("fxuse_cast_cut", At(Blade));
        Sound("cast_cut");
    }

    /// <summary>Its end: it stands there for a moment, and is gone.</summary>
    protected Phase GoesQuietly<S>(S death) where S : struct, Enum
    {
        Phase stands = FallsBack(Dies(death, "hurt_loop").Enter(() => Motion.IgnoreGravity = false)).For(Stands);
        stands.Then(1);
        IsGone(death, 1);
        return stands;
    }

    /// <summary>Beaten in the air it falls backwards.</summary>
    protected Phase FallsBack(Phase falls) => falls.Enter(() => Advance(Grounded ? 0 : -Back)).Each(() => { if (Grounded) StopX(); });

    /// <summary>From that phase on nobody sees it any more.</summary>
    protected void IsGone<S>(S death, int phase) where S : struct, Enum => On(death, phase, "gone").Enter(() => { Effect("fxuse_cast_gone", NowPos); Sound("cast_gone"); }).For(0).Then(Depart);

    /// <summary>Thousandths a second: ahead and upward.</summary>
    protected void Leap(int ahead, int rise)
    {
        Motion.Velocity = new(Side * ahead, rise, 0);
        Sound("cast_hop");
    }
}
