using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>A new skill has been drawn for a place that holds one: the player keeps either. The new one is paid for, and waits when he closes this.</summary>
public sealed class SkillChoiceUI : VarnoUIBase
{
    public static readonly ScreenId<SkillChoiceUI> Id = new("UI_SkillChoice");

    [Bound] private SkillButton held = null!, drawn = null!;

    private Action<bool>? _decided;

    public override bool IsSerious => true;

    public void Setup(int heldSkill, int drawnSkill, Action<bool> decided)
    {
        held.Setup(heldSkill, 1, SkillButton.StatusType.DEFAULT);
        drawn.Setup(drawnSkill, 1, SkillButton.StatusType.DEFAULT);
        _decided = decided;
    }

    public void OnTake() => Decide(true);
    public void OnKeep() => Decide(false);

    private void Decide(bool takes)
    {
        if (IsLock) return;
        OnClickCloseBtn();
        _decided?.Invoke(takes);
    }
}

/// <summary>All skills that may be drawn for a place, or for several places of one thing.</summary>
public sealed class SkillPoolUI : VarnoUIBase
{
    public static readonly ScreenId<SkillPoolUI> Id = new("UI_SkillPool");

    [Bound] private LoopScroll list = null!;
    [Bound] private SkillPoolCell cell = null!;
    [Bound] private Toggle[] places = [];
    [Bound] private RectTransform panel = null!;

    private int[] _groups = [], _skills = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < places.Length; i++)
        {
            int place = i;
            places[i].Changed.Add(on => { if (on && place < _groups.Length) Show(place); });
        }
    }

    /// <summary>Each group belongs to a place; a single one needs no tabs, and has their room.</summary>
    public void Setup(int[] groups)
    {
        _groups = groups;
        if (groups.Length <= 1) panel.OffsetMax = panel.OffsetMax with { Y = 0 };
        for (int i = 0; i < places.Length; i++) places[i].SceneObject.IsOn = groups.Length > 1 && i < groups.Length;
        if (groups.Length > 0) Show(0);
    }

    private void Show(int place)
    {
        _skills = [.. Data.RANDOMSKILL_TABLE_DICT.Values.Where(row => row.n_GROUP == _groups[place] && Data.SKILL_TABLE_DICT.ContainsKey(row.n_SKILL)).Select(row => row.n_SKILL)];
        list.Fill(cell.SceneObject, _skills.Length);
    }

    internal int SkillAt(int index) => _skills[index];
}

public sealed class SkillPoolCell : ScrollIndexCallback
{
    [Bound] private SkillButton skill = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<SkillPoolUI>() is { } pool) skill.Setup(pool.SkillAt(idx), 1, SkillButton.StatusType.DEFAULT);
    }
}
