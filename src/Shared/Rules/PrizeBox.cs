namespace Varno.Shared;

/// <summary>A festival's box: it holds so many of each prize, and every draw takes one out.</summary>
/// <param name="drawn">How many of each prize are gone; draws are counted in it.</param>
public sealed class PrizeBox(BOXGACHA_TABLE box, IEnumerable<BOXGACHACONTENT_TABLE> contents, Dictionary<int, int> drawn)
{
    private readonly BOXGACHACONTENT_TABLE[] _contents = [.. contents.Where(prize => prize.n_GROUP == box.n_GACHA)];

    public int Left => _contents.Sum(LeftOf);
    /// <summary>Whether the next box may come: this one is empty, or its best prize is out.</summary>
    public bool IsDone => Left == 0 || _contents.Any(prize => prize.n_PICKUP == 1 && drawn.GetValueOrDefault(prize.n_ID) > 0);

    private int LeftOf(BOXGACHACONTENT_TABLE prize) => Math.Max(0, prize.n_TOTAL - drawn.GetValueOrDefault(prize.n_ID));

    /// <summary>Takes out one prize; each that is left is as likely as any other. Null when the box is empty.</summary>
    public BOXGACHACONTENT_TABLE? Draw(Random random)
    {
        if (Left == 0) return null;
        int at = random.Next(Left);
        BOXGACHACONTENT_TABLE prize = _contents.First(p => (at -= LeftOf(p)) < 0);
        drawn[prize.n_ID] = drawn.GetValueOrDefault(prize.n_ID) + 1;
        return prize;
    }

    /// <summary>The box after this one. The last may come again and again; null if it doesn't.</summary>
    public static BOXGACHA_TABLE? After(BOXGACHA_TABLE box, IEnumerable<BOXGACHA_TABLE> all) =>
        all.Where(next => next.n_GROUP == box.n_GROUP && next.n_ID > box.n_ID).MinBy(next => next.n_ID) ?? (box.n_CYCLE == 1 ? box : null);
}
