namespace Varno.Battle;

/// <summary>What others ask about a fighter's buffs. Buffs that are to go don't count, but for the questions that say so.</summary>
public sealed partial class PerBuffManager
{
    public bool CheckHasEffect(BUFF_TYPE kind) => CheckHasEffect((int)kind);

    /// <summary>The same by what a table says, and how often it must be there.</summary>
    public bool CheckHasEffect(int effect, int stack = 1)
    {
        int sum = 0;
        foreach (PerBuff buff in listBuffs)
        {
            if (!buff.IsBuffOk || buff.refCTable.n_EFFECT != effect) continue;
            if (stack < 2) return true;
            sum += buff.nStack;
        }
        return stack > 1 && sum >= stack;
    }

    public bool CheckHasEffectByCONDITIONID(int id, int stack = 1)
    {
        foreach (PerBuff buff in listBuffs)
            if (buff.IsBuffOk && buff.nBuffID == id && buff.nStack >= stack) return true;
        return false;
    }

    /// <summary>Whether there is a buff with this effect, even one that ends in this tick.</summary>
    public bool IsHasBuffType(int effect) => GetBuffStack(effect) >= 0;

    /// <summary>The mark that one player has set; also one that is to go.</summary>
    public bool CheckHasMarkedEffect(int effect, string playerId, out PerBuff? row)
    {
        row = null;
        foreach (PerBuff buff in listBuffs)
            if (buff.refCTable.n_EFFECT == effect && buff.sPlayerID == playerId)
            {
                row = buff;
                return true;
            }
        return false;
    }

    /// <summary>Of the first one of that kind, -1 when there is none; also one that is to go.</summary>
    public int GetBuffStack(int effect)
    {
        foreach (PerBuff buff in listBuffs)
            if (buff.refCTable.n_EFFECT == effect) return buff.nStack;
        return -1;
    }

    /// <summary>Hits of that skill go through the fighter.</summary>
    public bool CheckIgnoreSkill(SKILL_TABLE skill)
    {
        foreach (PerBuff buff in listBuffs)
            if (buff.Kind == BUFF_TYPE.BUFF_IGNORE_SKILL && buff.X == skill.n_ID) return true;
        return false;
    }

    /// <summary>How much a skill of that shooter gains from what he has left on the fighter.</summary>
    public float GetEffectXByIDParam(int effect, int param, PerBuffManager shooter)
    {
        foreach (PerBuff buff in listBuffs)
            if (buff.IsBuffOk && buff.refCTable.n_EFFECT == effect && buff.nOtherParam1 == param && buff.sPlayerID == shooter.SOB?.sNetSerialID)
                return buff.refCTable.f_EFFECT_X * buff.nStack;
        return 0;
    }

    /// <summary>The shield that the next hit meets first; 0 when there is none.</summary>
    public int GetEnergyShieldBuffId() => sBuffStatus.nEnergyShield > 0 ? First(BUFF_TYPE.BUFF_ENERGY_SHIELD)?.nBuffID ?? 0 : 0;

    public static bool CheckBuffType(int effect, CHECH_BUFF_TYPE kind) => kind switch
    {
        CHECH_BUFF_TYPE.BUFF => effect < (int)BUFF_TYPE.DEBUFF_DE_ATK_DMG,
        CHECH_BUFF_TYPE.DEBUFF => effect is >= (int)BUFF_TYPE.DEBUFF_DE_ATK_DMG and < (int)BUFF_TYPE.DEBUFF_END,
        _ => true,
    };

    internal PerBuff? First(BUFF_TYPE kind)
    {
        foreach (PerBuff buff in listBuffs)
            if (buff.IsBuffOk && buff.Kind == kind) return buff;
        return null;
    }
}
