using static Varno.Content.Bosses.ManholeLid.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A manhole lid that spins in a corner of the sky, and goes for somebody every few seconds, each time from where it has struck.</summary>
public sealed class ManholeLid : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0, Skill1, Skill2 }

    private const int Touch = 0, Charge = 1, Speed = 12_000;
    private const float Waits = 3, Trembles = 0.6f;

    [Part("CollideBullet")] private readonly CollideBullet _rim = null!;

    private Vector3 _post;
    private bool _isCalled;

    /// <summary>It is where it was called to.</summary>
    public bool IsBack { get; private set; }

    protected override bool IsThrown => true;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, IsBack, _isCalled, _post) = (true, false, false, NowPos);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Strikes(Touch, _rim).Enter(Stop).For(Waits).Then(() => { Go(Idle); if (Seek()) Decide(Skill1); });
        On(Skill0, "run_loop").Strikes(Touch, _rim).Enter(() => MoveTo(_post, Speed)).Until(Arrived).Then(Idle);
        On(Skill1, "hurt_loop").Strikes(Touch, _rim).Enter(Threaten).For(Trembles).Then(1);
        On(Skill1, 1, "run_loop").Strikes(Charge, _rim).Enter(() => { MoveTo(TargetPos.vec3 + Vector3.UnitY, Speed); PlaySE("BossSE", "sisk_lid"); }).Until(Arrived).Then(() => Go(_isCalled ? Skill2 : Idle));
        On(Skill2, "run_loop").Strikes(Touch, _rim).Enter(() => { MoveTo(_post, Speed); PlaySE("BossSE", "sisk_lid"); }).Until(Arrived).Then(() => { IsBack = true; Go(Idle); });
    }

    public void GoTo(Vector3 post)
    {
        _post = post;
        Go(Skill0);
    }

    public void ComeBack(BossController boss)
    {
        _post = boss.Transform.Position + 2 * Vector3.UnitY;
        _isCalled = true;
        // Whoever has seen where it strikes is right about that.
        if (!Is(Skill1)) Go(Skill2);
    }

    /// <summary>On its way home it begins nothing else.</summary>
    protected override void Begin(int status)
    {
        if (!_isCalled) base.Begin(status);
    }

    private void Threaten()
    {
        Stop();
        PlaySE("BossSE", "sisk_tremble");
        Warn(NowPos, TargetPos.vec3 + Vector3.UnitY, Trembles);
    }
}
