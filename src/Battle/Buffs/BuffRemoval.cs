using static Varno.Battle.PerBuffManager;

namespace Varno.Battle;

/// <summary>Takes buffs off a fighter. A plain removal doesn't end what the kind did to him: another one of it takes its place, or he begins anew.</summary>
internal sealed class BuffRemoval(PerBuffManager buffs, BuffLooks looks)
{
    private List<PerBuff> Rows => buffs.listBuffs;

    /// <summary>On another player's hero it only stops to count, until that player's list confirms it.</summary>
    public void At(int index, bool plain)
    {
        if (index >= Rows.Count) return;
        PerBuff buff = Rows[index];
        buffs.Changed();
        if (!buff.bWaitNetDel && buffs.IsGuess && !VarnoBattleServerManager.Instance.CheckPlayerPause(buffs.SOB!.sNetSerialID))
        {
            (buff.bWaitNetDel, buff.bWaitNetSyncAdd) = (true, false);
            return;
        }
        Rows.RemoveAt(index);
        looks.End(buff.refCTable);
        if (!plain && !buffs.IsHasBuffType(buff.refCTable.n_EFFECT)) BuffStates.End(buffs, buff.Kind);
        if (buff.Kind == BUFF_TYPE.BUFF_GAIN_PASSIVE_SKILL) BuffStates.LendPassives(buffs, buff, give: false);
    }

    /// <summary>Lets the fighter's passive skills know that a buff is about to go.</summary>
    public void Tell(int id, DEL_BUFF_TYPE why, bool evenIfGone = false)
    {
        if (why == DEL_BUFF_TYPE.NotListed || buffs.SOB is not VarnoCharacter { tRefPassiveskill: { } passives }) return;
        if (evenIfGone || buffs.CheckHasEffectByCONDITIONID(id, 0)) passives.DelBuffTrigger(id, why, buffs);
    }

    public void LastOfId(int id)
    {
        for (int i = Rows.Count - 1; i >= 0; i--)
            if (Rows[i].nBuffID == id)
            {
                At(i, plain: false);
                return;
            }
    }

    public void AllOfId(int id)
    {
        for (int i = Rows.Count - 1; i >= 0; i--)
            if (i < Rows.Count && Rows[i].nBuffID == id) At(i, plain: false);
        buffs.CatchUp();
    }

    public void OfKind(BUFF_TYPE kind)
    {
        for (int i = Rows.Count - 1; i >= 0; i--)
        {
            if (i >= Rows.Count || Rows[i].Kind != kind) continue;
            Tell(Rows[i].nBuffID, DEL_BUFF_TYPE.Removed);
            At(i, plain: false);
        }
    }

    public void Mark(int id, string player, bool tell)
    {
        int at = Rows.FindIndex(buff => buff.nBuffID == id && buff.sPlayerID == player);
        if (tell) BuffMessages.TellMarkRemoved(buffs, id, player);
        if (at < 0) return;
        Tell(id, DEL_BUFF_TYPE.Removed);
        At(at, plain: true);
        buffs.CatchUp();
    }

    public void All(bool plain)
    {
        for (int i = Rows.Count - 1; i >= 0; i--) At(i, plain);
        buffs.CatchUp();
    }

    public void StackDown(int id, int by)
    {
        int at = Rows.FindIndex(buff => buff.IsBuffOk && buff.nBuffID == id);
        if (at < 0) return;
        if (by < Rows[at].nStack) Rows[at].nStack -= by;
        else
        {
            Tell(id, DEL_BUFF_TYPE.Removed);
            At(at, plain: false);
        }
        buffs.Changed();
    }

    /// <summary>A ward has kept something off.</summary>
    public void SpendWard()
    {
        if (buffs.First(BUFF_TYPE.DEBUFF_ANTI_BUFF) is not { } ward || --ward.nStack > 0) return;
        Tell(ward.nBuffID, DEL_BUFF_TYPE.Removed);
        At(Rows.IndexOf(ward), plain: true);
        buffs.CatchUp();
    }

    /// <summary>Shields take a hit one after the other; tells what gets through.</summary>
    public int Absorb(int damage)
    {
        if (damage <= 0 || buffs.sBuffStatus.nEnergyShield <= 0) return damage;
        for (int i = 0; i < Rows.Count && damage > 0;)
        {
            PerBuff shield = Rows[i];
            if (!shield.IsBuffOk || shield.Kind != BUFF_TYPE.BUFF_ENERGY_SHIELD) i++;
            else if (damage < shield.nStack)
            {
                shield.nStack -= damage;
                shield.bWaitNetSyncStack = buffs.IsGuess;
                damage = 0;
            }
            else
            {
                damage -= shield.nStack;
                Tell(shield.nBuffID, DEL_BUFF_TYPE.ShieldBroken);
                if (Rows.IndexOf(shield) is >= 0 and int at) At(at, plain: true);
            }
        }
        buffs.Changed();
        buffs.CatchUp();
        return damage;
    }
}
