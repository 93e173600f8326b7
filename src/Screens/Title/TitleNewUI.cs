using Varno.Game.Account;

namespace Varno.Screens.Title;

/// <summary>The title: the town that the player lives in, the menu, and the way in.</summary>
public partial class TitleNewUI : VarnoUIBase, ITitleScreen
{
    private const string NoZone = "- - - - - -";

    [Bound] protected Text textVersion = null!;
    [Bound] protected Button btnZone = null!;
    [Bound] protected Text textZoneName = null!;
    [Bound] protected Text textPlayerID = null!;
    /// <summary>Open, full, closed.</summary>
    [Bound] protected Image[] statusIndicator = [];

    private bool needLoadPatch, isNewAccount = true;
    private GameServerZoneInfo? gameServerZoneInfo;
    /// <summary>0 until the player has chosen one on this title.</summary>
    private int chosenTown;

    /// <summary>Whoever has logged out here leaves a save as new as the first one.</summary>
    private static bool IsNobodyKnown => Save.IsNewAccount() && Publisher.Accounts.Count == 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        isNewAccount = IsNobodyKnown;
        textZoneName.Value = NoZone;
    }

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.UPDATE_PLAYER_IDENTIFY, UpdatePlayerId);
        this.Hear(EventManager.ID.LOGIN_CANCEL, LoginCancel);
        Net.LoggingIn = false;
    }

    public override void Setup()
    {
        needLoadPatch = false;
        Net.LoggingIn = LoginManager.Instance.IsNofeelLogin;
        LocateManager.Instance.UpdatePublicIPAddress();
        _EscapeEvent = EscapeEvent.CLOSE_GAME;
        AudioManager.Instance.PlayBGM("BGM00", 1);
        UpdateVisualInfo();
        UIManager.Instance.CloseLoadingUI(null);
        ServerStatusHelper.Instance.UpdateServerStatus(() =>
        {
            VarnoGameManager.GetNoticeUrlNotOpenNotice();
            UpdateZoneInfo(!isNewAccount);
            StartRoutine(LoginByItself());
        });
        VarnoGameManager.CheckClientMainVersion();
    }

    public void UpdateVisualInfo()
    {
        textVersion.Value = VarnoGameManager.AppVersion;
        isNewAccount = IsNobodyKnown;
        UpdateZoneInfo(!isNewAccount);
        UpdatePlayerId();
    }

    public void UpdatePlayerId() => textPlayerID.Value = Save.DisplayPlayerId();

    /// <summary>Shows the chosen town and how busy it is. A number that several groups have counts as the last one's.</summary>
    public void UpdateZoneInfo(bool active)
    {
        if (!Exists(this)) return;
        int chosen = Save.LastChoseServiceZoneID;
        foreach (GameServerGameInfo group in ServerConfig.Instance.ServerSetting?.Game ?? [])
        {
            if (group.Zone.Find(z => z.ID == chosen) is not { } zone) continue;
            gameServerZoneInfo = zone;
            textZoneName.Value = LocalizationManager.GetNameFromGameServerNameInfo(zone.Name);
            ZoneLamps.Show(statusIndicator, zone.ID);
        }
        btnZone.SceneObject.IsOn = active;
    }

    /// <summary>The menu's changes show when it closes.</summary>
    public void OnClickBtnSubMenu()
    {
        if (!Net.LoggingIn) UI.Open(TitleSubUI.Id, closed: UpdateVisualInfo);
    }

    public void OnClickZoneSelectUI()
    {
        if (!Net.LoggingIn) ChooseTown();
    }

    public void ChooseTown(Callback? chosen = null) => ServerStatusHelper.Instance.UpdateServerStatus(() =>
    {
        UpdateZoneInfo(!isNewAccount);
        UI.Open(ServerSelectMainUI.Id, towns =>
        {
            towns.Setup(ServerConfig.Instance.ServerSetting, (_, now) =>
            {
                chosenTown = now;
                chosen.CheckTargetToInvoke();
            });
            // He lives in one of them already: what is recommended is for newcomers.
            if (chosen is not null) towns.ShowAll();
        }, UpdateVisualInfo);
    });

    public void LoginCancel() => Net.LoggingIn = false;
}
