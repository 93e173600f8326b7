namespace Varno.Shared;

/// <summary>One row is a reward for sparring.</summary>
public partial class PVP_REWARD_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Reward track, MultiPlayGachaType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Mission counter key whose value drives the step (the player's counter value from the mission data).</summary>
    public int n_COUNTER { get; set; }
    /// <summary>What is counted, a MissionCondition: 108 = matches, 109 = wins.</summary>
    public int n_CONDITION { get; set; }
    /// <summary>Counter value needed for the step.</summary>
    public int n_CONDITION_X { get; set; }
    public int n_CONDITION_Y { get; set; }
    public int n_CONDITION_Z { get; set; }
    /// <summary>Reward group (GACHA_TABLE group) drawn from.</summary>
    public int n_GACHAID { get; set; }
    /// <summary>Draws earned by reaching the step.</summary>
    public int n_GACHACOUNT { get; set; }
    /// <summary>When the count begins anew, a ResetRule.</summary>
    public int n_RESET_RULE { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
