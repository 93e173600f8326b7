using Varno.Game.Account;
using Varno.Screens.Account;

namespace Varno.Screens.Title;

/// <summary>The title's menu: news, house rules, downloads, and the account.</summary>
public class TitleSubUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_TitleSub");

    /// <summary>A shop that has no page for its players.</summary>
    private const string ChannelWithoutPage = "AND0013_1";

    [Bound] protected Button btnLogin = null!;
    [Bound] protected Button btnLogout = null!;
    [Bound] protected Button btnReport = null!;
    [Bound] private Button btnFetchAll = null!;
    [Bound] private RectTransform window = null!;

    /// <summary>What the window measures without its buttons, and what each of them adds.</summary>
    private const int Frame = 146, Each = 96;

    private static bool IsGuest => string.IsNullOrEmpty(Save.sdkType) || Save.sdkType.Equals("Guest", StringComparison.OrdinalIgnoreCase);

    protected override void OnCreated()
    {
        base.OnCreated();
        SetBtnState();
    }

    public void SetBtnState()
    {
        bool isSomebody = !Publisher.IsOut && Publisher.Accounts.Count > 0;
        (btnLogin.SceneObject.IsOn, btnLogout.SceneObject.IsOn) = (!isSomebody, isSomebody);
        btnReport.SceneObject.IsOn = !IsGuest && Save.ChannelID != ChannelWithoutPage;
        // What lies on the same disk needs no download.
        btnFetchAll.SceneObject.IsOn = !ServerConfig.IsContentHere;
        window.SizeDelta = window.SizeDelta with { Y = Frame + Each * window.SceneObject.GetAllBelow<Button>().Count(button => button.Transform.Parent == btnReport.Transform.Parent) };
    }

    public void OnClickBtnNotice() => LoginManager.ShowNotice(ServerConfig.Instance.LoginNoticeUrl);
    public void OnClickBtnTerms() => UI.Open(TermsOfUseUI.Id, terms => terms.Setup(null));
    public void OnClickBtnLanguage() => Texts.OpenLanguageUI();

    public void OnClickBtnFetchAll() => AssetsBundleManager.Instance.LoadAllAssetBundle();

    /// <summary>Everything that was downloaded goes, and the game begins as if it had just been opened.</summary>
    public void OnClickBtnClearCache() => VarnoGameManager.Instance.ShowCommonMsg("REBOOT_MSG", () =>
    {
        CloseSE = SystemSE.NONE;
        VarnoWebRequestLoad.Instance.DeletePersistentDataAll();
        UIManager ui = UIManager.Instance;
        ui.OpenLoadingUI(() => ui.CloseAllUI(() => AssetsBundleManager.Instance.UnloadAllBundleCache(VarnoGameManager.BackSplashAction, true)), VarnoSceneManager.LoadingType.DEFAULT);
    }, null, SystemSE.NONE);

    /// <summary>Whoever is here for the first time may have an account elsewhere.</summary>
    public void OnClickBtnLogin()
    {
        closeCB += () => (UI.Find(TitleScreens.Title) as TitleNewUI)?.AskWhoPlays();
        OnClickCloseBtn();
    }

    /// <summary>The publisher's page for players with an account.</summary>
    public void OnClickBtnReport()
    {
        if (!IsGuest) UI.Open(TitleScreens.WebPage, page => page.Setup(ServerConfig.Instance.GetCustomerUrl()));
    }

    public void OnClickBtnLogout() => VarnoGameManager.Instance.ShowCommonMsg("REBOOT_MSG_CONFIRM", () =>
    {
        CloseSE = SystemSE.NONE;
        VarnoPlayerLocalData.Instance.Logout();
        Publisher.Logout();
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.DEFAULT, null, true);
    }, null);

    public void OnQuitGame() => VarnoGameManager.Instance.ShowCommonMsg("MESSAGE_QUITGAME_CONFIRM", VarnoGameManager.Quit, null);
}
