namespace Varno.Engine;

/// <summary>A cell that a recycling list fills by index.</summary>
public interface ILoopCell
{
    /// <summary>Shows a row; or the same one again, after its data has changed.</summary>
    void ScrollCellIndex(int index);
    /// <summary>Forgets what it showed.</summary>
    void ResetStatus() { }
    /// <summary>Goes back to where cells wait.</summary>
    void BackToPool() { }
}

/// <summary>Where recycling lists get their cells from.</summary>
public interface ICellPool
{
    /// <summary>A cell of that kind, new or used.</summary>
    SceneObject Take(SceneObject template);
}

/// <summary>The cells of one list: takes them from the pool, or keeps its own where there is none, and speaks to them.</summary>
internal sealed class LoopCells
{
    private readonly Stack<SceneObject> _spare = [];
    private SceneObject? _template;

    public SceneObject? Template
    {
        get => _template;
        set
        {
            if (ReferenceEquals(_template, value)) return;
            _template = value;
            while (_spare.TryPop(out SceneObject? old)) EngineObject.Remove(old);
        }
    }

    private static bool IsPooled(SceneObject cell) => LoopScroll.Pool is not null && cell.Get<ILoopCell>() is not null;

    public RectTransform Take(Transform content, int index, bool first)
    {
        SceneObject? o = null;
        if (IsPooled(_template!)) o = LoopScroll.Pool!.Take(_template!);
        while (!EngineObject.Exists(o)) o = _spare.TryPop(out SceneObject? used) ? used : _template!.Copy(content);
        if (!ReferenceEquals(o.Transform.Parent, content)) o.Transform.SetParent(content, keepWorld: false);
        o.Transform.LocalScale = System.Numerics.Vector3.One;
        o.Transform.SiblingIndex = first ? 0 : int.MaxValue;
        o.IsOn = true;
        Fill(o.Rect!, index);
        return o.Rect!;
    }

    public void PutAway(RectTransform cell)
    {
        if (!EngineObject.Exists(cell)) return;
        SceneObject o = cell.SceneObject;
        Tell(o, 0, static (c, _) => c.ResetStatus());
        if (IsPooled(o))
        {
            Tell(o, 0, static (c, _) => c.BackToPool());
            return;
        }
        o.IsOn = false;
        _spare.Push(o);
    }

    public static void Fill(RectTransform cell, int index) => Tell(cell.SceneObject, index, static (c, i) => c.ScrollCellIndex(i));

    /// <summary>One failing cell is logged and leaves the others alone.</summary>
    private static void Tell(SceneObject o, int index, Action<ILoopCell, int> call)
    {
        for (int i = 0; i < o.Components.Count; i++)
            if (o.Components[i] is ILoopCell cell)
                try { call(cell, index); }
                catch (Exception e) { Log.Error($"{cell.GetType().Name}, a cell", e); }
    }
}
