namespace Varno.Battle;

/// <summary>Passive skills out of what players own: heroes, weapons and chips. What their tables don't know adds nothing.</summary>
public sealed partial class RefPassiveskill
{
    public void AddPassivesSkill(NetCharacterSkillInfo skill, int tWeaponCheck, bool bCheckUse)
    {
        if (!Data.CHARACTER_TABLE_DICT.TryGetValue(skill.CharacterID, out CHARACTER_TABLE? row)) return;
        int id = HeroSkills.IsActive(skill.Slot) ? HeroSkills.Change(row, skill.Slot, skill.Extra).Skill : HeroSkills.Passive(row, skill.Slot).Skill;
        AddPassivesSkill(id, tWeaponCheck, skill.Level, bCheckUse);
    }

    public void AddPassivesSkill(NetWeaponSkillInfo skill, int tWeaponCheck, int nSetSkillLV, bool bCheckUse)
    {
        if (!Data.WEAPON_TABLE_DICT.TryGetValue(skill.WeaponID, out WEAPON_TABLE? row)) return;
        AddPassivesSkill(WeaponGrowth.Passive(row, skill.Slot).Skill, tWeaponCheck, nSetSkillLV, bCheckUse);
    }

    /// <summary>The chip of the main weapon or of the other one; its stars choose the skill.</summary>
    public void AddPassivesSkill(NetChipInfo chip, int tWeaponCheck, int nSetSkillLV, bool bCheckUse)
    {
        if (!Data.DISC_TABLE_DICT.TryGetValue(chip.ChipID, out DISC_TABLE? row)) return;
        int id = chip.Star switch
        {
            0 => row.n_SKILL_0, 1 => row.n_SKILL_1, 2 => row.n_SKILL_2, 3 => row.n_SKILL_3, 4 => row.n_SKILL_4, 5 => row.n_SKILL_5, 6 => row.n_SKILL_6, _ => -1,
        };
        if (id < 0) Log.Error("Chip Start Error : " + chip.Star);
        else if (tWeaponCheck == MainWeapon) tMainPassiveskillStatus = AddPassivesSkill(id, tWeaponCheck, nSetSkillLV, bCheckUse);
        else if (tWeaponCheck == SubWeapon) tSubPassiveskillStatus = AddPassivesSkill(id, tWeaponCheck, nSetSkillLV, bCheckUse);
    }
}
