namespace Varno.Shared;

/// <summary>Which hand a weapon is for.</summary>
public enum WeaponWieldType : sbyte { MainWeapon = 1, SubWeapon = 2 }

/// <summary>The places for a weapon's skills.</summary>
public enum WeaponSkillSlot : sbyte
{
    PassiveSkill1 = 1, PassiveSkill2, PassiveSkill3, PassiveSkill4, PassiveSkill5, PassiveSkill6, PassiveSkill7, PassiveSkill8, PassiveSkill9, PassiveSkill10,
}

/// <summary>What of a weapon is taken back.</summary>
[Flags]
public enum WeaponResetType : sbyte { Level = 1, Expert = 2, Skill = 4 }

/// <summary>Whether a chip is in a weapon.</summary>
public enum ChipSetState : sbyte { NotSet = 0, Set = 1 }

/// <summary>The benches of the Lab.</summary>
public enum ResearchSlot : short { ResearchSlot1 = 1, ResearchSlot2, ResearchSlot3, ResearchSlot4, ResearchSlot5 }

/// <summary>How a stage ended.</summary>
public enum StageResult : sbyte { Win = 1, Lose, Draw, Timeout, Escape }
