namespace Varno.Game;

/// <summary>A cell that shows one thing of its list.</summary>
public abstract class ListCell<T> : ScrollIndexCallback
{
    /// <summary>What it shows now.</summary>
    protected T Thing { get; private set; } = default!;

    protected abstract void Show(T thing);

    public sealed override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<LoopScroll>()?.Things is IReadOnlyList<T> things && idx < things.Count) Show(Thing = things[idx]);
    }
}

public static class Lists
{
    /// <summary>Shows all these things, a cell each.</summary>
    public static void Show<T>(this LoopScroll list, ListCell<T> cell, IReadOnlyList<T> things, int first = 0)
    {
        list.Things = things;
        list.Fill(cell.SceneObject, things.Count, first);
    }
}
