namespace Varno.Shared;

/// <summary>One row is a playable hero.</summary>
public partial class CHARACTER_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Designer's name of the character.</summary>
    public string s_NAME { get; set; } = "";
    /// <summary>The picture's name without its "icon_".</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Model name.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>Name of the character's motion set.</summary>
    public string s_ANIMATOR { get; set; } = "";
    public string s_CHARA_PIVOT { get; set; } = "";
    /// <summary>Numbers with commas between: how large his weapons are, how tall he is, and how he stands on screens.</summary>
    public string s_ModelExtraSize { get; set; } = "";
    /// <summary>Uniform scale of the character's model on the home screen and in portrait renders.</summary>
    public float f_MODELSIZE { get; set; }
    /// <summary>Name of the voice's cue sheet without its "VOICE_".</summary>
    public string s_VOICE { get; set; } = "";
    /// <summary>Name of the cue sheet of his steps and jumps without its "CharaSE_".</summary>
    public string s_SE_CHARA { get; set; } = "";
    /// <summary>Name of the cue sheet of his skills without its "SkillSE_".</summary>
    public string s_SE_SKILL { get; set; } = "";
    /// <summary>Rarity grade, from 1.</summary>
    public int n_RARITY { get; set; }
    /// <summary>What he can do beside running, as a sum: 1 dashes, 2 dashes in the air, 4 jumps twice, 8 hovers.</summary>
    public int n_ABILITY { get; set; }
    /// <summary>1 = the character is shown on loading screens.</summary>
    public int n_LOADING { get; set; }
    /// <summary>Ability chart: one digit for each of its five corners.</summary>
    public int n_TREND { get; set; }
    public int n_HEAD { get; set; }
    /// <summary>WEAPON_TABLE id of the character's first default weapon, -1 = none.</summary>
    public int n_INIT_WEAPON1 { get; set; }
    /// <summary>WEAPON_TABLE id of his second default weapon, -1 = none.</summary>
    public int n_INIT_WEAPON2 { get; set; }
    /// <summary>Index of the skill slot whose weapon the character shows during its teleport-in pose at the start of a stage (hidden again when the pose ends).</summary>
    public int n_WEAPON_IN { get; set; }
    /// <summary>Index of the skill slot whose weapon the character shows in the win pose (hidden for the teleport-out pose).</summary>
    public int n_WEAPON_OUT { get; set; }
    /// <summary>Above 0 = the character has a special show pose.</summary>
    public int n_SPECIAL_SHOWPOSE { get; set; }
    /// <summary>Index of the weapon stand-by motion of the home-screen model.</summary>
    public int n_WEAPON_MOTION { get; set; }
    /// <summary>0 = the character is left out of the character list.</summary>
    public int n_ENABLE_FLAG { get; set; }
    public int n_FATIGUE { get; set; }
    /// <summary>ITEM_TABLE id of the item (shards) that unlocks the character.</summary>
    public int n_UNLOCK_ID { get; set; }
    /// <summary>Number of those items needed.</summary>
    public int n_UNLOCK_COUNT { get; set; }
    /// <summary>Skill id of active skill 1 (slot ActiveSkill1).</summary>
    public int n_SKILL1 { get; set; }
    /// <summary>Skill id of enhancement 1 of active skill 1, added as a passive when the player has chosen that enhancement.</summary>
    public int n_SKILL1_EX1 { get; set; }
    /// <summary>Character stars needed for enhancement 1 of skill 1.</summary>
    public int n_SKILL1_UNLOCK1 { get; set; }
    /// <summary>Enhancement 2 of skill 1.</summary>
    public int n_SKILL1_EX2 { get; set; }
    /// <summary>Stars needed for it.</summary>
    public int n_SKILL1_UNLOCK2 { get; set; }
    /// <summary>Enhancement 3 of skill 1.</summary>
    public int n_SKILL1_EX3 { get; set; }
    /// <summary>Stars needed for it.</summary>
    public int n_SKILL1_UNLOCK3 { get; set; }
    /// <summary>Skill id of active skill 2 (slot ActiveSkill2).</summary>
    public int n_SKILL2 { get; set; }
    /// <summary>Enhancement 1 of skill 2.</summary>
    public int n_SKILL2_EX1 { get; set; }
    /// <summary>Stars needed for it.</summary>
    public int n_SKILL2_UNLOCK1 { get; set; }
    /// <summary>Enhancement 2 of skill 2.</summary>
    public int n_SKILL2_EX2 { get; set; }
    /// <summary>Stars needed for it.</summary>
    public int n_SKILL2_UNLOCK2 { get; set; }
    /// <summary>Enhancement 3 of skill 2.</summary>
    public int n_SKILL2_EX3 { get; set; }
    /// <summary>Stars needed for it.</summary>
    public int n_SKILL2_UNLOCK3 { get; set; }
    /// <summary>Skill id of passive skill 1 (slot PassiveSkill1), added when the player has learnt it.</summary>
    public int n_PASSIVE_1 { get; set; }
    /// <summary>Character stars needed to learn passive 1.</summary>
    public int n_PASSIVE_UNLOCK1 { get; set; }
    /// <summary>MATERIAL_TABLE id of the cost of learning passive 1.</summary>
    public int n_PASSIVE_MATERIAL1 { get; set; }
    /// <summary>Passive skill 2 (slot PassiveSkill2).</summary>
    public int n_PASSIVE_2 { get; set; }
    /// <summary>Stars that the hero needs for it.</summary>
    public int n_PASSIVE_UNLOCK2 { get; set; }
    /// <summary>MATERIAL_TABLE id of its price.</summary>
    public int n_PASSIVE_MATERIAL2 { get; set; }
    /// <summary>Passive skill 3 (slot PassiveSkill3).</summary>
    public int n_PASSIVE_3 { get; set; }
    /// <summary>Stars that the hero needs for it.</summary>
    public int n_PASSIVE_UNLOCK3 { get; set; }
    /// <summary>MATERIAL_TABLE id of its price.</summary>
    public int n_PASSIVE_MATERIAL3 { get; set; }
    /// <summary>Passive skill 4 (slot PassiveSkill4).</summary>
    public int n_PASSIVE_4 { get; set; }
    /// <summary>Stars that the hero needs for it.</summary>
    public int n_PASSIVE_UNLOCK4 { get; set; }
    /// <summary>MATERIAL_TABLE id of its price.</summary>
    public int n_PASSIVE_MATERIAL4 { get; set; }
    /// <summary>Passive skill 5 (slot PassiveSkill5).</summary>
    public int n_PASSIVE_5 { get; set; }
    /// <summary>Stars that the hero needs for it.</summary>
    public int n_PASSIVE_UNLOCK5 { get; set; }
    /// <summary>MATERIAL_TABLE id of its price.</summary>
    public int n_PASSIVE_MATERIAL5 { get; set; }
    /// <summary>Passive skill 6 (slot PassiveSkill6).</summary>
    public int n_PASSIVE_6 { get; set; }
    /// <summary>Stars that the hero needs for it.</summary>
    public int n_PASSIVE_UNLOCK6 { get; set; }
    /// <summary>MATERIAL_TABLE id of its price.</summary>
    public int n_PASSIVE_MATERIAL6 { get; set; }
    /// <summary>SKILL_TABLE id of a passive skill that he has from the start; 0 = none.</summary>
    public int n_INITIAL_SKILL1 { get; set; }
    /// <summary>A second one.</summary>
    public int n_INITIAL_SKILL2 { get; set; }
    /// <summary>A third one.</summary>
    public int n_INITIAL_SKILL3 { get; set; }
    /// <summary>Base value of the character in the record mode's battle ranking.</summary>
    public int n_RECORD_BATTLE { get; set; }
    /// <summary>Base value for the exploration ranking.</summary>
    public int n_RECORD_EXPLORE { get; set; }
    /// <summary>Base value for the action ranking.</summary>
    public int n_RECORD_ACTION { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Key of the character's name in CHARATEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Key of the character's type description in CHARATEXT_TABLE.</summary>
    public string w_TYPETIP { get; set; } = "";
    /// <summary>Key of the character's description in CHARATEXT_TABLE.</summary>
    public string w_TIP { get; set; } = "";
}
