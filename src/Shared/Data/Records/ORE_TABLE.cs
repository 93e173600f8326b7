namespace Varno.Shared;

/// <summary>One row is an ore for the Great Chimney.</summary>
public partial class ORE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Ore kind.</summary>
    public int n_ORE_TYPE { get; set; }
    /// <summary>Ore (all levels of one ore share it).</summary>
    public int n_ORE_GROUP { get; set; }
    /// <summary>Level of the ore in this row.</summary>
    public int n_ORE_LEVEL { get; set; }
    /// <summary>Kept with the ore; the game doesn't look at it.</summary>
    public int n_ORE_OPEN { get; set; }
    /// <summary>Power-tower level the guild needs before the ore is offered (the ore is listed when the guild's power-tower level is at least this value).</summary>
    public int n_ORE_VALUE { get; set; }
    /// <summary>The stage kinds the ore works in.</summary>
    public string s_ORE_STAGE { get; set; } = "";
    /// <summary>Guild money needed to raise the ore to the next level.</summary>
    public int n_ORE_UPMONEY { get; set; }
    /// <summary>Guild money spent when the ore is chosen for a pillar.</summary>
    public int n_ORE_MONEY { get; set; }
    /// <summary>SKILL_TABLE id of the ore's first skill.</summary>
    public int n_ORE_SKILL_1 { get; set; }
    /// <summary>SKILL_TABLE id of a second skill.</summary>
    public int n_ORE_SKILL_2 { get; set; }
    /// <summary>Localisation key of the text that names the stages the ore works in.</summary>
    public string s_ORE_TIP { get; set; } = "";
    /// <summary>ITEM_TABLE id whose icon shows the ore.</summary>
    public int n_ORE_ICON { get; set; }
    /// <summary>Above 0 = the ore also works in the challenge mode of its stages.</summary>
    public int n_ORE_CHALLENGE { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
