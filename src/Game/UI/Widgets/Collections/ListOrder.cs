namespace Varno.Game;

/// <summary>How the player wants a list to be sorted.</summary>
public interface IListOrder
{
    /// <summary>The key of the text that names it.</summary>
    string Name { get; }
    bool Descend { get; set; }
    /// <summary>Lets the player choose another. Who closes the window without a choice finds the list as it was.</summary>
    void Ask(Callback changed);
}

/// <summary>What a list is sorted by, which kinds it holds, and whether it shows what the player lacks. Each is a sum of bits.</summary>
public readonly record struct ListChoice(int Kinds, int Key, int Owned, bool Descend);

/// <summary>An order that the local save remembers. Every list has its own.</summary>
/// <param name="window">Where the player chooses.</param>
/// <param name="names">The texts for what it can be sorted by, in the order of the keys' bits.</param>
/// <param name="kinds">The bits that each kind in the window stands for; one each without them.</param>
public class ListOrder(ScreenId<ListSortUI> window, string[] names, Func<ListChoice> read, Action<ListChoice> write, Func<int[]>? kinds = null) : IListOrder
{
    public ListChoice Choice { get => read(); set => write(value); }
    public string Name => names[int.TrailingZeroCount(Choice.Key) % names.Length];
    public bool Descend { get => Choice.Descend; set => Choice = Choice with { Descend = value }; }

    public void Ask(Callback changed) => UI.Open(window, list => list.Setup(Choice, chosen =>
    {
        Choice = chosen;
        changed();
    }, kinds?.Invoke()));
}
