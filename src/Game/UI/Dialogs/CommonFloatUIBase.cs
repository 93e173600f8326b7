namespace Varno.Game;

/// <summary>The base of small panels that pop up beside what was touched, and go with a touch anywhere else.</summary>
public abstract class CommonFloatUIBase : VarnoUIBase
{
    /// <summary>How near the panel may come to the edge of the screen.</summary>
    private const float BORDER_SPACE = 10;

    [TemplateField] public SystemSE _soundOpen = SystemSE.WINDOW_OPEN, _soundClose = SystemSE.WINDOW_CLOSE;
    [TemplateField] public float PosXShift, PosYShift;
    [Bound] protected RectTransform _content = null!;

    private Routine? _routine;

    /// <summary>It stands still where it was called to.</summary>
    protected CommonFloatUIBase() => effectTypeOpen = effectTypeClose = UIManager.EffectType.FADE;

    protected override void OnCreated()
    {
        base.OnCreated();
        _content.SceneObject.GetOrAdd<Canvas>().ComponentEnabled = false;
    }

    /// <summary>In a window of another shape, what was touched is elsewhere.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.UPDATE_RESOLUTION, OnClickCloseBtn);

    public virtual void Setup(Vector3 tarPos)
    {
        (_EscapeEvent, CloseSE) = (EscapeEvent.CLOSE_UI, _soundClose);
        PlayUISE(_soundOpen);
        StopRoutine(_routine);
        _routine = StartRoutine(Place(tarPos));
    }

    /// <summary>Whoever opens the panel still fills it, so its size counts only at the end of the frame.</summary>
    private IEnumerator<Wait?> Place(Vector3 tarPos)
    {
        do yield return CoroutineDefine._waitForEndOfFrame;
        while (_content.Rect.Size == Vector2.Zero);
        _content.Position = tarPos;
        _content.LocalPosition = _content.LocalPosition with { Z = 0 };
        Vector2 room = (SceneObject.Rect!.Rect.Size - _content.Rect.Size) / 2 - new Vector2(BORDER_SPACE);
        _content.AnchoredPosition = Vector2.Max(-room, Vector2.Min(room, _content.AnchoredPosition)) + new Vector2(PosXShift, PosYShift);
        _content.SceneObject.Get<Canvas>()!.ComponentEnabled = true;
    }

    /// <summary>Arrows lead through what it offers, though a tap anywhere else closes it.</summary>
    public override bool TakesEnter => false;

    public virtual void OnClickBackground() => OnClickCloseBtn();
}
