namespace Varno.Game;

/// <summary>A few more buttons beside the one that opened them. A click anywhere else puts them away.</summary>
public class CommonSubMenu : Component
{
    private static readonly Vector2 Place = new(-310, 0);

    [Bound] public RectTransform content = null!;

    protected override void OnStarted() => SceneObject.Get<Button>()?.Clicked.Add(OnClickBG);

    /// <summary>Always opens in the same place, wherever the button is.</summary>
    public void OnShowSubMenu()
    {
        Show(true);
        content.AnchoredPosition = Place;
    }

    public void OnClickBG() => Show(false);

    private void Show(bool on)
    {
        AudioManager.Instance.PlaySystemSE(on ? SystemSE.WINDOW_OPEN : SystemSE.WINDOW_CLOSE);
        UIManager.Instance.Unfold(SceneObject, on);
    }
}
