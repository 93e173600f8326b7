namespace Varno.Game;

/// <summary>Counts how much of a long list is loaded.</summary>
public sealed class FullLoadingUI : Component
{
    [Bound] private Text textLoadingProgress = null!;
    [Bound] private Gauge imgFill = null!;

    protected override void OnEnabled() => this.Hear<int, int>(EventManager.ID.UPDATE_FULL_LOADING_PROGRESS, UpdateProgress);

    public void UpdateProgress(int nowValue, int maxValue)
    {
        textLoadingProgress.Value = $"{nowValue}/{maxValue}";
        imgFill.Jump(maxValue > 0 ? Math.Clamp(nowValue / (float)maxValue, 0, 1) : 0);
    }
}
