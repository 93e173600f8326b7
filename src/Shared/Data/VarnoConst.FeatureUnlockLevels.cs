namespace Varno.Shared;

/// <summary>Feature unlock levels.</summary>
public static partial class VarnoConst
{
    /// <summary>Skill level-up (also the skill tab of the character screen).</summary>
    public static int OPENRANK_SKILL_LVUP { get; set; }
    /// <summary>Star-up (also the star tab of the character screen).</summary>
    public static int OPENRANK_STARUP { get; set; }
    /// <summary>Weapon level-up.</summary>
    public static int OPENRANK_WEAPON_LVUP { get; set; }
    /// <summary>Weapon upgrade.</summary>
    public static int OPENRANK_WEAPON_UPGRADE { get; set; }
    /// <summary>Chips.</summary>
    public static int OPENRANK_DISC { get; set; }
    /// <summary>Equipment.</summary>
    public static int OPENRANK_EQUIP { get; set; }
    /// <summary>Equipment upgrade (the upgrade button is disabled below it).</summary>
    public static int OPENRANK_EQUIP_LVUP { get; set; }
    /// <summary>Research lab (its home hint stays off below it).</summary>
    public static int OPENRANK_RESEARCH { get; set; }
    /// <summary>Final strikes.</summary>
    public static int OPENRANK_FS { get; set; }
    /// <summary>Challenge stages.</summary>
    public static int OPENRANK_STAGE_CHALLENGE { get; set; }
    /// <summary>Co-op stages.</summary>
    public static int OPENRANK_STAGE_CORP { get; set; }
    /// <summary>Event stages.</summary>
    public static int OPENRANK_STAGE_EVENT { get; set; }
    /// <summary>PvP (also governs the PvP reward hint).</summary>
    public static int OPENRANK_PVP { get; set; }
    /// <summary>PvP ranking.</summary>
    public static int OPENRANK_PVP_RANKING { get; set; }
    /// <summary>Daily missions (and the daily-mission hint and suggestion).</summary>
    public static int OPENRANK_DAILY_MISSION { get; set; }
    /// <summary>Monthly activity.</summary>
    public static int OPENRANK_MONTHLY_ACTIVE { get; set; }
    /// <summary>Backup (bench) weapons.</summary>
    public static int OPENRANK_BACKUP { get; set; }
    /// <summary>Guilds.</summary>
    public static int OPENRANK_GUILD { get; set; }
    /// <summary>Tower challenge.</summary>
    public static int OPENRANK_TOWER { get; set; }
    /// <summary>Speed-run challenge.</summary>
    public static int OPENRANK_SPEEDRUN { get; set; }
    /// <summary>Player level needed to found a guild.</summary>
    public static int GUILD_FOUND_LEVEL { get; set; }
    /// <summary>Player level below which the DNA tab of the character screen is locked.</summary>
    public static int DNA_LV_LIMIT { get; set; }
    /// <summary>Player level at which the hex-map record mode opens.</summary>
    public static int RECORD_OPEN_LV { get; set; }
    /// <summary>Player level at which the total-war event (event type 17) is listed on the home screen.</summary>
    public static int TOTALWAR_LV_LIMIT { get; set; }
}
