using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Missions;

namespace Varno.Game;

/// <summary>How the home screen shows each kind of event, and what a tap on it opens.</summary>
public sealed partial class VarnoTableHelper
{
    /// <summary>The look of an event on the home screen.</summary>
    public sealed class EventsDef
    {
        /// <summary>Ends the names of the cell's background and word plate.</summary>
        public string? m_subName { get; set; }
        /// <summary>The shadow of the event's name.</summary>
        public Color m_color { get; set; }
        public Action<List<EVENT_TABLE>>? m_action { get; set; }
        /// <summary>Shows the icon in the size of its picture.</summary>
        public bool bResetSize;
        /// <summary>A moving figure on the cell, and its place among the cell's parts.</summary>
        public string sDBEffect = "";
        public int nSibIndex;
        /// <summary>Stands in for the picture of the event's row.</summary>
        public string sIconStr = "";
        /// <summary>0 leaves the name's size.</summary>
        public int nFontSize;
    }

    /// <summary>What a bonus is called: a text with a place for its value.</summary>
    public sealed class BonusInfoDef
    {
        public string m_icon { get; set; } = "";
        public string m_localization { get; set; } = "";
    }

    private static readonly Color Blue = new(0, 0.4836108f, 0.8113208f), Brown = new(169 / 255f, 103 / 255f, 27 / 255f), Pink = new(252 / 255f, 0, 1);

    private readonly Dictionary<EventType, EventsDef> eventDef = new()
    {
        [EventType.EVENT_STAGE] = new() { m_subName = "01", m_color = Blue, m_action = EventTypeNone },
        [EventType.EVENT_DROP] = new() { m_subName = "01", m_color = Blue, m_action = EventType2_OnClick },
        [EventType.EVENT_LOGIN] = new() { m_subName = "02", m_color = Brown, m_action = EventTypeNone },
        [EventType.EVENT_BONUS] = new() { m_subName = "03", m_color = Blue, m_action = EventTypeNone },
        [EventType.EVENT_PVPSEASON] = new() { m_subName = "01", m_color = Brown, m_action = EventTypeNone },
        [EventType.EVENT_LABO] = new() { m_subName = "02", m_color = Brown, m_action = EventType6_OnClick },
        [EventType.EVENT_RAID_BOSS] = new()
        {
            m_subName = "03", m_color = Pink, m_action = EventType13_OnClick, bResetSize = true, sDBEffect = "RaidBossEffect", nSibIndex = 2,
        },
        [EventType.EVENT_MISSION] = new()
        {
            m_subName = "03", m_color = new(13 / 255f, 77 / 255f, 67 / 255f), m_action = EventType9_OnClick, bResetSize = true, sDBEffect = "BeginnerDB",
            sIconStr = "Banner_EventOP_002",
        },
        [EventType.EVENT_CRUSADE] = new()
        {
            m_subName = "03", m_color = Pink, m_action = EventType15_OnClick, bResetSize = true, sDBEffect = "CrusadeEffect", nSibIndex = 2,
        },
        [EventType.EVENT_TOTALWAR] = new()
        {
            m_subName = "04", m_color = new(0, 87 / 255f, 78 / 255f), m_action = EventType17_OnClick, bResetSize = true, nSibIndex = 2, nFontSize = 28,
        },
    };

    public readonly Dictionary<BonusType, BonusInfoDef> dicBonusIcon = new()
    {
        [BonusType.BONUS_EXP] = new() { m_icon = "icon_ITEM_000_003", m_localization = "BONUS_TYPE_1" },
        [BonusType.BONUS_GOLD] = new() { m_icon = "icon_ITEM_000_000", m_localization = "BONUS_TYPE_2" },
        [BonusType.BONUS_PROF] = new() { m_icon = "icon_ITEM_000_006", m_localization = "BONUS_TYPE_3" },
        [BonusType.BONUS_APREDUCE] = new() { m_icon = "icon_ITEM_000_002", m_localization = "BONUS_TYPE_4" },
        [BonusType.BONUS_DROPRATE] = new() { m_icon = "icon_ITEM_000_013", m_localization = "BONUS_TYPE_5" },
        [BonusType.BONUS_DROPAMOUNT] = new() { m_icon = "icon_ITEM_000_014", m_localization = "BONUS_TYPE_6" },
        [BonusType.BONUS_SPFORCES] = new() { m_icon = "icon_ITEM_000_015", m_localization = "EVENT_DAMAGE_BOOST" },
    };

    /// <summary>The look of a kind of event; null for one that the home screen can't show.</summary>
    public EventsDef? GetEventsDef(EventType type) => eventDef.GetValueOrDefault(type);

    /// <summary>Whether an open event gives a bonus on this kind of stage.</summary>
    public bool IsAnyEventBonusByType(StageType type) => type != StageType.None &&
        ExtendDataHelper.Instance
        .GetEventTableByType(EventType.EVENT_BONUS, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Exists(e => e.n_TYPE_X == (int)type);

    public static void EventTypeNone(List<EVENT_TABLE> events) { }
    public static void EventType2_OnClick(List<EVENT_TABLE> events) =>
        Open<IDropEventScreen>("UI_ItemHowToGet", SystemSE.NONE, screen => screen.Setup(events));
    public static void EventType6_OnClick(List<EVENT_TABLE> events) =>
        Open<IEventScreen>("UI_Minigame01", SystemSE.CURSOR, screen => screen.Setup());
    public static void EventType9_OnClick(List<EVENT_TABLE> events) => Open<IMissionScreen>("UI_Mission", SystemSE.OK,
        screen => screen.Setup(MissionType.Activity, MissionHelper.MissionStatus.RUNNING, MissionSubType.Stage));
    public static void EventType13_OnClick(List<EVENT_TABLE> events) =>
        Open<IEventScreen>("UI_WORLDBOSSEVENT", SystemSE.CURSOR, screen => screen.Setup());
    public static void EventType17_OnClick(List<EVENT_TABLE> events) =>
        Open<IEventScreen>("UI_TotalWar", SystemSE.CURSOR, screen => screen.Setup());

    /// <summary>The guild's siege: first the guild is asked for, then the siege, then its screen opens.</summary>
    public static void EventType15_OnClick(List<EVENT_TABLE> events)
    {
        AudioManager.Instance.PlaySystemSE(SystemSE.CURSOR);
        if (!VarnoCommunityManager.Instance.OnCheckCommunityServerConnected()) return;
        GuildSystem.Instance.OnGetCheckGuildStateOnceEvent += OnGetCheckGuildStateEvent;
        GuildSystem.Instance.ReqCheckGuildState();
    }

    private static void OnGetCheckGuildStateEvent()
    {
        if (!GuildSystem.Instance.HasGuild)
        {
            CommonUIHelper.ShowCommonTipUI("GUILD_BANNER_ERROR");
            return;
        }
        CrusadeSystem.Instance.OnRetrieveCrusadeInfoOnceEvent += OnRetrieveCrusadeInfoOnceEvent;
        CrusadeSystem.Instance.RetrieveCrusadeInfo();
    }

    private static void OnRetrieveCrusadeInfoOnceEvent()
    {
        if (CrusadeSystem.Instance.HasEvent) Open<IEventScreen>("UI_GuildBossMain", SystemSE.NONE, screen => screen.Setup());
        else Debug.LogError("No GuildBoss Event");
    }

    private static void Open<T>(string name, SystemSE cue, Action<T> setup)
    {
        if (cue != SystemSE.NONE) AudioManager.Instance.PlaySystemSE(cue);
        UIManager.Instance.LoadUI<VarnoUIBase>(name, screen => { if (screen is T opened) setup(opened); });
    }
}
