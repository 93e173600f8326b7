using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>How strong a buff is, and how long it lasts, by its kind and by who gives it.</summary>
internal static class BuffStrength
{
    /// <summary>Gives it once, or once more.</summary>
    public static void Add(PerBuff buff, in BuffGift gift)
    {
        CONDITION_TABLE row = buff.refCTable;
        switch (buff.Kind)
        {
            case BUFF_ENERGY_SHIELD: buff.nStack = buff.nOtherParam1 = Round((row.f_EFFECT_X * gift.Attack + row.f_EFFECT_Z * gift.MaxHp) * 0.01f); break;
            case DEBUFF_PERIOD_DMG when row.f_EFFECT_X != 0:
                // The strongest poison counts, and whoever gave it.
                int damage = (int)(row.f_EFFECT_X * gift.Attack * 0.01f);
                if (buff.nStack < damage) (buff.nStack, buff.sPlayerID) = (damage, gift.Adder);
                buff.nStack = Math.Max(buff.nStack, 1);
                break;
            case DEBUFF_ANTI_BUFF: buff.nStack = Round(row.f_EFFECT_X); break;
            case DEBUFF_BLACK: buff.nStack = Math.Min(buff.nStack + buff.X, row.n_MAX_STACK); break;
            // Without damage, or over in a moment.
            case DEBUFF_PERIOD_DMG or DEBUFF_STOP_WEAPON or DEBUFF_SCARE: break;
            default:
                if (buff.nStack < row.n_MAX_STACK || buff.nStack == 0 && CountsAlone(buff.Kind)) buff.nStack++;
                break;
        }
    }

    /// <summary>One of these counts even where the table names no highest number.</summary>
    private static bool CountsAlone(PerBuffManager.BUFF_TYPE kind) => kind is BUFF_GAIN_PASSIVE_SKILL or DEBUFF_STOP_ACT or DEBUFF_SKILLDMG_ADD or
        DEBUFF_BAN_WEAPON or DEBUFF_BAN_SKILL or DEBUFF_REVERSE_RIGHT_AND_LEFT or DEBUFF_BAN_AUTO_AIM or DEBUFF_BLIND or DEBUFF_NOMOVE;

    private static int Round(float value) => (int)MathF.Round(value);

    /// <summary>Seconds. Players stun each other for a shorter time than foes do.</summary>
    public static float FullTime(CONDITION_TABLE row)
    {
        bool isDuel = row.n_EFFECT == (int)DEBUFF_STOP_ACT && VarnoBattleServerManager.Instance.IsPvp;
        return isDuel ? row.n_DURATION * VarnoConst.PVP_STUN_MODIFY / 100f : row.n_DURATION;
    }
}
