namespace Varno.Shared;

/// <summary>One row is how shots find their target.</summary>
public partial class TRACKING_TABLE : TemTableBase
{
    /// <summary>Homing id (referred to from SKILL_TABLE).</summary>
    public int n_ID { get; set; }
    /// <summary>Search range for a target, in world units.</summary>
    public float f_RANGE { get; set; }
    /// <summary>How sharply the bullet turns: for each point 7.2 degrees a second.</summary>
    public int n_POWER { get; set; }
    /// <summary>Whom it prefers: 1 = heroes, 2 = whoever is nearest, others = foes.</summary>
    public int n_TARGET { get; set; }
    /// <summary>CONDITION_TABLE id a target must carry to be chosen (buff-tracking bullets).</summary>
    public int n_CONDITION { get; set; }
    /// <summary>Homing starts this many milliseconds after the bullet was fired.</summary>
    public int n_BEGINTIME_1 { get; set; }
    /// <summary>Homing ends this many milliseconds after firing.</summary>
    public int n_ENDTIME_1 { get; set; }
    public int n_BEGINTIME_2 { get; set; }
    /// <summary>Second time in milliseconds for special bullets.</summary>
    public int n_ENDTIME_2 { get; set; }
    public int n_BEGINTIME_3 { get; set; }
    /// <summary>Third time in milliseconds for special bullets.</summary>
    public int n_ENDTIME_3 { get; set; }
}
