namespace Varno.Shared;

/// <summary>Guild.</summary>
public static partial class VarnoConst
{
    /// <summary>Jewel price of founding a guild (shown as "x{0}" and in "GUILD_FOUND_NOTE" with GUILD_FOUND_LEVEL).</summary>
    public static int GUILD_FOUND_GEM { get; set; }
    /// <summary>Most guild applications a player may have pending.</summary>
    public static int GUILD_APPLY_MAX { get; set; }
    /// <summary>Highest battle-power requirement a guild may set for joining (upper end of the requirement selector).</summary>
    public static int GUILD_POWER_MAX { get; set; }
    /// <summary>Price of renaming a guild (shown as "x{0}").</summary>
    public static int GUILD_CHANGE_NAME { get; set; }
    /// <summary>Price of changing a guild badge (shown as "x{0}").</summary>
    public static int GUILD_CHANGE_BADGE { get; set; }
    /// <summary>Most guild invitations a player can hold (shown as the count over the value).</summary>
    public static int GUILD_INVITE_MAX { get; set; }
    /// <summary>Most players a guild may have invited at once.</summary>
    public static int GUILD_HALLINVITE_MAX { get; set; }
    /// <summary>Waiting time quoted in the tips "GUILD_SETUP_WARN1" (after joining) and "GUILD_SETUP_WARN2" (after an approval or invitation).</summary>
    public static int GUILD_INVITE_TIME { get; set; }
    /// <summary>Longest running time of a power pillar, in minutes (shown as a time text in "GUILD_POWERPILLAR_BEINGTIME").</summary>
    public static int GUILD_POWERPILLAR_MAXTIME { get; set; }
    /// <summary>Most money one donation to the guild's robot donation box may give.</summary>
    public static int GUILD_BOX_ZUQUAKDONATEMAX { get; set; }
    /// <summary>Price of finishing a wanted mission at once.</summary>
    public static int GUILD_WANTED_FAST { get; set; }
    /// <summary>Price of finishing a wanted mission at once.</summary>
    public static int GUILD_WANTED_RATIO { get; set; }
    /// <summary>Price of refreshing the wanted-mission list.</summary>
    public static int GUILD_WANTED_RESET { get; set; }
    /// <summary>Most friends a player may call in for wanted missions.</summary>
    public static int GUILD_WANTED_HELP { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDCHARA_B { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDCHARA_A { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDCHARA_S { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDWEAPON_C { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDWEAPON_B { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDWEAPON_A { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDWEAPON_S { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDCARD_B { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDCARD_A { get; set; }
    /// <summary>Crusade bonus per star, built like the raid-boss bonus.</summary>
    public static int GUILD_CRUSADE_ADDCARD_S { get; set; }
    /// <summary>Battles per crusade event (shown as the battles fought over the value).</summary>
    public static int GUILD_CRUSADE_PLAYNUMBER { get; set; }
    /// <summary>Kills after which a crusade guardian counts as defeated (shown as the kills over the value).</summary>
    public static int GUILD_CRUSADE_KILLNUM { get; set; }
    /// <summary>Minutes after its defeat time at which a defeated crusade guardian returns.</summary>
    public static int GUILD_CRUSADE_KILLTIME { get; set; }
    public static int GUILD_INTEGRAL_MAX { get; set; }
    public static int GUILD_MONEY_MAX { get; set; }
    public static int GUILD_BOX_MAIL { get; set; }
}
