using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>A buff as it is given: what its strength follows from, and who gives it.</summary>
internal readonly record struct BuffGift(int Id, int Attack, int MaxHp, int SkillId, string Adder);

/// <summary>Adds buffs to a fighter, unless something keeps them off.</summary>
internal sealed class BuffAdding(PerBuffManager buffs, BuffLooks looks)
{
    /// <summary>How a new row treats others of its kind: it gives way to them, replaces them, or replaces them and stays.</summary>
    private const int GivesWay = 2, Replaces = 3;
    internal const int Stays = 4;
    private const float AsGoodAsEndless = 99999;

    private static Dictionary<int, CONDITION_TABLE> Rows => VarnoDataManager.Instance.CONDITION_TABLE_DICT;

    public PerBuff? Add(in BuffGift gift, bool fromNet, PerBuffManager.ADD_BUFF_BIT_PARAM how)
    {
        if (gift.Id < 0) return AddMark(gift, fromNet);
        if (!Rows.TryGetValue(gift.Id, out CONDITION_TABLE? row)) return null;
        if (!fromNet)
        {
            if (row.n_NOT_REMOVABLE == 0 && IsKeptOff(row, byWard: true)) return null;
            if (buffs.SOB?.sNetSerialID != GameServerService.Instance.PlayerIdentify) BuffMessages.TellAdded(buffs, gift);
        }
        // A hero whose body is switched off is dead or on his way.
        else if ((how & PerBuffManager.ADD_BUFF_BIT_PARAM.AddNoCheckCollider) == 0 && buffs.SOB is VarnoCharacter { Controller.Collider2D.ComponentEnabled: false }) return null;

        PerBuff? buff = Find(gift, row);
        if (buff is not null) Refresh(buff, gift);
        else if ((buff = Begin(row, gift, (how & PerBuffManager.ADD_BUFF_BIT_PARAM.playSE) != 0)) is null) return null;
        buff.bWaitNetSyncAdd = !fromNet;
        StageResManager.GetStageUpdate()?.TriggerStageQuest(null, buffs, null, 0);
        buffs.Changed();
        buffs.CatchUp();
        return buff;
    }

    /// <summary>Markers only count how often they were set.</summary>
    private PerBuff AddMark(in BuffGift gift, bool fromNet)
    {
        if (!fromNet) BuffMessages.TellAdded(buffs, gift);
        PerBuff? mark = null;
        foreach (PerBuff buff in buffs.listBuffs)
            if (buff.nBuffID == gift.Id) mark = buff;
        if (mark is null) buffs.listBuffs.Add(mark = Mark(gift.Id, gift.Adder));
        mark.nStack++;
        (mark.fDuration, mark.bWaitNetSyncAdd, mark.bWaitNetSyncTime, mark.bWaitNetDel) = (AsGoodAsEndless, !fromNet, buffs.IsGuess, false);
        buffs.Changed();
        buffs.CatchUp();
        return mark;
    }

    private static PerBuff Mark(int id, string adder) => new() { nBuffID = id, sPlayerID = adder, refCTable = new() { n_ID = id, n_NOT_REMOVABLE = 1 } };

    /// <summary>Wards, a shelter from all harm, and passive skills may keep a buff off.</summary>
    private bool IsKeptOff(CONDITION_TABLE row, bool byWard)
    {
        if (row.n_EFFECT is >= 1 and <= 100)
        {
            if (byWard && FindWard(row.n_ID, row.n_EFFECT) is not null)
            {
                buffs.DoAntiBuff();
                return true;
            }
        }
        else if (row.n_EFFECT is > 100 and < 1000 && buffs.CheckHasEffect((int)BUFF_PREVENT_DEBUFF)) return true;
        if (buffs.SOB?.tRefPassiveskill?.CheckPreventBuffPS(row.n_EFFECT) != true) return false;
        buffs.SOB.ShowDamage(0, VisualDamage.DamageType.Resist);
        if (byWard) BuffMessages.TellAdded(buffs, default);
        return true;
    }

    /// <summary>A ward against a buff: it may name one buff, one kind, or all.</summary>
    public PerBuff? FindWard(int id, int effect)
    {
        foreach (PerBuff ward in buffs.listBuffs)
            if (ward.IsBuffOk && ward.Kind == DEBUFF_ANTI_BUFF && (ward.Y == 0 || ward.Y == id) && (ward.Z == 0 || ward.Z == effect)) return ward;
        return null;
    }

    /// <summary>The buff that a gift makes longer. Marks belong to whoever set them, and wounds to one skill of his.</summary>
    private PerBuff? Find(in BuffGift gift, CONDITION_TABLE row)
    {
        foreach (PerBuff buff in buffs.listBuffs)
        {
            if (buff.nBuffID != gift.Id) continue;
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
        if (buff.Kind is not (DEBUFF_MARKED or DEBUFF_JEIS_VALENTINE_MARKED or DEBUFF_STOP_WEAPON or DEBUFF_SCARE)) Strengthen(buff, gift);
        buff.fDuration = FullTime(buff.refCTable);
        buff.bWaitNetSyncTime = buff.bWaitNetSyncStack = buffs.IsGuess;
        looks.PlayHit(buff.refCTable);
        looks.Show(buff.refCTable, addRef: false, hit: true);
    }

    private PerBuff? Begin(CONDITION_TABLE row, in BuffGift gift, bool sounds)
    {
        var buff = new PerBuff
        {
            refCTable = row, nBuffID = row.n_ID, fDuration = FullTime(row), sPlayerID = gift.Adder, bWaitNetSyncTime = buffs.IsGuess,
            nOtherParam1 = row.n_EFFECT == (int)DEBUFF_SKILLDMG_ADD ? gift.SkillId : 0,
        };
        if (!MakeRoom(row, out bool isFirst)) return null;
        switch (buff.Kind)
        {
            case DEBUFF_STOP_WEAPON: BuffStates.KnockOut(buffs, gift.Adder); break;
            case DEBUFF_SCARE: BuffStates.Scare(buffs, buff); break;
            default: Strengthen(buff, gift); break;
        }
        Join(buff, isFirst);
        if (sounds) looks.PlayBegin(row);
        return buff;
    }

    /// <summary>Lets those of its kind go that the new one replaces. False when it has to give way itself.</summary>
    private bool MakeRoom(CONDITION_TABLE row, out bool isFirst)
    {
        var kind = (PerBuffManager.BUFF_TYPE)row.n_EFFECT;
        isFirst = !buffs.IsHasBuffType(row.n_EFFECT);
        if (row.n_STACK_RULE == GivesWay && buffs.CheckHasEffect(row.n_EFFECT)) return false;
        if (row.n_STACK_RULE is Replaces or Stays)
        {
            bool stays = false;
            for (int i = buffs.listBuffs.Count - 1; i >= 0; i--)
                if (buffs.listBuffs[i].Kind != kind) continue;
                else if (buffs.listBuffs[i].refCTable.n_STACK_RULE == Stays) stays = true;
                else Replace(i);
            if (stays && row.n_STACK_RULE == Replaces) return false;
        }
        if (row.n_REMOVE > 0 && buffs.listBuffs.FindLastIndex(buff => buff.nBuffID == row.n_REMOVE) is >= 0 and int old) Replace(old);
        return true;
    }

    private void Replace(int index)
    {
        buffs.CheckDelBuffTrigger(buffs.listBuffs[index].nBuffID, (int)PerBuffManager.DEL_BUFF_TYPE.Replaced, false);
        buffs.RemoveAt(index, plain: true);
    }

    private void Join(PerBuff buff, bool isFirst)
    {
        if (isFirst) BuffStates.Begin(buffs, buff.Kind);
        buffs.listBuffs.Add(buff);
        if (buff.Kind == BUFF_GAIN_PASSIVE_SKILL) BuffStates.LendPassives(buffs, buff, give: true);
        looks.Begin(buff.refCTable);
    }

    private static void Strengthen(PerBuff buff, in BuffGift gift)
    {
        CONDITION_TABLE row = buff.refCTable;
        switch (buff.Kind)
        {
            case BUFF_ENERGY_SHIELD:
                buff.nStack = buff.nOtherParam1 = Round((row.f_EFFECT_X * gift.Attack + row.f_EFFECT_Z * gift.MaxHp) * 0.01f);
                break;
            case DEBUFF_PERIOD_DMG when row.f_EFFECT_X != 0:
                // The strongest poison counts, and whoever gave it.
                int damage = (int)(row.f_EFFECT_X * gift.Attack * 0.01f);
                if (buff.nStack < damage) (buff.nStack, buff.sPlayerID) = (damage, gift.Adder);
                buff.nStack = Math.Max(buff.nStack, 1);
                break;
            case DEBUFF_PERIOD_DMG: break;
            case DEBUFF_ANTI_BUFF: buff.nStack = Round(row.f_EFFECT_X); break;
            case DEBUFF_BLACK: buff.nStack = Math.Min(buff.nStack + buff.X, row.n_MAX_STACK); break;
            default:
                if (buff.nStack < row.n_MAX_STACK || buff.nStack == 0 && CountsAlone(buff.Kind)) buff.nStack++;
                break;
        }
    }

    /// <summary>One of these counts even where the table names no highest number.</summary>
    private static bool CountsAlone(PerBuffManager.BUFF_TYPE kind) => kind is BUFF_GAIN_PASSIVE_SKILL or DEBUFF_STOP_ACT or DEBUFF_SKILLDMG_ADD or
        DEBUFF_BAN_WEAPON or DEBUFF_BAN_SKILL or DEBUFF_REVERSE_RIGHT_AND_LEFT or DEBUFF_BAN_AUTO_AIM or DEBUFF_BLIND or DEBUFF_NOMOVE;

    private static int Round(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);

    /// <summary>Seconds. Players stun each other for a shorter time than foes do.</summary>
    internal static float FullTime(CONDITION_TABLE row) =>
        row.n_EFFECT == (int)DEBUFF_STOP_ACT && Game.Rooms.VarnoBattleServerManager.Instance.IsPvp ? row.n_DURATION * VarnoConst.PVP_STUN_MODIFY / 100f : row.n_DURATION;

    /// <summary>Gives the fighter a buff just as it is on somebody else.</summary>
    public void TakeOver(PerBuff given, bool sum, bool bar, bool replace)
    {
        if (given.nBuffID < 0)
        {
            PerBuff mark = Mark(given.nBuffID, given.sPlayerID);
            (mark.nStack, mark.fDuration, mark.nOtherParam1) = (given.nStack, given.fDuration, given.nOtherParam1);
            buffs.listBuffs.Add(mark);
        }
        else if (Rows.TryGetValue(given.nBuffID, out CONDITION_TABLE? row))
        {
            // What a hero's own player tells is so; only what is taken from others can be kept off.
            if (replace && row.n_NOT_REMOVABLE == 0 && IsKeptOff(row, byWard: false)) return;
            if (replace) buffs.RemoveBuffByCONDITIONID(row.n_ID);
            if (!MakeRoom(row, out bool isFirst)) return;
            PerBuff buff = given.Copy();
            (buff.refCTable, buff.bWaitNetDel, buff.fLeftTime) = (row, false, 0);
            buff.nOtherParam1 = buff.Kind == BUFF_ENERGY_SHIELD ? Math.Max(buff.nStack, buff.nOtherParam1) : buff.nOtherParam1;
            buff.bWaitNetSyncAdd = buff.bWaitNetSyncStack = buff.bWaitNetSyncTime = false;
            Join(buff, isFirst);
        }
        buffs.Changed();
        if (sum) buffs.CalcuStatus();
        if (bar) buffs.CatchUp();
    }

    /// <summary>Another buff goes on where one stands.</summary>
    public void Move(int from, int to)
    {
        if (buffs.listBuffs.Find(buff => buff.nBuffID == from) is not { } source) return;
        PerBuff? target = buffs.listBuffs.Find(buff => buff.nBuffID == to);
        if (target is null)
        {
            if (!Rows.TryGetValue(to, out CONDITION_TABLE? row)) return;
            buffs.listBuffs.Add(target = new() { refCTable = row, nBuffID = to, sPlayerID = source.sPlayerID, nOtherParam1 = source.nOtherParam1 });
        }
        (target.nStack, target.fDuration, target.fLeftTime) = (source.nStack, source.fDuration, source.fLeftTime);
        (target.bWaitNetDel, target.bWaitNetSyncAdd, target.bWaitNetSyncTime) = (false, true, buffs.IsGuess);
        buffs.CalcuStatus();
    }
}
