using Varno.Game.Heroes;
using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Rooms;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Items;

/// <summary>Lists where an item can be had, and leads there.</summary>
public sealed class ItemHowToGetUI : VarnoUIBase, IItemSourceScreen
{
    /// <summary>A way to the item. The count tells how many an event has given so far.</summary>
    internal sealed record Source(HOWTOGET_TABLE Way, bool IsOpen, string Count);

    /// <summary>Shelves that have shards and parts for one's own heroes and weapons only.</summary>
    private const int OwnShards = 31, OwnParts = 32;

    [Bound] private Text textTitle = null!, textItemName = null!, textItemTip = null!, textEventTime = null!;
    [Bound] private ItemIconWithAmount itemIcon = null!;
    [Bound] private SceneObject emptyNote = null!, groupEventTime = null!;
    [Bound] private Button buyBtn = null!;
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private ItemHowToGetUIUnit unit = null!;

    /// <summary>There was too little of it when he looked last.</summary>
    private bool _lacks;

    internal List<Source> Sources { get; private set; } = [];
    public WantedItem? Target { get; private set; }

    public void Setup(List<EVENT_TABLE> events)
    {
        if (!VarnoTableHelper.Instance.GetItem(events[0].n_DROP_ITEM, out ITEM_TABLE? item)) return;
        Setup(item, 0);
        textTitle.Value = Texts.GetStr(events[0].w_NAME);
    }

    public void Setup(ITEM_TABLE item, int requestCount)
    {
        Target = requestCount > 0 ? new(item.n_ID, requestCount) : null;
        textTitle.Value = Texts.GetStr("ITEM_INFO");
        (textItemName.Value, textItemTip.Value) = (VarnoTableHelper.Instance.GetItemName(item.n_ID), VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.ITEMTEXT_TABLE_DICT, item.w_TIP));
        _lacks = Target is { Missing: > 0 };
        if (_lacks) textItemTip.Value = Texts.GetStr("ITEM_MISSING", Target!.Missing.Grouped());
        if (VarnoTableHelper.Instance.GetCard(item) is { } card) itemIcon.ShowCard(card);
        else itemIcon.ShowItem(item);

        List<EVENT_TABLE> events = [.. ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)EventType.EVENT_DROP && e.n_DROP_ITEM == item.n_ID
            && VarnoTableHelper.Instance.IsOpeningDate(e.s_BEGIN_TIME, e.s_END_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC))];
        // Where an event lets it drop comes first, and says how much of it is left.
        Sources = [.. events.Select(e => e.n_MISSION).Concat(VarnoTableHelper.Instance.ParseHowToGetRow(item.s_HOWTOGET)).Distinct().Select(id => Data.HOWTOGET_TABLE_DICT.GetValueOrDefault(id)).OfType<HOWTOGET_TABLE>()
            .Select(way => new Source(way, IsSystemOpen(way), events.Find(e => e.n_MISSION == way.n_ID) is { } drop ? CountOf(drop) : ""))
            .Where(source => source.Way.n_ID is not (OwnShards or OwnParts) || StarHelper.Instance.IsForOwn(item))];
        emptyNote.IsOn = Sources.Count == 0;
        buyBtn.SceneObject.IsOn = item.n_ID == VarnoConst.ITEMID_MONEY;
        scrollRect.Fill(unit.SceneObject, Sources.Count);
        groupEventTime.IsOn = events.Count > 0;
        if (events.Count > 0) textEventTime.Value = VarnoGameUtility.GetRemainTimeText(TableTexts.UnixTime(events[0].s_END_TIME, VarnoTableHelper.Instance.ServerTimeZone));
    }

    /// <summary>Whoever comes back with enough of it has no need to look further.</summary>
    protected override void OnReturned()
    {
        if (Target is not { } target || !Tables.GetItem(target.ItemId, out ITEM_TABLE? item)) return;
        if (!_lacks || target.Missing > 0)
        {
            Setup(item, target.Count);
            return;
        }
        CloseSE = SystemSE.NONE;                            // the page that goes is heard
        CallLater(nameof(OnClickCloseBtn), 0);
    }

    /// <summary>Whoever has too few coppers can have some for crystals.</summary>
    public void OnBuy() => UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.Gold, 0), closed: OnReturned);

    private static string CountOf(EVENT_TABLE e) => Texts.GetStr("ITEM_EVENT_GET_CONDITION", MissionHelper.Instance.GetMissionCounter(e.n_COUNTER), e.n_LIMIT);

    /// <summary>Whether the player has come far enough for a way. Energy and tries come back, so their lack closes none.</summary>
    public static bool IsSystemOpen(HOWTOGET_TABLE way)
    {
        int level = Player.GetLV();
        if (level < way.n_RANK) return false;
        return (UILinkHelper.LINK)way.n_UILINK switch
        {
            UILinkHelper.LINK.STORY => way.n_VALUE_X == 0 || IsStageOpen(StageOf(way)),
            UILinkHelper.LINK.EVENT => level >= VarnoConst.OPENRANK_STAGE_EVENT
                && (way.n_VALUE_X == 0 || Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_MAIN == way.n_VALUE_X) is not { } stage || IsStageOpen(stage)),
            UILinkHelper.LINK.CHALLENGE => level >= VarnoConst.OPENRANK_STAGE_CHALLENGE,
            UILinkHelper.LINK.COOP => level >= VarnoConst.OPENRANK_STAGE_CORP,
            _ => true,
        };
    }

    /// <summary>The story stage that a way names, or the first one of its area.</summary>
    internal static STAGE_TABLE? StageOf(HOWTOGET_TABLE way) => way.n_UILINK != (int)UILinkHelper.LINK.STORY ? null
        : Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_MAIN == way.n_VALUE_X && s.n_DIFFICULTY == way.n_VALUE_Z && (way.n_VALUE_Y == 0 || s.n_SUB == way.n_VALUE_Y));

    private static bool IsStageOpen(STAGE_TABLE? stage) =>
        StageHelper.Instance.IsStageConditionOK(stage, out StageHelper.StageJoinCondition obstacle, 1) || obstacle is StageHelper.StageJoinCondition.COUNT or StageHelper.StageJoinCondition.AP;
}

/// <summary>One way to an item.</summary>
public sealed class ItemHowToGetUIUnit : Component, ILoopCell
{
    [Bound] private Text textTitle = null!, textMain = null!, textDayLimit = null!;
    [Bound] private SceneObject goBlock = null!, btnGo = null!;

    private ItemHowToGetUI.Source? useData;

    public void ScrollCellIndex(int p_idx)
    {
        useData = SceneObject.GetAbove<ItemHowToGetUI>()?.Sources[p_idx];
        if (useData is null) return;
        (HOWTOGET_TABLE way, bool isOpen, string count) = useData;
        Dictionary<string, LOCALIZATION_TABLE> texts = VarnoTextDataManager.Instance.HOWTOGETTEXT_TABLE_DICT;
        (goBlock.IsOn, btnGo.IsOn) = (!isOpen, isOpen);
        (string name, string tip) = (VarnoGameUtility.GetL10nValue(texts, way.w_NAME), VarnoGameUtility.GetL10nValue(texts, way.w_TIP));
        // A way to a single stage is called like the stage; while that is closed, its number tells how far it is.
        STAGE_TABLE? stage = ItemHowToGetUI.StageOf(way);
        string hard = stage is { n_DIFFICULTY: > 1 } ? $" · {Texts.GetStr("STAGE_HARD")}" : "";
        if (stage is not null) (name, tip) = (StageTexts.NumberAndName(stage), name + hard);
        // Some tests come with a later level of the Lab.
        else if (way is { n_UILINK: (int)UILinkHelper.LINK.RESEARCH, n_VALUE_X: > 1 }) tip = Texts.GetStr("RESEARCH_LEVEL", way.n_VALUE_X);
        textTitle.Value = isOpen ? name : "???";
        textMain.Value = isOpen ? tip : Player.GetLV() < way.n_RANK ? Texts.GetStr("RESTRICT_PLAYER_RANK", way.n_RANK) : stage is null ? "" : $"{stage.n_MAIN}-{stage.n_SUB}{hard}";
        textDayLimit.Value = count;
    }

    public void OnClickUnit()
    {
        if (useData is not { IsOpen: true, Way: var way }) return;
        if (way.n_UILINK == (int)UILinkHelper.LINK.COOP && VarnoBattleServerManager.Instance.CheckCardCountMax()) return;
        UILinkHelper.LoadUI(way);
        VarnoUIBase.PlayUISE(SystemSE.PAGE);
    }
}
