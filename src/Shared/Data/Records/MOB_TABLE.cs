namespace Varno.Shared;

/// <summary>One row is an enemy as it stands in one group.</summary>
public partial class MOB_TABLE : TemTableBase
{
    /// <summary>Enemy id (the id by which bosses and stage scripts create enemies).</summary>
    public int n_ID { get; set; }
    /// <summary>Rows of one group are the same foe at different difficulties. Stages ask for it by this number.</summary>
    public int n_GROUP { get; set; }
    /// <summary>The stage difficulty (STAGE_TABLE.n_DIFFICULTY) this variant belongs to.</summary>
    public int n_DIFFICULTY { get; set; }
    /// <summary>What the log calls it. Players read the BOSS_NAME_ text of its group, if there is one.</summary>
    public string s_NAME { get; set; } = "";
    /// <summary>Model and pool name.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>Boss icon on the boss hit-point bar (types 2, 4 and 5) and on the tower floor information.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>0 = ordinary; 1 = nothing pushes, slows or stuns it; 2 = boss; 3 = has no gauge; 4 = boss whose gauge stays when it has fallen; 5 = boss whose gauge waits until it joins the fight.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Number of bar lines of the boss hit-point bar (the bar is drawn in this many stacked segments).</summary>
    public int n_HP_STEP { get; set; }
    /// <summary>CHARACTER_TABLE id of the hero that a human foe looks and is armed like.</summary>
    public int n_AVATAR { get; set; }
    /// <summary>Special flags, VarnoTableHelper.MOB_SP_FLAG: bit 0 (MOB_SP_BOSS=1) = a special boss.</summary>
    public int n_SP_FLAG { get; set; }
    public int n_COLLIDE { get; set; }
    /// <summary>Kill score added to the battle's kill-score display when the enemy is killed (by a bullet or by a damage-over-time debuff).</summary>
    public int n_SCORE { get; set; }
    /// <summary>Size of the enemy's aim area in world units.</summary>
    public float f_CHECK_RANGE { get; set; }
    /// <summary>Effect with which it appears, as "name,x,y,size"; "null" for none.</summary>
    public string s_BORNFX { get; set; } = "";
    /// <summary>Hit points (maximum and starting value).</summary>
    public int n_HP { get; set; }
    /// <summary>Attack, given to the enemy's bullets.</summary>
    public int n_ATK { get; set; }
    public int n_DEF { get; set; }
    /// <summary>Critical chance of the enemy's bullets.</summary>
    public int n_ZOR { get; set; }
    /// <summary>Critical resistance.</summary>
    public int n_ZOR_RESIST { get; set; }
    /// <summary>Critical damage of the enemy's bullets.</summary>
    public int n_CRIDMG { get; set; }
    /// <summary>Critical-damage resistance.</summary>
    public int n_CRIDMG_RESIST { get; set; }
    public int n_DODGE { get; set; }
    /// <summary>Hit of the enemy's bullets.</summary>
    public int n_HIT { get; set; }
    /// <summary>Parry (block) chance.</summary>
    public int n_PARRY { get; set; }
    /// <summary>Parry resistance of the enemy's bullets (reduces the target's block).</summary>
    public int n_PARRY_RESIST { get; set; }
    /// <summary>Damage reduction on a successful parry.</summary>
    public int n_PARRY_DEF { get; set; }
    /// <summary>Sound cue of the enemy's death explosion.</summary>
    public string s_DIE_SE { get; set; } = "";
    /// <summary>Sound cue played when the enemy guards a hit.</summary>
    public string s_BLOCK_SE { get; set; } = "";
    /// <summary>Which of its patterns of behaviour the foe follows, mob_001 to mob_010; "null" for the first.</summary>
    public string s_AI { get; set; } = "";
    /// <summary>AI decision interval in milliseconds.</summary>
    public int n_AI_TIMER { get; set; }
    /// <summary>SKILL_TABLE id of the enemy's weapon 1.</summary>
    public int n_SKILL_1 { get; set; }
    /// <summary>Weapons 2 to 12, as n_SKILL_1.</summary>
    public int n_SKILL_2 { get; set; }
    public int n_SKILL_3 { get; set; }
    public int n_SKILL_4 { get; set; }
    public int n_SKILL_5 { get; set; }
    public int n_SKILL_6 { get; set; }
    public int n_SKILL_7 { get; set; }
    public int n_SKILL_8 { get; set; }
    public int n_SKILL_9 { get; set; }
    public int n_SKILL_10 { get; set; }
    public int n_SKILL_11 { get; set; }
    public int n_SKILL_12 { get; set; }
    /// <summary>SKILL_TABLE id of a passive skill the enemy has from the start.</summary>
    public int n_INITIAL_SKILL1 { get; set; }
    /// <summary>SKILL_TABLE id of a second passive skill.</summary>
    public int n_INITIAL_SKILL2 { get; set; }
    /// <summary>SKILL_TABLE id of a third passive skill.</summary>
    public int n_INITIAL_SKILL3 { get; set; }
    /// <summary>CONDITION_TABLE id of what whoever finishes it with a shot gets; 0 = nothing.</summary>
    public int n_GET_CONDITION { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
