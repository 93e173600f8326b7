using static Varno.Content.Bosses.PossGlove.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Poss's evening glove. It waves, flies at somebody until it meets a wall, and comes back when it is called.</summary>
public sealed class PossGlove : SentFoe
{
    public enum MainStatus { Idle, Skill0 = 2, Skill1 }

    private const float Wave = 0.8f, Crash = 2;

    private Vector3 _goal;

    /// <summary>The left one has its thumb on the other side.</summary>
    public bool IsLeft { set => ModelTransform!.LocalScale = ModelTransform.LocalScale with { X = value ? -1 : 1 }; }
    /// <summary>It has done what it was sent for.</summary>
    public bool IsFree => Is(Idle);
    /// <summary>It hasn't left yet.</summary>
    public bool Waves => Is(Skill0) && Motion.Velocity.x == 0;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Skill0);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop);
        On(Skill0, "wave_loop").Enter(() => { Target = NearestOfAll; _goal = AimAt(Target is { } prey ? Middle(prey) : NowPos + 5 * Ahead, Wave); }).For(Wave).Then(1);
        On(Skill0, 1, "idle_loop").Enter(() => { MoveTo(_goal, MoveSpeed); PlaySE("BossSE", "poss_glove"); }).Until(() => Touches || Arrived()).Then(Meet);
        On(Skill1, "idle_loop").Enter(() => PlaySE("BossSE", "poss_glove")).Until(ComesHome).Then(() => { PlaySE("BossSE", "poss_home"); Go(Idle); });
    }

    /// <summary>What has stopped it feels that.</summary>
    private void Meet()
    {
        if (Touches) GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Crash);
        Go(Idle);
    }
}
