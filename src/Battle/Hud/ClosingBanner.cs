namespace Varno.Battle;

/// <summary>A band that shoots across when a stage is over, above the winner or below him. The words land on it, and both leave.</summary>
public sealed class ClosingBanner : Component
{
    private const float In = 0.22f, Stay = 1.2f, Out = 0.25f;
    /// <summary>How far from the middle.</summary>
    private const float Aside = 300;

    [Bound] private readonly CanvasGroup whole = null!;
    [Bound] private readonly RectTransform band = null!;
    [Bound] private readonly Image back = null!, upper = null!, lower = null!, picture = null!;
    [Bound] private readonly Text word = null!;

    /// <summary>The picture beside the words, and the colours of band, edges and words.</summary>
    private sealed record Look(string Picture, Color Back, string Edge, string Word);

    private static readonly Look
        Cleared = new("won", new(0.09f, 0.06f, 0.17f, 0.85f), "gold", "gold"),
        Festival = Cleared with { Picture = "won-festival", Back = new(0.2f, 0.13f, 0.36f, 0.88f), Edge = "copper" },
        Challenge = new("won-challenge", new(0.24f, 0.05f, 0.13f, 0.88f), "ember", "gold"),
        Over = new("won-over", new(0.12f, 0.17f, 0.37f, 0.88f), "mist", "porcelain");

    private static Look Of(StageType kind) => kind switch
    {
        StageType.BossChallenge => Challenge,
        StageType.Event => Festival,
        _ => StageHelper.IsOnlyOver(kind) ? Over : Cleared,
    };

    /// <summary>Until it has gone again.</summary>
    /// <param name="kind">What words and colours it has.</param>
    /// <param name="goesClose">Meanwhile the camera goes close to the winner. Wherever he was, he is in the middle then, and the band above him.</param>
    internal IEnumerator<Wait?> Show(StageType kind, bool goesClose)
    {
        Look look = Of(kind);
        (word.Value, word.Color, picture.Sprite) = (LocalizationManager.Instance.GetStr(StageHelper.ResultTitle(kind)), Theme.Color(look.Word), Theme.Picture("scenes/" + look.Picture));
        (back.Color, upper.Color, lower.Color) = (look.Back, Theme.Color(look.Edge), Theme.Color(look.Edge));
        SceneObject.IsOn = true;
        SceneObject.Rect!.AnchoredPosition = new(0, !goesClose && IsWinnerHigh() ? -Aside : Aside);
        for (float t = 0; t < In + Stay + Out; t += GameTime.Delta)
        {
            float come = Math.Clamp(t / In, 0, 1), go = Math.Clamp((t - In - Stay) / Out, 0, 1), land = 1 - (1 - come) * (1 - come) * (1 - come);
            band.LocalScale = new(land, 1 - go, 1);
            whole.Alpha = come * (1 - go);
            word.Transform.LocalScale = Vector3.One * (1.8f - 0.8f * land);
            yield return null;
        }
        SceneObject.IsOn = false;
    }

    private static bool IsWinnerHigh() =>
        StageUpdate.GetMainPlayerVC() is { } hero && VarnoSceneManager.Instance.MainCamera is { } camera && camera.WorldToScreen(hero.AimPosition).Y > Screen.Height * 0.55f;
}
