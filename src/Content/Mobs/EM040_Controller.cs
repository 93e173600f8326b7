using static Varno.Content.Mobs.EM040_Controller.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs there until somebody touches it, and then holds him. Shots only push it; blades, and what breaks shells, hurt it.</summary>
public class EM040_Controller : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Suck, Dead, RqSync, Sync, SyncRotateSpeed }

    private const int Push = 300;
    private const float Arrival = 0.5f, Hold = 3, Pull = 8;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private int _pushes;
    private VarnoCharacter? _caught;

    public EM040_Controller() => AimPoint = new(0, 0.6f, 0);

    protected override void OnCreated()
    {
        base.OnCreated();
        AllowAutoAim = false;
        _body.HitCallback = Catch;
    }

    protected override void OnSpawned()
    {
        (_pushes, Motion.IgnoreGravity) = (0, true);
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        Release();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(() => Motion.Velocity.x = _pushes * Push);
        On(Suck, "grab").Each(Approach).For(Arrival).Then(1);
        On(Suck, 1, "hold_loop").Enter(() => PlaySE("EnemySE", "em040_hold")).Each(Cling).For(Hold).Then(() => Kill());
    }

    /// <summary>Whoever plays the hero decides, and tells the others.</summary>
    private void Catch(object? part)
    {
        if (!Is(Idle) || part is not Collider2D body || VarnoBattleUtility.GetHitTargetVarnoCharacter(body) is not { } hero || !hero.CheckIsLocalPlayer()) return;
        Target = hero;
        UploadEnemyStatus((int)Suck, text: hero.sNetSerialID, evenAsGuest: true);
    }

    protected override void Begin(int status)
    {
        if (status == (int)SyncRotateSpeed) _pushes += Heard?.nParam0 ?? 0;
        else if (status == (int)Suck && Heard?.sParam0 is { } id && StageUpdate.GetPlayerByID(id) is { } hero)
        {
            Release();
            _caught = hero;
            hero.SetStun(true, true);
            Go(Suck);
        }
    }

    private void Approach()
    {
        if (_caught is { } hero && Exists(hero)) Motion.Velocity = new((Middle(hero) - AimPosition) * Pull);
    }

    private void Cling()
    {
        Stop();
        if (_caught is { } hero && Exists(hero)) Controller.SetLogicPosition(new(Middle(hero) - AimPoint));
    }

    private void Release()
    {
        if (_caught is { } hero && Exists(hero)) hero.SetStun(false, true);
        _caught = null;
    }

    public override int Hurt(HurtPassParam hit)
    {
        if (Hp < 1) return base.Hurt(hit);
        if (!Is(Idle)) return Hp;
        if (hit.vBulletDis.X != 0) UploadEnemyStatus((int)SyncRotateSpeed, number: MathF.Sign(hit.vBulletDis.X), evenAsGuest: true);
        return hit.IsBreak || hit.wpnType == WeaponType.Melee ? base.Hurt(hit) : Hp;
    }
}
