using static Varno.Content.Mobs.ColanderSquid.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs there until somebody touches it, and then holds him. Shots only push and spin it; blades, and what breaks shells, hurt it.</summary>
public class ColanderSquid : HoldingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Suck, SyncRotateSpeed = 5 }

    private const int Push = 300;
    /// <summary>Degrees a second for each push.</summary>
    private const float Spin = 100;
    private const float Hold = 3;

    /// <summary>Pushes to the right less those to the left.</summary>
    private int _pushes;

    protected virtual bool Spins => true;

    public ColanderSquid() => AimPoint = new(0, 0.6f, 0);

    protected override void OnCreated()
    {
        base.OnCreated();
        AllowAutoAim = false;
        Body.HitCallback = Catch;
    }

    protected override void OnSpawned()
    {
        base.OnSpawned();
        (_pushes, bDeadShock) = (0, false);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(Drift);
        Holds(Suck, Hold);
    }

    protected virtual void Drift() => Motion.Velocity.x = _pushes * Push;

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (Spins && InGame && Is(Idle) && ModelTransform is { } model) model.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _pushes * Spin * GameTime.Delta * (MathF.PI / 180)) * model.LocalRotation;
    }

    /// <summary>Whoever plays the hero decides, and tells the others.</summary>
    private void Catch(object? part)
    {
        if (!Is(Idle) || part is not Collider2D body || VarnoBattleUtility.GetHitTargetVarnoCharacter(body) is not { } hero || !hero.CheckIsLocalPlayer()) return;
        Target = hero;
        UploadEnemyStatus((int)Suck, text: hero.sNetSerialID);
    }

    public override bool IsForAll(int status) => status is (int)Suck or (int)SyncRotateSpeed;

    protected override void Begin(int status)
    {
        if (status == (int)SyncRotateSpeed) _pushes += Math.Sign(Heard?.nParam0 ?? 0);
        else if (status == (int)Suck) Seize(Suck);
    }

    public override int Hurt(HurtPassParam hit)
    {
        if (Hp < 1) return base.Hurt(hit);
        if (!Is(Idle)) return Hp;
        if (hit.vBulletDis.X != 0) UploadEnemyStatus((int)SyncRotateSpeed, number: MathF.Sign(hit.vBulletDis.X));
        return hit.IsBreak || hit.wpnType == WeaponType.Melee ? base.Hurt(hit) : Hp;
    }
}
