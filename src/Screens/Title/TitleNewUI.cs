namespace Varno.Screens;

/// <summary>The title, and the road from it into the game.</summary>
public class TitleNewUI : VarnoUIBase
{
    [Bound] protected Button btnStart = null!;
    [Bound] protected Text textVersion = null!;
    [Bound] protected Text textZoneName = null!;
    [Bound] protected Text textPlayerID = null!;

    private const float BeforeLogin = 2;
    private GameServerZoneInfo? gameServerZoneInfo;

    private static PlayerNetManager Net => PlayerNetManager.Instance;

    protected override void OnEnabled() => GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_PLAYER_IDENTIFY, UpdatePlayerId);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_PLAYER_IDENTIFY, UpdatePlayerId);

    protected override void OnStarted()
    {
        Net.Logining = LoginManager.Instance.IsNofeelLogin;
        _EscapeEvent = EscapeEvent.CLOSE_GAME;
        AudioManager.Instance.PlayBGM("BGM00", 1);
        textVersion.Value = "Ver. " + ServerConfig.App_Version;
        UpdatePlayerId();
        UpdateZoneInfo();
        ServerStatusHelper.Instance.UpdateServerStatus(() =>
        {
            VarnoGameManager.GetNoticeUrlNotOpenNotice();
            UpdateZoneInfo();
            StartRoutine(LoginByItself());
        });
        VarnoGameManager.CheckClientMainVersion();
    }

    private void UpdatePlayerId() => textPlayerID.Value = VarnoPlayerLocalData.Instance.SaveData.DisplayPlayerId();

    private static IEnumerable<GameServerZoneInfo> Zones => ServerConfig.Instance.ServerSetting?.Game.SelectMany(g => g.Zone) ?? [];

    private void UpdateZoneInfo()
    {
        int chosen = VarnoPlayerLocalData.Instance.SaveData.LastChoseServiceZoneID;
        gameServerZoneInfo = Zones.LastOrDefault(z => z.ID == chosen) ?? gameServerZoneInfo;
        textZoneName.Value = gameServerZoneInfo?.Name.English ?? "";
    }

    private IEnumerator<Wait?> LoginByItself()
    {
        yield return Wait.Seconds(BeforeLogin);
        if (!LoginManager.Instance.IsNofeelLogin) yield break;
        if (gameServerZoneInfo is null && Zones.Where(z => z.Best == 1).ToArray() is { Length: > 0 } best)
        {
            VarnoPlayerLocalData.Instance.SaveData.LastChoseServiceZoneID = best[LooseRandom.Range(0, best.Length)].ID;
            UpdateZoneInfo();
        }
        LoginHelper();
    }

    public void OnClickLogin()
    {
        if (Net.Logining) return;
        Net.Logining = true;
        PlayUISE(SystemSE.CONFIRM);
        ServerStatusHelper.Instance.UpdateServerStatus(() =>
        {
            UpdateZoneInfo();
            LoginHelper();
        });
    }

    private void LoginHelper()
    {
        if (gameServerZoneInfo is not { } zone || ServerStatusHelper.Instance.IsOffline(zone.ID) || ServerStatusHelper.Instance.IsOverload(zone.ID))
        {
            Net.Logining = false;
            VarnoGameManager.Instance.ShowConfirmMsg(gameServerZoneInfo is { } full && ServerStatusHelper.Instance.IsOverload(full.ID) ? "LOGIN_USER_OVER" : "SYSTEM_SERVER_MAINTENANCE");
            return;
        }
        Net.AccountInfo.ID ??= VarnoPlayerLocalData.Instance.SaveData.UID;
        VarnoGameManager.Instance.LoginToGameService(zone.Host, () =>
        {
            VarnoPlayerLocalData.Instance.SaveData.Setting.SetToDevice();
            AudioManager.Instance.StopBGM();
            PlayUISE(SystemSE.CONFIRM);
            StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.LOGIN_BONUS;
            VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.TIP, null, true);
        });
    }
}
