namespace Varno.Screens.Title;

/// <summary>The tab of a group of towns.</summary>
public sealed class ServerRangeTab : Component, ILoopCell
{
    private const float Fade = 0.1f;

    [Bound] private Text textLabel = null!;
    [Bound] private Image selectedImage = null!;
    [Bound] private Image indicatorImage = null!;

    private ServerSelectMainUI? parentServerSelectMainUI;
    private int tabIndex;

    public void ScrollCellIndex(int p_idx)
    {
        tabIndex = p_idx;
        parentServerSelectMainUI = SceneObject.GetAbove<ServerSelectMainUI>();
        textLabel.Value = p_idx == 0 ? Texts.GetStr("AREA_RECOMMEND") : parentServerSelectMainUI?.GetServerGameName(p_idx - 1) ?? "";
    }

    protected override void OnFrame()
    {
        if (parentServerSelectMainUI is not { } parent) return;
        bool selected = tabIndex == parent.GetSelectedGameTabIndex();
        if (selected == selectedImage.SceneObject.IsOn) return;
        selectedImage.SceneObject.IsOn = indicatorImage.SceneObject.IsOn = selected;
        textLabel.Color = Theme.Color(selected ? "ink" : "dust");
        if (!selected) return;
        selectedImage.Color = selectedImage.Color.Fade(0);
        selectedImage.TweenAlpha(1, Fade);
    }

    public void OnClick() => parentServerSelectMainUI?.OnClickServerGameButton(tabIndex);
}

/// <summary>One town, with the sign that tells how busy it is.</summary>
public sealed class ServerSelectStatusButton : Component, ILoopCell
{
    [Bound] private Image[] statusIndicator = [];
    [Bound] private Text zoneName = null!;
    /// <summary>Around the town in which the player is.</summary>
    [Bound] private SceneObject here = null!;

    private ServerSelectMainUI? m_parentServerSelectMainUI;
    private int m_index;

    public void ScrollCellIndex(int p_idx)
    {
        m_index = p_idx;
        m_parentServerSelectMainUI = SceneObject.GetAbove<ServerSelectMainUI>();
        if (m_parentServerSelectMainUI?.GetZoneInfo(p_idx) is not { } zone) return;
        zoneName.Value = LocalizationManager.GetNameFromGameServerNameInfo(zone.Name);
        here.IsOn = zone.ID == Save.LastChoseServiceZoneID;
        ZoneLamps.Show(statusIndicator, zone.ID);
    }

    public void OnClick() => m_parentServerSelectMainUI?.ZoneSelectedCallback(m_index);
}
