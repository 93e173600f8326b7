namespace Varno.Shared;

/// <summary>The one scale of rarity.</summary>
public enum ItemRarity
{
    Dummy = 0, D = 1, C = 2, B = 3, A = 4, S = 5, SS = 6, MAX = 7,
}
