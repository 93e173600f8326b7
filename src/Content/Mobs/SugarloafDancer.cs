using static Varno.Content.Mobs.SugarloafDancer.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Stabs whoever is near with an icicle, and throws snow at others. When the snow hits it dances.</summary>
public class SugarloafDancer : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill1, Skill2, Dance }

    private const int Snow = 1, Icicle = 2;
    /// <summary>Ticks from one choice to the next, and to the one after a dance.</summary>
    private const int Rest = 51, LongRest = 81;
    private const float Near = 4, Steep = 50;

    [Part("Spear")] private readonly CollideBullet _spear = null!;

    [Tick] private int _restsUntil;

    public SugarloafDancer() => (AimPoint, FallDownSE) = (new(0, 1, 0), ["BattleSE", "bt_ridearmor02"]);

    protected override bool Snipes => true;

    private static int Frame => GameLogicUpdateManager.GameFrame;

    protected override void OnSpawned()
    {
        _restsUntil = 0;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).Each(Choose);
        On(Skill1, "skill_01").Enter(() => _restsUntil = Frame + Rest).At(0.25f, Throw).Then(Idle);
        On(Skill2, "skill_02").Sounds("dancer_stab").With(_spear).Enter(() => _restsUntil = Frame + Rest).At(0.3f, Stab).Then(Idle);
        On(Dance, "dance").Then(Idle);
    }

    protected override void Begin(int status)
    {
        UpdateDirection(TargetSide);
        base.Begin(status);
    }

    private void Choose()
    {
        if (Frame <= _restsUntil || !Seek()) return;
        Vector3 way = Vector3.Abs(Target!.Transform.Position - NowPos);
        if (way.X < Near && HeightOf(Target) is > -0.9f and < 1.5f) Decide(Skill2);
        else if (way.Y < way.X * SteadyMath.Tan(Steep * (MathF.PI / 180))) Decide(Skill1);
    }

    private void Throw()
    {
        PlaySE("EnemySE", "em063_throw");
        if (Fire(Snow, NowPos + new Vector3(0.5f * Side, 1.2f, 0), Ahead) is not CrossBullet ball) return;
        ball.Lob(TargetPos.vec3 + Vector3.UnitY, atMost: CrossBullet.Longest);
        ball.HitCallback = part => { if (InGame && part is Collider2D hit && VarnoBattleUtility.GetHitTargetVarnoCharacter(hit) is not null) Rejoice(); };
    }

    private void Rejoice()
    {
        _restsUntil = (Is(Idle) ? Frame : _restsUntil - Rest) + LongRest;
        Go(Dance);
    }

    private void Stab()
    {
        Arm(_spear, Icicle);
        FxManager.Instance.Play("fxuse_icicle_000", AimPosition + 2 * Ahead, Quaternion.Identity);
    }
}
