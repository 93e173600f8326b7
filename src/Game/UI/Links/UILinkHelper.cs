using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Mosaic;
using Varno.Game.Shop;

namespace Varno.Game;

/// <summary>Jumps from any screen to the feature that a row of the table of ways names, and leaves a sensible way back.</summary>
public static partial class UILinkHelper
{
    /// <summary>The kinds of ways. What the three values of a row mean depends on the kind.</summary>
    public enum LINK
    {
        STORY = 1, EVENT = 2, CHALLENGE = 3, COOP = 4, MISSION = 5, SHOP = 6, GACHA = 7, RESEARCH = 8, PVP = 9, FRIEND = 10, QUALITING = 11, TOWER = 12,
        SPEED = 13, WORLD_BOSS = 14, GUILD_BOSS = 15, TOTAL_WAR = 16, DEEP_RECORD = 17, WANTED = 18,
    }

    /// <summary>Where a way ends, and how it is gone; the callback runs when the feature's screen closes.</summary>
    private sealed record Way(string Screen, Action<HOWTOGET_TABLE, Callback?> Go);

    private const float Pause = 0.3f;
    private const int NormalResearch = 1;

    private static readonly Dictionary<LINK, Way> dicLink = new()
    {
        [LINK.STORY] = new(UINames.UI_StoryStageSelect, LoadStoryUI),
        [LINK.EVENT] = new(UINames.UI_EventStage, LoadFestival),
        [LINK.CHALLENGE] = new(UINames.UI_BossChallenge, LoadRematch),
        [LINK.COOP] = Page<ICoopScreen>(UINames.UI_CoopStageSelectUI, (page, row) =>
        {
            if (row.n_VALUE_X != 0) page.LinkSelectStageMainId = row.n_VALUE_X;
            if (row.n_VALUE_Y != 0) page.LinkSelectStageSubId = row.n_VALUE_Y;
            page.Setup();
        }),
        [LINK.MISSION] = Page<IMissionScreen>(UINames.UI_Mission, (page, row) => page.Setup((MissionType)row.n_VALUE_X, MissionHelper.MissionStatus.RUNNING, MissionSubType.Stage)),
        [LINK.SHOP] = Page<IShopScreen>(UINames.UI_ShopTop, (page, row) =>
        {
            if (row.n_VALUE_Z > 0) page.DefaultSubIdx = row.n_VALUE_Z;
            page.Setup(row.n_VALUE_X, Math.Max(1, row.n_VALUE_Y));
        }),
        [LINK.GACHA] = new(UINames.UI_Gacha, (row, closed) => UIManager.Instance.OpenLoadingUI(
            () => Open<IKilnScreen>(UINames.UI_Gacha, closed, page => page.SetupByGachaGroupId(row.n_VALUE_X)), VarnoSceneManager.LoadingType.DEFAULT)),
        [LINK.RESEARCH] = Page<ILabScreen>(UINames.UI_Research, (page, row) => page.Setup(NormalResearch, row.n_VALUE_X)),
        [LINK.PVP] = Page<ISparringScreen>(UINames.UI_PvpRoomSelect, (page, _) =>
        {
            page.Setup();
            page.OnCickRewardBtn();
        }),
        [LINK.FRIEND] = Page(UINames.UI_FriendMain),
        [LINK.QUALITING] = Page(UINames.UI_Qualifing),
        [LINK.TOWER] = new(UINames.UI_BossChallenge, (_, closed) => LoadChallengeTab(true, 1, closed)),
        [LINK.SPEED] = new(UINames.UI_BossChallenge, (_, closed) => LoadChallengeTab(false, 2, closed)),
        [LINK.WORLD_BOSS] = Page(UINames.UI_WORLDBOSSEVENT),
        [LINK.GUILD_BOSS] = new(UINames.UI_GuildBossMain, LoadSiege),
        [LINK.TOTAL_WAR] = Page(UINames.UI_TotalWar),
        [LINK.DEEP_RECORD] = new(UINames.UI_DeepRecordMain, (_, _) => DeepRecordHelper.Instance.RetrieveRecordGridInfoReq(false)),
        [LINK.WANTED] = new(UINames.UI_WantedMain, (_, _) => LoadErrands()),
    };

    private static Way Page(string screen) => Page<IFeatureScreen>(screen, (page, _) => page.Setup());
    private static Way Page<T>(string screen, Action<T, HOWTOGET_TABLE> setup) where T : class => new(screen, (row, closed) => Open<T>(screen, closed, page => setup(page, row)));

    private static void Open<T>(string screen, Callback? closed, Action<T>? setup) where T : class => UIManager.Instance.LoadUI<VarnoUIBase>(screen, ui =>
    {
        setup?.Invoke((T)(object)ui);
        ui.closeCB += closed;
    });

    /// <summary>Follows a row by its id; nothing happens when there is none.</summary>
    public static void LoadUI(int howToGetId, Callback? closed = null)
    {
        if (VarnoDataManager.Instance.HOWTOGET_TABLE_DICT.TryGetValue(howToGetId, out HOWTOGET_TABLE? row)) LoadUI(row, closed);
    }

    /// <summary>Clears the stack down to the last full page, then goes. What isn't open yet is said before anything closes.</summary>
    public static void LoadUI(HOWTOGET_TABLE row, Callback? closed = null)
    {
        UIManager screens = UIManager.Instance;
        if (!dicLink.TryGetValue((LINK)row.n_UILINK, out Way? way) || !UIManager.HasScreen(way.Screen))
        {
            screens.NotOpenMsgUI();
            return;
        }
        screens.Connecting(true);
        screens.UILinkPrepare(() => Tweens.Call(screens, Pause, () =>
        {
            screens.Connecting(false);
            way.Go(row, closed);
        }).IgnoreTimeScale());
    }
}
