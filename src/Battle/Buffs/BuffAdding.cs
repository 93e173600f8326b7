using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>A buff as it is given: what its strength follows from, and who gives it.</summary>
internal readonly record struct BuffGift(int Id, int Attack, int MaxHp, int SkillId, string Adder);

/// <summary>Adds buffs to a fighter, unless something keeps them off.</summary>
internal sealed class BuffAdding(PerBuffManager buffs, BuffGuard guard, BuffLooks looks)
{
    /// <summary>How a new row treats others of its kind: it gives way to them, replaces them, or replaces them and stays.</summary>
    private const int GivesWay = 2, Replaces = 3;
    internal const int Stays = 4;
    private const float AsGoodAsEndless = 99999;

    public PerBuff? Add(in BuffGift gift, PerBuffManager.ADD_BUFF_BIT_PARAM how)
    {
        bool fromNet = how.HasFlag(PerBuffManager.ADD_BUFF_BIT_PARAM.FromNet);
        if (gift.Id < 0) return AddMark(gift, fromNet);
        if (PerBuffManager.RowOf(gift.Id) is not { } row) return null;
        if (fromNet)
        {
            if (!how.HasFlag(PerBuffManager.ADD_BUFF_BIT_PARAM.AddNoCheckCollider) && IsAway) return null;
        }
        else
        {
            if (guard.KeepsOff(row, byWard: true)) return null;
            if (buffs.SOB?.sNetSerialID != GameServerService.Instance.PlayerIdentify) BuffMessages.TellAdded(buffs, gift);
        }
        PerBuff? buff = Find(gift, row);
        if (buff is not null) Refresh(buff, gift);
        else if ((buff = Begin(row, gift, how.HasFlag(PerBuffManager.ADD_BUFF_BIT_PARAM.playSE))) is null) return null;
        buff.bWaitNetSyncAdd = !fromNet;
        StageResManager.GetStageUpdate()?.TriggerStageQuest(buffs, null, 0);
        buffs.Changed();
        buffs.CatchUp();
        return buff;
    }

    /// <summary>A hero whose body is switched off is dead, or on his way.</summary>
    private bool IsAway => buffs.SOB is VarnoCharacter { Controller.Collider2D.ComponentEnabled: false };

    /// <summary>Markers only count how often they were set.</summary>
    private PerBuff AddMark(in BuffGift gift, bool fromNet)
    {
        if (!fromNet) BuffMessages.TellAdded(buffs, gift);
        PerBuff? mark = null;
        foreach (PerBuff buff in buffs.listBuffs)
            if (buff.nBuffID == gift.Id) mark = buff;
        if (mark is null) buffs.listBuffs.Add(mark = NewMark(gift.Id, gift.Adder));
        mark.nStack++;
        (mark.fDuration, mark.bWaitNetSyncAdd, mark.bWaitNetSyncTime, mark.bWaitNetDel) = (AsGoodAsEndless, !fromNet, buffs.IsGuess, false);
        buffs.Changed();
        buffs.CatchUp();
        return mark;
    }

    private static PerBuff NewMark(int id, string adder) => new() { nBuffID = id, sPlayerID = adder, refCTable = new() { n_ID = id, n_NOT_REMOVABLE = 1 } };

    /// <summary>The buff that a gift makes longer. Marks belong to whoever set them, and wounds to one skill of his.</summary>
    private PerBuff? Find(in BuffGift gift, CONDITION_TABLE row)
    {
        foreach (PerBuff buff in buffs.listBuffs)
        {
            if (buff.nBuffID != row.n_ID) continue;
            bool own = buff.sPlayerID == gift.Adder;
            if (buff.Kind switch
            {
                DEBUFF_SKILLDMG_ADD => own && buff.nOtherParam1 == gift.SkillId,
                DEBUFF_MARKED or DEBUFF_JEIS_VALENTINE_MARKED => own,
                _ => true,
            }) return buff;
        }
        return null;
    }

    private void Refresh(PerBuff buff, in BuffGift gift)
    {
        buff.bWaitNetDel = false;
        if (buff.Kind is not (DEBUFF_MARKED or DEBUFF_JEIS_VALENTINE_MARKED)) BuffStrength.Add(buff, gift);
        buff.fDuration = BuffStrength.FullTime(buff.refCTable);
        buff.bWaitNetSyncTime = buff.bWaitNetSyncStack = buffs.IsGuess;
        looks.PlayHit(buff.refCTable);
        looks.Show(buff.refCTable, addRef: false, hit: true);
    }

    private PerBuff? Begin(CONDITION_TABLE row, in BuffGift gift, bool sounds)
    {
        if (!MakeRoom(row, out bool isFirst)) return null;
        var buff = new PerBuff
        {
            refCTable = row, nBuffID = row.n_ID, fDuration = BuffStrength.FullTime(row), sPlayerID = gift.Adder, bWaitNetSyncTime = buffs.IsGuess,
            nOtherParam1 = row.n_EFFECT == (int)DEBUFF_SKILLDMG_ADD ? gift.SkillId : 0,
        };
        BuffStrength.Add(buff, gift);
        if (buff.Kind == DEBUFF_STOP_WEAPON) BuffStates.KnockOut(buffs, gift.Adder);
        if (buff.Kind == DEBUFF_SCARE) BuffStates.Scare(buffs, buff);
        Join(buff, isFirst);
        if (sounds) looks.PlayBegin(row);
        return buff;
    }

    /// <summary>Lets those of its kind go that the new one replaces. False when it has to give way itself.</summary>
    private bool MakeRoom(CONDITION_TABLE row, out bool isFirst)
    {
        isFirst = !buffs.IsHasBuffType(row.n_EFFECT);
        if (row.n_STACK_RULE == GivesWay && buffs.CheckHasEffect(row.n_EFFECT)) return false;
        List<PerBuff> all = buffs.listBuffs;
        bool stays = false;
        if (row.n_STACK_RULE is Replaces or Stays)
            for (int i = all.Count - 1; i >= 0; i--)
            {
                if (i >= all.Count || all[i].refCTable.n_EFFECT != row.n_EFFECT) continue;
                if (all[i].refCTable.n_STACK_RULE == Stays) stays = true;
                else Replace(i, row);
            }
        if (stays && row.n_STACK_RULE == Replaces) return false;
        int old = all.Count - 1;
        while (row.n_REMOVE > 0 && old >= 0 && all[old].nBuffID != row.n_REMOVE) old--;
        if (row.n_REMOVE > 0 && old >= 0) Replace(old, row);
        return true;
    }

    private void Replace(int index, CONDITION_TABLE by)
    {
        CONDITION_TABLE old = buffs.listBuffs[index].refCTable;
        buffs.CheckDelBuffTrigger(old.n_ID, PerBuffManager.DEL_BUFF_TYPE.Replaced);
        buffs.RemoveAt(index, plain: old.n_EFFECT == by.n_EFFECT);
    }

    private void Join(PerBuff buff, bool isFirst)
    {
        if (isFirst) BuffStates.Begin(buffs, buff.Kind);
        buffs.listBuffs.Add(buff);
        if (buff.Kind == BUFF_GAIN_PASSIVE_SKILL) BuffStates.LendPassives(buffs, buff, give: true);
        looks.Begin(buff.refCTable);
    }

    /// <summary>
    /// Gives the fighter a buff just as it is on somebody else. What a hero's own player tells is so; only what is taken from others can be kept off.
    /// </summary>
    public void TakeOver(PerBuff given, bool isLoot)
    {
        if (given.nBuffID < 0)
        {
            PerBuff mark = NewMark(given.nBuffID, given.sPlayerID);
            (mark.nStack, mark.fDuration, mark.nOtherParam1) = (given.nStack, given.fDuration, given.nOtherParam1);
            buffs.listBuffs.Add(mark);
        }
        else if (PerBuffManager.RowOf(given.nBuffID) is { } row)
        {
            if (isLoot && guard.KeepsOff(row, byWard: false)) return;
            if (isLoot) buffs.RemoveBuffByCONDITIONID(row.n_ID);
            if (!MakeRoom(row, out bool isFirst)) return;
            var buff = new PerBuff
            {
                refCTable = row, nBuffID = row.n_ID, nStack = given.nStack, fDuration = given.fDuration, sPlayerID = given.sPlayerID,
                nOtherParam1 = given.nOtherParam1,
            };
            if (buff.Kind == BUFF_ENERGY_SHIELD) buff.nOtherParam1 = Math.Max(buff.nStack, buff.nOtherParam1);
            Join(buff, isFirst);
        }
        buffs.Changed();
    }

    /// <summary>Another buff goes on where one stands.</summary>
    public void Move(int from, int to)
    {
        if (buffs.listBuffs.Find(buff => buff.nBuffID == from) is not { } source) return;
        PerBuff? target = buffs.listBuffs.Find(buff => buff.nBuffID == to);
        if (target is null)
        {
            if (PerBuffManager.RowOf(to) is not { } row) return;
            Join(target = new() { refCTable = row, nBuffID = to, sPlayerID = source.sPlayerID, nOtherParam1 = source.nOtherParam1 }, isFirst: false);
        }
        (target.nStack, target.fDuration, target.fLeftTime) = (source.nStack, source.fDuration, source.fLeftTime);
        (target.bWaitNetDel, target.bWaitNetSyncAdd, target.bWaitNetSyncTime) = (false, true, buffs.IsGuess);
        buffs.CalcStatus();
    }
}
