namespace Varno.Shared;

/// <summary>One row is a stage.</summary>
public partial class STAGE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Stage kind, StageType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>The mission or event that the stage belongs to, and the first part of its number.</summary>
    public int n_MAIN { get; set; }
    /// <summary>Its place among the stages of n_MAIN, and the second part of its number.</summary>
    public int n_SUB { get; set; }
    /// <summary>1 = normal, 2 = hard. It also chooses among the MOB_TABLE rows of one foe.</summary>
    public int n_DIFFICULTY { get; set; }
    /// <summary>Id of the stage that must be won before; "null" for none.</summary>
    public string s_PRE { get; set; } = "";
    /// <summary>Background image name used by the stage screens (the story map also loads the variant named s_BG + "_ori").</summary>
    public string s_BG { get; set; } = "";
    /// <summary>Stage icon asset in the stage-icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Minimum player level to enter.</summary>
    public int n_RANK { get; set; }
    /// <summary>Stamina cost of one play (event stamina for Event stages).</summary>
    public int n_AP { get; set; }
    /// <summary>Plays until n_RESET_RULE counts anew; -1 = any number. The stages of one activity share them.</summary>
    public int n_PLAY_COUNT { get; set; }
    /// <summary>When the plays are counted anew, ResetRule; only the server reads it.</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>Recommended combat power, shown on the stage screens.</summary>
    public int n_CP { get; set; }
    /// <summary>Time limit in seconds; 0 = none.</summary>
    public int n_TIME { get; set; }
    /// <summary>Environment damage in percent of the player's maximum hit points, dealt when the player falls into a dead area that does not kill outright.</summary>
    public int n_ENV_DAMAGE { get; set; }
    /// <summary>1 = a co-op stage that may be played alone.</summary>
    public int n_SINGLEPLAY { get; set; }
    /// <summary>STAGE_RULE_TABLE id of the special rule of the stage; 0 = none.</summary>
    public int n_STAGE_RULE { get; set; }
    /// <summary>Stage data key.</summary>
    public string s_STAGE { get; set; } = "";
    public string s_SET { get; set; } = "";
    /// <summary>Sound cue of the stage music, played when the battle starts (preloaded while the stage loads).</summary>
    public string s_BGM { get; set; } = "";
    /// <summary>Sound cue played when the boss warning or caution display ends.</summary>
    public string s_BOSSENTRY_BGM { get; set; } = "";
    /// <summary>Sound cue played once the boss's hit-point bar has filled.</summary>
    public string s_BOSSBATTLE_BGM { get; set; } = "";
    /// <summary>How many secrets it hides. Co-op challenges have their STAGE_RULE_TABLE id here, the siege's guardians the skill that they leave; 4 opens a sparring stage to friends.</summary>
    public int n_SECRET { get; set; }
    /// <summary>What earns the first star, a <see cref="StarGoal"/>.</summary>
    public int n_CLEAR1 { get; set; }
    /// <summary>The number that the first star asks for.</summary>
    public int n_CLEAR_VALUE1 { get; set; }
    /// <summary>What earns the second star.</summary>
    public int n_CLEAR2 { get; set; }
    /// <summary>The number that the second star asks for.</summary>
    public int n_CLEAR_VALUE2 { get; set; }
    /// <summary>What earns the third star.</summary>
    public int n_CLEAR3 { get; set; }
    /// <summary>The number that the third star asks for.</summary>
    public int n_CLEAR_VALUE3 { get; set; }
    /// <summary>Player experience of the first clear (shown).</summary>
    public int n_FIRST_EXP { get; set; }
    /// <summary>Money of the first clear (shown).</summary>
    public int n_FIRST_MONEY { get; set; }
    /// <summary>Reward group (GACHA_TABLE) of the first clear.</summary>
    public int n_FIRST_REWARD { get; set; }
    /// <summary>Player experience of a repeated clear.</summary>
    public int n_GET_EXP { get; set; }
    /// <summary>Money of a repeated clear.</summary>
    public int n_GET_MONEY { get; set; }
    /// <summary>GACHA_TABLE group of what further wins bring.</summary>
    public int n_GET_REWARD { get; set; }
    /// <summary>Proficiency points of a clear (shown beside experience and money).</summary>
    public int n_PROF { get; set; }
    /// <summary>Number of its Warden, by which texts know him, too: his n_GROUP in MOB_TABLE, on the Hot Stairs the ids of up to two, with a comma between; "null" for none.</summary>
    public string w_BOSS_INTRO { get; set; } = "";
    /// <summary>For sparring: its PVPMatchType and its PVPGameType, with a comma between. In the story: where it stands on the map; "null" for the usual place.</summary>
    public string s_PATH { get; set; } = "";
    /// <summary>Start of the open window. Without both dates it is always open.</summary>
    public string s_BEGIN_TIME { get; set; } = "";
    /// <summary>End of the open window (exclusive).</summary>
    public string s_END_TIME { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Stage name key in STAGETEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Rules text key in STAGETEXT_TABLE, shown under the title key "COMMON_RULE" (PvP rules, qualifying rules, bonus rules).</summary>
    public string w_TIP { get; set; } = "";
}
