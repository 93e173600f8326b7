namespace Varno.Shared;

/// <summary>One row is a card.</summary>
public partial class CARD_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Card colour, one bit of CardColorType.</summary>
    public int n_TYPE { get; set; }
    public string s_NAME { get; set; } = "";
    /// <summary>Rarity (ItemRarity).</summary>
    public int n_RARITY { get; set; }
    /// <summary>Small icon asset, in the small card icon bundle of patch n_PATCH.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Full card picture asset, in the large card image bundle of patch n_PATCH.</summary>
    public string s_CARDIMG { get; set; } = "";
    /// <summary>CHARACTER_TABLE id of the character the card depicts.</summary>
    public int n_CHARACTER_ID { get; set; }
    /// <summary>Number of the bundles that hold the card's pictures.</summary>
    public int n_PATCH { get; set; }
    /// <summary>Factor of the card's HP, applied to those of its level in EXP_TABLE.</summary>
    public float f_PARAM_HP { get; set; }
    /// <summary>Attack factor, applied to the card attack of EXP_TABLE.</summary>
    public float f_PARAM_ATK { get; set; }
    /// <summary>Defence factor, applied to the card defence of EXP_TABLE.</summary>
    public float f_PARAM_DEF { get; set; }
    public int n_RANKMAX { get; set; }
    /// <summary>Growth of HP, attack and defence with each star.</summary>
    public float f_RANKUP { get; set; }
    /// <summary>The n_MAINID of the card's entries in GALLERY_TABLE.</summary>
    public int n_GALLERY_MODEL { get; set; }
    /// <summary>Experience that the card gives for each of its levels when it is fused into another.</summary>
    public int n_EXP { get; set; }
    /// <summary>Coppers for each of its levels when it is sold.</summary>
    public int n_MONEY { get; set; }
    /// <summary>Colours that the hero's cards must show together for card skill 1, as a comma list of CardColorType; "null" for none.</summary>
    public string s_SKILL1_COMBINATION { get; set; } = "";
    /// <summary>CHARACTER_TABLE id that activates card skill 1 when its combination is "null".</summary>
    public int n_SKILL1_CHARAID { get; set; }
    /// <summary>SKILL_TABLE id of card skill 1 at card star 0.</summary>
    public int n_SKILL1_RANK0 { get; set; }
    /// <summary>Card skill 1 at stars 1 to 5 (n_SKILL1_RANK1, n_SKILL1_RANK2, n_SKILL1_RANK3, n_SKILL1_RANK4, n_SKILL1_RANK5).</summary>
    public int n_SKILL1_RANK1 { get; set; }
    public int n_SKILL1_RANK2 { get; set; }
    public int n_SKILL1_RANK3 { get; set; }
    public int n_SKILL1_RANK4 { get; set; }
    public int n_SKILL1_RANK5 { get; set; }
    /// <summary>The same colours for card skill 2.</summary>
    public string s_SKILL2_COMBINATION { get; set; } = "";
    /// <summary>Character that activates card skill 2 when its combination is "null".</summary>
    public int n_SKILL2_CHARAID { get; set; }
    /// <summary>Card skill 2 at stars 0 to 5 (n_SKILL2_RANK0, n_SKILL2_RANK1, n_SKILL2_RANK2, n_SKILL2_RANK3, n_SKILL2_RANK4, n_SKILL2_RANK5).</summary>
    public int n_SKILL2_RANK0 { get; set; }
    public int n_SKILL2_RANK1 { get; set; }
    public int n_SKILL2_RANK2 { get; set; }
    public int n_SKILL2_RANK3 { get; set; }
    public int n_SKILL2_RANK4 { get; set; }
    public int n_SKILL2_RANK5 { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Name key in CARDTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    public string w_TIP { get; set; } = "";
}
