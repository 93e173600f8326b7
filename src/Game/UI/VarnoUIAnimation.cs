namespace Varno.Game;

/// <summary>How one element of a screen comes and goes.</summary>
[TemplateData]
public sealed class VarnoUIAnimationInfo
{
    public enum AnimationOpt { NONE, MOVE, SCALE }

    public AnimationOpt mAnimationOpt;
    /// <summary>How far from its place it sets out, or the size that it grows from.</summary>
    public Vector3 animationVal;
    public RectTransform Rt = null!;
    /// <summary>Begins when the entry before it has ended, not together with it.</summary>
    public bool waitLast;
    public float Delay, PlayTime = 0.2f;
    public Ease EaseType;

    internal Vector2 OriginalPos;
    internal Vector3 OriginalScale;
    /// <summary>The element was hidden when the play began, and stays so.</summary>
    internal bool Ignore;
}

/// <summary>Lets elements of a screen arrive one after the other or together, and leave the same way.</summary>
public sealed class VarnoUIAnimation : Component
{
    [TemplateField] public bool PlayAtStart;
    /// <summary>The elements go there and back for good.</summary>
    [TemplateField] public bool Loop;
    [TemplateField] public List<VarnoUIAnimationInfo> listAnimation = [];

    private Callback? _ended;
    private bool _isPlaying;

    protected override void OnCreated()
    {
        foreach (VarnoUIAnimationInfo entry in listAnimation) (entry.OriginalPos, entry.OriginalScale) = (entry.Rt.AnchoredPosition, entry.Rt.LocalScale);
    }

    protected override void OnStarted()
    {
        if (PlayAtStart && !_isPlaying) PlayAnimation();
    }

    public void PlayAnimation(Callback? callback = null) => UIAnimationHelper.Play(this, false, callback);
    public void PlayRevertAnimation(Callback? callback = null) => UIAnimationHelper.Play(this, true, callback);

    internal void Begin(bool reverse, Callback? callback)
    {
        Callback? interrupted = Stop();
        foreach (VarnoUIAnimationInfo entry in listAnimation)
        {
            entry.Ignore = !entry.Rt.SceneObject.IsOn;
            entry.Rt.SceneObject.IsOn = false;
        }
        (_isPlaying, _ended) = (true, callback);
        Step(0, reverse);
        interrupted.CheckTargetToInvoke();
    }

    /// <summary>A new play takes over from a running one: what that has hidden shows again, and whoever waited for it goes on.</summary>
    private Callback? Stop()
    {
        if (!_isPlaying) return null;
        Tweens.CancelOwner(this);
        foreach (VarnoUIAnimationInfo entry in listAnimation)
        {
            if (entry.Rt.SceneObject.Get<Image>() is { } picture) Tweens.CancelOwner(picture, complete: true);
            entry.Rt.SceneObject.IsOn = !entry.Ignore;
        }
        return End();
    }

    private Callback? End()
    {
        Callback? told = _ended;
        (_isPlaying, _ended) = (false, null);
        return told;
    }

    private void Step(int at, bool reverse)
    {
        if (at >= listAnimation.Count)
        {
            End().CheckTargetToInvoke();
            return;
        }
        bool isTogether = at + 1 < listAnimation.Count && !listAnimation[at + 1].waitLast;
        Start(listAnimation[at], reverse, isTogether ? null : () => Step(at + 1, reverse));
        if (isTogether) Step(at + 1, reverse);
    }

    private void Start(VarnoUIAnimationInfo entry, bool reverse, Action? done)
    {
        RectTransform element = entry.Rt;
        element.SceneObject.IsOn = !entry.Ignore;
        switch (entry.mAnimationOpt)
        {
            case VarnoUIAnimationInfo.AnimationOpt.MOVE:
                Vector3 home = new(entry.OriginalPos, 0), away = home + entry.animationVal;
                Run(reverse ? home : away, reverse ? away : home, place => element.AnchoredPosition = new(place.X, place.Y));
                break;
            case VarnoUIAnimationInfo.AnimationOpt.SCALE:
                Run(reverse ? entry.OriginalScale : entry.animationVal, reverse ? entry.animationVal : entry.OriginalScale, size => element.LocalScale = size);
                if (!reverse) FadeIn(entry);
                break;
            default:
                done?.Invoke();
                break;
        }

        void Run(Vector3 from, Vector3 to, Action<Vector3> show)
        {
            show(from);
            Tween tween = Tweens.Value(this, from, to, entry.PlayTime, show).With(entry.EaseType).Delay(entry.Delay).IgnoreTimeScale().OnComplete(done);
            if (Loop) tween.Repeat(Engine.Loop.PingPong);
        }
    }

    private static void FadeIn(VarnoUIAnimationInfo entry)
    {
        if (entry.Rt.SceneObject.Get<Image>() is not { } picture) return;
        float own = picture.Color.A;
        picture.Color = picture.Color.Fade(0);
        Tweens.Value(picture, 0, own, entry.PlayTime, alpha => picture.Color = picture.Color.Fade(alpha)).Delay(entry.Delay).IgnoreTimeScale();
    }
}

/// <summary>Plays the animations of a screen.</summary>
public static class UIAnimationHelper
{
    public static void Play(VarnoUIAnimation animation, bool reverse, Callback? callback) => animation.Begin(reverse, callback);

    /// <summary>Plays those that play by themselves; each of them calls back. Without any, the callback runs at once.</summary>
    public static void PlayGroup(VarnoUIAnimation[]? group, bool reverse, Callback? callback)
    {
        if (group is null or [])
        {
            callback.CheckTargetToInvoke();
            return;
        }
        foreach (VarnoUIAnimation animation in group)
            if (animation.PlayAtStart) Play(animation, reverse, callback);
    }
}
