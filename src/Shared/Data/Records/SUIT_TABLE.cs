namespace Varno.Shared;

/// <summary>One row is a set of gear.</summary>
public partial class SUIT_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>EQUIP_TABLE id of the set's piece for part 1 (UpperBody).</summary>
    public int n_EQUIP_1 { get; set; }
    /// <summary>Piece for part 2 (LowerBody).</summary>
    public int n_EQUIP_2 { get; set; }
    /// <summary>Piece for part 3 (Shoes).</summary>
    public int n_EQUIP_3 { get; set; }
    /// <summary>Piece for part 4 (Head).</summary>
    public int n_EQUIP_4 { get; set; }
    /// <summary>Piece for part 5 (Hand).</summary>
    public int n_EQUIP_5 { get; set; }
    /// <summary>Piece for part 6.</summary>
    public int n_EQUIP_6 { get; set; }
    /// <summary>Number of worn pieces of this set needed for bonus 1.</summary>
    public int n_SUIT_1 { get; set; }
    /// <summary>SKILL_TABLE id of the passive skill that bonus 1 grants.</summary>
    public int n_EFFECT_1 { get; set; }
    /// <summary>Pieces needed for bonus 2.</summary>
    public int n_SUIT_2 { get; set; }
    /// <summary>Passive skill of bonus 2.</summary>
    public int n_EFFECT_2 { get; set; }
    /// <summary>Pieces needed for bonus 3.</summary>
    public int n_SUIT_3 { get; set; }
    /// <summary>Passive skill of bonus 3.</summary>
    public int n_EFFECT_3 { get; set; }
}
