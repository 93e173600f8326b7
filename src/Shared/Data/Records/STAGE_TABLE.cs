namespace Varno.Shared;

/// <summary>One row is a stage.</summary>
public partial class STAGE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Stage kind, StageType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Group number.</summary>
    public int n_MAIN { get; set; }
    /// <summary>Number inside the group.</summary>
    public int n_SUB { get; set; }
    /// <summary>Difficulty.</summary>
    public int n_DIFFICULTY { get; set; }
    /// <summary>Prerequisite stage.</summary>
    public string s_PRE { get; set; } = "";
    /// <summary>Background image name used by the stage screens (the story map also loads the variant named s_BG + "_ori").</summary>
    public string s_BG { get; set; } = "";
    /// <summary>Stage icon asset in the stage-icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Minimum player level to enter.</summary>
    public int n_RANK { get; set; }
    /// <summary>Stamina cost of one play (event stamina for Event stages).</summary>
    public int n_AP { get; set; }
    /// <summary>Plays allowed per reset period.</summary>
    public int n_PLAY_COUNT { get; set; }
    /// <summary>When the plays are counted anew, ResetRule; only the server reads it.</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>Recommended combat power, shown on the stage screens.</summary>
    public int n_CP { get; set; }
    /// <summary>Time limit in seconds.</summary>
    public int n_TIME { get; set; }
    /// <summary>Environment damage in percent of the player's maximum hit points, dealt when the player falls into a dead area that does not kill outright.</summary>
    public int n_ENV_DAMAGE { get; set; }
    /// <summary>1 = a co-op stage that may be played alone.</summary>
    public int n_SINGLEPLAY { get; set; }
    /// <summary>STAGE_RULE_TABLE id of the special rule of the stage.</summary>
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
    /// <summary>Several uses by stage kind.</summary>
    public int n_SECRET { get; set; }
    /// <summary>Star condition 1.</summary>
    public int n_CLEAR1 { get; set; }
    /// <summary>Parameter of star condition 1.</summary>
    public int n_CLEAR_VALUE1 { get; set; }
    /// <summary>Star condition 2 (as n_CLEAR1).</summary>
    public int n_CLEAR2 { get; set; }
    /// <summary>Parameter of star condition 2.</summary>
    public int n_CLEAR_VALUE2 { get; set; }
    /// <summary>Star condition 3 (as n_CLEAR1).</summary>
    public int n_CLEAR3 { get; set; }
    /// <summary>Parameter of star condition 3.</summary>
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
    /// <summary>Reward group (GACHA_TABLE) of a repeated clear (see n_FIRST_REWARD for the co-op screens).</summary>
    public int n_GET_REWARD { get; set; }
    /// <summary>Proficiency points of a clear (shown beside experience and money).</summary>
    public int n_PROF { get; set; }
    /// <summary>Boss of the stage as a decimal MOB_TABLE id.</summary>
    public string w_BOSS_INTRO { get; set; } = "";
    /// <summary>For PvP stages.</summary>
    public string s_PATH { get; set; } = "";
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
