using Varno.Game.Events;

namespace Varno.Game;

/// <summary>How the home screen shows each kind of event.</summary>
public sealed partial class VarnoTableHelper
{
    /// <summary>The look of an event on the home screen.</summary>
    public sealed class EventsDef
    {
        /// <summary>Ends the names of the cell's background and word plate.</summary>
        public string? m_subName { get; set; }
        /// <summary>The shadow of the event's name.</summary>
        public Color m_color { get; set; }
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
        [EventType.EVENT_STAGE] = new() { m_subName = "01", m_color = Blue },
        [EventType.EVENT_DROP] = new() { m_subName = "01", m_color = Blue },
        [EventType.EVENT_LOGIN] = new() { m_subName = "02", m_color = Brown },
        [EventType.EVENT_BONUS] = new() { m_subName = "03", m_color = Blue },
        [EventType.EVENT_PVPSEASON] = new() { m_subName = "01", m_color = Brown },
        [EventType.EVENT_LABO] = new() { m_subName = "02", m_color = Brown },
        [EventType.EVENT_RAID_BOSS] = new()
        {
            m_subName = "03", m_color = Pink, bResetSize = true, sDBEffect = "RaidBossEffect", nSibIndex = 2,
        },
        [EventType.EVENT_MISSION] = new()
        {
            m_subName = "03", m_color = new(13 / 255f, 77 / 255f, 67 / 255f), bResetSize = true, sDBEffect = "BeginnerDB",
            sIconStr = "Banner_EventOP_002",
        },
        [EventType.EVENT_CRUSADE] = new()
        {
            m_subName = "03", m_color = Pink, bResetSize = true, sDBEffect = "CrusadeEffect", nSibIndex = 2,
        },
        [EventType.EVENT_TOTALWAR] = new()
        {
            m_subName = "04", m_color = new(0, 87 / 255f, 78 / 255f), bResetSize = true, nSibIndex = 2, nFontSize = 28,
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

    /// <summary>The look of a kind of event; only those that the home screen shows have one.</summary>
    public EventsDef GetEventsDef(EventType type) => eventDef[type];

    /// <summary>Whether an open event gives a bonus on this kind of stage.</summary>
    public bool IsAnyEventBonusByType(StageType type) => type != StageType.None &&
        ExtendDataHelper.Instance
        .GetEventTableByType(EventType.EVENT_BONUS, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Exists(e => e.n_TYPE_X == (int)type);
}
