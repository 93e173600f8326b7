using Varno.Game.Rooms;

namespace Varno.Game;

/// <summary>The bar over full pages: back, the title, what the player can spend, and home.</summary>
public class Topbar : Component
{
    [TemplateField] public SystemSE m_clickHomeSE = SystemSE.HOME;
    [Bound] protected Text textTitle = null!;
    [Bound] protected Button btnHometop = null!;

    private VarnoUIBase Parent = null!;

    public void Init(VarnoUIBase screen)
    {
        Parent = screen;
        btnHometop.Interactable = screen.EnableBackToHometop;
        ShowTitle(screen.UIName);
        screen.TopbarInitComplete(this);
    }

    /// <summary>A title is a key, or a text that some key has in traditional Chinese, or just a text.</summary>
    private void ShowTitle(string name)
    {
        string? key = Texts.IsValidKey(name) ? name
            : VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT.FirstOrDefault(row => name.Length > 0 && row.Value.w_CHT == name).Key;
        if (key is null) textTitle.Value = name;
        else RefreshName(key);
    }

    public void RefreshName(string key) => textTitle.Key = key;

    public void OnClickBack()
    {
        Parent.GoBack();
        // In a room the same arrow leaves those who have gathered there.
        if (UIManager.Instance.LastUI is IHomeScreen or ICoopRoomScreen or IDuelRoomScreen) UIManager.Instance.CoverPress(isWayBack: true);
    }

    public void OnClickBackToHometop()
    {
        if (!Parent.IsLock) UIManager.Instance.AskBeforeHome(GoHome);
    }

    private void GoHome()
    {
        if (!Parent.CanBackToHometop()) return;
        AudioManager.Instance.Stop(AudioChannelType.Sound);
        AudioManager.Instance.Stop(AudioChannelType.Voice);
        VarnoUIBase.PlayUISE(m_clickHomeSE);
        UIManager.Instance.GoHome();
        UIManager.Instance.CoverPress(isWayBack: true);
    }
}
