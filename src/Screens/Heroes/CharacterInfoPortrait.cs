namespace Varno.Screens.Heroes;

/// <summary>A hero as large as one likes: moved by dragging, made larger by two fingers or the wheel. A tap closes.</summary>
public sealed class CharacterInfoPortrait : VarnoUIBase
{
    public static readonly ScreenId<CharacterInfoPortrait> Id = new("UI_CharacterInfo_Portrait");

    private const float StaysOpen = 1, TapTime = 0.2f, TapWay = 2;
    private const float Least = 0.5f, Most = 3, PinchStep = 0.004f, WheelStep = 0.2f, ScaleTime = 0.3f;
    /// <summary>It glides on by so many of its last steps, and never leaves this part of the screen.</summary>
    private const float Glide = 5, GlideTime = 0.5f, View = 0.8f;

    [Bound] private RectTransform m_portraitPos = null!;
    [Bound] private ModelFigure figure = null!;

    private double _opened, _pressed;
    private bool _isTouched;

    /// <summary>Shows the hero in the look that is worn, or in one that is only tried on.</summary>
    public void Setup(CHARACTER_TABLE hero, int look = ModelFigure.Own)
    {
        (_EscapeEvent, CloseSE, _opened) = (EscapeEvent.CLOSE_UI, SystemSE.WINDOW_CLOSE, GameTime.Now);
        figure.Show(hero.n_ID, hero.n_INIT_WEAPON1, look);
    }

    /// <summary>The press that opened it doesn't close it at once.</summary>
    public override void OnClickCloseBtn()
    {
        if (GameTime.Now - _opened >= StaysOpen) base.OnClickCloseBtn();
    }

    protected override void OnFrame()
    {
        if (IsLock || !IsVisible) return;
        Pointer[] touches = [.. Pointers.All.Where(pointer => pointer.Down || pointer.Released)];
        if (touches.Length > 0) Touch(touches);
        if (Pointers.Wheel == 0) return;
        Scale(Pointers.Wheel * WheelStep);
        ComeBack(Vector3.Zero);
    }

    private void Touch(Pointer[] touches)
    {
        Pointer first = touches[0];
        if (first.Pressed)
        {
            (_isTouched, _pressed) = (true, GameTime.Now);
            Tweens.CancelOwner(m_portraitPos);
        }
        if (!_isTouched) return;
        // Two fingers move it by what they have in common.
        Vector3 step = new((touches.Length > 1 ? (first.Delta + touches[1].Delta) / 2 : first.Delta) / UiSpace.PixelsPerPoint, 0);
        if (touches.Length > 1)
        {
            Pointer second = touches[1];
            float before = Vector2.Distance(first.Position - first.Delta, second.Position - second.Delta);
            Scale((Vector2.Distance(first.Position, second.Position) - before) / UiSpace.PixelsPerPoint * PinchStep);
        }
        m_portraitPos.LocalPosition += step;
        if (!first.Released) return;
        _isTouched = false;
        if (GameTime.Now - _pressed < TapTime && first.Delta.Length() < TapWay) OnClickCloseBtn();
        else ComeBack(step * Glide);
    }

    /// <summary>While it is held it may get smaller and larger than it stays.</summary>
    private void Scale(float by)
    {
        const float Tiny = 0.1f, Huge = 100;
        m_portraitPos.LocalScale = new(Math.Clamp(m_portraitPos.LocalScale.X + by, Tiny, Huge));
    }

    /// <summary>Ends a gesture: the size settles, the figure glides on, and comes back if it has left the screen.</summary>
    private void ComeBack(Vector3 by)
    {
        Tweens.CancelOwner(m_portraitPos);
        float now = m_portraitPos.LocalScale.X, stays = Math.Clamp(now, Least, Most);
        if (now != stays) Tweens.Value(m_portraitPos, now, stays, ScaleTime, (float scale) => m_portraitPos.LocalScale = new(scale)).With(Ease.CubicOut);
        Vector2 room = UiSpace.CanvasSize / 2 * View + m_portraitPos.Rect.Size / 2 * stays;
        Vector3 at = m_portraitPos.LocalPosition, to = Vector3.Clamp(at + by, new(-room, at.Z), new(room, at.Z));
        if (to != at) Tweens.Value(m_portraitPos, at, to, GlideTime, (Vector3 place) => m_portraitPos.LocalPosition = place).With(Ease.CubicOut);
    }
}
