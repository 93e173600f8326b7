namespace Varno.Battle;

/// <summary>A hero that can call a pet.</summary>
public interface IPetSummoner
{
    /// <summary>The pet's id; -1 for none.</summary>
    int PetID { get; set; }
    /// <summary>How long it stays, in milliseconds.</summary>
    long PetTime { get; set; }
    /// <summary>The number of the pet called last.</summary>
    int PetCount { get; set; }
}

/// <summary>Keeps the pet of a hero who can call a second kind.</summary>
public sealed class PetSummoner : IPetSummoner
{
    public int PetID { get; set; }
    public long PetTime { get; set; }
    public int PetCount { get; set; }
}
