namespace Varno.Shared;

/// <summary>Which hand a weapon is for.</summary>
public enum WeaponWieldType : sbyte { MainWeapon = 1, SubWeapon = 2 }

/// <summary>How a stage ended.</summary>
public enum StageResult : sbyte { Win = 1, Lose, Draw, Timeout, Escape }
