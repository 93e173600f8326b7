namespace Varno.Shared;

/// <summary>What a hit or a passive skill does.</summary>
public enum SkillEffect
{
    none, NORMAL_DMG, NORMAL_HEAL, ADDSTATUS, CDSKILL, ADDITIONAL_DMG_BUFF, ADDITIONAL_REDMG_BUFF, ADDMAGAZINE, ADDMEASUREVALUE, ADDBATTLESCORE = 10, CALL_MOB,
    DMG_BYMAXHP, DMG_BYMAXHPX, DMG_DISREGARD_SKILL, CALL_PET = 16, DEL_BUFF_OP = 18, DEL_BUFF_N, DEL_DEBUFF, PREVENT_DEBUFF, CALL_MOB_GROUP, STEAL_BUFF,
    CATCH_PLAYER, RATIO_STATUS, ADD_STAGE_TIME, FLY_MODE, APPLY_BUFF_STATUS, BUFF_STACK_DOWN, DMG_BYMAXHP_HOLD_BACK, CDSKILL_EX,
    /// <summary>The hero uses each Moonstrike more often.</summary>
    ADD_FS_MAGAZINE = 101,
    /// <summary>Raises what stages pay: f_EFFECT_X says of what, 1 experience, 2 drops, 3 practice, 4 coppers, and f_EFFECT_Y how much.</summary>
    STAGE_REWARD_BOOST,
}
