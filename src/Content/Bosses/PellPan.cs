using static Varno.Content.Bosses.PellPan.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Pell's pans. It goes up and down with whoever stands on it, and does what the scales tell it. Whoever is in its way is pushed, and
/// hurt once between it and floor or wall; then he gets out beside it. While it shoots or sweeps it is hot air.</summary>
public class PellPan : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 = 2, Skill1, Skill2 }

    private const int Swing = 0, Shot = 1, Sparks = 2, Squeeze = 3, Shots = 2;
    private const float Lowest = 0.7f, Highest = 6.2f, Beyond = 1, Before = 2, Pause = 0.5f, Charge = 0.8f, SweepHeight = 2.6f, Upright = 90, TurnSpeed = 10;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 1500, SwingSpeed = 6000, BackSpeed = 4000;
    private static readonly Vector3 Rim = new(1.2f, 0, 0);

    [Part("SwingCollider")] private readonly CollideBullet _blow = null!;
    [Part("ThunderCollider")] private readonly CollideBullet _sparks = null!;
    [Part("Sparks")] private readonly ParticleSystem _rain = null!;
    [Part("BlockCollider")] private readonly SolidPart _tray = null!;
    [Part("Prongs")] private readonly Transform _prongs = null!;

    private float _home, _center, _floor, _angle = Upright;
    private int _up, _shots;

    public bool Rests => Is(Idle);
    private bool IsSolid { set => _tray.SceneObject.IsOn = value; }
    /// <summary>He who sent it may go on.</summary>
    public bool HasActed { get; private set; }

    private float Low => _floor + Lowest;
    private float High => _floor + Highest;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, Motion.IgnoreGravity, HasActed) = (false, false, true, true);
        _up = Side;
        _tray.Crush = EnemyWeapons[Squeeze].BulletData!.n_ID;
        Hang(NowPos.X, NowPos.Y - Lowest);
        Go(Idle);
    }

    public void Hang(float center, float floor) => (_home, _center, _floor) = (NowPos.X, center, floor);

    public void Do(MainStatus errand)
    {
        HasActed = false;
        Go(errand);
    }

    protected override void Statuses()
    {
        On(Idle).Enter(() => { IsSolid = true; Motion.Velocity = new(0, _up * MoveSpeed, 0); }).Until(() => _up > 0 ? NowPos.Y >= High : NowPos.Y <= Low).Then(() => { _up = -_up; Go(Idle); });

        On(Skill0).Enter(() => { Stop(); PlaySE("BossSE", "pell_ready"); }).For(Pause).Then(1);
        On(Skill0, 1).Strikes(Swing, _blow).Enter(SwingOut).Until(IsOut).Then(2);
        On(Skill0, 2).With(_blow).Enter(Stop).For(Pause).Then(3);
        On(Skill0, 3).Enter(() => { HasActed = true; MoveTo(NowPos with { X = _home }, BackSpeed); }).Until(Arrived).Then(Idle);

        // The left one goes on upward after its shots, the right one sinks, and what has spilled sinks, too.
        On(Skill1).Enter(() => { (_shots, _up) = (Shots, Side); IsSolid = false; }).Then(1);
        On(Skill1, 1).Enter(() => MoveTo(new(_home, High - (High - Low) * (_shots % 2 == 1 ? 0.25f : 0.75f), 0), 2 * MoveSpeed)).Until(Arrived).Then(2);
        On(Skill1, 2).With(_rain).Enter(() => PlaySE("BossSE", "pell_charge")).For(Charge).Then(3);
        On(Skill1, 3).Enter(Shoot).For(Pause).Then(() => Go(--_shots > 0 ? Skill1 : Idle, _shots > 0 ? 1 : 0));

        On(Skill2).Enter(() => { _up = -1; IsSolid = false; MoveTo(new(_home, _floor + SweepHeight, 0), 2 * MoveSpeed); }).Until(Arrived).Then(1);
        On(Skill2, 1).With(_rain).Enter(() => PlaySE("BossSE", "pell_charge")).For(Charge).Then(2);
        On(Skill2, 2).With(_rain).Hums("pell_spill_lp").Strikes(Sparks, _sparks).Enter(() => { HasActed = true; MoveTo(NowPos with { X = 2 * _center - _home }, 2 * MoveSpeed); }).Until(Arrived).Then(3);
        On(Skill2, 3).For(Pause).Then(4);
        On(Skill2, 4).Enter(() => MoveTo(NowPos with { X = _home }, 2 * MoveSpeed)).Until(Arrived).Then(Idle);
    }

    /// <summary>At whoever is nearest, but never away from the scales.</summary>
    private void SwingOut()
    {
        Vector3 way = Ahead;
        if (NearestOfAll is { } hero && (Middle(hero) - NowPos) with { Z = 0 } is var to && to != Vector3.Zero) way = Vector3.Normalize(to);
        if (way.X * Side < 0) way = new(0, way.Y < 0 ? -1 : 1, 0);
        Motion.Velocity = new VInt3(way * (SwingSpeed * 0.001f));
        PlaySE("BossSE", "pell_swing");
    }

    private bool IsOut() => (NowPos.X - (_center - Before * Side)) * Side > 0 || NowPos.Y > High + Beyond || NowPos.Y < Low - Lowest / 2;

    private void Shoot()
    {
        HasActed = true;
        PlaySE("BossSE", "pell_shot");
        Fire(Shot, NowPos + Rim with { X = Side * Rim.X }, Ahead);
    }

    /// <summary>Its prongs stand up while it weighs, and point ahead from before it hurts until it goes home.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        _angle = float.Lerp(_angle, Is(Skill0) && !CheckActStatus((int)Skill0, 3) ? 0 : Upright, MathF.Min(1, TurnSpeed * GameTime.Delta));
        _prongs.LocalEuler = new(-_angle, 0, 0);
    }

    /// <summary>It only weighs. Nobody can hurt it for that.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
