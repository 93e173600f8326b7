using Varno.Game.Friends;

namespace Varno.Screens.Profile;

/// <summary>How the player looks to others: a portrait, and a title beside the name. What is chosen is tried on at the left.</summary>
public sealed class PlayerCustomizeUI : VarnoUIBase, IPlayerCustomizeScreen
{
    public enum PlayerCustomizeTab { PC_AVATAR, PC_SIGN }

    public static readonly ScreenId<PlayerCustomizeUI> Id = new("UI_PlayerCustomize");

    [Bound] private Toggle[] tabs = [];
    /// <summary>In the tabs' order.</summary>
    [Bound] private LooksPage[] pages = [];
    [Bound] private Text textName = null!, textHow = null!;
    [Bound] private SceneObject info = null!;
    [Bound] private Button UseIconBtn = null!;
    /// <summary>What is tried on.</summary>
    [Bound] internal Image portrait = null!;
    [Bound] internal CommonSignBase sign = null!;

    private int _tab = -1;

    private LooksPage Signs => pages[(int)PlayerCustomizeTab.PC_SIGN];

    public bool CheckSignFlag(int signID) => Signs.IsOwned(signID);
    public int GetCurrentSelectedSignID() => Signs.Selected;
    public void SetCurrentSelectedSignID(int signID) => Signs.Choose(signID);

    public void Setup(PlayerCustomizeTab tab)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        for (int i = 0; i < tabs.Length; i++) tabs[i].SetQuietly(i == (int)tab);
        // Both are worn, so both are tried on from the beginning.
        foreach (LooksPage page in pages) page.Prepare();
        OnTab((int)tab);
    }

    public void OnTab(int tab)
    {
        if (tab == _tab) return;
        _tab = tab;
        for (int i = 0; i < pages.Length; i++) pages[i].SceneObject.IsOn = i == tab;
        pages[tab].Open();
        Refresh();
    }

    /// <summary>Tells about what is chosen now, and whether it can be worn.</summary>
    internal void Refresh()
    {
        LooksPage page = pages[_tab];
        (textName.Value, textHow.Value) = page.Describe();
        info.IsOn = page.Selected != 0;
        UseIconBtn.Interactable = page.Selected != page.Worn && page.IsOwned(page.Selected);
    }

    /// <summary>Others see it as soon as the server has agreed.</summary>
    public void OnClickUseIcon() => pages[_tab].Wear(() =>
    {
        VarnoCommunityManager.Instance.UpdateCommunityPlayerInfo();
        if (!Exists(this)) return;
        PlayUISE(SystemSE.UPGRADE);
        pages[_tab].Open();
        Refresh();
    });

    protected override void OnRemoved() => VarnoCommunityManager.Instance.UpdatePlayerHUD();
}

/// <summary>All that there is of one kind, with one of them chosen.</summary>
public abstract class LooksPage : Component
{
    protected PlayerCustomizeUI Screen => field ??= SceneObject.GetAbove<PlayerCustomizeUI>(includeOff: true)!;

    public int Selected { get; private set; }
    public abstract int Worn { get; }

    public abstract bool IsOwned(int id);
    /// <summary>Begins with what the player wears.</summary>
    internal void Prepare() => TryOn(Selected = Worn);
    /// <summary>Lists everything anew.</summary>
    internal abstract void Open();
    /// <summary>What the chosen one is called, and how it is got.</summary>
    internal abstract (string Name, string How) Describe();
    internal abstract void Wear(Action done);
    protected abstract void TryOn(int id);

    internal void Choose(int id)
    {
        if (id == Selected) return;
        VarnoUIBase.PlayUISE(SystemSE.PICK);
        TryOn(Selected = id);
        Screen.Refresh();
    }
}
