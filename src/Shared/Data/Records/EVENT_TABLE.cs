namespace Varno.Shared;

/// <summary>One row is an event.</summary>
public partial class EVENT_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Event kind, EventType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>What it is about, by n_TYPE: the kind of stages, bonus, presents or game.</summary>
    public int n_TYPE_X { get; set; }
    /// <summary>The n_MAIN of the stages that it is about; for a bonus 0 means all stages of the type.</summary>
    public int n_TYPE_Y { get; set; }
    /// <summary>Picture of the event's button at home; for presents of the day the one before them, for tasks the layout above them, for n_TYPE 14 the home's background.</summary>
    public string s_IMG { get; set; } = "";
    /// <summary>Picture behind the remaining time of presents, or on the tab of event stages; for n_TYPE 14 the home's music as "sheet,cue".</summary>
    public string s_IMG2 { get; set; } = "";
    /// <summary>What a bonus raises, a BonusType.</summary>
    public int n_BONUS_TYPE { get; set; }
    /// <summary>Percent of the usual, 150 = half as much again. For energy the change itself: -50 = half.</summary>
    public int n_BONUS_RATE { get; set; }
    /// <summary>What BONUS_SPFORCES favours, SpType.</summary>
    public int n_SP_TYPE { get; set; }
    /// <summary>Weapon id or character id that BONUS_SPFORCES favours.</summary>
    public int n_SP_ID { get; set; }
    /// <summary>Item id of the event drop (EVENT_DROP, and BONUS_DROPAMOUNT bonuses).</summary>
    public int n_DROP_ITEM { get; set; }
    /// <summary>Chance that a won stage brings the n_DROP_ITEM, in ten-thousandths.</summary>
    public int n_DROP_RATE { get; set; }
    /// <summary>Mission counter id of the event's collection count (score of time-limited events, items collected).</summary>
    public int n_COUNTER { get; set; }
    /// <summary>Upper limit of that count, shown with it under the text key "ITEM_EVENT_GET_CONDITION".</summary>
    public int n_LIMIT { get; set; }
    /// <summary>2 or 3 = it comes again every week or month; the dates are those of one such time.</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>Reward group of the event's ranking tiers.</summary>
    public int n_RANKING { get; set; }
    /// <summary>Reward group of the event's score and step tiers.</summary>
    public int n_POINT { get; set; }
    /// <summary>Box gacha group (BOXGACHA_TABLE group) the event offers.</summary>
    public int n_BOXGACHA { get; set; }
    public int n_RESULT { get; set; }
    /// <summary>Screen link (HOWTOGET_TABLE id) of the event's shop.</summary>
    public int n_SHOP { get; set; }
    /// <summary>Screen link of the event's missions.</summary>
    public int n_MISSION { get; set; }
    /// <summary>1 = the event has a cell on the home screen.</summary>
    public int n_HOMETOP { get; set; }
    /// <summary>Event name.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Start of the event, by the clock of the towns. Without both dates it is always on.</summary>
    public string s_BEGIN_TIME { get; set; } = "";
    /// <summary>End of the event (date).</summary>
    public string s_END_TIME { get; set; } = "";
    /// <summary>Date at which the ranking closes (guild crusade).</summary>
    public string s_RANKING_TIME { get; set; } = "";
    /// <summary>Until when its rewards can still be fetched; "null" = they go with the event.</summary>
    public string s_REMAIN_TIME { get; set; } = "";
    /// <summary>Music of the event's screens as "sheet,cue"; empty for the usual one.</summary>
    public string s_BGM { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Regions in which the row is used, a mask of Region.</summary>
    public int n_AREA_VERSION { get; set; }
}
