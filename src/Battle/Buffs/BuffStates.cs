using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>What some kinds of buff do to a fighter as long as one of the kind is there.</summary>
internal static class BuffStates
{
    // Steps of a stage's script: run to the right, or to the left, in fear.
    private const int FleeRight = 67, FleeLeft = 68;
    /// <summary>Fear ends by itself a little after the buff, should the buff's end get lost.</summary>
    private const float FleeLonger = 2;

    /// <summary>The first of its kind has come.</summary>
    public static void Begin(PerBuffManager buffs, PerBuffManager.BUFF_TYPE kind)
    {
        if (buffs.SOB is not { } owner) return;
        switch (kind)
        {
            case DEBUFF_STOP_ACT: owner.SetStun(true, true); break;
            case DEBUFF_BAN_WEAPON: owner.SetBanWeapon(true); break;
            case DEBUFF_BAN_SKILL: owner.SetBanSkill(true); break;
            case DEBUFF_REVERSE_RIGHT_AND_LEFT: owner.SetReverseRightAndLeft(true); break;
            case DEBUFF_BAN_AUTO_AIM: owner.SetBanAutoAim(true); break;
            case DEBUFF_NOMOVE:
                owner.SetNoMove(true, true);
                if (!buffs.CheckHasEffect(DEBUFF_BAN_SKILL)) owner.SetBanSkill(true);
                break;
        }
    }

    /// <summary>The last of its kind has gone.</summary>
    public static void End(PerBuffManager buffs, PerBuffManager.BUFF_TYPE kind)
    {
        if (buffs.SOB is not { } owner) return;
        switch (kind)
        {
            case DEBUFF_STOP_ACT: owner.SetStun(false, true); break;
            case DEBUFF_BAN_WEAPON: owner.SetBanWeapon(false); break;
            case DEBUFF_BAN_SKILL: owner.SetBanSkill(false); break;
            case DEBUFF_REVERSE_RIGHT_AND_LEFT: owner.SetReverseRightAndLeft(false); break;
            case DEBUFF_BAN_AUTO_AIM: owner.SetBanAutoAim(false); break;
            case DEBUFF_NOMOVE:
                owner.SetNoMove(false, true);
                owner.SetBanSkill(false);
                break;
            case DEBUFF_SCARE when owner is VarnoCharacter hero: hero.LockInput = hero.Holds.HaveKeys; break;
        }
    }

    /// <summary>Whoever adds it knocks the hero out.</summary>
    public static void KnockOut(PerBuffManager buffs, string adder)
    {
        if (buffs.SOB is not VarnoCharacter { IsJacking: false } hero || buffs.CheckHasEffect(DEBUFF_STOP_ACT)) return;
        if (StageUpdate.GetPlayerByID(adder) is { } attacker) hero.StartRoutine(hero.SetKnockOutWithAttacker(attacker));
    }

    /// <summary>The hero runs away from whoever adds it.</summary>
    public static void Scare(PerBuffManager buffs, PerBuff fear)
    {
        if (buffs.SOB is not VarnoCharacter hero) return;
        bool right = StageUpdate.GetSOBByNetSerialID(fear.sPlayerID) is { } adder && adder.Transform.Position.X <= hero.Transform.Position.X;
        hero.LockControl();
        hero.ObjCtrl(hero.SceneObject, new() { tStageCtrl = right ? FleeRight : FleeLeft, fTime = fear.fDuration + FleeLonger });
    }

    /// <summary>Lends a hero the passive skills that the buff names, or takes them back.</summary>
    public static void LendPassives(PerBuffManager buffs, PerBuff buff, bool give)
    {
        if (buffs.SOB is not VarnoCharacter { tRefPassiveskill: { } passives } hero) return;
        foreach (int id in (ReadOnlySpan<int>)[buff.X, buff.Y, buff.Z])
        {
            if (id == 0) continue;
            if (give) passives.Lend(id);
            else passives.RemovePassiveSkill(id);
            hero.Passives.TakeRowsAnew(id);
        }
    }
}
