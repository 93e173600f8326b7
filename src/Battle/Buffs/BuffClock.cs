using static Varno.Battle.PerBuffManager;

namespace Varno.Battle;

/// <summary>Moves a fighter's gauge and buffs on, tick by tick.</summary>
internal sealed class BuffClock(PerBuffManager buffs, MeasureGauge gauge)
{
    private static readonly float Step = GameLogicUpdateManager.m_fFrameLen;

    private readonly PeriodDamage _damage = new(buffs);

    public void Tick()
    {
        if (buffs.SOB?.tRefPassiveskill is { } passives) passives.fNowTotalLeftTime += Step;
        gauge.Tick(Step);
        List<PerBuff> rows = buffs.listBuffs;
        if (rows.Count > 0)
        {
            bool guess = buffs.IsGuess;
            for (int i = rows.Count - 1; i >= 0; i--)
                // One that goes may take others along.
                if (i < rows.Count && !Tick(rows[i], guess)) break;
            buffs.Changed(sum: false);
        }
        buffs.CatchUp();
    }

    /// <summary>False when it has killed the fighter.</summary>
    private bool Tick(PerBuff buff, bool guess)
    {
        if (buff.bWaitNetDel) return true;
        if (buff.bWaitNetSyncTime && guess)
        {
            buff.fWaitNetSyncTimeOut -= Step;
            buff.bWaitNetSyncTime = buff.fWaitNetSyncTimeOut > 0;
            return true;
        }
        buff.fDuration -= Step;
        buff.fLeftTime += Step;
        if (buff.Kind == BUFF_TYPE.DEBUFF_PERIOD_DMG && buff.fLeftTime >= buff.refCTable.f_EFFECT_Z)
        {
            buff.fLeftTime -= buff.refCTable.f_EFFECT_Z;
            if (buffs.SOB is { Hp: > 0 } owner && !_damage.Strike(owner, buff)) return false;
        }
        if (buff.fDuration > 0) return true;
        buffs.CheckDelBuffTrigger(buff.nBuffID, DEL_BUFF_TYPE.Expired);
        // Passives that heard of it may have taken others away.
        if (buffs.listBuffs.IndexOf(buff) is >= 0 and int now) buffs.RemoveAt(now, plain: false);
        return true;
    }
}
