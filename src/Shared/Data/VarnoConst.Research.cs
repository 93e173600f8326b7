namespace Varno.Shared;

/// <summary>Research.</summary>
public static partial class VarnoConst
{
    /// <summary>Id of the MATERIAL_TABLE row that prices the unlock of research slot 1 to 5.</summary>
    public static int RESEARCH_SLOT_MATERIAL1 { get; set; }
    /// <summary>Id of the MATERIAL_TABLE row that prices the unlock of research slot 1 to 5.</summary>
    public static int RESEARCH_SLOT_MATERIAL2 { get; set; }
    /// <summary>Id of the MATERIAL_TABLE row that prices the unlock of research slot 1 to 5.</summary>
    public static int RESEARCH_SLOT_MATERIAL3 { get; set; }
    /// <summary>Id of the MATERIAL_TABLE row that prices the unlock of research slot 1 to 5.</summary>
    public static int RESEARCH_SLOT_MATERIAL4 { get; set; }
    /// <summary>Id of the MATERIAL_TABLE row that prices the unlock of research slot 1 to 5.</summary>
    public static int RESEARCH_SLOT_MATERIAL5 { get; set; }
    /// <summary>Jewels per started hour of remaining time to finish a research at once.</summary>
    public static int RESEARCH_BOOST_JEWEL { get; set; }
    /// <summary>Jewel price of collecting a free research at once (compared with the jewel total).</summary>
    public static int RESEARCH_RESIGN_JEWEL { get; set; }
    /// <summary>Tutorial id.</summary>
    public static int TUTORIAL_RESEARCH { get; set; }
}
