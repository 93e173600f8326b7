namespace Varno.Screens.Rewards;

/// <summary>One thing of the reward popup; it pops in, and shows what it was changed into.</summary>
public sealed class RewardPopupUIUnit : Component
{
    private const int TopRarity = 5;
    private const float PopTime = 0.4f, Large = 1.1f, Small = 0.9f, FadeTime = 1;

    [Bound] private ItemIconWithAmount itemIconBase = null!;
    [Bound] private Image imgConvert = null!;
    [Bound] private SceneObject rareRoot = null!;
    [Bound(Optional = true)] private Text? textTarget;
    [Bound(Optional = true)] private SceneObject? board;

    private int tweenUid = -1;
    private bool canPlayConvertAnim;

    /// <summary>A change above 0 is the item that came instead. The last row stands on the ledge, those above it on boards.</summary>
    public void Setup(NetRewardInfo reward, int change, bool popsIn, bool hasBoard)
    {
        board?.IsOn = hasBoard;
        int rare = itemIconBase.ShowReward(reward, change > 0 ? () => ItemDetails.Show(change) : null);
        rareRoot.IsOn = rare >= TopRarity;
        if (change > 0) SetConvertAnim(change, rare);
        if (popsIn) tweenUid = Tweens.Value(SceneObject, Large, Small, PopTime, (float v) => Transform.LocalScale = new(v, v, 1)).IgnoreTimeScale().Id;
    }

    public void ShowTarget(WantedItem target)
    {
        rareRoot.IsOn = false;
        itemIconBase.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = target.ItemId, Amount = 1 });
        itemIconBase.ClearAmount();
        if (textTarget is not null) textTarget.Value = $"{Player.GetItemValue(target.ItemId)}/{target.Count}";
    }

    /// <summary>Stays as large as it is at this moment.</summary>
    public void IgnoreTween() => Tweens.Cancel(tweenUid);

    private void SetConvertAnim(int item, int rare)
    {
        itemIconBase.SetAmount(RewardPopupUI.GetConvertAmount(item, rare));
        if (!Tables.GetItem(item, out ITEM_TABLE? row)) return;
        canPlayConvertAnim = true;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.GetIconItem(row.s_ICON), row.s_ICON, sprite =>
        {
            if (Exists(this)) imgConvert.Sprite = sprite;
        });
    }

    /// <summary>The item that came instead shines through, again and again.</summary>
    public void PlayConvertAnim()
    {
        if (!canPlayConvertAnim) return;
        imgConvert.SceneObject.IsOn = true;
        Tweens.Value(SceneObject, 1, 0, FadeTime, (float a) => imgConvert.Color = Color.White.Fade(a)).With(Ease.QuintInOut).Repeat(Loop.PingPong).IgnoreTimeScale();
    }
}
