using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Missions;
using Varno.Screens.Items;
using Varno.Screens.Recruiting;
using Varno.Screens.Rewards;

namespace Varno.Screens.Events;

/// <summary>The glaze game: the player mixes four glazes, and their amounts decide what comes out. The best mixtures have to be found.</summary>
public sealed class Minigame01UI : VarnoUIBase, IPrizeList
{
    private const int Song = 36, Shown = 10;
    /// <summary>Where the list ends above the foot of its panel.</summary>
    private const float AboveRank = 176, AtEdge = 14;

    [Bound] private GlazeRow[] glazes = [];
    [Bound] private Text EventTimes = null!, textTalk = null!, tempRankingNum = null!, dateTime = null!, textFound = null!;
    [Bound] private Button subSelectedOKBtn = null!;
    [Bound] private SceneObject btmTitle = null!;
    [Bound] private RankPanelMini rankPanel = null!;
    [Bound] private LoopScroll lvsRect = null!;
    [Bound] private Mini01Cell cell = null!;
    [Bound] private EventPrizeCell prizeCell = null!;

    private EVENT_TABLE? _event;
    private List<LABOEVENT_TABLE> laboTbl = [];
    private List<MISSION_TABLE> rewordTbl = [];
    private EventRankingInfo? nEventRankingInfo;
    private bool _isRanking;

    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;
    private bool IsEventOpening => _event is not null && Tables.IsOpeningDate(_event.s_BEGIN_TIME, _event.s_END_TIME, Now);

    /// <summary>Whoever strikes on through what came out doesn't mix the same again: it would waste the glazes of days.</summary>
    public override bool IsSerious => true;

    protected override void OnEnabled()
    {
        // The shop sells glazes.
        this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, ShowGlazes);
        this.Hear(EventManager.ID.CHANGE_DAY, Renew);
    }

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        PlayOwnMusic(AudioManager.BGM01, Song);
        _event = ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_LABO, Now).FirstOrDefault() ?? ExtendDataHelper.Instance.GetEventTableRemainByType(EventType.EVENT_LABO, Now).FirstOrDefault();
        if (_event is null) return;
        laboTbl = [.. Data.LABOEVENT_TABLE_DICT.Values.Where(m => m.n_GROUP == _event.n_TYPE_X)];
        rewordTbl = EventRewards.Of(MissionType.LaboEventReward, _event.n_RANKING);
        EventTimes.Value = VarnoGameUtility.IsResidentEvent(_event.s_BEGIN_TIME, _event.s_END_TIME) ? "" : VarnoGameUtility.GetRemainTimeText(Tables.ServerDateToUTC(_event.s_END_TIME));
        int[] items = [VarnoConst.LABOEVENT_ITEM_1, VarnoConst.LABOEVENT_ITEM_2, VarnoConst.LABOEVENT_ITEM_3, VarnoConst.LABOEVENT_ITEM_4];
        for (int i = 0; i < glazes.Length; i++) glazes[i].Setup(items[i], UpdateImportItems);
        ShowGlazes();
        textTalk.Key = "GLAZE_TALK";
        OnToggleChange(0);
        AskRanking();
        if (IsEventOpening) OpenBoxes(items);
    }

    /// <summary>Whoever has won glazes may still have them in their boxes. He is asked here, where he would miss them.</summary>
    private static void OpenBoxes(int[] items)
    {
        foreach (NetItemInfo own in Player.GetListNetItemByType(ItemType.GiftPack))
            if (Tables.GetItem(own.ItemID, out ITEM_TABLE? box) && Array.Exists(items, glaze => Parcels.Most(ExtendDataHelper.Instance.GACHA_TABLE_DICT.Values, box, glaze, own.Stack) > 0))
            {
                UI.Open(ItemUseUI.Id, window => window.Setup(box, own, 0));
                return;
            }
    }

    /// <summary>With a new month the best mixtures have to be found again.</summary>
    private void Renew()
    {
        if (_event is null) return;
        ShowList();
        AskRanking();
    }

    private void ShowGlazes()
    {
        if (!Exists(this) || _event is null) return;
        foreach (GlazeRow glaze in glazes) glaze.Refresh();
        UpdateImportItems();
        // Arrows begin with the mixture, not with what may come out.
        LedTo ??= Array.Find(glazes, glaze => glaze.More.Interactable)?.More;
    }

    private void UpdateImportItems() => subSelectedOKBtn.Interactable = IsEventOpening && glazes.Sum(g => g.Count) > 0;

    public void OnImportOkClick()
    {
        if (!IsEventOpening)
        {
            VarnoGameManager.ShowTipDialogByKey("EVENT_OUTDATE");
            UpdateImportItems();
            return;
        }
        List<int> counts = [.. glazes.Select(g => g.Count)];
        if (laboTbl.Find(m => Fits(m, counts)) is not { } mixture) return;
        PlayUISE(SystemSE.AGREE);
        Net.Send(new ComposeLaboEventReq { LaboEventItemType = mixture.n_ID, LaboEventItemCountList = counts }, answer =>
        {
            if (!Exists(this)) return;
            // What came out tells whether it was still to be found.
            bool isBest = mixture.n_ITEM_LIMIT > 0 && answer.RewardEntities?.RewardList.Exists(r => r.RewardID == mixture.n_ITEM) == true;
            textTalk.Key = !isBest ? "GLAZE_TALK_NORMAL" : laboTbl.TrueForAll(m => Found(m) >= m.n_ITEM_LIMIT) ? "GLAZE_TALK_ALL" : "GLAZE_TALK_BEST";
            // Each can be found once: the same again would waste the glazes of days.
            if (isBest) foreach (GlazeRow glaze in glazes) glaze.Empty();
            ShowGlazes();
            ShowList();
            if (isBest) AskRanking();
            if (answer.RewardEntities?.RewardList is not { Count: > 0 } rewards) return;
            if (!isBest) RewardScreens.Show(rewards);
            else UI.Open(RewardScreens.ThemedRewards, popup =>
            {
                popup.Setup(rewards, 0, PopupTheme.GoldenWithGlow);
                popup.ChangeTitle(Texts.GetStr("LABOEVENT_RESULT_BEST"));
            });
        });
    }

    /// <summary>The server takes the first that fits, too.</summary>
    private static bool Fits(LABOEVENT_TABLE m, List<int> n) =>
        n[0] >= m.n_MIN_1 && n[0] <= m.n_MAX_1 && n[1] >= m.n_MIN_2 && n[1] <= m.n_MAX_2 && n[2] >= m.n_MIN_3 && n[2] <= m.n_MAX_3 && n[3] >= m.n_MIN_4 && n[3] <= m.n_MAX_4;

    private void AskRanking() => Net.Send(new GetLaboEventRankingReq { LaboEventID = _event!.n_ID, RankingStart = 1, RankingStop = Shown }, answer =>
    {
        nEventRankingInfo = answer.EventRanking;
        if (!Exists(this)) return;
        rankPanel.Setup(answer.EventRankingList, _event.n_ID);
        ShowOwnRank();
    });

    private void ShowOwnRank()
    {
        tempRankingNum.Value = nEventRankingInfo is { Ranking: > 0 } own ? own.Ranking.Grouped() : Texts.GetStr("NOT_FINISHED");
        dateTime.Value = nEventRankingInfo is { Ranking: > 0 } timed ? VarnoGameUtility.GetRemainTimeTextDetail(timed.Score) : "";
    }

    // What can come out, and what the quickest get.

    public void OnToggleChange(int tab)
    {
        if (_isRanking != (tab == 1)) PlayUISE(SystemSE.CURSOR);
        _isRanking = tab == 1;
        ShowList();
    }

    private void ShowList()
    {
        btmTitle.IsOn = rankPanel.SceneObject.IsOn = _isRanking;
        RectTransform place = lvsRect.SceneObject.Rect!;
        place.OffsetMin = place.OffsetMin with { Y = _isRanking ? AboveRank : AtEdge };
        LABOEVENT_TABLE[] best = [.. laboTbl.Where(m => m.n_ITEM_LIMIT > 0)];
        textFound.Value = Texts.GetStr("GLAZE_FOUND", best.Count(m => Found(m) >= m.n_ITEM_LIMIT), best.Length);
        ShowOwnRank();
        if (_isRanking) lvsRect.Fill(prizeCell.SceneObject, rewordTbl.Count);
        else lvsRect.Fill(cell.SceneObject, laboTbl.Count);
    }

    internal static int Found(LABOEVENT_TABLE mixture) => MissionHelper.Instance.GetMissionCounter(mixture.n_COUNTER);
    internal LABOEVENT_TABLE Mixture(int index) => laboTbl[index];
    (string Title, List<NetRewardInfo> Things) IPrizeList.Prize(int index) => (EventRewards.Places(rewordTbl[index]), EventRewards.Rewards(rewordTbl[index]));
    bool IPrizeList.IsRanking => true;

    public void OnClickRules() => UI.Open(CommonScrollMsgUI.Id, window => window.Setup(Texts.GetStr("GLAZE_NOTES"), Texts.GetStr("LABOEVENT_RULE")));

    public void OnShopClick()
    {
        const int FestivalShelf = 35;
        UILinkHelper.LoadUI(FestivalShelf, ShowGlazes);
    }
}

/// <summary>A glaze, how much of it there is, and how much goes into the mixture.</summary>
public sealed class GlazeRow : Component
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!, textOwned = null!, textCount = null!;
    [Bound] private Button btnLess = null!, btnMore = null!;

    private Action? _changed;
    private int _item;

    public int Count { get; private set; }
    public Button More => btnMore;
    private int Most => Math.Min(Player.GetItemValue(_item), VarnoConst.LABOEVENT_ITEM_MAX);

    public void Setup(int item, Action changed)
    {
        (_item, _changed) = (item, changed);
        icon.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = 1 }, () => ItemDetails.ShowNeeded(item, 0));
        icon.ClearAmount();
        textName.Value = Tables.GetItemName(item);
        Refresh();
    }

    public void Empty() => Count = 0;

    /// <summary>Nobody can put in more than there is.</summary>
    public void Refresh()
    {
        Count = Math.Min(Count, Most);
        textOwned.Value = Texts.GetStr("CHARGE_ITEM_DESC", Texts.GetStr("UI_OWNED"), Player.GetItemValue(_item).Grouped());
        textCount.Value = Count.Grouped();
        (btnLess.Interactable, btnMore.Interactable) = (Count > 0, Count < Most);
        _changed?.Invoke();
    }

    public void OnStep(int by)
    {
        if (Count + by < 0 || Count + by > Most) return;
        VarnoUIBase.PlayUISE(SystemSE.SELECT);
        Count += by;
        Refresh();
    }
}

/// <summary>Something that may come out; the best things have a gold rim, and a tick once they were found.</summary>
public sealed class Mini01Cell : ScrollIndexCallback
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!, textNote = null!;
    [Bound] private SceneObject best = null!, m_resultedMask = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<Minigame01UI>()?.Mixture(idx) is not { } mixture) return;
        var reward = new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = mixture.n_ITEM, Amount = mixture.n_ITEM_COUNT };
        bool isBest = mixture.n_ITEM_LIMIT > 0;
        icon.ShowReward(reward);
        textName.Value = reward.Name();
        textNote.Key = isBest ? "LABOEVENT_RESULT_BEST" : "LABOEVENT_RESULT_NORMAL";
        best.IsOn = isBest;
        m_resultedMask.IsOn = isBest && Minigame01UI.Found(mixture) >= mixture.n_ITEM_LIMIT;
    }
}
