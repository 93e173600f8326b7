namespace Varno.Content.Bosses;

/// <summary>What clay copies of the crew do alike.</summary>
public abstract class ClayCast : BossController
{
    protected const int Touch = 0;
    protected static readonly Vector3 Gun = new(1.7f, 0.8f, 0), Blade = new(1.8f, 0.9f, 0), Heart = new(0, 1.5f, 0);

    /// <summary>Whoever was hit is safe for so many seconds: the hardest blow waits for that.</summary>
    protected const float Breath = 0.8f;
    private const float Stands = 1.4f, Barrel = 1.6f;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int Back = 2500;

    [Part("R Fist")] private readonly Transform _gunHand = null!;
    [Part("L ShootPoint")] private readonly Transform _bladeHand = null!;
    [Part("R ShootPoint")] private readonly Transform _barrel = null!;

    private Vector3 _shot;

    protected ClayCast()
    {
        (BodySlot, IsMirrored) = (Touch, true);
        Readies("cast_load");
    }

    protected override int Pause => 200;

    /// <summary>Its gun is out, and points along the way of its shots.</summary>
    protected virtual bool IsAiming => false;

    /// <summary>The middle of the arc that its blade draws.</summary>
    protected virtual Vector3 CutFrom => new(1.3f, 1.4f, 0);

    /// <summary>The way along which it shoots from its gun, or is about to.</summary>
    protected Vector3 ShotWay
    {
        private get => _shot == Vector3.Zero ? Ahead : Vector3.Normalize(_shot);
        set => _shot = value;
    }

    /// <summary>Its gun turns around its elbow.</summary>
    private Vector3 Elbow => At(Gun) - Barrel * Ahead;

    /// <summary>There its gun ends.</summary>
    protected Vector3 Muzzle => Elbow + Barrel * ShotWay;

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points(IsAiming, _gunHand.Position + ShotWay, _gunHand);
    }

    /// <summary>Something gathers there: it will come out soon.</summary>
    protected void Load(Vector3 at)
    {
        Effect("fxuse_cast_load", at);
        Sound("cast_load");
    }

    /// <summary>The same at its gun, which points straight ahead.</summary>
    protected void LoadGun()
    {
        ShotWay = Ahead;
        Load(Muzzle);
    }

    /// <summary>The same in the hand with which it cuts, wherever that goes.</summary>
    protected void LoadBlade() => LoadIn(_bladeHand);

    /// <summary>The same in its gun, wherever that points.</summary>
    protected void LoadBarrel() => LoadIn(_barrel);

    private void LoadIn(Transform hand)
    {
        Effect("fxuse_cast_load", hand);
        Sound("cast_load");
    }

    /// <summary>Its gun points at its target.</summary>
    protected void TakeAim()
    {
        FaceTarget();
        ShotWay = Toward(Elbow);
    }

    /// <summary>It loads its gun, and a line shows where it aims.</summary>
    protected void Aim()
    {
        TakeAim();
        Load(Muzzle);
        Warn(Muzzle, Muzzle + Toward(Muzzle), 0.8f);
    }

    protected BulletBase? Shoot(int slot, Vector3 from, Vector3 way, string cue = "cast_shot")
    {
        Sound(cue);
        return Fire(slot, from, way);
    }

    /// <summary>From its gun, which turns there.</summary>
    protected BulletBase? ShootAlong(int slot, Vector3 way, string cue = "cast_shot")
    {
        ShotWay = way;
        return Shoot(slot, Muzzle, way, cue);
    }

    /// <summary>From its gun, to a place at which the shot stays for so many seconds.</summary>
    protected void HangUp(int slot, Vector3 place, float seconds)
    {
        UpdateDirection(place.X > NowPos.X ? 1 : -1);
        ShotWay = place - Elbow;
        if (Shoot(slot, Muzzle, place - Muzzle) is not LocateBullet shot) return;
        shot.LifeTime = seconds;
        shot.SetEndPos(place);
    }

    /// <summary>Turns to where it sees its target: between two shots that may be behind it, and it would shoot through itself.</summary>
    protected void FaceTarget() => UpdateDirection(MathF.Sign(Toward(NowPos).X));

    /// <summary>From his gun, at his target.</summary>
    protected BulletBase? ShootAt(int slot, string cue = "cast_shot")
    {
        TakeAim();
        Sound(cue);
        return FireAt(slot, Muzzle);
    }

    protected void Cut()
    {
        Effect("fxuse_cast_cut", At(CutFrom));
        Sound("cast_cut");
    }

    /// <summary>Its end: it looks at whoever has beaten it for a moment, and is gone.</summary>
    protected Phase GoesQuietly<S>(S death) where S : struct, Enum
    {
        Phase stands = FallsBack(Dies(death, "hurt_loop").Enter(() => { Motion.IgnoreGravity = false; FaceWinner(); })).For(Stands);
        stands.Then(1);
        IsGone(death, 1);
        return stands;
    }

    protected void FaceWinner()
    {
        if (!Exists(Target)) Target = NearestOfAll;
        UpdateDirection();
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
