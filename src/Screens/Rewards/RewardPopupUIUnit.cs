namespace Varno.Screens;

/// <summary>One thing of the reward popup; it pops in, and shows what it was changed into.</summary>
public sealed class RewardPopupUIUnit : Component
{
    private const int TopRarity = 5;
    private const float PopTime = 0.4f, Large = 1.1f, Small = 0.9f, FadeTime = 1;

    [Bound] private RewardIcon itemIconBase = null!;
    [Bound] private Image imgConvert = null!;
    [Bound] private SceneObject rareRoot = null!;

    private int tweenUid = -1;
    private bool canPlayConvertAnim;

    /// <summary>A change above 0 is the item that came instead.</summary>
    public void Setup(NetRewardInfo reward, int change, bool popsIn)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        rareRoot.IsOn = rare >= TopRarity;
        if (change > 0)
        {
            itemIconBase.Show(bundle, asset, rare, "x" + RewardPopopUI.GetConvertAmount(change, rare), () => RewardDetails.ShowItem(change));
            SetConvertAnim(change);
        }
        else itemIconBase.Show(reward);
        if (popsIn) tweenUid = Tweens.Value(SceneObject, Large, Small, PopTime, (float v) => Transform.LocalScale = new(v, v, 1)).IgnoreTimeScale().Id;
    }

    public void ShowTarget(ItemHowToGetUI.TargetItem target)
    {
        rareRoot.IsOn = false;
        if (VarnoTableHelper.Instance.GetItem(target.ItemId, out ITEM_TABLE? item))
            itemIconBase.Show(AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, item.n_RARE, target.ToDisplayString, null);
    }

    /// <summary>Stays as large as it is at this moment.</summary>
    public void IgonreTween() => Tweens.Cancel(tweenUid);

    private void SetConvertAnim(int item)
    {
        if (!VarnoTableHelper.Instance.GetItem(item, out ITEM_TABLE? row)) return;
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
