using static Varno.Content.Bosses.GarlicBulb.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A bulb of garlic: flies where it is sent, and stays with whoever it meets. Four seconds later it opens.</summary>
public sealed class GarlicBulb : PhasedEnemy
{
    public enum MainStatus { Idle, Skill0, Skill1, Skill2, Bursts }

    private const int Touch = 0, Blast = 1, Flights = 4, Speed = 10_000;
    private const float Stays = 4, Spent = 1, BlastTime = 0.3f, Trembles = 0.5f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Blast")] private readonly CollideBullet _blast = null!;

    private Vector3 _goal, _offset;
    private VarnoCharacter? _friend;
    private int _flights;

    /// <summary>It has found somebody.</summary>
    public bool HasHit => _friend is not null;
    protected override VarnoCharacter? SitsOn => _friend;
    protected override bool IsThrown => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        _body.HitCallback = _ => { if (_friend is null && VarnoBattleUtility.GetHitTargetVarnoCharacter(_body.HitTarget) is { } hero) Stay(hero); };
    }

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _friend, _flights) = (true, null, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Strikes(Touch, _body).Enter(Stop).Until(static () => false);
        On(Skill0, "hurt_loop").Strikes(Touch, _body).For(Trembles).Then(() => { PlaySE("BossSE", "aljo_bulb"); Go(Skill0, 1); });
        On(Skill0, 1, "run_loop").Strikes(Touch, _body).Enter(() => MoveTo(_goal, Speed)).Until(Arrived).Then(() => Go(++_flights < Flights ? Idle : Skill2));
        On(Skill1, "hurt_loop").Enter(Stop).Each(Follow).For(Stays).Then(Bursts);
        On(Skill2, "hurt_loop").Strikes(Touch, _body).Enter(Stop).For(Spent).Then(Bursts);
        On(Bursts).Strikes(Blast, _blast).Enter(() => FxManager.Instance.Play("fxuse_aljo_puff", NowPos, Quaternion.Identity)).For(BlastTime).Then(() => Kill());
    }

    public void SetAtkPos(Vector3 goal, bool warns = false)
    {
        if (!Is(Idle) && !Is(Skill0)) return;
        _goal = goal;
        if (warns) Warn(NowPos, goal, Trembles);
        Go(Skill0, warns ? 0 : 1);
    }

    private void Stay(VarnoCharacter hero)
    {
        (_friend, _offset) = (hero, NowPos - hero.Transform.Position);
        Go(Skill1);
    }

    private void Follow()
    {
        if (_friend is { } hero && Exists(hero)) Controller.SetLogicPosition(new VInt3(hero.Transform.Position + _offset));
    }
}
