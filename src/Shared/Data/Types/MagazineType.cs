namespace Varno.Shared;

/// <summary>What a skill or weapon spends.</summary>
public enum MagazineType
{
    /// <summary>Shots, until it reloads.</summary>
    NORMAL,
    /// <summary>Energy, which comes back by itself.</summary>
    ENERGY,
    /// <summary>A gauge that fills during the fight.</summary>
    MEASURE,
}
