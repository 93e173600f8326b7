namespace Varno.Battle;

/// <summary>Tells a hero's passive skills what he does, and keeps the switch of his chips.</summary>
public sealed class HeroPassives(VarnoCharacter hero)
{
    private const int ChangesRows = 102, FirstWeapon = 2;

    private RefPassiveskill? Passives => hero.IsLocalPlayer ? hero.tRefPassiveskill : null;

    /// <summary>He has used a skill (0 and 1) or a weapon (2 and 3).</summary>
    /// <param name="row">The place of its row among those of the slot; else its charge tells.</param>
    public void Use(int id, WeaponStatus status, Transform? point, int? row = null)
    {
        WeaponStruct? slot = id < FirstWeapon ? WeaponSlots.At(hero.PlayerSkills, id) : WeaponSlots.At(hero.PlayerWeapons, id - FirstWeapon);
        int at = row ?? slot?.ChargeLevel ?? 0;
        SKILL_TABLE? used = slot is not null && at < slot.FastBulletDatas.Length ? slot.FastBulletDatas[at] : null;
        Shooting shots = hero.Shots;
        (shots.LastStatus, shots.LastPoint) = (status, point ?? hero.Slots.Muzzle);
        // Whatever follows a blade goes where he faces.
        shots.LastDirection = (BulletType?)used?.n_TYPE == BulletType.Sword ? new((int)hero.direction, 0, 0) : null;
        Passives?.UseSkillTrigger(1 << id, id < FirstWeapon ? used?.n_ID ?? 0 : 0, status, hero.selfBuffManager, shots.FromLastPoint);
    }

    internal void Tick()
    {
        if (Passives is not { } passives || StageUpdate.bWaitReconnect || hero.Slots.Weapon.weaponStatus is not { } status) return;
        hero.Shots.LastPoint = hero.Slots.Muzzle;
        passives.PerSecTrigger(hero.CurMainStatus != MainStatus.IDLE || hero.ShootLevel != 0, status, hero.selfBuffManager, hero.Shots.FromLastPoint);
    }

    /// <summary>A buff that changes skills has come or gone.</summary>
    internal void TakeRowsAnew(int skillId)
    {
        if (!Data.SKILL_TABLE_DICT.TryGetValue(skillId, out SKILL_TABLE? row) || row.n_USE_TYPE != ChangesRows) return;
        foreach (WeaponStruct[] slots in (WeaponStruct[][])[hero.PlayerWeapons, hero.PlayerSkills, hero.PlayerFSkills])
            foreach (WeaponStruct slot in slots) slot.ReCalcBulletData(row.n_TRIGGER_X, hero);
    }

    /// <summary>Switches the chip of the weapon in hand on or off.</summary>
    internal void SwitchChip()
    {
        if (hero.tRefPassiveskill is not { } passives) return;
        bool on = passives.bUsePassiveskill = !passives.bUsePassiveskill;
        WeaponStruct weapon = hero.Slots.Weapon;
        if (weapon.ChipEfx is not { } chip) return;
        if (!hero.IsHidden) chip.ActiveChipSkill(on);
        weapon.chip_switch = on;
        hero.Sounds.PlayBattleSE(on ? BattleCue.ChipOn : BattleCue.ChipOff);
    }

    internal void EndChip()
    {
        if (hero.Slots.Weapon is not { ChipEfx: { } chip, chip_switch: true } || hero.tRefPassiveskill is not { } passives) return;
        passives.bUsePassiveskill = false;
        chip.ActiveChipSkill(false, true);
    }

    /// <summary>Opens the combo steps that follow a skill.</summary>
    public void TriggerComboSkillBuff(int skillId)
    {
        foreach (WeaponStruct slot in hero.PlayerSkills)
            foreach (ComboCheckData step in slot.ComboCheckDatas)
                if (step.nTriggerSkillID == skillId) step.AddComboBuff(hero.selfBuffManager);
    }

    /// <summary>Closes the step that has been used.</summary>
    public void RemoveComboSkillBuff(int skillId)
    {
        foreach (WeaponStruct slot in hero.PlayerSkills)
            foreach (ComboCheckData step in slot.ComboCheckDatas)
                if (step.nComboSkillID == skillId) step.RemoveComboBuff(hero.selfBuffManager);
    }
}
