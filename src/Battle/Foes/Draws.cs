namespace Varno.Battle;

/// <summary>Deals each of its cards once before any comes again. One that lies in it twice comes twice.</summary>
public sealed class Deck<T>(params T[] cards)
{
    private readonly List<T> _left = [];

    public T Draw()
    {
        if (_left.Count == 0) _left.AddRange(cards);
        int at = VarnoBattleUtility.Random(0, _left.Count);
        T card = _left[at];
        _left.RemoveAt(at);
        return card;
    }

    /// <summary>The whole deck again, for another fight.</summary>
    public void Shuffle() => _left.Clear();
}

/// <summary>Draws what weighs more more often, and never what weighs nothing.</summary>
public sealed class Weights<T>(params (T Value, int Weight)[] values)
{
    private readonly int _sum = values.Sum(static v => v.Weight);

    public T Draw()
    {
        int left = VarnoBattleUtility.Random(0, _sum);
        foreach (var (value, weight) in values)
            if ((left -= weight) < 0) return value;
        throw new InvalidOperationException("nothing to draw has any weight");
    }
}
