namespace Varno.Shared;

/// <summary>The galleries of the Shelf.</summary>
public enum GalleryType
{
    Character = 1, Weapon = 2, Card = 3,
}

/// <summary>What an entry of the Shelf asks for.</summary>
public enum GalleryCondition : short
{
    FirstGet = 1, UpgradeStar = 2, GetSkillId = 3, CompleteStage = 4, CompleteMultiplay = 5, WeaponUpgradeLevel = 6, WeaponUpgradeExpert = 7,
    UnlockPassiveSkill = 8, CharacterSkillAccumulated = 9, CardLevel = 10,
}
