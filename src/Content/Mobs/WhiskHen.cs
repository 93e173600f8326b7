using static Varno.Content.Mobs.WhiskHen.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>
/// Hovers, and empties one of its weapons at a time: a gun that follows its target, two tubes in turn, or its nest. Every wound makes it come nearer.
/// When it is beaten it comes down heavily, and stays there as a part of the stage.
/// </summary>
public class WhiskHen : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { IDLE, EXPLODE, MGUN, MISSILE, EGG }

    private const int Gun = 0, Rockets = 1, Nest = 2, Weapons = 3;
    private const int DriftSpeed = 3000;
    private const float Drift = 5, Sway = 0.25f, Behind = 1.385f, HalfALouse = 0.5f;

    [Part("Turret")] private readonly AimSolver _gun = null!;
    [Part("Muzzle")] private readonly Transform _muzzle = null!;
    [Part("L Tube")] private readonly Transform _left = null!;
    [Part("R Tube")] private readonly Transform _right = null!;
    [Part("Nest")] private readonly Transform _nest = null!;
    [Part("Wreck")] private readonly Transform _wreck = null!;

    private readonly Bobbing _bob = new(0.25f);
    private readonly HeavyFall _fall = new();
    private float _home;

    public WhiskHen() => AimPoint = new(0, 0.7f, 0);

    protected override int? SeesBy => Gun;

    protected override void OnSpawned()
    {
        (_home, Motion.IgnoreGravity, AllowAutoAim) = (NowPos.X, true, true);
        _wreck.SceneObject.IsOn = false;
        Look?.UpdateTex(-1);
        _bob.Between(NowPos.Y + Sway, NowPos.Y - Sway);
        Go(IDLE);
    }

    protected override void Statuses()
    {
        On(IDLE, "idle_loop").Each(Choose);
        On(MGUN, "skill_01_loop").Sounds("hen_whisk").Empties(Gun, () => Fire(Gun, _muzzle, Target is { } prey && Exists(prey) ? Middle(prey) - _muzzle.Position : Ahead)).Then(IDLE);
        On(MISSILE, "skill_02_loop").Sounds("hen_tubes").Empties(Rockets, ShootRocket).Then(IDLE);
        On(EGG, "skill_03_loop").Sounds("hen_egg").Empties(Nest, Lay).Then(IDLE);
        On(EXPLODE, "dead").Enter(Fall).Each(() => HeavyFall.Crush(this)).Until(() => Grounded && _fall.IsOver(this)).Then(Land);
    }

    public override void LogicUpdate()
    {
        if (IsAlive())
        {
            float due = Drift * (1 - (float)Hp / MaxHp);
            Motion.Velocity = new((NowPos.X - _home) * Side < due ? Side * DriftSpeed : 0, _bob.SpeedFrom(NowPos.Y), 0);
        }
        base.LogicUpdate();
    }

    private void Choose()
    {
        _gun.Target = Seek() ? Target!.AimTransform : null;
        if (AiTimer.GetMillisecond() < EnemyData!.n_AI_TIMER || !CheckHost()) return;
        int[] ready = [.. Enumerable.Range(0, Weapons).Where(IsReady)];
        if (ready.Length > 0) Decide((MainStatus)((int)MGUN + ready[VarnoBattleUtility.Random(0, ready.Length)]));
    }

    /// <summary>At its target where that is ahead, else straight on.</summary>
    private void ShootRocket()
    {
        Transform tube = (int)EnemyWeapons[Rockets].MagazineRemain % 2 == 0 ? _left : _right;
        Vector3 way = Seek() ? Middle(Target!) - tube.Position : Ahead;
        Fire(Rockets, tube, way.X * Side > MathF.Abs(way.Y) ? way : Ahead);
    }

    /// <summary>What hatches knows its way round pits, like all who wait in the stage. With a wall there she lays it below herself.</summary>
    private void Lay()
    {
        Vector3 place = _nest.Position + Behind * Ahead;
        float way = place.X - NowPos.X;
        if (Physics2D.Ray(new(NowPos.X, place.Y), new(MathF.Sign(way), 0), MathF.Abs(way) + HalfALouse, Layers.Mask("Block")).Found) place.X = NowPos.X;
        SpawnSubMob((int)EnemyWeapons[Nest].BulletData!.f_EFFECT_X, place, Side, louse => louse.Motion.AvoidsPits = true);
    }

    public override void DeadBehavior(HurtPassParam hit)
    {
        if (Is(EXPLODE)) return;
        Break();
        CallItsEvent();
        Go(EXPLODE);
    }

    private void Fall()
    {
        Stop();
        (AllowAutoAim, Motion.IgnoreGravity, _gun.Target) = (false, false, null);
        _fall.Begin();
    }

    /// <summary>Burnt, and cold.</summary>
    private void Land()
    {
        Look?.UpdateTex(0);
        (Activate, Controller.Collider2D.ComponentEnabled, _wreck.SceneObject.IsOn) = (false, false, true);
    }
}
