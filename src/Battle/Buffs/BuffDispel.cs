using static Varno.Battle.PerBuffManager;

namespace Varno.Battle;

/// <summary>Skills that take buffs off a fighter, or away from him. X of the row names a kind, or 0 for all; Y how many go, or 0 for all.</summary>
internal static class BuffDispel
{
    public static void Remove(SKILL_TABLE skill, PerBuffManager from, CHECH_BUFF_TYPE type)
    {
        int gone = 0;
        foreach (PerBuff buff in Choose(skill, from, buff => CheckBuffType(buff.refCTable.n_EFFECT, type), int.MaxValue))
        {
            TakeOff(buff, from, plain: false);
            gone++;
        }
        if (gone > 0 && from.SOB is { } who && !skill.s_USE_SE.IsNullString())
        {
            string[] cue = VarnoTableHelper.Instance.ParseSE(skill.s_USE_SE);
            who.PlaySE(cue[0], cue[1]);
        }
        from.CatchUp();
    }

    /// <summary>Lowers the count by what was taken. The local player's hero gets it; other heroes have it from their own players.</summary>
    public static void Steal(SKILL_TABLE skill, PerBuffManager thief, PerBuffManager from, ref int count)
    {
        foreach (PerBuff buff in Choose(skill, from, CanBeStolen, count))
        {
            if (thief.SOB is VarnoCharacter hero && hero.CheckIsLocalPlayer())
            {
                if (thief.CheckHasAntiBuff(buff.nBuffID, buff.refCTable.n_EFFECT)) thief.DoAntiBuff();
                else thief.Loot(buff);
            }
            TakeOff(buff, from, plain: true);
            count--;
        }
        thief.CatchUp();
        from.CatchUp();
    }

    /// <summary>Whether there is anything that such a skill could take.</summary>
    public static bool Finds(SKILL_TABLE skill, PerBuffManager from) =>
        from.listBuffs.Exists(buff => MayTake(skill, buff) && (SkillEffect)skill.n_EFFECT switch
        {
            SkillEffect.DEL_DEBUFF => CheckBuffType(buff.refCTable.n_EFFECT, CHECH_BUFF_TYPE.DEBUFF),
            SkillEffect.STEAL_BUFF => CanBeStolen(buff),
            _ => CheckBuffType(buff.refCTable.n_EFFECT, CHECH_BUFF_TYPE.BUFF),
        });

    private static bool CanBeStolen(PerBuff buff) => buff.refCTable is { n_EFFECT: <= 100, n_STACK_RULE: not BuffAdding.Stays };

    private static bool MayTake(SKILL_TABLE skill, PerBuff buff) =>
        buff.IsBuffOk && buff.refCTable.n_NOT_REMOVABLE == 0 && ((int)skill.f_EFFECT_X is var kind && (kind == 0 || buff.refCTable.n_EFFECT == kind));

    /// <summary>The newest first; where only the number is given, by chance.</summary>
    private static List<PerBuff> Choose(SKILL_TABLE skill, PerBuffManager from, Predicate<PerBuff> wanted, int most)
    {
        int kind = (int)skill.f_EFFECT_X, number = (int)skill.f_EFFECT_Y;
        List<PerBuff> chosen = from.listBuffs.FindAll(buff => MayTake(skill, buff) && wanted(buff));
        chosen.Reverse();
        most = number switch { 0 => most, > 0 => Math.Min(number, most), _ => 0 };
        while (chosen.Count > most) chosen.RemoveAt(kind == 0 && number > 0 ? VarnoBattleUtility.Random(0, chosen.Count) : chosen.Count - 1);
        return chosen;
    }

    private static void TakeOff(PerBuff buff, PerBuffManager from, bool plain)
    {
        BuffMessages.TellRemoved(from, buff.nBuffID);
        from.CheckDelBuffTrigger(buff.nBuffID, DEL_BUFF_TYPE.Removed);
        if (from.listBuffs.IndexOf(buff) is >= 0 and int at) from.RemoveAt(at, plain);
    }
}
