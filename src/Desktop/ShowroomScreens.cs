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
    private static readonly string[] Kinds = ["MISSION_CLEAR", "MISSION_BEAT", "MISSION_TEST", "MISSION_WEAPON_LEVEL", "MISSION_STARS"];
    private int _index;

    public void ScrollCellIndex(int index)
    {
        _index = index;
        _name.Value = $"{Say(Kinds[index % Kinds.Length])} {index + 1}";
        _note.Value = Say(index % 3 == 0 ? "MISSION_TIP_AREA_2" : "MISSION_TIP_AREA_1");
        _count.Value = $"{index % 5}/4";
        _gauge.Jump(index % 5 / 4f);
    }

    private static string Say(string key) => Text.Translate?.Invoke(key) ?? key;

    public void Claim() => Log.Info($"claimed {_index}");
}

/// <summary>A dialog.</summary>
internal sealed class ShowroomDialog : Component
{
    public void Nothing() { }
}

/// <summary>All controls; those named after a state show it as if a pointer were there.</summary>
internal sealed class ShowroomControls : Component
{
    protected override void OnStarted()
    {
        var pointer = new PointerEvent(0, default, default, default, null);
        foreach (Selectable control in SceneObject.GetAllBelow<Selectable>())
        {
            if (!Enum.TryParse(control.SceneObject.Name, out ControlState state)) continue;
            control.OnPointerEnter(pointer);
            if (state == ControlState.Pressed) control.OnPointerDown(pointer);
        }
    }

    public void Nothing() { }
}
