namespace Varno.Shared;

/// <summary>One row is a mission.</summary>
public partial class MISSION_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Mission kind, MissionType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Which list or event it belongs to within its n_TYPE.</summary>
    public int n_SUB_TYPE { get; set; }
    /// <summary>The counter that tells its progress; 0 = the condition works it out.</summary>
    public int n_COUNTER { get; set; }
    /// <summary>What completes the mission, a MissionCondition.</summary>
    public int n_CONDITION { get; set; }
    /// <summary>First number of the condition; for most the amount that is needed, or the id that it is about.</summary>
    public int n_CONDITION_X { get; set; }
    /// <summary>Second number of the condition; for rewards by rank the best rank that gets it.</summary>
    public int n_CONDITION_Y { get; set; }
    /// <summary>Third number of the condition; for rewards by rank the last rank that gets it.</summary>
    public int n_CONDITION_Z { get; set; }
    public int n_CONDITION_W { get; set; }
    /// <summary>Item id of reward 1.</summary>
    public int n_ITEMID_1 { get; set; }
    /// <summary>Amount of reward 1.</summary>
    public int n_ITEMCOUNT_1 { get; set; }
    /// <summary>Item id of reward 2.</summary>
    public int n_ITEMID_2 { get; set; }
    /// <summary>Amount of reward 2.</summary>
    public int n_ITEMCOUNT_2 { get; set; }
    /// <summary>Item id of reward 3.</summary>
    public int n_ITEMID_3 { get; set; }
    /// <summary>Amount of reward 3.</summary>
    public int n_ITEMCOUNT_3 { get; set; }
    public int n_SKILL { get; set; }
    /// <summary>Player experience reward.</summary>
    public int n_EXP { get; set; }
    /// <summary>Activity points the mission gives when its reward is received.</summary>
    public int n_ACTIVITY { get; set; }
    /// <summary>Stamina reward (shown as the item of constant ITEMID_AP).</summary>
    public int n_AP { get; set; }
    /// <summary>Event-stamina reward (item of constant ITEMID_EVENTAP).</summary>
    public int n_EP { get; set; }
    /// <summary>Times the reward can be had; 0 = always.</summary>
    public int n_LIMIT { get; set; }
    /// <summary>When the mission and its counter begin anew, ResetRule.</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>When the mission is offered, MissionOpenCondition.</summary>
    public int n_OPEN_CONDITION { get; set; }
    /// <summary>The mission, level or stage that n_OPEN_CONDITION asks for.</summary>
    public int n_OPEN_CONDITION_X { get; set; }
    /// <summary>Highest player level at which an unfinished mission is still shown; 0 = always.</summary>
    public int n_END_RANK { get; set; }
    /// <summary>For rewards that come by mail: the number of the letter's texts.</summary>
    public int n_MAILID { get; set; }
    /// <summary>HOWTOGET_TABLE id of the way to the task, 0 = none.</summary>
    public int n_UILINK { get; set; }
    /// <summary>The mission is for players who began at or after this date; "null" = for all.</summary>
    public string s_CREATE_TIME { get; set; } = "";
    /// <summary>Start of the period in which the mission is active.</summary>
    public string s_BEGIN_TIME { get; set; } = "";
    /// <summary>End of that period.</summary>
    public string s_END_TIME { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Title key in MISSIONTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Description key in MISSIONTEXT_TABLE.</summary>
    public string w_TIP { get; set; } = "";
}
