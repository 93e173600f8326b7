using static Varno.Content.Bosses.KlappGlove.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Klapp's gloves. Two of them clap, with whatever stands between; one alone holds on to somebody, or comes down on the floor.</summary>
public sealed class KlappGlove : SentFoe
{
    public enum MainStatus { Idle, Skill0 = 2, Skill1, Skill2, Skill3, Skill4 }

    private const float LineTime = 0.8f, Reach = 1.1f, High = 7, Crash = 2;

    [Part("Hold")] private readonly CatchPlayerTool _hold = null!;

    private Vector3 _from, _goal;

    /// <summary>It has done what it was sent for.</summary>
    public bool IsFree => Is(Idle);
    public bool Holds => _hold.IsCatching;
    /// <summary>What it holds somebody with, until he is thanked.</summary>
    public CatchPlayerTool Hand => _hold;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Idle);
    }

    protected override void OnGone()
    {
        _hold.ReleaseTarget();
        base.OnGone();
    }

    /// <summary>Takes its place beside somebody, and then meets the other one where he stood.</summary>
    public void Claps(Vector3 from, Vector3 at)
    {
        (_from, _goal) = (from, at);
        Go(Skill2);
    }

    /// <summary>Flies there alone, and holds on to whoever it meets.</summary>
    public void Grabs(Vector3 at)
    {
        _goal = at;
        Go(Skill1);
    }

    /// <summary>Comes down there.</summary>
    public void Dives(Vector3 at)
    {
        (_from, _goal) = (at + High * Vector3.UnitY, at);
        Go(Skill4);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop);
        Errand(Skill2, "idle_loop").Enter(() => MoveTo(_from, MoveSpeed)).Until(Arrived).Then(Skill0);
        On(Skill0, "wave_loop").Enter(() => { Stop(); UpdateDirection(_goal.X < NowPos.X ? -1 : 1); Warn(NowPos, _goal, LineTime); }).For(LineTime).Then(1);
        On(Skill0, 1, "idle_loop").Enter(() => MoveTo(_goal, 2 * MoveSpeed)).Until(Arrived).Then(() => { Meet("klapp_clap"); Go(Idle); });

        Errand(Skill1, "wave_loop").Enter(() => _goal = AimAt(_goal, LineTime)).For(LineTime).Then(1);
        On(Skill1, 1, "idle_loop").Enter(() => MoveTo(_goal, MoveSpeed)).Until(() => Catches() || Arrived()).Then(() => Go(Skill1, Holds ? 2 : 3));
        On(Skill1, 2, "idle_loop").Enter(() => { Stop(); Spares(); PlaySE("BossSE", "klapp_catch"); }).Until(() => !Holds).Then(3);
        On(Skill1, 3).Enter(Stop).Then(Idle);

        Errand(Skill4, "idle_loop").Enter(() => MoveTo(_from, 2 * MoveSpeed)).Until(Arrived).Then(1);
        On(Skill4, 1, "wave_loop").Enter(() => Warn(NowPos, _goal, LineTime)).For(LineTime).Then(2);
        On(Skill4, 2, "idle_loop").Enter(() => MoveTo(_goal, 2 * MoveSpeed)).Until(Arrived).Then(() => { Meet("boss_landing"); Go(Idle); });
        On(Skill3, "idle_loop").Enter(_hold.ReleaseTarget).Until(ComesHome).Then(Idle);
    }

    /// <summary>Whoever touches it is hurt again.</summary>
    private Phase Errand(MainStatus errand, string clip) => On(errand, clip).Enter(() => { Arm(Box, 0); PlaySE("BossSE", "klapp_glove"); });

    /// <summary>Until its next errand it hurts nobody.</summary>
    public void Spares() => Box.BackToPool();

    private bool Catches()
    {
        if (Fight.Now.Players.Find(hero => hero.Hp > 0 && Vector3.Distance(Middle(hero) with { Z = 0 }, NowPos) < Reach) is not { } hero) return false;
        _hold.CatchTarget(hero);
        return Holds;
    }

    private void Meet(string cue)
    {
        FxManager.Instance.Play("fxuse_klapp_clap", NowPos, Quaternion.Identity);
        PlaySE("BossSE", cue);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Crash);
    }

    /// <summary>Whom it holds hangs from it in every picture.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        _hold.MoveTarget();
    }
}
