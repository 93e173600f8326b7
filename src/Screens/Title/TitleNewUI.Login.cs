using Varno.Game.Account;
using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.Screens.Account;

namespace Varno.Screens.Title;

/// <summary>The way in: the gates before a login, the login itself, and where it leads.</summary>
public partial class TitleNewUI
{
    private const float BeforeLogin = 2;

    private IEnumerator<Wait?> LoginByItself()
    {
        // Until then nothing else may begin, also when the first question had to be asked again.
        Net.LoggingIn = LoginManager.Instance.IsNofeelLogin;
        // Whoever is here for the first time may want another language, and whoever has just left decides when to come back.
        bool waits = isNewAccount || LoginManager.Instance.IsSwitchAccount || Publisher.IsOut;
        if (!waits) yield return Wait.Seconds(BeforeLogin);
        if (!LoginManager.Instance.IsNofeelLogin) yield break;
        if (gameServerZoneInfo is null)
        {
            // Whoever was here last has a town already: in the other one he would begin anew.
            if (Publisher.Accounts is [{ Town: > 0 and var town }, ..]) Save.LastChoseServiceZoneID = town;
            else SNSHelper.SelectBestZone();
            UpdateZoneInfo(!isNewAccount);
        }
        // He may have left meanwhile.
        if (waits || LoginManager.Instance.IsSwitchAccount)
        {
            LoginManager.Instance.IsSwitchAccount = Net.LoggingIn = false;
            if (Publisher.IsOut) AskWhoPlays();
            yield break;
        }
        LoginHelper();
    }

    /// <summary>Whoever is chosen comes in at once, into the town that was chosen here before. Who comes from elsewhere says first in which town he lives: in the other one he would begin anew.</summary>
    public void AskWhoPlays() => UI.Open(SnsUI.Id, accounts => accounts.Setup(knowsTown =>
    {
        if (!knowsTown)
        {
            ChooseTown(OnClickLogin);
            return;
        }
        if (chosenTown > 0) Save.LastChoseServiceZoneID = chosenTown;
        OnClickLogin();
    }));

    public void OnClickLogin()
    {
        if (Net.LoggingIn) return;
        Net.LoggingIn = true;
        ServerStatusHelper.Instance.UpdateServerStatus(() =>
        {
            UpdateZoneInfo(!isNewAccount);
            LoginHelper();
        });
    }

    /// <summary>Every gate that stays shut gives the buttons back.</summary>
    private void LoginHelper()
    {
        if (Publisher.IsOut)
        {
            Net.LoggingIn = false;
            AskWhoPlays();
            return;
        }
        // That leads home into the town that knows the player by now; whoever has chosen another one since logs in there first.
        if (needLoadPatch) needLoadPatch = gameServerZoneInfo?.ID == GameServerService.Instance.ServiceZoneID && PatchLoadHelper.Instance.NeedLoadPatchData();
        if (needLoadPatch || !IsZoneOpen(out GameServerZoneInfo? zone))
        {
            Net.LoggingIn = false;
            return;
        }
        if (string.IsNullOrEmpty(Net.AccountInfo.ID)) SNSHelper.UseDeviceAccount();
        StartLogin(zone);
    }

    private bool IsZoneOpen([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out GameServerZoneInfo? zone)
    {
        zone = gameServerZoneInfo;
        if (zone is null)
        {
            ChooseTown();
            return false;
        }
        ServerStatusHelper status = ServerStatusHelper.Instance;
        if (status.IsWhitelistedUser()) return true;
        if (status.IsZoneOffline(zone.ID))
        {
            Tell($"{Texts.GetStr("SYSTEM_SERVER_MAINTENANCE")}\n{status.GetMaintenanceStartTime()} ~ {status.GetMaintenanceEndTime()}\n{status.GetTimeZone()}");
            if (LoginManager.Instance.IsNofeelLogin) LoginManager.ShowNotice();
            return false;
        }
        if (status.IsZoneOverload(zone.ID))
        {
            Tell(Texts.GetStr("LOGIN_USER_OVER"));
            return false;
        }
        return true;
    }

    private static void Tell(string text) => UI.Open(CommonUI.Urgent, box =>
    {
        box.SetupConfirm(Texts.GetStr("COMMON_TIP"), text, Texts.GetStr("COMMON_OK"), null);
    });

    private void StartLogin(GameServerZoneInfo zone)
    {
        if (GameServerService.Instance.IsSending)
        {
            // Nothing begins while an answer is still on its way; the player may press again.
            Net.LoggingIn = false;
            return;
        }
        VarnoGameManager.Instance.LoginToGameService(zone.Host, () =>
        {
            AudioManager.Instance.StopBGM();
            PlayUISE(SystemSE.CONFIRM);
            LoginFlowComplete();
        });
    }

    private void LoginFlowComplete()
    {
        VarnoSceneManager scenes = VarnoSceneManager.Instance;
        Save.Setting.SetToDevice();
        if (Net.dicStage.Count == 0)
        {
            scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_WORLD_VIEW, VarnoSceneManager.LoadingType.WHITE, null, true);
            return;
        }
        needLoadPatch = PatchLoadHelper.Instance.NeedLoadPatchData();
        if (needLoadPatch)
        {
            // The title goes on; it knows the player by now.
            Net.LoggingIn = false;
            AudioManager.Instance.PlayBGM("BGM00", 1);
            UpdateVisualInfo();
            return;
        }
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.LOGIN_BONUS;
        TutorialFlagChk.SetTutorialAllFlag(() => scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP, null, true));
    }
}
