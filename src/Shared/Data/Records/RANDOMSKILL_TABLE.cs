namespace Varno.Shared;

/// <summary>One row is a pool that skills are drawn from.</summary>
public partial class RANDOMSKILL_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Pool number.</summary>
    public int n_GROUP { get; set; }
    public int n_VALUE { get; set; }
    /// <summary>Skill id.</summary>
    public int n_SKILL { get; set; }
}
