using static Varno.Content.Bosses.MottOnDuty.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Mott on duty: waits until somebody stands ahead, and then pounds the road to its end. Nothing hurts him and nothing stops him, and one hears him from afar.</summary>
public sealed class MottOnDuty : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, SwingAttack = 2, SwingAttackStart = 4 }

    private const int Touch = 0, Swing = 2;
    private const float Far = 100, High = 4, Reach = 1.9f, Period = 1.2f;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int MoveSpeed = 3000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Mace")] private readonly CollideBullet _pestle = null!;

    protected override void OnSpawned()
    {
        AllowAutoAim = IsFlying = false;
        SoundSource.AddLoopSE("BossSE", "mott_works", Period);
        Go(Idle);
    }

    /// <summary>Steps and walls in his road are part of the road: he goes through them at the height at which he began.</summary>
    protected override void Statuses()
    {
        On(Idle, "idle_loop").Strikes(Touch, _body).Enter(StopX).Each(() => { if (Played > 1 && Grounded && SomebodyAhead()) Decide(SwingAttack); });
        On(SwingAttack, "skill_02_loop").Hums("mott_run_lp").Strikes(Touch, _body).Strikes(Swing, _pestle).Enter(() => { IsFlying = true; Advance(MoveSpeed); }).Then(Pound);
        On(SwingAttackStart, "lift").Hums("mott_run_lp").Strikes(Touch, _body).Strikes(Swing, _pestle).Then(SwingAttack);
    }

    /// <summary>Who has got away needs no warning any more.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (BattleInfoUI.Instance is { IsPlayClearBgm: true }) SoundSource.StopAll();
    }

    private bool SomebodyAhead() => Fight.Now.Players.Exists(hero =>
        hero.Hp > 0 && hero.Transform.Position - NowPos is var way && way.X * Side is > 0 and < Far && way.Y is > -High and < High);

    private void Pound()
    {
        FxManager.Instance.Play("fxuse_mott_pound", NowPos + Reach * Ahead, Quaternion.Identity);
        PlaySE("BossSE", "mott_pound");
        Go(SwingAttackStart);
    }

    /// <summary>The stage may call him away: he just goes.</summary>
    public override void DeadBehavior(HurtPassParam hit)
    {
        BackToPool();
        CallItsEvent();
    }

    /// <summary>Complaints after work.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
