using static Varno.Content.Bosses.Knagg.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Takes people's coats with the people in them. Whoever comes too near is hung up and thrown to the ceiling; others get his hat, himself, or him where he wasn't a moment ago.</summary>
public sealed class Knagg : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dead = 3, Boomerang = 5, Dash, Teleport, Throw }

    private const int Touch = 0, Hat = 1, Rush = 2, Crush = 3, Aside = 3000, Upward = 15_000;
    private const float Near = 2.6f, Reach = 2.4f, LineTime = 0.8f, Gone = 0.7f, Beside = 2.4f, HoldTime = 0.8f, FlightTime = 0.9f;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int RunSpeed = 45_000;
    private static readonly Vector3 Top = new(1, 3.5f, 0);

    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("Crush")] private readonly CollideBullet _crush = null!;
    [Part("R Fist")] private readonly CatchPlayerTool _hook = null!;
    [Part("Hat")] private readonly Transform _hat = null!;

    public Knagg() => BodySlot = Touch;

    protected override int Pause => 900;
    private bool HasHat { get => _hat.SceneObject.IsOn; set => _hat.SceneObject.IsOn = value; }

    protected override void OnSpawned()
    {
        HasHat = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(20);
        Readies("knagg_ready");
        Rests(Idle);
        Move(Boomerang, "skill_02").At(0.2f, ThrowHat);
        Move(Dash, "run", "landing", () => ShowRush(Beside, LineTime))
            .Strikes(Rush, _rush).Trails("wood").Enter(() => { Advance(RunSpeed); Sound("knagg_rush"); }).Until(() => HasRushed).Then(() => { Sound("knagg_stop"); Go(Dash, 2); });
        On(Teleport, "landing").Enter(() => { FadeAway(); Sound("knagg_gone"); }).For(Gone).Then(1);
        On(Teleport, 1, "landing").Enter(() => { ShowUp(Elsewhere); UpdateDirection(); Sound("knagg_here"); }).Then(2);
        On(Teleport, 2, "idle_loop").For(LineTime).Then(() => { Body(Touch); Go(Idle); });

        Move(Throw, "jab").Each(() => Catches(_hook, Reach)).Then(() => Go(Throw, _hook.IsCatching ? 3 : 2));
        On(Throw, 3, "hang_start").Enter(() => { if (WallWithin(2, Side)) UpdateDirection(-Side); Sound("knagg_hang"); }).For(HoldTime).Then(4);
        On(Throw, 4, "hang_loop").Enter(() => Sound("knagg_hurl")).Until(() => Hurls(_hook, new(Side * Aside, Upward, 0)) || Seconds > FlightTime).Then(() => { LetsFly(_hook, _crush, Crush); Go(Throw, 2); });
        Dies(Dead).At(0.4f, Explode);
    }

    protected override Enum NextMove() => Vector3.Distance(Quarry, NowPos) < Near && !IsStale(Throw) ? Throw : AnyFrom(HasHat ? Boomerang : Dash, Throw);

    /// <summary>Beside whom he looks for, or anywhere.</summary>
    private Vector3 Elsewhere
    {
        get
        {
            float x = Dice.Range(0, 100) > 50 ? Quarry.X + MathF.Sign(NowPos.X - Quarry.X) * Beside : Room.Min.X + Room.Width * Dice.Range(0, 100) / 100f;
            return new(Inside(x), Room.Min.Y, 0);
        }
    }

    /// <summary>It comes back, as hats do that belong to somebody.</summary>
    private void ThrowHat()
    {
        Sound("knagg_hat");
        Vector3 from = NowPos + Top with { X = Side * Top.X };
        if (Fire(Hat, from, Toward(from)) is not { } hat) return;
        HasHat = false;
        hat.BackCallback = _ => HasHat = true;
    }
}
