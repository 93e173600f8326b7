using static Varno.Content.Bosses.Ysa.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Grinds every road smooth: slides on her belly from wall to wall, spits salt, puts up guests of salt, and snows sideways until they all stand at one wall.</summary>
public class Ysa : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Jump, Blizzard, Shoot, Slide, Guests, Dead = 8 }

    protected const int Touch = 0, Salt = 1, Belly = 2, Breath = 3, Guest = 4;
    private const int Shots = 4, Wind = 5000, WallLock = 15_000, ShortLock = 7500, GuestTime = 2000, BreathEvery = 200;
    private const float Apart = 1.4f, Clear = 0.7f, SnowTime = 3, SnowsAgain = 75, Across = 2.1f, Knee = 1, BarHeight = 5.1f, BarBehind = 2, ArmHeight = 2.5f, BarSpeed = 8;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 8000, DashSpeed = 15_000, JumpSpeed = 18_000;
    protected static readonly Vector3 Spout = new(1.1f, 0.8f, 0);
    private static readonly Weights<MainStatus> NoShots = new((Jump, 1), (Blizzard, 1), (Slide, 1), (Guests, 1)), NoSnow = new((Jump, 1), (Shoot, 2), (Slide, 4), (Guests, 2));

    [Part("Slide")] private readonly CollideBullet _belly = null!;
    [Part("Bar")] private readonly SentPart _bar = null!;

    private readonly Deck<MainStatus> _moves = new(Jump, Blizzard, Shoot, Shoot, Slide, Slide, Guests, Guests, Guests);
    private readonly List<SaltGuest> _guests = [];
    private int _placed, _breaths;

    public Ysa() => BodySlot = Touch;

    /// <summary>Beside another Warden she leaves people the walls sooner. There is also one who never makes it snow.</summary>
    private bool HasPartner => AiState == AI_STATE.mob_002;
    private bool NeverSnows => AiState == AI_STATE.mob_003;
    /// <summary>Then her slide also hurts those who came to help her.</summary>
    private bool IsAlone => !HasPartner && !NeverSnows;

    /// <summary>Whoever stands in her way now breaks.</summary>
    public bool IsSliding() => Is(Slide);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        _moves.Shuffle();
        _guests.Clear();
    }

    protected override void Statuses()
    {
        Enters(Debut, "ysa_hello");
        Readies("ysa_ready");
        Rests(Idle);
        Reaches([Slide], up: OnLedge);
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => Leap(Side * MoveSpeed)));
        Move(Shoot, "spit").Times(Shots, 1, Spit).Until(() => Played > Shots - 0.5f);
        Move(Slide, "slide").Strikes(Belly, _belly).Hums("ysa_slide_lp").Trails("flour").Enter(() => { HasBounced = false; if (IsAlone) Sweep(_belly, Belly); Advance(DashSpeed); }).Each(Glide).Until(() => Math.Abs(Motion.Velocity.x) <= Slows);
        Move(Guests, "skill_03", warns: () => { if (WallWithin(Apart, Side)) UpdateDirection(-Side); }).Enter(() => _placed = _breaths = 0).Each(Invite).Until(() => AiTimer.GetMillisecond() > GuestTime);
        Hangs(Blizzard, "skill_04_loop", LeapToMiddle, falls: fall => fall.Enter(Calm)).Enter(() => Snow()).For(SnowTime);
        if (NeverSnows) Omits(Blizzard);
        Dies(Dead).Enter(() => { Calm(); _bar.Return(BarSpeed); }).At(0.4f, Explode);
    }

    /// <summary>From the start everybody sees where she will hang.</summary>
    protected override void StartFight()
    {
        base.StartFight();
        if (NeverSnows) return;
        _bar.Put(BarPlace + BarSpeed * Vector3.UnitY);
        _bar.Send(BarPlace, BarSpeed);
    }

    private Vector3 BarPlace => new(Room.Center.X, Room.Min.Y + BarHeight, BarBehind);

    protected bool HasBounced { get; private set; }
    /// <summary>What she loses of her speed in each tick of a slide.</summary>
    protected virtual int Slows => 200;

    /// <summary>As long as guests stand, she sweeps them up; then she thinks of something else than last time. Nothing hurts while it snows: that never goes on for twice as long.</summary>
    protected override Enum NextMove()
    {
        if (NeverSnows) return Vary(NoSnow);
        if (_guests.Count > 0)
        {
            bool stand = _guests.Exists(static guest => guest.InGame), snows = stand && VarnoBattleUtility.Random(0, 100) < SnowsAgain;
            if (snows || !stand) _guests.Clear();
            return snows ? Blizzard : Slide;
        }
        MainStatus next = Vary(_moves.Draw);
        return next != Last ? next : next switch { Shoot => Vary(NoShots), Blizzard => Vary(NoSnow), _ => next };
    }

    /// <summary>What she has done, not what she has only thought of: a slide reaches nobody on a ledge.</summary>
    protected MainStatus Last { get; private set; }

    protected override void Begin(int status)
    {
        Last = (MainStatus)status;
        base.Begin(status);
    }

    protected void Leap(int x)
    {
        Motion.Velocity = new(x, JumpSpeed, 0);
        Sound("osk_leap");
    }

    /// <summary>She looks where she leaps, and that is where everybody is blown.</summary>
    private void LeapToMiddle()
    {
        float way = Room.Center.X - NowPos.X;
        if (way != 0) UpdateDirection(MathF.Sign(way));
        Leap((int)(way * Across * 1000));
    }

    /// <summary>Before each handful, and not only before the first.</summary>
    protected virtual bool TurnsToSpit => true;

    /// <summary>Along the floor, unless somebody before her looks down on her from a ledge.</summary>
    private void Spit()
    {
        if (TurnsToSpit) UpdateDirection();
        Sound("ysa_spit");
        Vector3 from = NowPos + Spout with { X = Side * Spout.X };
        if (TargetPos.vec3.Y > from.Y && (TargetPos.vec3.X - NowPos.X) * Side >= 0) FireAt(Salt, from);
        else Fire(Salt, from, Ahead);
    }

    /// <summary>She slows down, and comes back from each wall.</summary>
    private void Glide()
    {
        if (AtWall)
        {
            HasBounced = true;
            UpdateDirection(-Side);
            Motion.Velocity = Motion.Velocity with { x = -Motion.Velocity.x };
            Sound("ysa_bounce");
            Shake(0.6f);
        }
        if (Math.Abs(Motion.Velocity.x) > Slows) Motion.Velocity = Motion.Velocity with { x = Motion.Velocity.x - Side * Slows };
    }

    /// <summary>Guests of salt come one behind the other, never into a wall.</summary>
    private void Invite()
    {
        SKILL_TABLE guest = EnemyWeapons[Guest].BulletData!;
        int time = (int)AiTimer.GetMillisecond();
        if (time >= _breaths * BreathEvery)
        {
            _breaths++;
            Fire(Breath, NowPos + Spout with { X = Side * Spout.X }, Ahead);
        }
        if (time < _placed * guest.n_FIRE_SPEED) return;
        float way = (_placed++ + 1) * Apart;
        Hit2D wall = Physics2D.Ray(new(NowPos.X, NowPos.Y + Knee), new(Side, 0), way + Clear, Controller.collisionMask);
        if (wall.Collider is not null) way = wall.Distance - Clear;
        if (SpawnSubMob((int)guest.f_EFFECT_X, NowPos + way * Ahead, Side) is SaltGuest) Sound("ysa_guest");
    }

    protected override void Welcome(EnemyControllerBase mob)
    {
        if (mob is not SaltGuest salt) return;
        salt.Host = this;
        _guests.Add(salt);
    }

    /// <summary>She hangs there, and it snows salt: everybody is blown the way she looks.</summary>
    protected virtual void Snow()
    {
        Controller.SetLogicPosition(new VInt3(new Vector3(BarPlace.X, BarPlace.Y - ArmHeight, 0)));
        (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, true);
        RaiseWind(Side * Wind, "fxuse_ysa_snow");
        LockWalls(HasPartner ? ShortLock : WallLock);
        Sound("ysa_snow");
    }

    private void Calm()
    {
        Motion.IgnoreGravity = false;
        RaiseWind(0);
    }
}
