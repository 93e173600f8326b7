/*
 * Reports toggle changes together with the tab's index. The group numbers its tabs by their order
 * in the array and passes their reports on through one event of its own.
 */
namespace Varno.Game;

/// <summary>A toggle that tells which tab it is.</summary>
public sealed class TabHelper : Component
{
    private int _tabIndex;

    public event Action<int, bool>? OnValueChanged;

    /// <summary>
    /// The index is read when the toggle changes, not here, so the group may number the tab later.
    /// </summary>
    protected override void OnCreated() => SceneObject.Get<Toggle>()!.Changed.Add(on => OnValueChanged?.Invoke(_tabIndex, on));

    public void SetTabIndex(int index, Action<int, bool>? onValueChanged = null)
    {
        _tabIndex = index;
        // Handlers add up: a second call with another one keeps the first.
        OnValueChanged += onValueChanged;
    }

    public void Select() => SceneObject.Get<Toggle>()!.IsOn = true;
}

/// <summary>A row of tabs that tells which one went on or off.</summary>
public sealed class TabGroupHelper : Component
{
    [Bound] private TabHelper[] _tabHelpers = [];

    public event Action<int, bool>? _onTabValueChanged;

    protected override void OnCreated()
    {
        for (int i = 0; i < _tabHelpers.Length; i++) _tabHelpers[i].SetTabIndex(i, (tab, on) => _onTabValueChanged?.Invoke(tab, on));
    }

    public void SelectTab(int tabIndex)
    {
        if (tabIndex >= 0 && tabIndex < _tabHelpers.Length) _tabHelpers[tabIndex].Select();
    }
}
