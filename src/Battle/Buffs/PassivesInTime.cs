namespace Varno.Battle;

/// <summary>Passive skills that act by themselves, again and again, and those that wait for a key.</summary>
internal sealed class PassivesInTime(RefPassiveskill passives, PassiveFiring firing)
{
    /// <summary>Seconds in which one press counts once.</summary>
    private const float SamePress = 0.09f;

    public void Tick(bool moving, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        List<PassiveskillStatus> all = passives.listPerSecPassiveSkill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (row.n_TRIGGER_X == 1 && moving) status.UpdateUseTime(firing.Now);
            else if (HasHealthFor(row, owner.sBuffStatus) && PassiveFiring.HasWork(row, owner, owner) && firing.IsReady(status, weapon.nWeaponCheck, weapon.nWeaponCheck) && PassiveFiring.Rolls(status))
            {
                if (OncePerGame.Applies(row) && !OncePerGame.Take(status, owner.SOB)) status.UpdateUseTime(firing.Now);
                else firing.Fire(status, weapon, owner, shoot);
            }
        }
    }

    private static bool HasHealthFor(SKILL_TABLE row, PerBuffManager.BuffStatus owner) =>
        (row.n_TRIGGER_Y | row.n_TRIGGER_Z) == 0 || PassivesInHit.IsHealthIn(owner.nHP, owner.nMAXHP, row.n_TRIGGER_Y, row.n_TRIGGER_Z);

    public void Press(int button, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        var hero = owner.SOB as VarnoCharacter;
        List<PassiveskillStatus> all = passives.listUseKeyPassiveskill;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            PassiveskillStatus status = all[i];
            if (!Waits(status.tSKILL_TABLE, button, hero) || !firing.IsReady(status, weapon.nWeaponCheck, weapon.nWeaponCheck)) continue;
            if (firing.Now - status.fLastKeyTriggerTime < SamePress) continue;
            status.fLastKeyTriggerTime = firing.Now;
            if (!PassiveFiring.Rolls(status)) continue;
            PassiveFiring.Pay(status, owner);
            firing.Fire(status, weapon, owner, shoot);
        }
    }

    private static bool Waits(SKILL_TABLE row, int button, VarnoCharacter? hero)
    {
        if ((row.n_TRIGGER_X & 1 << button) == 0 || row.n_TRIGGER_Y != 0 && hero?.UsingVehicle == true) return false;
        // Some wait for the second jump, or another one, in the air.
        return row.n_TRIGGER_Z == 0 || button == (int)ButtonId.JUMP && hero?.Jump.Count is > 0 and int jump && (row.n_TRIGGER_Z & 1 << jump - 1) != 0;
    }
}
