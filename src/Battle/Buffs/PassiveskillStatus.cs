using Varno.Game.Guild;

namespace Varno.Battle;

/// <summary>One passive skill of a fighter, and how soon it can act again. Times are seconds of its owner's passive clock.</summary>
public sealed class PassiveskillStatus
{
    private const float LongAgo = -999;
    /// <summary>The mark of what counts for the whole fighter, whichever slot he uses.</summary>
    internal const int WholeFighter = 64;

    /// <summary>The row that acts; the fighter's other passives may have changed it.</summary>
    public SKILL_TABLE tSKILL_TABLE = null!;
    /// <summary>Its own row, while one that chance has picked stands in for it.</summary>
    public SKILL_TABLE? tCACHE_SKILL_TABLE;
    public float fLastTriggerTime = LongAgo, fLastKeyTriggerTime = LongAgo;
    /// <summary>The slots for which it counts, one bit each.</summary>
    public int nWeaponCheck = 4;
    public int nSkillLevel = 1;
    /// <summary>Which of the hero's belongings brings it; 0 for all that the stage and buffs give.</summary>
    internal int Source;
    /// <summary>It sleeps while the fighter's chips are switched off.</summary>
    public bool bCheckUse;
    /// <summary>Uses since its magazine was last full.</summary>
    public int nUseCount;
    /// <summary>Buffs that it has stolen since <see cref="fExReloadTime"/>.</summary>
    public int nExtendCount;
    public float fExReloadTime = LongAgo;
    public bool bNeedCD;

    internal Trigger Trigger => (Trigger)tSKILL_TABLE.n_TRIGGER;
    internal SkillEffect Effect => (SkillEffect)tSKILL_TABLE.n_EFFECT;

    private bool IsSpent => tSKILL_TABLE.n_MAGAZINE < 1 || nUseCount >= tSKILL_TABLE.n_MAGAZINE;

    /// <summary>It steals a few buffs at a time.</summary>
    internal bool CountsThefts => Trigger == Trigger.HIT_EX_RIGHT_NOW && Effect == SkillEffect.STEAL_BUFF;

    /// <summary>Milliseconds since it last acted.</summary>
    public float GetNowLeftTime(float fNowTime) => (fNowTime - fLastTriggerTime) * 1000;

    public void UpdateUseTime(float fNowTime)
    {
        (fLastTriggerTime, bNeedCD) = (fNowTime, true);
        nUseCount++;
    }

    /// <summary>Whether it may act for a slot and a skill. The second slot is the one that a trigger of its own may ask for.</summary>
    public bool CheckCanUse(bool bUsePassiveskill, int inWeaponCheck1, int inWeaponCheck2, int nSkillID, float fNowTime)
    {
        SKILL_TABLE row = tSKILL_TABLE;
        if (((inWeaponCheck1 | WholeFighter) & nWeaponCheck) == 0 && row.n_ID != CrusadeSystem.Instance.PassiveSkillID) return false;
        if (bCheckUse && !bUsePassiveskill) return false;
        if (NamesSlotAndSkill(Trigger))
        {
            if (row.n_TRIGGER_X != 0 && (row.n_TRIGGER_X & inWeaponCheck2) == 0) return false;
            if (row.n_TRIGGER_Y != 0 && row.n_TRIGGER_Y != nSkillID) return false;
        }
        float since = GetNowLeftTime(fNowTime);
        if (since < (IsSpent ? row.n_RELOAD : row.n_FIRE_SPEED)) return false;
        if (row.n_MAGAZINE > 0 && IsSpent) nUseCount = 0;
        if (CountsThefts && since >= row.n_RELOAD && fExReloadTime < fNowTime) (nExtendCount, fExReloadTime) = (0, fNowTime);
        return true;
    }

    /// <summary>With other triggers these two columns mean something else.</summary>
    private static bool NamesSlotAndSkill(Trigger trigger) =>
        trigger is Trigger.none or Trigger.USE_RIGHT_NOW or Trigger.HIT_RIGHT_NOW or Trigger.NO_WEAPON_ENERGY_RIGHT_NOW or Trigger.SKILL_KILL_RIGHT_NOW or
            Trigger.BULLET_END or Trigger.HIT_EX_RIGHT_NOW or >= Trigger.HIT_EX5_RIGHT_NOW;

    /// <summary>How far it has reloaded, from 0 to 1.</summary>
    public float GetCDPercent(float fNowTime) => !bNeedCD || !IsSpent ? 1 : Part(fNowTime, tSKILL_TABLE.n_RELOAD);

    /// <summary>How near its next use is, from 0 to 1.</summary>
    public float GetUseCDPercent(float fNowTime) => !bNeedCD ? 1 : Part(fNowTime, IsSpent ? tSKILL_TABLE.n_RELOAD : tSKILL_TABLE.n_FIRE_SPEED);

    /// <summary>What is left in its magazine, from 0 to 1.</summary>
    public float GetBulletPercent(float fNowTime)
    {
        if (tSKILL_TABLE.n_MAGAZINE < 1) return 0;
        if (!IsSpent) return (tSKILL_TABLE.n_MAGAZINE - nUseCount) / (float)tSKILL_TABLE.n_MAGAZINE;
        float part = tSKILL_TABLE.n_RELOAD > 0 ? GetNowLeftTime(fNowTime) / tSKILL_TABLE.n_RELOAD : 1;
        if (part < 1) return part;
        nUseCount = 0;
        return 1;
    }

    private float Part(float now, int whole)
    {
        float since = GetNowLeftTime(now);
        if (since < whole) return since / whole;
        bNeedCD = false;
        return 1;
    }
}
