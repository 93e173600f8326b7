/*
 * Turns a list of rewards into icons that come in one by one. The Setup methods end in Begin,
 * which fills _shown, removes the icons of an earlier call and starts the routine that builds
 * listUnit anew. That routine moves animState from LOADING through SHOWING to COMPLETE, and a tap
 * goes by it: it does nothing, hurries the icons or ends the popup. Each entry of _shown pairs a
 * reward with the item it was changed into, where 0 means no change.
 */
namespace Varno.Screens.Rewards;

/// <summary>Shows what the player has just been given, one thing after the other. A tap hurries, the next one closes.</summary>
public partial class RewardPopupUI : VarnoUIBase, IRewardScreen
{
    private enum AnimStatus { LOADING, SHOWING, COMPLETE }

    private const float Pace = 0.1f;
    private const int OneRow = 5, WithoutScrolling = 10;
    private static readonly Vector2[] imgBgSize = [new(1240, 368), new(1240, 568)];

    [Bound] protected ScrollView scrollRect = null!;
    [Bound] protected RectTransform imgBg = null!;
    [Bound] protected RectTransform rewardContent = null!;
    [Bound] protected RewardPopupUIUnit rewardPopupUIUnit = null!;
    [Bound] protected Text titleText = null!;
    [Bound(Optional = true)] protected SceneObject? canvasTargetItem;
    [Bound(Optional = true)] protected RewardPopupUIUnit? targetReward;

    private readonly List<RewardPopupUIUnit> listUnit = [];
    private readonly List<(NetRewardInfo Reward, int Change)> _shown = [];
    private AnimStatus animState;
    private bool _hurried;

    /// <summary>Presses this instead of closing, when a tap ends the popup.</summary>
    public Button? btnReward { get; set; }
    /// <summary>
    /// Read only when the icons start to come, so another sound has to be set before then.
    /// </summary>
    public SystemSE GetRewardSE { get; set; } = SystemSE.REWARD;

    public void Setup(List<NetRewardInfo> p_listNetGachaRewardInfo, float delayTime) => Begin(Joined(p_listNetGachaRewardInfo).Select(reward => (reward, 0)), delayTime);

    /// <summary>Items of one kind that came in several heaps lie there as one.</summary>
    internal static IEnumerable<NetRewardInfo> Joined(IEnumerable<NetRewardInfo> rewards) =>
        rewards.GroupBy(r => (RewardType)r.RewardType == RewardType.Item ? (object)r.RewardID : r).Select(heaps => Together([.. heaps]));

    /// <summary>
    /// A lone heap goes on as the same object. Several become a new one with the type and IDs of
    /// the first and the sum of the amounts, so heaps of 3 and 4 show as 7.
    /// </summary>
    private static NetRewardInfo Together(NetRewardInfo[] heaps) => heaps is [var only] ? only
        : new() { RewardType = heaps[0].RewardType, RewardID = heaps[0].RewardID, GachaID = heaps[0].GachaID, Amount = heaps.Sum(heap => heap.Amount) };

    public void ChangeTitle(string title) => (titleText.Key, titleText.Value) = ("", title);

    /// <summary>Gives everybody's thanks for what many players have done together, which may have been while this one was away.</summary>
    internal static void ThankHelper(List<NetRewardInfo> thanks) => UI.Open(RewardScreens.Rewards, popup =>
    {
        popup.Setup(thanks, 0);
        popup.ChangeTitle(Texts.GetStr("GET_REWARD_TOGETHER"));
    });

    private void Begin(IEnumerable<(NetRewardInfo, int)> rewards, float delay)
    {
        (OpenSE, animState) = (SystemSE.NONE, AnimStatus.LOADING);
        _shown.Clear();
        _shown.AddRange(rewards);
        foreach (RewardPopupUIUnit old in listUnit) Remove(old.SceneObject);
        listUnit.Clear();
        // Five rewards keep the low background, a sixth begins a second row and takes the high
        // one.
        imgBg.SizeDelta = imgBgSize[_shown.Count > OneRow ? 1 : 0];
        StartRoutine(OnStartSetUnitData(delay));
    }

    private IEnumerator<Wait?> OnStartSetUnitData(float delay)
    {
        if (delay > 0) yield return Wait.RealSeconds(delay);
        animState = AnimStatus.SHOWING;
        PlayUISE(GetRewardSE);
        foreach ((NetRewardInfo reward, int change) in _shown)
        {
            // Read anew for each icon, so a tap in the middle of the list drops the pause for
            // those still to come.
            yield return _hurried ? null : Wait.RealSeconds(Pace);
            RewardPopupUIUnit unit = rewardPopupUIUnit.SceneObject.Copy(rewardContent).Get<RewardPopupUIUnit>()!;
            unit.SceneObject.IsOn = true;
            // The count is still this icon's index, as it is added afterwards. With 7 rewards,
            // indexes 0 to 4 give 0 < 1 and get a board; 5 and 6 give 1 < 1 and don't.
            unit.Setup(reward, change, !_hurried, hasBoard: listUnit.Count / OneRow < (_shown.Count - 1) / OneRow);
            listUnit.Add(unit);
            scrollRect.Normalized = Vector2.Zero;
        }
        yield return Wait.RealSeconds(Pace);
        if (_shown.Count > WithoutScrolling) scrollRect.Normalized = Vector2.Zero;
        // Waits until all icons stand there, so that the changed ones start to shine together.
        foreach (RewardPopupUIUnit unit in listUnit) unit.PlayConvertAnim();
        SetTargetItem();
        // The second half of a double click isn't meant to close it.
        yield return Wait.RealSeconds(Pace);
        animState = AnimStatus.COMPLETE;
    }

    /// <summary>Whoever came from an item's sources sees how many of it there are now.</summary>
    private void SetTargetItem()
    {
        if (canvasTargetItem is null || UI.Find(ItemScreens.Sources)?.Target is not { } target) return;
        canvasTargetItem.IsOn = _shown.Exists(s => s.Reward.RewardType == (sbyte)RewardType.Item && s.Reward.RewardID == target.ItemId);
        if (canvasTargetItem.IsOn) targetReward!.ShowTarget(target);
    }

    public void OnClickScreen()
    {
        if (animState == AnimStatus.SHOWING)
        {
            _hurried = true;
            foreach (RewardPopupUIUnit unit in listUnit) unit.IgnoreTween();
        }
        else if (animState == AnimStatus.COMPLETE && btnReward is { } button) button.Clicked.Invoke();
        else OnClickCloseBtn();
    }

    public override void OnClickCloseBtn()
    {
        // Taps before the rewards are all shown end here too, since OnClickScreen passes them on
        // while loading.
        if (animState != AnimStatus.COMPLETE) return;
        base.OnClickCloseBtn();
        // Luck is summed over all that was shown: a character and a weapon of top rarity give 60 +
        // 35 and stay below 100, two such characters reach it.
        if (!isCeiling) AskForReview(_shown.Select(shown => shown.Reward));
    }
}
