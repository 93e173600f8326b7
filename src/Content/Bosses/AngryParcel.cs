using static Varno.Content.Bosses.AngryParcel.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>An angry parcel: runs straight ahead until it meets somebody or a wall. Shots don't open it; a blow does.</summary>
public sealed class AngryParcel : PhasedEnemy
{
    public enum MainStatus { Run }

    private const float Least = 0.3f;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpd = 6000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private bool _hasHit;

    protected override bool IsThrown => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        _body.HitCallback = _ => _hasHit = true;
    }

    protected override void OnSpawned()
    {
        (bDeadShock, AllowAutoAim, Motion.IgnoreGravity, _hasHit) = (false, false, true, false);
        Go(Run);
    }

    protected override void Statuses() => On(Run, "run_loop").Strikes(0, _body).Each(() => Advance(MoveSpd)).Until(() => _hasHit || AtWall && AiTimer.GetMillisecond() > Least * 1000).Then(Kill);

    public override int Hurt(HurtPassParam hit) => hit.wpnType == WeaponType.Melee || Hp < 1 || hit.nSubPartID < 0 ? base.Hurt(hit) : Hp;
}
