namespace Varno.Game;

/// <summary>The base of all cells in long lists. A cell is used for one row after the other, so it sets everything that a row may differ in.</summary>
public class ScrollIndexCallback : PoolBaseObject, ILoopCell
{
    /// <summary>Shows a row.</summary>
    public virtual void ScrollCellIndex(int idx) { }
}
