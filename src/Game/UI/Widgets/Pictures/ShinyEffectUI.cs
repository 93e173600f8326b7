namespace Varno.Game;

/// <summary>A white flash over the whole screen.</summary>
public sealed class ShinyEffectUI : VarnoUIBase
{
    public static readonly ScreenId<ShinyEffectUI> Id = new("UI_ShinyEffect");

    [Bound] private Image rtShiny = null!;

    /// <summary>From white to the screen below.</summary>
    public void Setup(float time, float delay = 0, Ease easeType = Ease.Linear) => Run(1, 0, time, delay, easeType, OnClickCloseBtn);

    /// <summary>To white.</summary>
    public void SetWhite(float time, float delay = 0, Ease easeType = Ease.Linear) => Run(0, 1, time, delay, easeType, OnClickCloseBtn);

    /// <summary>To white, and stays so.</summary>
    public void SetWhite(Callback? p_cb, float time, float delay = 0, Ease easeType = Ease.Linear) => Run(0, 1, time, delay, easeType, () => p_cb.CheckTargetToInvoke());

    private void Run(float from, float to, float time, float delay, Ease ease, Action done)
    {
        rtShiny.Color = Color.White.Fade(from);
        Tweens.Value(this, from, to, time, a => rtShiny.Color = Color.White.Fade(a)).Delay(delay).With(ease).OnComplete(done);
    }
}
