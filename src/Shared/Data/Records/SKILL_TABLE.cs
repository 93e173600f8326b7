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
    /// <summary>How the skill is used.</summary>
    public int n_USE_TYPE { get; set; }
    /// <summary>Time until the magazine is full again, in milliseconds.</summary>
    public int n_RELOAD { get; set; }
    /// <summary>Time between two uses, in milliseconds.</summary>
    public int n_FIRE_SPEED { get; set; }
    /// <summary>Shots in a full magazine (kind 0), the full energy (kind 1).</summary>
    public int n_MAGAZINE { get; set; }
    /// <summary>For triggered passives (use type 101).</summary>
    public int n_TRIGGER { get; set; }
    /// <summary>Chance that a passive fires when its trigger happens, in ten-thousandths.</summary>
    public int n_TRIGGER_RATE { get; set; }
    /// <summary>Trigger parameter 1.</summary>
    public int n_TRIGGER_X { get; set; }
    /// <summary>Trigger parameter 2.</summary>
    public int n_TRIGGER_Y { get; set; }
    /// <summary>Trigger parameter 3, meaning per trigger (read by the passive-skill rules).</summary>
    public int n_TRIGGER_Z { get; set; }
    /// <summary>Milliseconds of holding the button needed to reach the charge level of this row.</summary>
    public int n_CHARGE { get; set; }
    /// <summary>Number of charge levels above the base row.</summary>
    public int n_CHARGE_MAX_LEVEL { get; set; }
    /// <summary>Bullet kind, a value of BulletType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Name of the bullet object, an asset of the bullet folder, pooled under this name.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>Bit set of bullet behaviour.</summary>
    public int n_FLAG { get; set; }
    /// <summary>Movement pattern of the bullet.</summary>
    public int n_SHOTLINE { get; set; }
    /// <summary>Burst of shot line 7.</summary>
    public string s_CONTI { get; set; } = "";
    /// <summary>Area of effect, or "null" for none.</summary>
    public string s_FIELD { get; set; } = "";
    /// <summary>Refill rate of an energy slot (magazine kind 1).</summary>
    public float f_ENERGY_RATE { get; set; }
    /// <summary>Kind of the slot's ammunition.</summary>
    public int n_MAGAZINE_TYPE { get; set; }
    /// <summary>Bullets fired per shot.</summary>
    public int n_NUM_SHOOT { get; set; }
    /// <summary>Cost of one use.</summary>
    public int n_USE_COST { get; set; }
    /// <summary>Total spread of one shot in degrees.</summary>
    public float f_ANGLE { get; set; }
    /// <summary>Bullet speed in world units per second.</summary>
    public int n_SPEED { get; set; }
    /// <summary>Distance a bullet travels, in world units.</summary>
    public float f_DISTANCE { get; set; }
    /// <summary>Whom the skill affects.</summary>
    public int n_TARGET { get; set; }
    /// <summary>Radius in world units of the bullet's splash when it ends (0 = no splash) and of round hit boxes.</summary>
    public float f_RANGE { get; set; }
    public int n_AMOUNT { get; set; }
    public int n_BULLET_HP { get; set; }
    /// <summary>Id of a TRACKING_TABLE row.</summary>
    public int n_TRACKING { get; set; }
    public string s_REBOUND { get; set; } = "";
    /// <summary>0 = none.</summary>
    public int n_ROLLBACK { get; set; }
    /// <summary>Knock-back distance given to the hit object.</summary>
    public int n_HITBACK { get; set; }
    /// <summary>Targets that a shot goes through; 100 is one.</summary>
    public int n_THROUGH { get; set; }
    /// <summary>Percent of the damage dealt while the bullet still has passes left (damage times value / 100, rounded to the nearest integer, ties to even).</summary>
    public int n_THROUGH_DAMAGE { get; set; }
    /// <summary>Id of a follow-up skill.</summary>
    public int n_MOTION_DEF { get; set; }
    /// <summary>For shots of two or more bullets.</summary>
    public int n_DAMAGE_COUNT { get; set; }
    /// <summary>What a hit or a passive does, a value of RefPassiveskill.PS_NEFFECT_CHECK.</summary>
    public int n_EFFECT { get; set; }
    /// <summary>Effect parameter 1.</summary>
    public float f_EFFECT_X { get; set; }
    /// <summary>Effect parameter 2.</summary>
    public float f_EFFECT_Y { get; set; }
    /// <summary>Effect parameter 3, meaning per effect.</summary>
    public float f_EFFECT_Z { get; set; }
    /// <summary>Chance of adding the buff n_CONDITION_ID on a hit, in ten-thousandths, drawn as for n_TRIGGER_RATE.</summary>
    public int n_CONDITION_RATE { get; set; }
    /// <summary>Who receives that buff, a value of PerBuffManager.BUFF_CONDITION_TARGET: 0 TARGET the hit object, 1 SELF the shooter.</summary>
    public int n_CONDITION_TARGET { get; set; }
    /// <summary>Id of a CONDITION_TABLE row added on a hit.</summary>
    public int n_CONDITION_ID { get; set; }
    /// <summary>Condition for continuing into n_COMBO_SKILL: "null" = none given (each step of such a chain gets a condition of its own, one generated pseudo-buff).</summary>
    public string s_COMBO { get; set; } = "";
    public float f_COMBO { get; set; }
    /// <summary>Id of the next skill of a combo chain.</summary>
    public int n_COMBO_SKILL { get; set; }
    /// <summary>Id of a linked skill that is fired together with or spawned by this one (sub-bullets of shot line 5, link skills of heroes).</summary>
    public int n_LINK_SKILL { get; set; }
    /// <summary>Weapon that the skill shows.</summary>
    public int n_USE_DEFAULT_WEAPON { get; set; }
    /// <summary>Name of the character motion played for the skill.</summary>
    public string s_USE_MOTION { get; set; } = "";
    public string s_CHARGE_FX { get; set; } = "";
    public string s_CHARGESWITCH_FX { get; set; } = "";
    /// <summary>Effect played when the bullet is fired (muzzle effect).</summary>
    public string s_USE_FX { get; set; } = "";
    /// <summary>0 = the firing effect is played at the shooting point's position and stays there.</summary>
    public int n_USE_FX_FOLLOW { get; set; }
    /// <summary>Effect played on a hit.</summary>
    public string s_HIT_FX { get; set; } = "";
    /// <summary>Effect played when the bullet ends.</summary>
    public string s_VANISH_FX { get; set; } = "";
    /// <summary>Sound cue of firing.</summary>
    public string s_USE_SE { get; set; } = "";
    /// <summary>Sound cue of a hit, same form.</summary>
    public string s_HIT_SE { get; set; } = "";
    /// <summary>Sound cue when a hit is blocked (guarded), same form.</summary>
    public string s_HIT_BLOCK_SE { get; set; } = "";
    /// <summary>Key of the skill's name in SKILLTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Key of the skill's description in SKILLTEXT_TABLE; the description may hold "{0}", which screens fill with the skill's effect value.</summary>
    public string w_TIP { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
