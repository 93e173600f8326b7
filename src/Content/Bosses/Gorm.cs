using static Varno.Content.Bosses.Gorm.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Throws soap along walls and floors and splashes whoever comes near, sinks into his own foam and comes up beside somebody, and dives at whoever is left.</summary>
public class Gorm : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Jump = 3, Skill_01, Skill_02, Skill_03, Skill_04, NextAction, Die }

    protected const int Touch = 0, Soap = 1, Foam = 2, Bar = 3;
    private const int Rise = 18_000, Dives = 18;
    private const float Melts = 1, MeltTime = 0.45f, Bubbles = 1, Beside = 2, Beyond = 1.5f, DiveTime = 1, Threat = 0.9f, SplashTime = 1.2f;
    private static readonly Vector3 Hand = new(1.4f, 1.2f, 0);

    [Part("Pool")] private readonly CollideBullet _pool = null!;
    [Part("Foam")] private readonly ParticleSystem _foam = null!;
    [Part("Roll")] private readonly ParticleSystem _roll = null!;

    private MainStatus _last;
    private float _under;

    /// <summary>His soap is in the hand that reaches ahead, to both sides.</summary>
    public Gorm() => (BodySlot, IsMirrored) = (Touch, true);

    protected override void OnSpawned()
    {
        IsSeen = true;
        base.OnSpawned();
    }

    private bool IsSeen
    {
        set
        {
            ModelTransform!.SceneObject.IsOn = value;
            if (!value) return;
            // Whoever falls while he melts is whole again.
            Look?.ClearMaterialTween(false);
            Look?.AppearX();
        }
    }

    /// <summary>From the feet up he turns into his own foam.</summary>
    private void MeltAway()
    {
        IsAway = true;
        Look?.Disappear(() => IsSeen = false, MeltTime);
        Sound("gorm_sink");
    }

    /// <summary>He can be hit as soon as something of him is seen.</summary>
    private void GrowBack()
    {
        (IsAway, IsSeen) = (false, true);
        Look?.DisappearX();
        Look?.Appear(overrideDissolveTime: MeltTime);
        Effect("fxuse_gorm_splash", NowPos);
        Sound("gorm_rise");
    }

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(20);
        Readies("gorm_ready");
        Rests(Idle);
        Reaches([Skill_04], up: OnLedge);
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => { LeapOnto(TargetPos.vec3, Rise); Sound("osk_leap"); }));
        Move(Skill_01, "skill_03", warns: () => Sound("gorm_squeeze")).Times(2, 2, () => Throw(Soap, Ahead), 0.2f).Until(() => Played > 2.5f).Then(3);
        // Whoever has come near meanwhile gets the foam.
        On(Skill_01, 3, "skill_04_start").Enter(() => { StopX(); Sound("gorm_ready"); }).For(Threat).Then(4);
        On(Skill_01, 4, "skill_04_loop").With(_foam).Strikes(Foam, _pool).Enter(() => { Effect("fxuse_gorm_splash", NowPos); Sound("gorm_splash"); }).For(SplashTime).Then(5);
        On(Skill_01, 5, "skill_04_end").Then(Idle);
        Move(Skill_04, "skill_01", warns: () => Sound("gorm_squeeze")).Times(2, 1, () => Throw(Bar, Ahead), 0.2f).Until(() => Played > 2);
        // Down into the foam, which burns on where he was, below the floor, and up again.
        On(Skill_02, "sink").With(_foam).Enter(StopX).Then(1);
        On(Skill_02, 1).With(_foam).Strikes(Foam, _pool).Enter(MeltAway).For(Melts).Then(3);
        On(Skill_02, 3).With(_foam).Strikes(Foam, _pool).Enter(() => { if (!IsAway) MeltAway(); _under = Under; Dissolves(); }).Until(() => Seconds > _under && ComesUp).Then(4);
        On(Skill_02, 4).With(_foam).Enter(ComeNear).For(Bubbles).Then(5);
        On(Skill_02, 5, "rise").Strikes(Foam, _pool).Enter(GrowBack).Then(Idle);
        Hangs(Skill_03, "skill_04", () => LeapTo(NowPos.X, Rise)).Until(() => Played > 1 && GoesDown);
        On(Skill_03, 4, "fall_loop").With(_roll).Strikes(Foam, _pool).Enter(Dive).Until(() => Grounded || Seconds > DiveTime).Then(() => { Motion.IgnoreGravity = false; Stop(); Go(_last = Skill_02, 3); });
        Dies(Die).Enter(() => { StayThere(); IsSeen = true; }).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        MainStatus next = AnyFrom(Jump, NextAction);
        // He doesn't bathe twice.
        return _last = next == Skill_02 && _last == Skill_02 ? Hp > MaxHp / 2 ? Skill_01 : Skill_04 : next;
    }

    // What somebody with company does in another way.

    /// <summary>Nothing of him is left above the floor.</summary>
    protected virtual void Dissolves() { }
    /// <summary>So many seconds he stays there: nobody can count him up.</summary>
    protected virtual float Under => Dice.Range(120, 200) / 100f;
    /// <summary>Whether he may dive now, and come up again.</summary>
    protected virtual bool GoesDown => true;
    /// <inheritdoc cref="GoesDown"/>
    protected virtual bool ComesUp => true;
    /// <summary>Where he comes up: beside his target.</summary>
    protected virtual float NextPlace => Quarry.X + Beside * Dice.Range(-100, 101) / 100f;

    /// <summary>His soap slides by whoever stands in his middle, or it would never see the walls.</summary>
    protected override Vector3 ShotFrom(Vector3 hand, Vector3 way) => hand;

    protected virtual BulletBase? Throw(int slot, Vector3 way)
    {
        Sound("gorm_soap");
        return Fire(slot, At(Hand), way);
    }

    /// <summary>Foam rises where he will.</summary>
    private void ComeNear()
    {
        Target = NearestOfAll;
        Controller.SetLogicPosition(new VInt3(new Vector3(Inside(NextPlace, Beyond), Room.Min.Y, 0)));
        UpdateDirection();
        Sound("gorm_bubbles");
    }

    /// <summary>To the floor a little behind his target.</summary>
    private void Dive()
    {
        Motion.IgnoreGravity = true;
        Vector3 goal = GroundBelow(TargetPos.vec3 + Vector3.UnitY), way = goal with { X = Inside(goal.X + Beyond * MathF.Sign(goal.X - NowPos.X)) } - NowPos;
        Motion.Velocity = new VInt3(Vector3.Normalize(way with { Z = 0 }) * Dives);
        Sound("gorm_dive");
    }
}
