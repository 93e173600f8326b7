using System.Diagnostics.CodeAnalysis;

namespace Varno.Battle;

/// <summary>Passive skills that act when the local player's hero loses a buff or a companion.</summary>
internal sealed class PassivesOnLoss(RefPassiveskill passives, PassiveFiring firing)
{
    public void BuffGoes(int id, PerBuffManager.DEL_BUFF_TYPE why, PerBuffManager owner)
    {
        List<PassiveskillStatus> all = passives.listBuffPassiveskill;
        if (all.Count == 0 || !IsMine(owner, out VarnoCharacter? hero) || PerBuffManager.RowOf(id) is not { } buff) return;
        int slots = hero.GetCurrentWeaponCheck(), gauge = owner.nMeasureNow;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            SKILL_TABLE row = all[i].tSKILL_TABLE;
            if (Fits(row.n_TRIGGER_X, buff.n_EFFECT) && Fits(row.n_TRIGGER_Y, id) && IsReason(row.n_TRIGGER_Z, (int)why))
                Try(all[i], slots, gauge, hero, owner, hero.Shots.FireFromLastPoint);
        }
    }

    public void PetLeaves(int pet, int why, PerBuffManager owner)
    {
        List<PassiveskillStatus> all = passives.listEquipPassiveskill;
        if (all.Count == 0 || !IsMine(owner, out VarnoCharacter? hero)) return;
        int slots = hero.GetCurrentWeaponCheck(), gauge = owner.nMeasureNow;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            SKILL_TABLE row = all[i].tSKILL_TABLE;
            if (all[i].Trigger == Trigger.TRIGGER_PET_DEACTIVE && Fits(row.n_TRIGGER_X, pet) && IsReason(row.n_TRIGGER_Y, why) && row.n_TRIGGER_Z == 0)
                Try(all[i], slots, gauge, hero, owner, hero.Shots.FireFromLastPoint);
        }
    }

    private static bool Fits(int wanted, int given) => wanted == 0 || wanted == given;
    private static bool IsReason(int wanted, int why) => wanted == 0 || why > 0 && (wanted & 1 << why - 1) != 0;

    private static bool IsMine(PerBuffManager owner, [NotNullWhen(true)] out VarnoCharacter? hero)
    {
        hero = owner.SOB as VarnoCharacter;
        return hero is { Hp: > 0 } && hero.CheckIsLocalPlayer();
    }

    private void Try(PassiveskillStatus status, int slots, int gauge, VarnoCharacter hero, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        if (!firing.IsReady(status, slots, slots) || !PassiveFiring.Rolls(status) || !PassiveFiring.CanPay(status, owner, gauge)) return;
        PassiveFiring.Pay(status, owner);
        firing.Fire(status, HeroSlots.StatusOf(hero), owner, shoot);
    }
}
