namespace Varno.Shared;

/// <summary>What a shard item unlocks.</summary>
public enum ShardType
{
    Character = 1, Weapon = 2, Equipment = 3, FS = 4, Chip = 5,
}
