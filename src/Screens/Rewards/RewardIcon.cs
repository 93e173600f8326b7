namespace Varno.Screens;

/// <summary>One reward: its picture on the plate of its rank, and how many there are. A click tells more.</summary>
public sealed class RewardIcon : Component
{
    [Bound] private Image _plate = null!;
    [Bound] private Image _picture = null!;
    [Bound] private Text _amount = null!;

    private Action? _clicked;
    private string _wanted = "";

    public void Show(NetRewardInfo reward, Action? clicked = null)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        Show(bundle, asset, rare, "x" + reward.Amount, clicked ?? (() => RewardDetails.Show(reward)));
    }

    public void Show(string bundle, string asset, int rare, string amount, Action? clicked)
    {
        (_amount.Value, _clicked, _wanted) = (amount, clicked, asset);
        _plate.Color = Theme.Ranks[Math.Clamp(rare, 1, Theme.Ranks.Count) - 1];
        _picture.Color = Color.Clear;
        if (asset.Length == 0) return;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(bundle, asset, sprite =>
        {
            if (Exists(this) && _wanted == asset) (_picture.Sprite, _picture.Color) = (sprite ?? Theme.Picture("icons/core"), Color.White);
        });
    }

    public void OnClick() => _clicked?.Invoke();
}
