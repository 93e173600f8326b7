namespace Varno.Shared;

/// <summary>One row is a line of a hero's recipe.</summary>
public partial class DNA_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>CHARACTER_TABLE id of the hero whose recipe it is.</summary>
    public int n_CHARACTER { get; set; }
    /// <summary>The line's number in the recipe.</summary>
    public int n_SLOT { get; set; }
    /// <summary>0 = a line with a skill of its own, 1 = one whose skill is drawn.</summary>
    public int n_TYPE { get; set; }
    /// <summary>The line's skill: the id of a RANDOMSKILL_TABLE row, or the n_GROUP of those that are drawn from.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Character stars needed to open the slot.</summary>
    public int n_STAR { get; set; }
    /// <summary>MATERIAL_TABLE id of the cost of opening the slot.</summary>
    public int n_COST_ID { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
