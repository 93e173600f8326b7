namespace Varno.Shared;

/// <summary>Battle.</summary>
public static partial class VarnoConst
{
    /// <summary>Base critical rate added to every player's critical status, in hundredths of a percent.</summary>
    public static int PLAYER_ZOR_BASE { get; set; }
    /// <summary>Base critical damage added to a player's critical-damage status (same unit).</summary>
    public static int PLAYER_CRIDMG_BASE { get; set; }
    /// <summary>Base block (parry) damage reduction added to the sum of a player's block statuses before the stage-rule correction (same unit).</summary>
    public static int PLAYER_PARRYDEF_BASE { get; set; }
    /// <summary>Automatic reload of a weapon that still has ammunition.</summary>
    public static int AUTO_RELOAD { get; set; }
    /// <summary>Automatic reload of a weapon that still has ammunition.</summary>
    public static int AUTO_RELOAD_PERCENT { get; set; }
    /// <summary>Milliseconds that must pass after a weapon switch before the next one is accepted.</summary>
    public static int WEAPON_SWITCH_CD { get; set; }
    /// <summary>Milliseconds of invincibility after a player is hit.</summary>
    public static int PVE_IFRAME_DURATION { get; set; }
    /// <summary>Switch compared with 1.</summary>
    public static int SABER_OVERHEAT_MODE { get; set; }
    /// <summary>Ceiling, in percent above 100, of a passive-skill ratio status.</summary>
    public static int ATTRIBUTE_BOOST_LIMIT { get; set; }
    /// <summary>Buff id (CONDITION_TABLE) given to a player who continues after defeat, and to every player registered in the stage whose main id is 90000 and type 1000 (season).</summary>
    public static int REBOOT_BUFFID { get; set; }
    /// <summary>Player level below which continuing after defeat is free.</summary>
    public static int FREE_CONTINUE_RANK { get; set; }
    /// <summary>Seconds of the automatic-revival countdown of a defeated player in a co-op battle ("AUTO_REBOOT_COUNTDOWN").</summary>
    public static int CORP_AUTO_CONTINUE { get; set; }
    /// <summary>Seconds of the countdown that starts in a co-op battle when all players are down and nobody is being revived.</summary>
    public static int CORP_FAILED_TIME { get; set; }
    /// <summary>Number of rewarded co-op clears.</summary>
    public static int CORP_REWARD_COUNT { get; set; }
    /// <summary>Ceiling of the damage figure counted and shown in a raid-boss battle (stage type 9).</summary>
    public static int RAID_DAMAGE_LIMIT { get; set; }
    /// <summary>The same cap for crusade battles (stage type 10).</summary>
    public static int GUILD_CRUSADE_LIMIT { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_CHARA_B { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_CHARA_A { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_CHARA_S { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_WEAPON_C { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_WEAPON_B { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_WEAPON_A { get; set; }
    /// <summary>Raid-boss bonus per star.</summary>
    public static int RAID_BONUS_WEAPON_S { get; set; }
    public static int DAILY_RAID_COUNT { get; set; }
    /// <summary>Percent per boss-rush bonus point.</summary>
    public static int BOSSRUSH_BOOST { get; set; }
}
