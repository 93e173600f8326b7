namespace Varno.Shared;

/// <summary>One row is a ride.</summary>
public partial class VEHICLE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public string s_NAME { get; set; } = "";
    /// <summary>Model name.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>Hit points of the vehicle.</summary>
    public int n_HP { get; set; }
    /// <summary>Speed in percent of the model's own forward, backward and upward speeds (each multiplied by n_SPEED / 100 and truncated).</summary>
    public int n_SPEED { get; set; }
    public int n_ABILITY { get; set; }
    /// <summary>SKILL_TABLE id of attack slot 1.</summary>
    public int n_SKILL_1 { get; set; }
    /// <summary>SKILL_TABLE id of attack slot 2.</summary>
    public int n_SKILL_2 { get; set; }
    /// <summary>SKILL_TABLE id of attack slot 3.</summary>
    public int n_SKILL_3 { get; set; }
    /// <summary>SKILL_TABLE id of a passive skill of the vehicle.</summary>
    public int n_INITIAL_SKILL1 { get; set; }
    /// <summary>SKILL_TABLE id of a second passive skill.</summary>
    public int n_INITIAL_SKILL2 { get; set; }
    /// <summary>SKILL_TABLE id of a third passive skill.</summary>
    public int n_INITIAL_SKILL3 { get; set; }
}
