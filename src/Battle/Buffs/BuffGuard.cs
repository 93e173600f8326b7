using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>What keeps buffs off a fighter: wards, a shelter from all harm, and passive skills.</summary>
internal sealed class BuffGuard(PerBuffManager buffs)
{
    private const int LastGood = 100, LastOfAll = 999;

    /// <summary>A ward against a buff: it may name one buff, one kind, or all.</summary>
    public PerBuff? FindWard(int id, int effect)
    {
        foreach (PerBuff ward in buffs.listBuffs)
            if (ward.IsBuffOk && ward.Kind == DEBUFF_ANTI_BUFF && (ward.Y == 0 || ward.Y == id) && (ward.Z == 0 || ward.Z == effect)) return ward;
        return null;
    }

    /// <summary>Whether something keeps it off this time. A ward wears out with it.</summary>
    public bool KeepsOff(CONDITION_TABLE row, bool byWard)
    {
        if (row.n_NOT_REMOVABLE != 0) return false;
        bool good = row.n_EFFECT is > 0 and <= LastGood;
        if (good && byWard && FindWard(row.n_ID, row.n_EFFECT) is not null)
        {
            buffs.DoAntiBuff();
            return true;
        }
        if (row.n_EFFECT is > LastGood and <= LastOfAll && buffs.CheckHasEffect(BUFF_PREVENT_DEBUFF)) return true;
        if (buffs.SOB?.tRefPassiveskill?.CheckPreventBuffPS(row.n_EFFECT) != true) return false;
        buffs.SOB.ShowDamage(0, DamageType.Resist);
        BuffMessages.TellAdded(buffs, default);
        return true;
    }
}
