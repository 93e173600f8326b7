namespace Varno.Game;

/// <summary>A strip of tabs, one of which is chosen.</summary>
public sealed class CommonTabParent : Component
{
    private readonly List<CommonTab> tabList = [];
    private int currentSelectedTabIndex;

    protected override void OnStarted()
    {
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i).SceneObject.Get<CommonTab>() is not { } tab) continue;
            int index = tabList.Count;
            tab.SceneObject.GetBelow<Button>(includeOff: true)?.Clicked.Add(() => OnClickTab(index));
            tab.Setup(index);
            tabList.Add(tab);
        }
    }

    public void OnClickTab(int index) => currentSelectedTabIndex = index;

    /// <summary>Chooses one, if the strip is that long.</summary>
    public void SetDefaultTabIndex(int index)
    {
        if (index < Transform.ChildCount) currentSelectedTabIndex = index;
    }

    public int GetSelectedTabIndex() => currentSelectedTabIndex;
    public CommonTab? GetTabByIndex(int index) => tabList.ElementAtOrDefault(index);
}

/// <summary>One of them. It follows the strip by itself and tells when it becomes the chosen one.</summary>
public sealed class CommonTab : Component, ITold
{
    [Bound] private SceneObject selectedImage = null!, buttonObject = null!;
    [Bound(Optional = true)] private SceneObject? lockedImage;

    private CommonTabParent? tabParent;
    private int tabIndex;

    /// <summary>Raised once each time it becomes the chosen one.</summary>
    public event Action? OnClick;

    event Action<object?>? ITold.Told
    {
        add => OnClick += () => value?.Invoke(null);
        remove { }
    }

    public void Setup(int index, Callback? callback = null) => tabIndex = index;

    protected override void OnStarted() => tabParent = SceneObject.GetAbove<CommonTabParent>();

    protected override void OnFrame()
    {
        if (tabParent is null) return;
        bool selected = tabIndex == tabParent.GetSelectedTabIndex();
        if (selected == selectedImage.IsOn) return;
        ButtonSelectionAnimation(selected);
        if (selected) OnClick?.Invoke();
    }

    public void ButtonSelectionAnimation(bool selected)
    {
        selectedImage.IsOn = selected;
        if (buttonObject.Get<Graphic>() is { } rest) rest.ComponentEnabled = !selected;
    }

    /// <summary>A locked tab takes no clicks; code can still choose it.</summary>
    public void SetButtonLock(bool isLock)
    {
        lockedImage.Show(isLock);
        if (buttonObject.Get<Button>() is { } button) button.Interactable = !isLock;
    }
}
