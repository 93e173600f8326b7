using Varno.Game;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Stages;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>The other shared widgets: menu, rows, panels, badges, stages and a chat line. It needs the line "game".</summary>
internal sealed class ShowroomWidgets : Component
{
    [Bound] private RectTransform _menu = null!;
    [Bound] private StageIcon[] _stages = [];
    [Bound] private CommonIconWanted[] _wanted = [];
    [Bound] private CommonGuildBadge[] _badges = [];
    [Bound] private RankIconBase _rank = null!;
    [Bound] private PlayerIconBase _portrait = null!;
    [Bound] private CommonSignBase _sign = null!;
    [Bound] private PanelValueInfoHelper _short = null!;
    [Bound] private PanelValueBeforeAfterHelper _change = null!;
    [Bound] private PanelPowerDemandHelper _demand = null!;
    [Bound] private PanelUpgradeInfoHelper _upgrade = null!;
    [Bound] private OnlineStatusHelper[] _status = [];
    [Bound] private ItemIconWithAmount _item = null!;
    [Bound] private EquipIcon _gear = null!;
    [Bound] private VarnoChatText _chat = null!;
    [Bound] private L10nRawImage _banner = null!;

    protected override void OnStarted()
    {
        Dictionary<int, STAGE_TABLE> stages = Data.STAGE_TABLE_DICT;
        Net.dicStage[111] = new() { netStageInfo = new() { StageID = 111, Star = 7, ClearCount = 1 } };
        Net.dicStage[121] = new() { netStageInfo = new() { StageID = 121, Star = 1, ClearCount = 1 } };
        foreach ((StageIcon icon, int id) in _stages.Zip([111, 121, 131, 161])) icon.SetStageInfo(stages[id]);
        _stages[2].SetStatus(StageIcon.STAGE_STATUS.NEWSTAGE);
        _stages[3].SetBossStage(true);
        _wanted[0].Setup(new() { CharacterID = 1, Star = 3, State = 1 }, false, 0, false, 0, null);
        _wanted[1].Setup(new() { CharacterID = 2, Star = 2, State = 1 }, true, -1, true, 1, null);
        _wanted[2].Setup(new() { CharacterID = 3 }, false, -1, false, 2, null);
        for (int i = 0; i < _badges.Length; i++) _badges[i].Setup(i * 3, 0);
        _rank.Setup(4, 3);
        _portrait.Setup(900002);
        _sign.SetupSign(1);
        _short.Setup(LocalizationManager.Instance.GetStr("STATUS_ATTACK"), "1,200");
        _change.Setup(LocalizationManager.Instance.GetStr("GUIDE_POWER"), 80000, 92500, true);
        _demand.Setup(50000, 90000);
        _upgrade.Setup(LocalizationManager.Instance.GetStr("STATUS_HEALTH"), 20, 25);
        for (int i = 0; i < _status.Length; i++) _status[i].SetOnlineStatus(1 - i);
        Plain(_item, "icon_ITEM_000_001");
        _item.SetRare(4);
        _item.SetAmount(1200);
        Plain(_gear, "icon_ITEM_002_002");
        _gear.SetRare(5);
        _gear.SetStarAndLv(2, 40, 5);
        _gear.SetRareEquipEffect(true);
        _banner.Init(L10nRawImage.ImageType.Banner, "welcome");
        int now = (int)LocalizationScriptableObject.Instance.m_Language;
        _chat.Text = $"<lang {now}>Osk</lang><lang 0>nobody</lang> has lost <a href=item>the key</a> again <quad name=icons/lock size=30 width=1 /> and waits <color=#CC2A38>inside</color>.";
        List<StorageInfo> entries =
        [
            new("FUNCTION_IS_EQUIP", isSuggestChecker: _ => true), new("COMMON_OK", SubCount: 2), new("COMMON_CANCEL", IsNew: true), new("COMMON_TIP"),
        ];
        (entries[1].Sub[0], entries[1].Sub[1]) = (new("COMMON_YES"), new("COMMON_NO"));
        StorageGenerator.Load("StorageComp00", entries, 1, 1, _menu);
    }

    private static void Plain(IconBase icon, string picture) => icon.Setup(0, AssetBundleScriptableObject.Instance.GetIconItem(picture), picture);
}
