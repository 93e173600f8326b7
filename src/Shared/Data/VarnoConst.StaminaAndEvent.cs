namespace Varno.Shared;

/// <summary>Stamina and event stamina.</summary>
public static partial class VarnoConst
{
    /// <summary>Minutes to recover one stamina point.</summary>
    public static int AP_RECOVER_TIME { get; set; }
    /// <summary>Ceiling that any stamina gain (charge, free-research reward, friend gifts) may not pass.</summary>
    public static int MAX_AP { get; set; }
    /// <summary>Minutes to recover one event-stamina point, up to EP_MAX.</summary>
    public static int EP_RECOVER_TIME { get; set; }
    /// <summary>Maximum event stamina.</summary>
    public static int EP_MAX { get; set; }
    /// <summary>Highest event-stamina cost multiplier a player may choose before a stage.</summary>
    public static int EPCOST_RATIO_MAX { get; set; }
    public static int EVENT_SWEEP_PERCENTAGE { get; set; }
    public static int CHANGEDAY_HOUR { get; set; }
}
