using Varno.Game.Account;
using Varno.Game.Friends;
using Varno.Screens.Account;

namespace Varno.Screens.Settings;

/// <summary>The player's account: who it is, what leads to it from another game, and the ways to leave it.</summary>
public sealed partial class SettingUI
{
    private const int AccountTab = 3, ShortestName = 3, NameLimit = 20;

    [Bound] private Text textPlayer = null!;
    [Bound] private Text textAccountID = null!;
    [Bound] private Text textLoginName = null!;
    [Bound] private Text textBirth = null!;
    [Bound] private SceneObject btnGetCode = null!;
    [Bound] private SceneObject btnNewPassword = null!;
    [Bound] private SceneObject btnAccountBind = null!;
    [Bound] private SceneObject btnDropName = null!;

    /// <summary>The transfer code; none without a password.</summary>
    private string _code = "";

    private void ShowAccount()
    {
        textPlayer.Value = $"{Player.NameOf(Net.playerInfo.netPlayerInfo?.Nickname ?? PlayerHelper.Nameless)}   {Save.DisplayPlayerId()}";
        textBirth.Value = AgeConfirmUI.Read(Save.Birth);
        ShowWaysIn();
        VesaPROManager.AskForWays(ShowWaysIn);
    }

    private void ShowWaysIn(string code = "", string name = "")
    {
        _code = code;
        textAccountID.Value = code.Length > 0 ? SNSHelper.Spaced(code) : Texts.GetStr("INHERIT_ACCOUNT_UNAVAILABLE");
        textLoginName.Value = name.Length > 0 ? name : Texts.GetStr("ACCOUNT_GUEST");
        (btnGetCode.IsOn, btnNewPassword.IsOn, btnAccountBind.IsOn, btnDropName.IsOn) = (code.Length == 0, code.Length > 0, name.Length == 0, name.Length > 0);
    }

    /// <summary>With a new password comes a new code, and the old one may stand on a piece of paper.</summary>
    public void OnClickAccountInherit()
    {
        string tells = _code.Length == 0 ? "INHERIT_READY" : "INHERIT_RENEWED";
        AskForPassword(code => UI.Open(CommonUI.Urgent, box => box.SetupConfirm(Texts.GetStr("TRANSFER_CODE"), Texts.GetStr(tells, SNSHelper.Spaced(code)), Texts.GetStr("COMMON_OK"), null)));
    }

    private void AskForPassword(Action<string> secured) => UI.Open(InputPasswordUI.Id, box => box.SetupPassword(_code.Length == 0, (old, wanted) => SNSHelper.GetInheritCode(old, wanted, code =>
    {
        ShowAccount();
        secured(code);
    })));

    /// <summary>A name is one more way to an account that has a password.</summary>
    public void OnClickAccountBind()
    {
        if (_code.Length == 0) AskForPassword(_ => AskForName());
        else AskForName();
    }

    private void AskForName() => UI.Open(InputTextUI.Id, box => box.Setup(name =>
    {
        // Spaces and strokes don't count when it is typed.
        if (name.Count(static c => c != '-' && !char.IsWhiteSpace(c)) < ShortestName) VarnoGameManager.Instance.ShowConfirmMsg("ACCOUNT_NAME_SHORT");
        else Net.Send(new VisitorBindReq { VesaproUid = name }, _ =>
        {
            Publisher.Bind(name, VesaPROManager.NamedAccount);
            ShowAccount();
        }, refused: _ => VarnoGameManager.Instance.ShowConfirmMsg("ACCOUNT_NAME_TAKEN"));
    }, Texts.GetStr("ACCOUNT_LOGIN_NAME"), "", NameLimit));

    public void OnClickDropName() => CommonUIHelper.ConfirmForGood("ACCOUNT_NAME_DROP", () => SNSHelper.CancelSNSLink(() =>
    {
        Publisher.Bind("", VesaPROManager.Guest);
        ShowAccount();
    }));

    public void OnClickBirth() => UI.Open(AgeConfirmUI.Id, closed: ShowAccount);

    /// <summary>The title then asks who plays.</summary>
    public void OnClickSwitchAccount() => UI.Open(CommonUI.Urgent, box =>
    {
        box.YesSE = SystemSE.NONE;
        box.SetupYesNoByKey("RETURN_LOGIN_CONFIRM_TITLE", "FUNCTION_LOGOUT_TIP", "FUNCTION_LOGOUT_CONFIRM", "FUNCTION_LOGOUT_CANCEL", VesaPROManager.Logout, null);
    });

    /// <summary>Nothing is left afterwards, not even a guest's account: the player is asked first.</summary>
    public void OnClickClearCache() => CommonUIHelper.ConfirmForGood("SETTING_CLEAR_CONFIRM", () =>
    {
        VarnoPlayerLocalData.Instance.Clear();
        VarnoGameManager.Quit();
    });

    public void OnClickDeleteAccount() => UI.Open(InputPasswordUI.Id, box => box.SetupDeletePassword(() =>
    {
        // The server hangs up on whoever is gone, and the game would take that for a broken line.
        VarnoCommunityManager community = VarnoCommunityManager.Instance;
        community.CommunityServerLogout();
        Net.Send(new DeleteAccountReq(), _ => VesaPROManager.ForgetPlayer(), refused: res =>
        {
            community.RegisterConnectedCall();
            community.CommunityServerLogin();
            VarnoGameManager.Instance.ShowConfirmMsg(res.Code == (int)Code.LOGIN_DELETE_ACCOUNT_GUILD_LEADER ? "DELAC_LEADER" : "GUILD_WARN_LEAVE");
        });
    }));
}
