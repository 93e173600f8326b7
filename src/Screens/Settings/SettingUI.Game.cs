using Varno.Game.Account;
using Varno.Screens.Controls;
using Varno.Screens.Mail;
using Varno.Screens.Title;

namespace Varno.Screens.Settings;

/// <summary>Chat and reminders, and the ways out: to other screens, to pages of the web, to the title.</summary>
public sealed partial class SettingUI
{
    /// <summary>Towns from this number on are for trials and take no gift codes.</summary>
    private const int TrialTowns = 998;

    [Bound] private Toggle[] communityToggle = null!;
    [Bound] private Toggle[] notifyToggleAP = null!;
    [Bound] private Toggle[] notifyToggleEP = null!;
    [Bound] private Toggle[] notifyToggleResearch = null!;

    [Bound] private SceneObject m_GiftBagCodeObj = null!;
    [Bound] private SceneObject btnChangeArea = null!;
    [Bound] private SceneObject btnOfficialPage = null!;
    [Bound] private SceneObject btnService = null!;
    [Bound] private SceneObject btnPolicy = null!;
    [Bound] private SceneObject btnCopyright = null!;

    private static PlatformInfo Pages => ServerConfig.Instance.ServerSetting?.Platform ?? new();

    private void ShowSwitches()
    {
        Choose(communityToggle, Now.Community, on => Now.Community = on);
        Choose(notifyToggleAP, Now.SettingNotify.AP, on => Now.SettingNotify.AP = on);
        Choose(notifyToggleEP, Now.SettingNotify.EP, on => Now.SettingNotify.EP = on);
        Choose(notifyToggleResearch, Now.SettingNotify.Research, on => Now.SettingNotify.Research = on);
    }

    /// <summary>A way shows when there is something at its end.</summary>
    private void ShowWays()
    {
        m_GiftBagCodeObj.IsOn = Save.LastChoseServiceZoneID < TrialTowns;
        btnChangeArea.IsOn = LoginManager.Instance.IsNofeelLogin;
        btnOfficialPage.IsOn = Pages.Homepage.Length > 0;
        btnService.IsOn = Pages.Service.Length > 0;
        btnPolicy.IsOn = Pages.Policy.Length > 0;
        btnCopyright.IsOn = Pages.Copyright.Length > 0;
    }

    /// <summary>Its words are shown here, and a button leads on to the browser.</summary>
    private static void Read(string address) => UI.Open(TitleScreens.WebPage, page => page.Setup(address));

    public void OnClickBtnLanguage() => Texts.OpenLanguageUI();
    public void OnClickBtnKeys() => UI.Open(GameInputEditor.Id);
    public void OnClickBtnVirtualPad() => UI.Open(VirtualPadEditor.Id);
    public void OnClickGiftBagCodeBtn() => UI.Open(InputGiftBagCodeUI.Id);

    public void OnClickOfficialPage() => Read(Pages.Homepage);
    public void OnClickCopyright() => Read(Pages.Copyright);
    public void OnClickServiceBtn() => Read(ServerConfig.Fill(Pages.Service, Tables.GetSaveArea().s_RULE));
    public void OnClickPolicyBtn() => Read(ServerConfig.Fill(Pages.Policy, Tables.GetSaveArea().s_PRIVACY));

    public void OnClickReturnTitle() =>
        VarnoGameManager.Instance.ShowCommonMsg("RETURN_LOGIN_CONFIRM", VarnoGameManager.LeaveToTitle, null, SystemSE.NONE, UIManager.EffectType.NONE);

    public void OnClickQuit() => VarnoGameManager.Instance.ShowCommonMsg("MESSAGE_QUITGAME_CONFIRM", VarnoGameManager.Quit, null);

    /// <summary>Another town means another login; who stays after all keeps the old one.</summary>
    public void OnClickChangeArea() => UI.Open(ServerSelectMainUI.Id, towns => towns.Setup(ServerConfig.Instance.ServerSetting, (before, now) =>
    {
        if (now == before) return;
        // However the question goes away, a login without the player's doing must find this town.
        Save.LastChoseServiceZoneID = before;
        VarnoGameManager.Instance.ShowCommonMsg("RETURN_LOGIN_CONFIRM", () =>
        {
            Save.LastChoseServiceZoneID = now;
            VarnoPlayerLocalData.Instance.Save();
            VarnoGameManager.ReturnToTitle();
        }, null, SystemSE.WINDOW_CLOSE);
    }));
}
