using static Varno.Content.Bosses.Sorr.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A frying pan who gives lessons: fire from the fist, standing and kneeling, a flying kick along a line, an uppercut and hot fat. Lessons come in a fixed order,
/// and who has got so far that his teacher is half beaten also learns about the rain.
/// </summary>
public class Sorr : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dead = 3, Jump, Skill0 = 6, Skill1, Skill2, Skill3, Skill4, Skill5 }

    private const int Touch = 0, Fire1 = 1, Kick = 2, Upper = 3, Fat = 4, Rain = 5, Fists = 3, Drops = 5, RainTicks = 8, Sparks = 4, RainsEvery = 25 * 20;
    private const float LineTime = 0.6f, SpitTime = 1.5f, RainTime = 6, Above = 10, Jolt = 0.8f;
    /// <summary>Thousandths a second.</summary>
    private const int JumpSpeed = 20_000, KickRise = 14_000, KickSpeed = 22_000, UpperAhead = 6000, UpperRise = 13_000;
    private static readonly Vector3 Fist = new(1.9f, 0.8f, 0), Low = new(1.7f, 0.5f, 0), Lip = new(0.9f, 1.2f, 0), Pan = new(0.3f, 3.4f, 0);

    private static readonly MainStatus[][] Lessons = [[Skill0, Skill1, Jump], [Skill1, Skill0, Skill3, Jump]], LastLessons = [[Skill0, Skill1, Skill0, Skill4, Skill5], [Skill2, Skill1, Skill2, Skill3, Jump]];

    [Part("Strike")] private readonly CollideBullet _strike = null!;
    [Part("Blaze")] private readonly ParticleSystem _blaze = null!;

    private readonly Queue<MainStatus> _lesson = new();
    private readonly Deck<int> _courses = new(0, 1);
    private MainStatus _last;
    private int _nextDrop;
    [Tick] private int _rainsAt;

    /// <summary>Her feet and fists go to both sides.</summary>
    public Sorr() => (BodySlot, IsMirrored) = (Touch, true);

    protected override bool HasCompany => KicksOn;
    /// <summary>From the top of her uppercut she kicks.</summary>
    private bool KicksOn => AiState == AI_STATE.mob_003;
    /// <summary>The rain is no part of her lessons then: it comes whenever it is time, before all else.</summary>
    private bool RainsOnTime => AiState == AI_STATE.mob_005;
    private bool IsLow => Hp < MaxHp / 2;

    protected override void OnSpawned()
    {
        _lesson.Clear();
        _courses.Shuffle();
        _last = Idle;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(20);
        Readies("sorr_ready");
        Rests(Idle);
        Reaches([Skill0, Skill1, Skill4], up: OnLedge);
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => { Sound("osk_leap"); LeapTo(Room.FarEnd(NowPos.X), JumpSpeed); }));
        Move(Skill0, "jab", warns: Breathe).Times(Fists, 1, () => Punch(Fist), 0.175f).Until(() => Played > Fists);
        Move(Skill1, "skill_02", warns: Breathe).Times(Fists, 1, () => Punch(Low), 0.175f).Until(() => Played > Fists);
        Hangs(Skill2, "jump_loop", () => { Motion.Velocity = new(Side * 2000, KickRise, 0); Sound("osk_leap"); }, falls: fall => fall.Strikes(Kick, _strike).Trails("fire").Enter(KickDown).Each(() => { if (IsFlying && Arrived()) IsFlying = false; })).Each(() => AimAnew(Skill2, 5)).Until(static () => false);
        On(Skill2, 5, "jump_loop").Enter(AimKick).For(LineTime).Then(4);
        Move(Skill3, "skill_04", "landing", Breathe).Strikes(Upper, _strike).Trails("fire").Enter(() => { Motion.Velocity = new(Side * UpperAhead, UpperRise, 0); Sound("sorr_upper"); }).Until(() => Grounded || KicksOn && Motion.Velocity.y <= 0).Then(() =>
        {
            if (!Grounded)
            {
                Go(Skill2, 3);
                return;
            }
            Go(Skill3, 2);
            Land();
        });
        Move(Skill4, "spit").Times(Drops, 1, Spit, 0.2f).Until(() => Played > Drops);
        Move(Skill5, "skill_03").With(_blaze).Enter(() => { (IsInvincible, AllowAutoAim) = (true, false); Sound(BeforeRain); }).Repeats(Sparks, SpitTime / Sparks, SpitUp).Then(3);
        On(Skill5, 3, "skill_03_loop").With(_blaze).Enter(() => _nextDrop = 0).Each(RainDown).Until(() => Seconds > RainTime).Then(() => { (IsInvincible, AllowAutoAim) = (false, true); WaitToRain(); Go(Skill5, 2); });
        Dies(Dead).Enter(() => { StayThere(); IsInvincible = false; }).At(0.4f, Explode);
    }

    protected override void StartFight()
    {
        base.StartFight();
        WaitToRain();
    }

    /// <summary>What is heard before the rain.</summary>
    protected virtual string BeforeRain => "sorr_rain";

    private void WaitToRain() => _rainsAt = GameLogicUpdateManager.GameFrame + RainsEvery;

    protected override Enum NextMove()
    {
        if (RainsOnTime && _lesson.Count == 0 && GameLogicUpdateManager.GameFrame > _rainsAt) return _last = Skill5;
        if (_lesson.Count == 0 && (IsLow || _last == Skill2 || _last == Jump && VarnoBattleUtility.Random(0, 3) == 0))
            foreach (MainStatus part in (IsLow ? LastLessons : Lessons)[_courses.Draw()])
                if (part != Skill5 || !RainsOnTime) _lesson.Enqueue(part);
        return _last = _lesson.Count > 0 ? _lesson.Dequeue() : VarnoBattleUtility.Random(_last == Jump ? 1 : 0, 3) switch
        {
            0 => _last == Skill4 ? Skill2 : Jump,
            1 => Skill2,
            _ => IsStale(Skill4) ? Skill2 : Skill4,
        };
    }

    /// <summary>Whoever has listened knows what comes.</summary>
    private void Breathe() => Sound("sorr_breath");

    private void Punch(Vector3 hand)
    {
        Sound("sorr_fire");
        Fire(Fire1, NowPos + hand with { X = Side * hand.X }, Ahead);
    }

    /// <summary>From above she shows where she will come down: on whoever is nearest by then.</summary>
    private void AimKick()
    {
        UpdateDirection();
        Warn(NowPos, Spot, LineTime);
        Sound("sorr_aim");
    }

    private Vector3 Spot => new(Inside(TargetPos.vec3.X), MathF.Max(TargetPos.vec3.Y, Room.Min.Y), 0);

    /// <summary>Straight along her line, however far.</summary>
    private void KickDown()
    {
        IsFlying = true;
        MoveTo(Spot, KickSpeed);
        Sound("sorr_kick");
    }

    /// <summary>Straight ahead, so that one can jump over it.</summary>
    private void Spit()
    {
        Sound("sorr_fat");
        Fire(Fat, At(Lip), Ahead);
    }

    /// <summary>What comes down has to go up first.</summary>
    private void SpitUp(int spark)
    {
        Sound("sorr_fire");
        Effect("fxuse_sorr_spit", At(Pan));
        Shake(Jolt);
    }

    private void RainDown()
    {
        if (Seconds * 20 < _nextDrop) return;
        _nextDrop += RainTicks;
        Vector3 ends = new(Room.Min.X + Room.Width * Dice.Range(4, 97) / 100f, Room.Min.Y, 0), slant = new(Side * Above / 2, -Above, 0);
        // Where a wall is in its way it comes from the other side.
        if (Inside(ends.X - slant.X, 0) != ends.X - slant.X) slant.X = -slant.X;
        Warn(ends - slant, ends, LineTime);
        Fire(Rain, ends - slant, slant);
        Sound("sorr_fire");
        Shake(Jolt);
    }
}
