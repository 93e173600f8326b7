namespace Varno.Shared;

/// <summary>One row is a pool that skills are drawn from.</summary>
public partial class RANDOMSKILL_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>The pool that the skill can be drawn from; DNA_TABLE.n_GROUP and WEAPON_TABLE.n_LIRK name it.</summary>
    public int n_GROUP { get; set; }
    /// <summary>How likely it is drawn beside the others of its pool; 0 = never.</summary>
    public int n_VALUE { get; set; }
    /// <summary>SKILL_TABLE id of the skill.</summary>
    public int n_SKILL { get; set; }
}
