namespace Varno.Shared;

/// <summary>One row is a level of everything that has levels.</summary>
public partial class EXP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Player rank (level) experience needed to pass this level.</summary>
    public int n_RANKEXP { get; set; }
    /// <summary>Cumulative rank experience at the end of this level.</summary>
    public int n_TOTAL_RANKEXP { get; set; }
    /// <summary>Player's base attack at this rank.</summary>
    public int n_RANK_ATK { get; set; }
    /// <summary>Player's base HP at this rank.</summary>
    public int n_RANK_HP { get; set; }
    /// <summary>Player's base defence at this rank.</summary>
    public int n_RANK_DEF { get; set; }
    /// <summary>Player's base dodge at this rank.</summary>
    public int n_RANK_DOD { get; set; }
    /// <summary>Stamina limit at this rank.</summary>
    public int n_STAMINA { get; set; }
    /// <summary>Highest level of a character's active skill 1 allowed at this player rank.</summary>
    public int n_SKILL1_LV { get; set; }
    /// <summary>The same for active skill 2.</summary>
    public int n_SKILL2_LV { get; set; }
    /// <summary>Money to raise a skill from this skill level.</summary>
    public int n_SKILLUP_MONEY { get; set; }
    /// <summary>Skill points to raise a skill from this skill level.</summary>
    public int n_SKILLUP_SP { get; set; }
    /// <summary>Gallery experience needed to pass this gallery level.</summary>
    public int n_GALLERYEXP { get; set; }
    /// <summary>Cumulative gallery experience at the end of this level.</summary>
    public int n_TOTAL_GALLERYEXP { get; set; }
    /// <summary>Attack added to the player by a gallery at this level.</summary>
    public int n_GALLERY_ATK { get; set; }
    /// <summary>HP added to the player by a gallery at this level.</summary>
    public int n_GALLERY_HP { get; set; }
    /// <summary>Defence added to the player by a gallery at this level.</summary>
    public int n_GALLERY_DEF { get; set; }
    /// <summary>Attack of the card gallery at this level, shown by the gallery screen only.</summary>
    public int n_CARDGALLERY_ATK { get; set; }
    /// <summary>HP of the card gallery, shown only.</summary>
    public int n_CARDGALLERY_HP { get; set; }
    /// <summary>Defence of the card gallery, shown only.</summary>
    public int n_CARDGALLERY_DEF { get; set; }
    /// <summary>Weapon experience needed to pass this weapon level.</summary>
    public int n_WEAPONEXP { get; set; }
    /// <summary>Cumulative weapon experience at the end of this level.</summary>
    public int n_TOTAL_WEAPONEXP { get; set; }
    /// <summary>Base attack of a weapon at this level, before the weapon's own parameter and its star factor.</summary>
    public int n_WEAPON_ATK { get; set; }
    /// <summary>Base HP of a weapon at this level.</summary>
    public int n_WEAPON_HP { get; set; }
    /// <summary>Critical value of a weapon at this level.</summary>
    public int n_WEAPON_ZOR { get; set; }
    /// <summary>Hit value of a weapon at this level.</summary>
    public int n_WEAPON_HIT { get; set; }
    /// <summary>Chip experience needed to pass this chip level.</summary>
    public int n_DISCEXP { get; set; }
    /// <summary>Cumulative chip experience at the end of this level.</summary>
    public int n_TOTAL_DISCEXP { get; set; }
    /// <summary>Base attack of a chip at this level, before the chip's own parameter and its star factor.</summary>
    public int n_DISC_ATK { get; set; }
    /// <summary>Base HP of a chip at this level.</summary>
    public int n_DISC_HP { get; set; }
    /// <summary>Base defence of a chip at this level.</summary>
    public int n_DISC_DEF { get; set; }
    /// <summary>Card experience needed to pass this card level.</summary>
    public int n_CARDEXP { get; set; }
    /// <summary>Cumulative card experience at the end of this level.</summary>
    public int n_TOTAL_CARDEXP { get; set; }
    /// <summary>Base attack of a card at this level, before the card's own parameter (CARD_TABLE).</summary>
    public int n_CARD_ATK { get; set; }
    /// <summary>Base HP of a card at this level.</summary>
    public int n_CARD_HP { get; set; }
    /// <summary>Base defence of a card at this level.</summary>
    public int n_CARD_DEF { get; set; }
    /// <summary>Defence added to a piece of equipment at this enhancement level.</summary>
    public int n_EQUIPUP_DEF { get; set; }
    /// <summary>HP added to a piece of equipment at this enhancement level.</summary>
    public int n_EQUIPUP_HP { get; set; }
    /// <summary>Number of equipment power-up items (VarnoConst.ITEMID_EQUIP_POWERUP) needed to enhance from this level.</summary>
    public int n_EQUIPUP_MATERIAL { get; set; }
    /// <summary>Money needed to enhance from this level.</summary>
    public int n_EQUIPUP_MONEY { get; set; }
    public int n_PET_ATK { get; set; }
    public int n_PET_HP { get; set; }
    public int n_PET_DEF { get; set; }
    public int n_PET_MATERIAL { get; set; }
    public int n_PET_MONEY { get; set; }
    /// <summary>Research experience needed to pass this research level.</summary>
    public int n_RESEARCHEXP { get; set; }
    /// <summary>Cumulative research experience at the end of this level.</summary>
    public int n_TOTAL_RESEARCHEXP { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
