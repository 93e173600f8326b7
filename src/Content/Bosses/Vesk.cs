using static Varno.Content.Bosses.Vesk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Sends everybody to bed, and is always somewhere else. He runs across the room with his pendulum, comes very near and holds on to somebody,
/// leaves the pendulum ticking in the floor, strikes the hour three times, and takes it back.
/// </summary>
public class Vesk : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0 = 3, Skill1, Skill2, Skill3, Skill4, Skill5, Die }

    private const int Touch = 0, Bell = 1, Sickle = 2, Slash = 3, Stroke = 4, Pendulum = 5, Bells = 9, Strokes = 8, PictureTicks = 4;
    private const float LineTime = 0.9f, Beside = 2, Reach = 2.6f, Grip = 4.2f, High = 2.2f, HoldTime = 0.7f, Patience = 4, Edge = 2.5f, Stops = 1.5f;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int MoveSpeed = 15_000;
    private static readonly Vector3 Waist = new(0, 1, 0), Chime = new(0.65f, 2, 0);
    /// <summary>What he does, in this order, whoever objects. To somebody far away he comes at once, and once he has held somebody he begins anew.</summary>
    private static readonly MainStatus[] Evening = [Skill1, Skill2, Skill3, Skill5, Skill5, Skill5, Skill4];

    [Part("Sickle")] private readonly CollideBullet _sickle = null!;
    [Part("Slash")] private readonly CollideBullet _slash = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _hand = null!;
    [Part("R Fist")] private readonly Transform _pendulum = null!;
    [Part("Light")] private readonly ParticleSystem _light = null!;

    private VeskPendulum? _thrown;
    private bool _isHalf;
    /// <summary>Where his evening began, counted in decisions.</summary>
    private int _evening;

    public Vesk() => BodySlot = Touch;

    protected override int Pause => 600;

    protected override void OnSpawned()
    {
        (_thrown, _isHalf, _evening) = (null, false, 0);
        _pendulum.SceneObject.IsOn = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, Here);
        Rests(Idle).Enter(() => { IsFlying = true; Stop(); FadeAway(); Sound("vesk_gone"); });

        Visits(Skill1, "run", FarSide, () => Warn(NowPos + Waist, NowPos + Waist + Side * (Room.Width - Edge - Stops) * Vector3.UnitX, LineTime))
            .Strikes(Sickle, _sickle).Enter(() => { MoveTo(NowPos with { X = Inside(Side < 0 ? Room.Min.X : Room.Max.X, Stops) }, MoveSpeed); Sound("vesk_run"); }).Each(LeavePicture).Until(Arrived);
        Visits(Skill2, "left_punch", () => new(Inside(Quarry.X + Beside * (Quarry.X > Room.Center.X ? -1 : 1)), Room.Min.Y, 0), isBeside: true).Each(Hold).Then(() => Go(Skill2, _hand.IsCatching ? 4 : 3));
        On(Skill2, 4, "skill_02_start").Enter(() => Sound("vesk_hold")).For(HoldTime).Then(5);
        On(Skill2, 5, "skill_02_loop").Strikes(Slash, _slash).Enter(() => { Effect("fxuse_vesk_slash", At(Waist)); Sound("vesk_run"); }).Then(() => { _hand.ReleaseTarget(); _evening = Decisions; Go(Skill0); });
        Visits(Skill0, "skill_03", Middle0).With(_light).Times(Bells, 0.5f, Ring, 0.3f).Until(() => Played > Bells * 0.5f);

        Visits(Skill3, "skill_02", Beside0, () => Warn(_pendulum.Position with { Z = 0 }, Floor, LineTime)).At(0.1f, Throw);
        Visits(Skill5, "skill_04", Anywhere).With(_light).At(0.3f, Strike);
        On(Skill0, 1, "skill_03_start").With(_light).Enter(() => Sound("vesk_winds")).Then(2);
        On(Skill5, 1, "skill_04_start").With(_light).Enter(() => Sound("vesk_winds")).Then(2);
        Visits(Skill4, "skill_02", Anywhere, Call).Enter(() => _thrown?.Returns()).Until(() => _thrown is not { InGame: true, IsFree: false } || Seconds > Patience).Then(() => { TakeBack(); Go(Skill4, 3); });
        Dies(Die).Enter(TakeBack).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        int hour = (Decisions - _evening) % Evening.Length;
        return hour == 0 && ToQuarry > Room.Width / 2 ? Skill2 : Evening[hour];
    }

    protected override void Begin(int status)
    {
        base.Begin(status);
        if (Is(Skill2)) _evening = Decisions - Array.IndexOf(Evening, Skill2) - 1;
    }

    private Phase Visits(MainStatus visit, string clip, Func<Vector3> place, Action? warns = null, bool isBeside = false) => Visits(visit, clip, place, () => { Sound(Here); if (isBeside) CallCompany(); }, warns);

    /// <summary>What is heard when he is there.</summary>
    protected virtual string Here => "vesk_here";
    /// <summary>What is heard when he wants his pendulum again.</summary>
    protected virtual string Calls => "vesk_calls";
    /// <summary>What is seen then, and when he has it.</summary>
    protected virtual string Again => "fxuse_vesk_again";

    /// <summary>Every few ticks one still sees him where he was.</summary>
    protected virtual void LeavePicture()
    {
        if (GameLogicUpdateManager.GameFrame % PictureTicks == 0) FxManager.Instance.Play("fxuse_vesk_picture", Transform.Position, Quaternion.Identity, ModelTransform!);
    }

    /// <summary>His hand is above his head, and at either side of it.</summary>
    private void Hold()
    {
        if (Fight.Now.Players.Exists(hero => hero.Hp > 0 && DistanceX(hero) < Reach)) Catches(_hand, Grip);
    }

    // Where he appears.
    private Vector3 Floor => new(Room.Center.X, Room.Min.Y + 0.7f, 0);
    /// <summary>At the height of whoever it is for.</summary>
    private Vector3 FarSide() => GroundBelow(Quarry + Waist, ledges: true) with { X = Inside(Quarry.X < Room.Center.X ? Room.Max.X : Room.Min.X, Edge) };
    private Vector3 Middle0() => new(Room.Center.X, Room.Min.Y + High, 0);
    private Vector3 Beside0() => new(Room.Center.X + (Quarry.X < Room.Center.X ? 1 : -1) * Room.Width / 4, Room.Min.Y + High, 0);
    private Vector3 Anywhere() => new(Room.Center.X + (Dice.Range(0, 3) - 1) * Room.Width / 4, Room.Min.Y + High, 0);

    // The bell.

    /// <summary>It hangs in the door of his case, and so does its light.</summary>
    protected override void Face(int side)
    {
        base.Face(side);
        _light.Transform.LocalPosition = Chime with { X = side * Chime.X };
    }

    /// <summary>For whoever is nearest by then.</summary>
    private void Ring()
    {
        Target = NearestOfAll;
        Sound("vesk_bell");
        FireAt(Bell, At(Chime));
    }

    /// <summary>To eight sides, and the next time between them.</summary>
    private void Strike()
    {
        _light.Stop();
        Sound("vesk_strike");
        for (int i = 0; i < Strokes; i++)
        {
            float angle = (i + (_isHalf ? 0.5f : 0)) * 2 * MathF.PI / Strokes;
            Vector3 way = new(SteadyMath.Sin(angle), SteadyMath.Cos(angle), 0);
            Fire(Stroke, At(Chime) + way / 2, way);
        }
        _isHalf = !_isHalf;
    }

    // The pendulum.

    private void Throw()
    {
        Sound("vesk_run");
        Summon(Pendulum, _pendulum.Position with { Z = 0 });
        _thrown?.Sticks(Floor, Room);
        _pendulum.SceneObject.IsOn = _thrown is null;
    }

    /// <summary>Something flares in his hand and where it ticks, and a line shows its way.</summary>
    private void Call()
    {
        Vector3 hand = _pendulum.Position with { Z = 0 };
        Sound(Calls);
        Effect(Again, hand);
        if (_thrown is not { InGame: true }) return;
        Effect(Again, _thrown.AimPosition);
        Warn(_thrown.AimPosition, hand, LineTime);
    }

    protected override void Welcome(EnemyControllerBase mob)
    {
        _thrown = mob as VeskPendulum;
        _thrown?.Belongs(this);
    }

    protected void TakeBack()
    {
        if (_thrown is { InGame: true })
        {
            Effect(Again, _thrown.AimPosition);
            _thrown.BackToPool();
        }
        _thrown = null;
        _pendulum.SceneObject.IsOn = true;
    }
}
