namespace Varno.Battle;

/// <summary>Takes the other weapon in hand.</summary>
internal sealed class WeaponSwitch(VarnoCharacter hero)
{
    private readonly VarnoTimer _sinceFirst = VarnoTimerManager.GetTimer(TimerMode.MILLISECOND);

    public void Next()
    {
        if (_sinceFirst.IsStarted() && _sinceFirst.GetMillisecond() < VarnoConst.WEAPON_SWITCH_CD || hero.CurrentActiveSkill != -1)
        {
            hero.Keys.Early.Wait(ButtonId.SELECT);
            return;
        }
        // A friend's news may come before the key that waits here: it has done its part.
        hero.Keys.Early.Counts(ButtonId.SELECT);
        WeaponSlots slots = hero.Slots;
        WeaponStruct old = slots.Weapon;
        if (old.MeleeBullet is not null) hero.Slashes.DeActivateMeleeAttack(old);
        hero.Passives.EndChip();
        int next = slots.WeaponCurrent + 1;
        if (next >= slots.PlayerWeapons.Length) slots.WeaponCurrent = 0;
        else if (slots.PlayerWeapons[next].WeaponData is { n_ID: not 0 }) slots.WeaponCurrent = next;
        if (slots.WeaponCurrent == 0) _sinceFirst.TimerStart();
        if (hero.IsLocalPlayer) hero.Sounds.PlayBattleSE(BattleCue.Switch);
        if (hero.CurMainStatus == MainStatus.SKILL) return;
        hero.Shots.EndPose();
        Settle();
        if (slots.Weapon is { ChipEfx: { } chip, chip_switch: var isOn } && hero.tRefPassiveskill is { } passives)
        {
            // Each weapon's chip is as the player left it.
            passives.bUsePassiveskill = isOn;
            if (isOn && !hero.IsHidden) chip.ActiveChipSkill(true);
        }
        hero.Meshes.DisableWeaponMesh(old);
        hero.Meshes.EnableWeaponMesh(slots.Weapon);
        hero.Aim.UpdateAimRangeByWeapon(slots.Weapon);
        for (int i = 0; i < slots.PlayerSkills.Length; i++)
            if (slots.Weapon.weaponStatus is { } status) (slots.PlayerSkills[i].weaponStatus ??= new()).CopyWeaponStatus(status, 1 << i);
        hero.Shots.PlayerReleaseShoot();
    }

    /// <summary>He ends what he was doing and stands or falls.</summary>
    private void Settle()
    {
        bool dashes = hero.CurMainStatus is MainStatus.DASH or MainStatus.AIRDASH;
        if (hero.Motion.Stands && hero.Velocity.y <= 0)
        {
            hero.Dashing = false;
            if (dashes) hero.Dash.PlayerStopDashing();
            else hero.SetHorizontalSpeed(0);
            hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
            hero.Dash.ResetDashChance();
            hero.Jump.Count = 0;
            return;
        }
        if (dashes && hero.Motion.Ground.Found) hero.Dash.PlayerStopDashing();
        hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
    }
}
