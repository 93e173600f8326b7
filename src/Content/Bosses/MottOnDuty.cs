using static Varno.Content.Bosses.MottOnDuty.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>BS089. Mott on duty: waits until somebody stands ahead, and then pounds the road to its end. Nothing hurts him and nothing stops him.</summary>
public sealed class MottOnDuty : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, DashAttack, SwingAttack, Dead, SwingAttackStart, Hurt, Turn, IdleWaitNet }

    private const int Touch = 0, Swing = 2;
    private const float Far = 100, High = 4, Reach = 1.9f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Mace")] private readonly CollideBullet _pestle = null!;

    /// <summary>Thousandths of a unit a second.</summary>
    [TemplateField] public int MoveSpeed = 3000;

    protected override void OnSpawned()
    {
        AllowAutoAim = false;
        if (_mask != 0) Controller.collisionMask = _mask;
        Motion.IgnoreGravity = false;
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Strikes(Touch, _body).Enter(StopX).Each(() => { if (Played > 1 && Grounded && SomebodyAhead()) Decide(SwingAttack); });
        On(SwingAttack, "skill_02_loop").Strikes(Touch, _body).Strikes(Swing, _pestle).Enter(GoThrough).Then(Pound);
        On(SwingAttackStart, "lift").Strikes(Touch, _body).Strikes(Swing, _pestle).Then(SwingAttack);
    }

    private int _mask;
    private void GoThrough()
    {
        if (Controller.collisionMask != 0) _mask = Controller.collisionMask;
        (Controller.collisionMask, Motion.IgnoreGravity) = (0, true);
        Advance(MoveSpeed);
    }

    private bool SomebodyAhead() => Fight.Now.Players.Exists(hero =>
        hero.Hp > 0 && hero.Transform.Position - NowPos is var way && way.X * Side is > 0 and < Far && way.Y is > -High and < High);

    private void Pound()
    {
        FxManager.Instance.Play("fxuse_mott_pound", NowPos + Reach * Ahead, Quaternion.Identity);
        PlaySE("BossSE", "mott_pound");
        Go(SwingAttackStart);
    }

    /// <summary>Complaints after work.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
