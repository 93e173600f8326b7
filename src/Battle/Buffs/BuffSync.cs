namespace Varno.Battle;

/// <summary>Brings the buffs on another player's hero in line with the list that this player sends.</summary>
internal sealed class BuffSync(PerBuffManager buffs, BuffAdding adding)
{
    private const float Rounding = 0.00001f;

    /// <summary>What was added here and isn't in the list yet stays, unless everything is told anew.</summary>
    public void Follow(List<PerBuff> told, bool everything)
    {
        List<PerBuff> rows = buffs.listBuffs;
        for (int i = rows.Count - 1; i >= 0; i--)
        {
            if (i >= rows.Count) continue;
            PerBuff own = rows[i];
            int at = LastOf(told, own.nBuffID);
            if (at >= 0)
            {
                TakeOver(own, told[at]);
                told.RemoveAt(at);
            }
            else if (everything || !own.bWaitNetSyncAdd)
            {
                own.bWaitNetDel = true;
                buffs.RemoveAt(i, plain: false);
            }
        }
        for (int i = told.Count - 1; i >= 0; i--) adding.TakeOver(told[i], isLoot: false);
        buffs.Changed(sum: false);
        buffs.CatchUp();
    }

    private static int LastOf(List<PerBuff> told, int id)
    {
        int at = told.Count - 1;
        while (at >= 0 && told[at].nBuffID != id) at--;
        return at;
    }

    private void TakeOver(PerBuff own, PerBuff told)
    {
        // Just added or refreshed by its player: whatever was guessed here is older.
        bool fresh = told.fDuration >= BuffStrength.FullTime(own.refCTable) - GameLogicUpdateManager.m_fFrameLen - Rounding;
        if (fresh || !own.bWaitNetSyncStack || own.nStack == told.nStack)
        {
            if (own.nStack != told.nStack) buffs.Changed();
            (own.nStack, own.bWaitNetSyncStack) = (told.nStack, false);
        }
        if (fresh && own.bWaitNetDel)
        {
            own.bWaitNetDel = false;
            buffs.Changed();
        }
        (own.fDuration, own.nOtherParam1, own.sPlayerID) = (told.fDuration, told.nOtherParam1, told.sPlayerID);
        own.bWaitNetSyncAdd = own.bWaitNetSyncTime = false;
    }
}
