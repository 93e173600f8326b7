namespace Varno.Shared;

/// <summary>What one opening of the kiln may bring. Players read the chances by which the server draws.</summary>
public sealed class PrizePool(IEnumerable<GACHA_TABLE> rows, int group)
{
    /// <summary>What is chosen for many openings, and never drawn.</summary>
    public const int Exchange = 3;

    private long? _sum;

    public IReadOnlyList<GACHA_TABLE> Prizes { get; } = [.. rows.Where(r => r.n_GROUP == group && r.n_TYPE != Exchange && r.n_VALUE > 0)];
    private long Sum => _sum ??= Prizes.Sum(p => (long)p.n_VALUE);

    public double Chance(GACHA_TABLE prize) => (double)prize.n_VALUE / Sum;

    /// <summary>Null when there is nothing in it.</summary>
    public GACHA_TABLE? Draw(Random random)
    {
        long at = random.NextInt64(Sum);
        return Prizes.FirstOrDefault(prize => (at -= prize.n_VALUE) < 0);
    }
}
