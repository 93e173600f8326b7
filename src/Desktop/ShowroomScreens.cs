namespace Varno.Desktop;

/// <summary>A page with tabs and a long list.</summary>
internal sealed class ShowroomList : Component
{
    [Bound] private LoopScroll _list = null!;
    [Bound] private SceneObject _row = null!;

    protected override void OnStarted() => _list.Fill(_row, 9, 1000);

    public void Pick(int tab) => _list.Refill(tab * 100);
    public void Nothing() { }
}

/// <summary>A row of that list.</summary>
internal sealed class ShowroomRow : Component, ILoopCell
{
    [Bound] private Text _name = null!, _note = null!, _count = null!;
    [Bound] private Gauge _gauge = null!;
    private int _index;

    public void ResetStatus() { }
    public void BackToPool() { }
    public void RefreshCell() => ScrollCellIndex(_index);

    public void ScrollCellIndex(int index)
    {
        _index = index;
        _name.Value = $"Clear the Drowned Gate, run {index + 1}";
        _note.Value = index % 3 == 0 ? "On Hard or above" : "Any chapter";
        _count.Value = $"{index % 5}/4";
        _gauge.Jump(index % 5 / 4f);
    }

    public void Claim() => Log.Info($"claimed {_index}");
}

/// <summary>A dialog.</summary>
internal sealed class ShowroomDialog : Component
{
    public void Nothing() { }
}

/// <summary>All controls; those named after a state show it without a pointer.</summary>
internal sealed class ShowroomControls : Component
{
    protected override void OnStarted()
    {
        foreach (Face face in SceneObject.GetAllBelow<Face>())
            if (Enum.TryParse(face.SceneObject.Name, out ControlState state)) face.State = state;
    }

    public void Nothing() { }
}
