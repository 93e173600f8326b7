namespace Varno.Shared;

/// <summary>One row is a buff or debuff.</summary>
public partial class CONDITION_TABLE : TemTableBase
{
    /// <summary>Condition id (the buff id carried in skills, passive skills, network messages and MOB_TABLE.n_GET_CONDITION).</summary>
    public int n_ID { get; set; }
    /// <summary>A category for whoever edits the table; the game doesn't look at it.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Icon shown in the buff row of the hit-point bars (preloaded with the condition).</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Effect played on the target when the condition is applied.</summary>
    public string s_HIT_FX { get; set; } = "";
    /// <summary>Looping effect shown on the target while the condition lasts.</summary>
    public string s_DURING_FX { get; set; } = "";
    /// <summary>Screen (camera) effect of the blindness debuff (effect 116) on the local player.</summary>
    public string s_UICAMERA_FX { get; set; } = "";
    /// <summary>Sound cue played when the condition is refreshed on a target that has it, and when it is first applied by a caller that asks for sound.</summary>
    public string s_HIT_SE { get; set; } = "";
    /// <summary>1 = when a passive skill applies this condition on a hit, that hit plays no hit sound.</summary>
    public int n_IGNORE_HITSE { get; set; }
    /// <summary>Sound cue started when the condition is first applied (under the same sound bit) and stopped when the condition ends.</summary>
    public string s_DURING_SE { get; set; } = "";
    /// <summary>What the condition does, a value of PerBuffManager.BUFF_TYPE. The usual ones: 1 stronger, 5 faster, 6 a shield, 7 nothing hurts; 105 slower, 106 burns, 107 stunned, 111 no skills, 121 held: can still shoot.</summary>
    public int n_EFFECT { get; set; }
    /// <summary>First number of the effect; for those that add up it counts for each stack, in percent.</summary>
    public float f_EFFECT_X { get; set; }
    /// <summary>Second number of the effect. For 13 and 124 what each stack adds to the first, for 11 a second passive skill.</summary>
    public float f_EFFECT_Y { get; set; }
    /// <summary>Third number of the effect. For 6 the percent of the full health that the shield has, for 106 and 113 the seconds between two losses.</summary>
    public float f_EFFECT_Z { get; set; }
    /// <summary>How it gets on with others of the same n_EFFECT: 2 stays away while there is one, 3 and 4 remove them. No 3 removes a 4; whatever else stands here leaves them alone.</summary>
    public int n_STACK_RULE { get; set; }
    /// <summary>How often it can lie on one target, 1 for most: with 0 it adds nothing up. Each further one also starts its time anew.</summary>
    public int n_MAX_STACK { get; set; }
    /// <summary>SKILL_TABLE id of a skill whose bullet is preloaded together with the condition (for conditions that shoot).</summary>
    public int n_MAX_TRIGGER { get; set; }
    /// <summary>Duration in seconds.</summary>
    public int n_DURATION { get; set; }
    /// <summary>1 = the condition cannot be removed by removal effects and bullets, and is applied even through the anti-buff, debuff-prevention and passive-prevention tests.</summary>
    public int n_NOT_REMOVABLE { get; set; }
    /// <summary>While it lasts, the button whose skill has this n_COMBO_SKILL gives that skill instead.</summary>
    public int n_LINK { get; set; }
    /// <summary>CONDITION_TABLE id of a condition that goes when this one comes; 0 = none.</summary>
    public int n_REMOVE { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
