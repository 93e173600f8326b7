namespace Varno.Shared;

/// <summary>Item ids.</summary>
public static partial class VarnoConst
{
    /// <summary>Item id of the in-game money.</summary>
    public static int ITEMID_MONEY { get; set; }
    /// <summary>Item id of the free jewels.</summary>
    public static int ITEMID_FREE_JEWEL { get; set; }
    /// <summary>Item id of the paid jewels.</summary>
    public static int ITEMID_JEWEL { get; set; }
    /// <summary>Item id that stands for stamina in reward lists and in the stamina-charge screen.</summary>
    public static int ITEMID_AP { get; set; }
    /// <summary>Item id that stands for player experience in reward lists (mission cells, sweep results).</summary>
    public static int ITEMID_PLAYER_EXP { get; set; }
    /// <summary>Item id of skill points (owned count = the player's skill points).</summary>
    public static int ITEMID_SKILL_POINT { get; set; }
    /// <summary>Item id of shared proficiency points (owned count).</summary>
    public static int ITEMID_SHARE_PROF { get; set; }
    /// <summary>Item id of research experience (owned count).</summary>
    public static int ITEMID_RESEARCH_EXP { get; set; }
    /// <summary>Item id that stands for daily activity points among mission rewards.</summary>
    public static int ITEMID_DAILY_ACTIVE { get; set; }
    /// <summary>Item id of event stamina.</summary>
    public static int ITEMID_EVENTAP { get; set; }
    /// <summary>Item id of extra challenge attempts.</summary>
    public static int ITEMID_CHALLENGE_COUNT { get; set; }
    /// <summary>Item id granted (not spent) when a research slot is unlocked.</summary>
    public static int ITEMID_RESEARCH_SLOT { get; set; }
    /// <summary>Item id whose owned count is the number of card-storage slots bought on top of CARD_INITIAL_SLOT.</summary>
    public static int ITEMID_CARD_SLOT { get; set; }
    /// <summary>Item id of the equipment upgrade material.</summary>
    public static int ITEMID_EQUIP_POWERUP { get; set; }
    /// <summary>Item id of the final-strike level-up material (owned count shown and compared with the need).</summary>
    public static int ITEMID_FS_POWERUP { get; set; }
    /// <summary>Item id returned when a weapon's experience is taken out.</summary>
    public static int ITEMID_WEAPON_TAKEOUT { get; set; }
    /// <summary>The same for chips.</summary>
    public static int ITEMID_DISC_TAKEOUT { get; set; }
    /// <summary>The same for cards (card reset).</summary>
    public static int ITEMID_CARD_TAKEOUT { get; set; }
    /// <summary>Item id of the item used to continue a battle after defeat.</summary>
    public static int ITEMID_CONTINUE { get; set; }
    /// <summary>Item id of sweep tickets.</summary>
    public static int ITEMID_SWEEP { get; set; }
    /// <summary>Item id needed to post in the cross-server chat channel (ChatChannel value 3) and to broadcast a PvP room invitation there.</summary>
    public static int ITEMID_CHANNEL_SERVER { get; set; }
    /// <summary>Item id of DNA points (owned count shown and compared with DNA_IMPORT_COST and unlock costs).</summary>
    public static int ITEMID_DNA_POINT { get; set; }
    /// <summary>Item id of the special DNA item that raises a DNA link skill's inherit chance by DNA_PROBABILITY_UP.</summary>
    public static int ITEMID_DNA_SP_ITEM { get; set; }
    /// <summary>Item id granted (not spent) when a card deployment slot is unlocked.</summary>
    public static int CARD_DEPLOY_ITEM { get; set; }
    public static int TOWER_DAILY_REWARD { get; set; }
    /// <summary>Item id shown as the tower's daily reward in the challenge screen (the reward row is hidden when ITEM_TABLE lacks it).</summary>
    public static int TOWER_DAILY_REWARD_DUMMY { get; set; }
    /// <summary>Item id and count spent to unlock or redraw a weapon's random skill.</summary>
    public static int ARMSSKILL_UNLOCK_ITEM { get; set; }
    /// <summary>Item id and count spent to unlock or redraw a weapon's random skill.</summary>
    public static int ARMSSKILL_UNLOCK_ITEMNUMBER { get; set; }
}
