namespace Varno.Shared;

/// <summary>One row is a skill: shots, buffs and passives.</summary>
public partial class SKILL_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Designer's name of the row.</summary>
    public string s_NAME { get; set; } = "";
    /// <summary>Name of the skill icon sprite.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Name of the showcase (preview) picture of the skill, shown by the skill, weapon, chip and final-strike screens.</summary>
    public string s_SHOWCASE { get; set; } = "";
    /// <summary>Highest skill level.</summary>
    public int n_LVMAX { get; set; }
    /// <summary>1 = the player aims it; others below 101 go straight ahead. From 101 on it is passive, a PS_USE_TYPE.</summary>
    public int n_USE_TYPE { get; set; }
    /// <summary>Time until the magazine is full again, in milliseconds.</summary>
    public int n_RELOAD { get; set; }
    /// <summary>Time between two uses, in milliseconds.</summary>
    public int n_FIRE_SPEED { get; set; }
    /// <summary>Shots in a full magazine, or full energy.</summary>
    public int n_MAGAZINE { get; set; }
    /// <summary>What fires a passive skill, a TYPE101_TRIGGER_DESC; 0 = it always holds.</summary>
    public int n_TRIGGER { get; set; }
    /// <summary>Chance that a passive fires when its trigger happens, in ten-thousandths. Where a hero draws one of several rows, the chance of this one among them.</summary>
    public int n_TRIGGER_RATE { get; set; }
    /// <summary>First number of the trigger. For most it says whose use or hit counts, as a sum: 1 and 2 the skills, 4 and 8 the weapons, 0 all.</summary>
    public int n_TRIGGER_X { get; set; }
    /// <summary>Second number of the trigger. For most it is the id of the only skill that counts; 0 = any.</summary>
    public int n_TRIGGER_Y { get; set; }
    /// <summary>Third number of the trigger.</summary>
    public int n_TRIGGER_Z { get; set; }
    /// <summary>Milliseconds of holding the button needed to reach the charge level of this row.</summary>
    public int n_CHARGE { get; set; }
    /// <summary>Number of charge levels; their rows follow this one by their ids.</summary>
    public int n_CHARGE_MAX_LEVEL { get; set; }
    /// <summary>Bullet kind, a value of BulletType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Name of the bullet object, an asset of the bullet folder, pooled under this name.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>What a bullet does besides, as a sum: 1 flies through walls, 2 strikes thrown things out of the air, 128 is an area whose help ends for whoever leaves it, 4096 spares what can be broken.</summary>
    public int n_FLAG { get; set; }
    /// <summary>The way that a bullet takes, a ShotLine.</summary>
    public int n_SHOTLINE { get; set; }
    /// <summary>For n_SHOTLINE 7: seconds between the bullets, and their number, with a comma between.</summary>
    public string s_CONTI { get; set; } = "";
    /// <summary>Area that it strikes or helps, as "shape,x,y,width,height,lasts,every": 0 = a box, 1 = a circle with the width as radius; the times are milliseconds. "null" for none.</summary>
    public string s_FIELD { get; set; } = "";
    /// <summary>How fast energy comes back, for n_MAGAZINE_TYPE 1.</summary>
    public float f_ENERGY_RATE { get; set; }
    /// <summary>0 = a magazine that is filled at once, 1 = energy that comes back steadily, 2 = points of the hero's gauge.</summary>
    public int n_MAGAZINE_TYPE { get; set; }
    /// <summary>Bullets fired per shot.</summary>
    public int n_NUM_SHOOT { get; set; }
    /// <summary>Shots, energy or points that one use takes.</summary>
    public int n_USE_COST { get; set; }
    /// <summary>Total spread of one shot in degrees.</summary>
    public float f_ANGLE { get; set; }
    /// <summary>Bullet speed in world units per second.</summary>
    public int n_SPEED { get; set; }
    /// <summary>Distance a bullet travels, in world units.</summary>
    public float f_DISTANCE { get; set; }
    /// <summary>For bullets 3 = the heroes. For passive skills 1 = whoever was hit, 2 = the heroes nearby, 3 = the owner.</summary>
    public int n_TARGET { get; set; }
    /// <summary>Radius in world units of the bullet's splash when it ends (0 = no splash) and of round hit boxes.</summary>
    public float f_RANGE { get; set; }
    public int n_AMOUNT { get; set; }
    public int n_BULLET_HP { get; set; }
    /// <summary>Id of a TRACKING_TABLE row; 0 = it flies its way.</summary>
    public int n_TRACKING { get; set; }
    /// <summary>Times that a bullet bounces off walls; "null" for none.</summary>
    public string s_REBOUND { get; set; } = "";
    /// <summary>Above 0 the bullet comes back to whoever threw it.</summary>
    public int n_ROLLBACK { get; set; }
    /// <summary>How far it pushes whoever it hits; below 0 it draws him near.</summary>
    public int n_HITBACK { get; set; }
    /// <summary>Targets that a shot hits before it ends, in hundredths: 200 goes through one. 0 = it ends at the first.</summary>
    public int n_THROUGH { get; set; }
    /// <summary>Percent of its damage that a shot does to everybody after the first, rounded to the nearest integer, ties to even.</summary>
    public int n_THROUGH_DAMAGE { get; set; }
    /// <summary>SKILL_TABLE id of a skill that comes with this one.</summary>
    public int n_MOTION_DEF { get; set; }
    /// <summary>How often a shot of several bullets can hurt the same target; 0 = as often as it hits.</summary>
    public int n_DAMAGE_COUNT { get; set; }
    /// <summary>What a hit or a passive does, a value of SkillEffect.</summary>
    public int n_EFFECT { get; set; }
    /// <summary>First number of the effect; for damage the percent of attack that a hit does.</summary>
    public float f_EFFECT_X { get; set; }
    /// <summary>Second number of the effect; for damage what each level adds to the percent.</summary>
    public float f_EFFECT_Y { get; set; }
    /// <summary>Third number of the effect; for damage the number of a stage event that the hit calls; 999 calls whoever waits for that in its foe's room.</summary>
    public float f_EFFECT_Z { get; set; }
    /// <summary>Chance of adding the buff n_CONDITION_ID on a hit, in ten-thousandths, drawn as for n_TRIGGER_RATE.</summary>
    public int n_CONDITION_RATE { get; set; }
    /// <summary>Who receives that buff: 0 the hit object, 1 the shooter.</summary>
    public int n_CONDITION_TARGET { get; set; }
    /// <summary>Id of a CONDITION_TABLE row added on a hit.</summary>
    public int n_CONDITION_ID { get; set; }
    /// <summary>Buffs with which n_COMBO_SKILL is open, as "2,501,1,502,3": how many, and each with its stacks. "null" = the hero opens it by himself.</summary>
    public string s_COMBO { get; set; } = "";
    public float f_COMBO { get; set; }
    /// <summary>Id of the next skill of a combo chain.</summary>
    public int n_COMBO_SKILL { get; set; }
    /// <summary>Id of a linked skill that is fired together with or spawned by this one (sub-bullets of shot line 5, link skills of heroes).</summary>
    public int n_LINK_SKILL { get; set; }
    /// <summary>What he holds meanwhile: 0 and 1 = his default weapons, -1 = nothing.</summary>
    public int n_USE_DEFAULT_WEAPON { get; set; }
    /// <summary>Name of the character motion played for the skill.</summary>
    public string s_USE_MOTION { get; set; } = "";
    public string s_CHARGE_FX { get; set; } = "";
    public string s_CHARGESWITCH_FX { get; set; } = "";
    /// <summary>Effect played when the bullet is fired (muzzle effect).</summary>
    public string s_USE_FX { get; set; } = "";
    /// <summary>0 = the firing effect stays where it began; others = it goes along with the muzzle. 3 lets what a passive skill fires begin at the hero himself.</summary>
    public int n_USE_FX_FOLLOW { get; set; }
    /// <summary>Effect played on a hit.</summary>
    public string s_HIT_FX { get; set; } = "";
    /// <summary>Effect played when the bullet ends.</summary>
    public string s_VANISH_FX { get; set; } = "";
    /// <summary>Sound of its use, as "sheet,cue"; empty for none.</summary>
    public string s_USE_SE { get; set; } = "";
    /// <summary>Sound of a hit, as "sheet,cue"; empty for none.</summary>
    public string s_HIT_SE { get; set; } = "";
    /// <summary>Sound of a hit that is blocked, as "sheet,cue"; empty for none. An area that has one clatters in each of its rounds, as long as anything is in it.</summary>
    public string s_HIT_BLOCK_SE { get; set; } = "";
    /// <summary>Key of the skill's name in SKILLTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Key of the skill's description in SKILLTEXT_TABLE; the description may hold "{0}", which screens fill with the skill's effect value.</summary>
    public string w_TIP { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
