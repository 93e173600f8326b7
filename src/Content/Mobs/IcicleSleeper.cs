using static Varno.Content.Mobs.IcicleSleeper.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs asleep. When somebody walks by below it trembles, falls, and breaks on whatever it meets.</summary>
public class IcicleSleeper : PhasedEnemy
{
    public enum MainStatus { Idle, Fall }

    private const float Delay = 1.5f, VibrationTime = 0.5f, VibrationDis = 0.08f, Reach = 8, Hang = 1.15f;

    [Part("CollideBullet")] private readonly CollideBullet _tip = null!;

    private bool _hasHit;
    private float _shift = VibrationDis;

    public IcicleSleeper() => (AimPoint, Breaks, Burst) = (new(0, 0.5f, 0), false, "fxuse_sleeper_000");

    /// <summary>Twice as far down as to the sides.</summary>
    public override void UpdateEnemyID(int id)
    {
        base.UpdateEnemyID(id);
        Eyes!.UpdateAimRange(EnemyData!.f_CHECK_RANGE, 2 * EnemyData.f_CHECK_RANGE);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _tip.HitCallback = _ => _hasHit = true;
    }

    protected override void OnSpawned()
    {
        (bDeadShock, _hasHit, Motion.IgnoreGravity) = (false, false, true);
        // Shots fly through it.
        TakePart(false);
        Arm(_tip, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(Shatter).For(Delay).Then(1);
        On(Idle, 1).Enter(Cling).Each(Shatter).Until(Seek).Then(Fall);
        On(Fall, "run_loop").Enter(() => PlaySE("EnemySE02", "em140_tremble")).Each(Shatter).For(VibrationTime).Then(1);
        On(Fall, 1).Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded || _hasHit).Then(() => Kill());
    }

    /// <summary>Whoever touches it up there breaks it, too.</summary>
    private void Shatter()
    {
        if (_hasHit) Kill();
    }

    /// <summary>Under the ceiling, if there is one.</summary>
    private void Cling()
    {
        if (Physics2D.Ray(new(NowPos.X, NowPos.Y), Vector2.UnitY, Reach, Layers.Mask("Block", "SemiBlock"), Transform) is { Found: true } ceiling)
            Controller.SetLogicPosition(new(new Vector3(ceiling.Point - new Vector2(0, Hang), 0)));
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame && Is(Fall) && Motion.IgnoreGravity) Transform.LocalPosition += new Vector3(_shift = -_shift, 0, 0);
    }
}
