namespace Varno.Shared;

/// <summary>The kinds of item.</summary>
public enum ItemType
{
    Currency = 1, Consumption = 2, Material = 3, Shard = 4, GiftPack = 5, Portrait = 6, Sign = 7, GuildScore = 8,
}
