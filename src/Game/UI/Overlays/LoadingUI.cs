namespace Varno.Game;

/// <summary>What a loading screen shows; the game goes on once it says that it is ready.</summary>
public interface ILoadingState
{
    bool IsComplete { get; set; }
}

/// <summary>Stands before everything while scenes change.</summary>
public sealed class LoadingUI : Component
{
    private const float startValue = 0, endValue = 1;

    private readonly List<Callback> _closed = [];
    private CanvasGroup _group = null!;
    private SceneObject? _content;
    private int tweenId = -1;
    /// <summary>Waits until the cover stands, and is ready.</summary>
    private Callback? _waiting;
    private bool _leaving;

    protected override void OnCreated() => _group = SceneObject.GetOrAdd<CanvasGroup>();

    public bool IsOpen() => Exists(_content);
    /// <summary>Nothing behind it can be seen.</summary>
    public bool HidesAll => IsOpen() && tweenId == -1 && !_leaving;

    /// <summary>Shows a content that lies here already. Calls back once nothing behind it can be seen and it is ready.</summary>
    public void ActiveUI(Callback? callback, SceneObject content, float fadeInTime)
    {
        (_content, _leaving, _waiting) = (content, false, callback);
        tweenId = Tweens.Value(SceneObject, startValue, endValue, fadeInTime, UpdateAlpha).IgnoreTimeScale().OnComplete(() =>
        {
            tweenId = -1;
            if (content.Get<ILoadingState>() is { } state) StartRoutine(WaitFor(state, content));
            else GoOn();
        }).Id;
        UpdateAlpha(startValue);
    }

    private IEnumerator<Wait?> WaitFor(ILoadingState state, SceneObject content)
    {
        do yield return Wait.EndOfFrame;
        while (!state.IsComplete && _content == content);
        if (_content == content) GoOn();
    }

    private void GoOn()
    {
        Callback? waiting = _waiting;
        _waiting = null;
        waiting.CheckTargetToInvoke();
    }

    /// <summary>Whoever asks while it leaves already is told with the others.</summary>
    public void DisableUI(Callback? callback, float fadeTime)
    {
        if (!IsOpen())
        {
            callback.CheckTargetToInvoke();
            return;
        }
        if (callback is not null) _closed.Add(callback);
        if (_leaving) return;
        _leaving = true;
        Tweens.Cancel(tweenId);
        // Somebody else's cover may just be coming up, or not be ready yet; what it was to hide must go on all the same.
        GoOn();
        Tweens.Value(SceneObject, endValue, startValue, fadeTime, UpdateAlpha).Delay(fadeTime / 2).With(Ease.QuintIn).IgnoreTimeScale().OnComplete(() =>
        {
            for (int i = Transform.ChildCount - 1; i >= 0; i--) EngineObject.Remove(Transform.Child(i).SceneObject);
            _content = null;
            Callback[] told = [.. _closed];
            _closed.Clear();
            foreach (Callback done in told) done.CheckTargetToInvoke();
        });
    }

    public void UpdateAlpha(float alpha) => _group.Alpha = alpha;
}
