namespace Varno.Game;

/// <summary>Keeps the tap that brings the game back to the front from pressing something in it.</summary>
public sealed class EventSystemController : Component
{
    private const float Rest = 0.3f;
    private int tweenUid = -1;

    protected override void OnAppPaused(bool paused)
    {
        if (!paused) return;
        Tweens.Cancel(tweenUid);
        UiInput.Enabled = false;
        // No frames run in the background, so the rest begins when the player is back.
        tweenUid = Tweens.Call(this, Rest, () => (tweenUid, UiInput.Enabled) = (-1, true)).IgnoreTimeScale().Id;
    }
}
