/*
 * Shows a line of level toggles whose state lives with the caller. Show keeps the levels and two
 * callbacks, then fills the scroll with one cell for each level. A cell finds the list above it
 * and is bound by index, but a click travels back up as the level itself.
 */
namespace Varno.Screens.Gear;

/// <summary>A line of levels, each of them on or off. The page decides what a click on one means.</summary>
public sealed class LevelList : Component
{
    [Bound] private LoopScroll m_levelToggleScrollRect = null!;
    [Bound] private EquipmentDismantleToggle m_levelToggleRef = null!;

    private int[] _levels = [];
    private Func<int, bool> _isOn = _ => false;
    private Action<int> _clicked = _ => { };

    public void Show(int[] levels, Func<int, bool> isOn, Action<int> clicked)
    {
        (_levels, _isOn, _clicked) = (levels, isOn, clicked);
        // Filled only after the fields are set, because cells read them when they are bound.
        m_levelToggleScrollRect.Fill(m_levelToggleRef.SceneObject, levels.Length);
    }

    /// <summary>Asks again which levels are on.</summary>
    public void Refresh() => m_levelToggleScrollRect.Refresh();

    internal void Bind(EquipmentDismantleToggle toggle, int index) => toggle.Show(_levels[index], _isOn(_levels[index]));

    internal void Click(int level)
    {
        _clicked(level);
        // Puts the toggle back if the page did not accept the click.
        Refresh();
    }
}

public sealed class EquipmentDismantleToggle : ScrollIndexCallback
{
    [Bound] private Toggle m_toggle = null!;
    [Bound] private Text levelLabel = null!;

    private int _level;

    private LevelList? List => SceneObject.GetAbove<LevelList>();

    protected override void OnCreated() => m_toggle.Changed.Add(_ => List?.Click(_level));

    public override void ScrollCellIndex(int idx) => List?.Bind(this, idx);

    internal void Show(int level, bool isOn)
    {
        _level = level;
        levelLabel.Value = Texts.GetStr("EQUIP_LV_TAG", level);
        levelLabel.Color = Theme.Color(isOn ? "ink" : "mist");
        // Quietly, since Changed leads to Click, whose refresh binds the cells again.
        m_toggle.SetQuietly(isOn);
    }
}
