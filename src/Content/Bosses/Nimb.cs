using static Varno.Content.Bosses.Nimb.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Sees to it that he is right: he calls the clouds, and from then on it hails wherever somebody stands. Needles that come back from the walls, a shower along his needle,
/// and a charge that ends in a grip belong to the forecast, always in this order.
/// His row says how bad the weather is, and whether he waits for it at all.
/// </summary>
public class Nimb : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die = 8 }

    private const int Touch = 0, Hail = 1, Needle = 2, Shower = 3, Rush = 4, Crush = 5, Spirits = 6, Calm = 7;
    private const int FirstHail = 3000, CloudTicks = 3, Charge = 15_000, Push = 15_000;
    /// <summary>Clips from one needle to the next: time to land and jump again.</summary>
    private const float Beat = 2;
    /// <summary>The same in seconds, and the part of it in which two needles pass below one jump.</summary>
    private const float Pace = 1.07f, Together = 0.3f;
    private const float Sky = 5.3f, Low = 0.5f, Long = 1.8f, Apart = 3, LineTime = 1, Turn = 0.12f, Longest = 5, Reach = 2.4f, HoldTime = 0.9f, FlightTime = 2, Sleeve = 1.2f;
    private static readonly Vector3 Dial = new(0.9f, 2.2f, 0), Waist = new(0, 1, 0), Heel = new(0, 0.2f, 0);
    private static readonly MainStatus[] Forecast = [Skill1, Skill3, Skill2];

    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("Crush")] private readonly CollideBullet _crush = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _hand = null!;
    [Part("L Arm")] private readonly Transform _arm = null!;
    [Part("Needle")] private readonly Transform _needle = null!;
    [Part("Warmth")] private readonly CollideBulletHitSelf _warmth = null!;
    [Part("Calm")] private readonly CollideBulletHitSelf _calm = null!;

    private readonly VarnoTimer _sinceHail = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private readonly Deck<MainStatus> _hasty = new(Skill1, Skill2, Skill3);
    private readonly List<float> _clouds = [];
    private int _step, _nextHail, _drawn;
    private float _aim;
    private bool _hails;

    /// <summary>The arm with which he points and grabs is before him to both sides.</summary>
    public Nimb() => (BodySlot, IsMirrored) = (Touch, true);

    protected override int Pause => 1000;
    /// <summary>Hailstones at a time, milliseconds from one hail to the next, needles, and seconds of a shower.</summary>
    private (int Stones, int Every, int Needles, float Shower) Weather => AiState switch
    {
        AI_STATE.mob_002 => (3, 15_000, 2, 2.8f),
        AI_STATE.mob_003 or AI_STATE.mob_004 => (3, 20_000, 1, 2.1f),
        _ => (5, 10_000, 3, 3.5f),
    };
    /// <summary>He has no time for an entrance, for clouds, or for holding anybody.</summary>
    private bool IsHasty => AiState == AI_STATE.mob_004;
    private bool RaisesSpirits => AiState is not (AI_STATE.mob_003 or AI_STATE.mob_004);
    /// <summary>In the worst weather he is so sure of himself that less of each blow gets through.</summary>
    private bool IsSure => RaisesSpirits && AiState != AI_STATE.mob_002;
    private Vector3 Pointer => NowPos + Dial with { X = Side * Dial.X };

    /// <summary>He throws across the whole room.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        _hand.CatchTime = Longest;
    }

    protected override void OnSpawned()
    {
        (_hails, _step) = (false, 0);
        _hasty.Shuffle();
        base.OnSpawned();
    }

    /// <summary>Good weather for himself, and for whoever stands by him.</summary>
    protected override void StartFight()
    {
        if (RaisesSpirits) Help(_warmth, Spirits);
        if (IsSure) Help(_calm, Calm);
        base.StartFight();
    }

    protected override void Statuses()
    {
        int needles = Weather.Needles;
        Enters(Debut);
        if (IsHasty) On(Debut, 3).Then(StartFight);
        Readies("nimb_ready");
        Rests(Idle);
        Move(Skill0, "call").Enter(CallClouds).Each(ShowCloud).Until(() => _clouds.Count == 0).Then(() => { BeginHail(); Go(Skill0, 2); });
        Move(Skill1, "skill_03", warns: () => Sound("nimb_tick")).Times(needles, Beat, Reflect, 0.6f).Until(() => Played > (needles - 1) * Beat + 1);
        Move(Skill2, "skill_05", warns: () => { _aim = Side * MathF.PI / 2; Sound("nimb_tick"); }).Enter(() => Sound("nimb_shower")).Each(Follow).Spends(Shower, () => Fire(Shower, Pointer + Sleeve * Way, Way)).Until(() => Seconds > Weather.Shower);
        Move(Skill3, "run", "landing", () => Warn(NowPos + Waist, NowPos + Waist with { X = Side < 0 ? Room.Min.X - NowPos.X : Room.Max.X - NowPos.X }, LineTime))
            .Strikes(Rush, _rush).Trails("bronze").Enter(() => { Advance(Charge); Sound("nimb_charge"); }).Until(() => AtWall).Then(Bump);
        On(Skill3, 2, "landing").Enter(StopX).Then(() => { UpdateDirection(-Side); if (IsHasty) Go(Idle); else Go(Skill4); });

        Move(Skill4, "left_punch", warns: () => Sound("nimb_reach")).Each(() => Catches(_hand, Reach)).Then(() => Go(Skill4, _hand.IsCatching ? 3 : 2));
        On(Skill4, 3, "skill_02_start").Enter(() => { FaceMiddle(); Sound("nimb_grip"); }).For(HoldTime).Then(4);
        On(Skill4, 4, "skill_02_loop").Until(() => Hurls(_hand, new(Side * Push, 0, 0)) || Seconds > FlightTime).Then(() => { LetsFly(_hand, _crush, Crush); Go(Skill4, 2); });
        if (IsHasty) Omits(Skill0, Skill4);
        Dies(Die).Enter(() => { _hails = false; _warmth.BackToPool(); _calm.BackToPool(); }).At(0.4f, Explode);
    }

    /// <summary>First the clouds, then the forecast from its beginning.</summary>
    protected override Enum NextMove() => IsHasty ? _hasty.Draw() : _hails ? Forecast[_step++ % Forecast.Length] : Skill0;

    // Hail: it goes on whatever else he does.

    private void CallClouds()
    {
        _clouds.Clear();
        for (float x = Room.Min.X + Apart / 2; x < Room.Max.X; x += Apart) _clouds.Insert(Dice.Range(0, _clouds.Count + 1), x);
        Sound("nimb_clouds");
    }

    /// <summary>One here, one there.</summary>
    private void ShowCloud()
    {
        if (_clouds.Count == 0 || ++_drawn % CloudTicks != 0) return;
        Effect("fxuse_nimb_cloud", new Vector3(_clouds[0], Room.Min.Y + Sky, 0));
        _clouds.RemoveAt(0);
    }

    private void BeginHail()
    {
        (_hails, _nextHail) = (true, FirstHail);
        _sinceHail.TimerStart();
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!_hails || !Activate || Hp < 1 || _sinceHail.GetMillisecond() < _nextHail) return;
        (int stones, _nextHail, _, _) = Weather;
        _sinceHail.TimerStart();
        Sound("nimb_hail");
        for (int i = 0; i < stones; i++)
        {
            Vector3 cloud = new(Inside(Quarry.X + (i - stones / 2) * Apart, 0.5f), Room.Min.Y + Sky, 0);
            Effect("fxuse_nimb_cloud", cloud);
            Drop(Hail, cloud, LineTime);
        }
    }

    private void Reflect()
    {
        UpdateDirection();
        Sound("nimb_needle");
        if (Fire(Needle, Along, Ahead) is not BasicBullet needle) return;
        float wall = Side > 0 ? Room.Max.X : Room.Min.X, thereAndBack = 2 * MathF.Abs(wall - Quarry.X) - Long;
        if (!IsInTime(thereAndBack / needle.GetBulletData!.n_SPEED)) needle.FreeDISTANCE = MathF.Abs(wall - Along.X);
    }

    /// <summary>Where a needle leaves: along the ground on which his target stands, there and back, so that one can jump over it both times.</summary>
    private Vector3 Along => (Pointer + Sleeve * Ahead) with { Y = GroundBelow(Quarry + Heel, ledges: true).Y + Low };

    /// <summary>After so many seconds a needle comes by again. If that is just when his target lands from the jump over another one, it stays in the wall.</summary>
    private static bool IsInTime(float seconds) => MathF.Abs(seconds / Pace - MathF.Round(seconds / Pace)) < Together;

    private Vector3 Way => new(SteadyMath.Sin(_aim), SteadyMath.Cos(_aim), 0);

    /// <summary>One sees where it will shower, and how high a needle will fly: his arm points there, and before a shower his needle, too.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        if (Is(Skill1)) Points(Skill1, _arm, Vector3.Normalize((Along - _arm.Position) with { Z = 0 }));
        Points(Skill2, _arm, Way);
        Points(Skill2, _needle, -Way);
    }

    /// <summary>His needle turns after whoever runs, a little too slowly, and so does he. Angles are measured from straight up.</summary>
    private void Follow()
    {
        if (ToQuarry > Dial.X) UpdateDirection(MathF.Sign(Quarry.X - NowPos.X));
        Vector3 way = Quarry with { Y = Quarry.Y + 0.7f } - Pointer;
        _aim = float.Lerp(_aim, SteadyMath.Atan2(way.X, way.Y), Turn);
    }

    private void Bump()
    {
        Go(Skill3, 2);
        Sound("dorn_bump");
        Shake(1);
    }
}
