namespace Varno.Shared;

/// <summary>Cards.</summary>
public static partial class VarnoConst
{
    /// <summary>Card storage.</summary>
    public static int CARD_INITIAL_SLOT { get; set; }
    /// <summary>Card storage.</summary>
    public static int CARD_MAX_SLOT { get; set; }
    /// <summary>Slots added by one storage purchase and its jewel price.</summary>
    public static int CARD_EXPANSION { get; set; }
    /// <summary>Slots added by one storage purchase and its jewel price.</summary>
    public static int CARD_EXPANSION_COST { get; set; }
    /// <summary>Star rank a character needs for its card slot 1, 2 and 3.</summary>
    public static int CARD_EQUIPSLOT1_RANK { get; set; }
    /// <summary>Star rank a character needs for its card slot 1, 2 and 3.</summary>
    public static int CARD_EQUIPSLOT2_RANK { get; set; }
    /// <summary>Star rank a character needs for its card slot 1, 2 and 3.</summary>
    public static int CARD_EQUIPSLOT3_RANK { get; set; }
    /// <summary>Card deployment sets.</summary>
    public static int CARD_DEPLOY_OPEN { get; set; }
    /// <summary>Card deployment sets.</summary>
    public static int CARD_DEPLOY_MAX { get; set; }
    /// <summary>Price, in the item ITEMID_FREE_JEWEL, of unlocking one deployment slot (the unlock grants CARD_DEPLOY_ITEM).</summary>
    public static int CARD_DEPLOY_COST { get; set; }
    /// <summary>Jewels per card in a card reset.</summary>
    public static int CARD_RESET_COST { get; set; }
    /// <summary>Most cards selectable for one fusion (shown as the selected count over the value).</summary>
    public static int CARD_FUSION_LIMIT { get; set; }
}
