namespace Varno.Game;

/// <summary>The bar over full pages: back, home, and what the player owns.</summary>
public class Topbar : Component
{
    [Bound] protected Text textTitle = null!;

    private VarnoUIBase? _screen;

    public void Init(VarnoUIBase screen)
    {
        _screen = screen;
        textTitle.Key = screen.UIName;
    }

    public void OnClickBack()
    {
        if (_screen is not { IsLock: false } screen) return;
        screen.CloseSE = screen.m_clickTopBarBackSE;
        screen.OnClickCloseBtn();
    }

    public void OnClickHome()
    {
        if (_screen is not { IsLock: false, EnableBackToHometop: true } screen || !screen.CanBackToHometop()) return;
        VarnoUIBase.PlayUISE(SystemSE.HOME);
        screen.OnBackToHometop();
        UIManager.Instance.BackToHometop();
    }
}
