namespace Varno.Battle;

/// <summary>The count before heroes come in.</summary>
public sealed class UI_Ready : VarnoUIBase
{
    public static readonly ScreenId<UI_Ready> Id = new("UI_Ready");
    private const int Call = 1;

    /// <summary>Called as soon as the last word stands there.</summary>
    internal Callback? Stands;

    [Bound] private readonly CanvasGroup band = null!;
    [Bound] private readonly Text word = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        AudioManager.Instance.PlayBattleSE(Call);
        StartRoutine(Play());
    }

    private IEnumerator<Wait?> Play()
    {
        foreach ((string key, float seconds) in new[] { ("BATTLE_READY", 0.5f), ("BATTLE_GO", 0.6f) })
        {
            word.Value = LocalizationManager.Instance.GetStr(key);
            double since = GameTime.RealNow;
            // Each word falls into its place, and the last one leaves with the band.
            for (float t = 0; t < 1; t = (float)(GameTime.RealNow - since) / seconds)
            {
                float land = Tweens.Curve(Ease.CubicOut, Math.Min(1, t * 4));
                word.Transform.LocalScale = Vector3.One * (1.9f - 0.9f * land);
                band.Alpha = key == "BATTLE_GO" ? Math.Min(1, (1 - t) * 4) : land;
                if (key == "BATTLE_GO" && land >= 1) Stands?.Invoke();
                yield return null;
            }
        }
        OnClickCloseBtn();
    }
}

/// <summary>Shows it, and goes on in any case.</summary>
internal static class ReadyGo
{
    public static void Play(Action? ended)
    {
        UI.Open(UI_Ready.Id, sign => sign.Stands = End, closed: End);

        void End()
        {
            (Action? once, ended) = (ended, null);
            once?.Invoke();
        }
    }
}
