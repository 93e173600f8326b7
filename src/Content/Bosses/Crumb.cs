using static Varno.Content.Bosses.Crumb.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A crumb: falls, gathers itself, turns, and flies straight at somebody, through walls too. After five seconds there is nothing left of it.</summary>
public sealed class Crumb : PhasedEnemy
{
    public enum MainStatus { Born, Fall, Land, Rotate = 4, Shoot }

    private const float BornTime = 0.5f, RotateTime = 0.5f, ShootTime = 5;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 8000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Gathers")] private readonly ParticleSystem _gathers = null!;
    [Part("Trail")] private readonly ParticleSystem _trail = null!;

    private Vector3 _way;

    public Crumb() => AimPoint = new(0, 0.5f, 0);

    protected override void OnSpawned() => Go(Born);

    protected override void Statuses()
    {
        On(Born, "debut").Enter(() => { Motion.IgnoreGravity = true; Stop(); FxManager.Instance.Play("fxuse_crumb_born", AimPosition, Quaternion.Identity); }).Strikes(0, _body).For(BornTime).Then(Fall);
        On(Fall, "idle_loop").With(_trail).Enter(() => Motion.IgnoreGravity = false).Strikes(0, _body).Until(() => Grounded).Then(Land);
        On(Land, "idle_loop").Enter(() => FxManager.Instance.Play("fxuse_crumb_lands", NowPos, Quaternion.Identity)).Strikes(0, _body).For(BornTime).Then(Rotate);
        On(Rotate, "run_loop").With(_gathers).Enter(() => { Motion.IgnoreGravity = true; Stop(); PlaySE("BossSE", "dubb_crumb"); }).Strikes(1, _body).For(RotateTime).Then(1);
        On(Rotate, 1, "run_loop").With(_gathers).Strikes(1, _body).Each(Choose).Until(static () => false);
        On(Shoot, "run_loop").With(_trail).Enter(Aim).Strikes(1, _body).Each(() => Controller.SetLogicPosition(new VInt3(NowPos + _way * (MoveSpeed / 1000f / GameLogicUpdateManager.TicksASecond)))).For(ShootTime).Then(Kill);
    }

    private void Choose()
    {
        Target = NearestOfAll;
        Decide(Shoot);
    }

    /// <summary>At the place that the host has named, so that all players see it fly the same way.</summary>
    private void Aim()
    {
        UpdateDirection();
        _way = Vector3.Normalize((TargetPos.vec3 + Vector3.UnitY - NowPos) with { Z = 0 } + new Vector3(0, 0.001f, 0));
    }
}
