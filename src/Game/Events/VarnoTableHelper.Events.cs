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
        /// <summary>Stands in for the picture of the event's row.</summary>
        public string sIconStr = "";
        /// <summary>A layout that moves where the picture would stand.</summary>
        public string sDBEffect = "";
    }

    /// <summary>What a bonus is called: a text with a place for its value.</summary>
    public sealed class BonusInfoDef
    {
        public string m_localization { get; set; } = "";
    }

    private readonly Dictionary<EventType, EventsDef> eventDef = new()
    {
        [EventType.EVENT_STAGE] = new() { m_subName = "01" },
        [EventType.EVENT_DROP] = new() { m_subName = "01" },
        [EventType.EVENT_LOGIN] = new() { m_subName = "02" },
        [EventType.EVENT_BONUS] = new() { m_subName = "03" },
        [EventType.EVENT_PVPSEASON] = new() { m_subName = "01" },
        [EventType.EVENT_LABO] = new() { m_subName = "02" },
        [EventType.EVENT_RAID_BOSS] = new() { m_subName = "03", sDBEffect = "RaidBossEffect" },
        [EventType.EVENT_MISSION] = new() { m_subName = "03", sIconStr = "Banner_EventOP_002", sDBEffect = "BeginnerDB" },
        [EventType.EVENT_CRUSADE] = new() { m_subName = "03", sDBEffect = "CrusadeEffect" },
        [EventType.EVENT_TOTALWAR] = new() { m_subName = "04" },
    };

    public readonly Dictionary<BonusType, BonusInfoDef> dicBonusIcon = new()
    {
        [BonusType.BONUS_EXP] = new() { m_localization = "BONUS_TYPE_1" },
        [BonusType.BONUS_GOLD] = new() { m_localization = "BONUS_TYPE_2" },
        [BonusType.BONUS_PROF] = new() { m_localization = "BONUS_TYPE_3" },
        [BonusType.BONUS_APREDUCE] = new() { m_localization = "BONUS_TYPE_4" },
        [BonusType.BONUS_DROPRATE] = new() { m_localization = "BONUS_TYPE_5" },
        [BonusType.BONUS_DROPAMOUNT] = new() { m_localization = "BONUS_TYPE_6" },
        [BonusType.BONUS_SPFORCES] = new() { m_localization = "EVENT_DAMAGE_BOOST" },
    };

    /// <summary>The look of a kind of event; null for one that the home screen can't show.</summary>
    public EventsDef? GetEventsDef(EventType type) => eventDef.GetValueOrDefault(type);

    /// <summary>The rows that the server tells have none; it stands in the client's own.</summary>
    public string GetFestivalIcon(int id) => Data.EVENT_TABLE_DICT.GetValueOrDefault(id)?.s_IMG2 is { } icon && !icon.IsNullString() ? icon : "time";

    /// <summary>Whether an event is on, or has just ended and what it gives can still be fetched.</summary>
    public bool IsShown(EVENT_TABLE row) =>
        IsOpeningDate(row.s_BEGIN_TIME, TableTexts.IsNone(row.s_REMAIN_TIME) ? row.s_END_TIME : row.s_REMAIN_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC);

    /// <summary>Whether an open event gives a bonus on this kind of stage.</summary>
    public bool IsAnyEventBonusByType(StageType type) => type != StageType.None &&
        ExtendDataHelper.Instance
        .GetEventTableByType(EventType.EVENT_BONUS, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Exists(e => e.n_TYPE_X == (int)type);
}
