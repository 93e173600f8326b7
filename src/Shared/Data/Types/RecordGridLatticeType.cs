namespace Varno.Shared;

/// <summary>What lies on a tile of the Mosaic.</summary>
public enum RecordGridLatticeType : short { Battle = 1, Explore = 2, Ability = 3, Random = 4, Hold = 5 }

/// <summary>What counts on the Mosaic.</summary>
public enum RecordGridAbilityType : short { Battle = 1, Explore = 2, Action = 3 }
