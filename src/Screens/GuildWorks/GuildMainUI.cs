using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Tutorial;
using Varno.Screens.GuildSiege;
using BuildingType = Varno.Game.Guild.GuildMainSceneController.BuildingType;

namespace Varno.Screens.GuildWorks;

/// <summary>What stands around the guild's square: who the guild is, its donation box, its chat, and the doors of its houses.</summary>
public sealed class GuildMainUI : VarnoUIBase, IGuildSquareScreen
{
    [Bound] private Text _guildName = null!, _guildAnnouncement = null!, _guildMoney = null!, _guildDonate = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private GuildRankInfoHelper _guildRankInfoHelper = null!;
    [Bound] private GuildZuquakRewardProgressHelper _zuquakRewardProgressHelper = null!;
    [Bound] private SceneObject _chatUIObj = null!;
    /// <summary>In the order of the houses' kinds.</summary>
    [Bound] private GUITrackingHelper[] doors = [];
    [Bound] private Countdown siegeTime = null!;
    /// <summary>The gate, and the sign below it.</summary>
    [Bound] private Button[] siegeWays = [];
    [Bound] private Button hall = null!;

    private GuildMainSceneController _square = null!;

    private static GuildSystem Guild => GuildSystem.Instance;

    public void Setup(GuildMainSceneController square)
    {
        (_square, _EscapeEvent, LedTo) = (square, EscapeEvent.CLOSE_UI, hall);
        for (int i = 0; i < doors.Length; i++) (doors[i].SourceCamera, doors[i].TrackingObject, doors[i].KeepTracking) = (square.Camera, square.HouseOf((BuildingType)i), true);
        PlayOwnMusic("BGM02", "bgm_sys_guild");
        _chatUIObj.IsOn = Save.Setting.Community;
        RefreshGuildInfo();
        ShowSiegeTime();
        // The guild may have been lost on the way here.
        if (!Guild.HasGuild) loadedCB += OnClickCloseBtn;
    }

    protected override void OnStarted()
    {
        this.HearAlways(Guild.OnGuildChangedEvent, RefreshGuildInfo);
        this.HearAlways(Guild.OnLeaveGuildEvent, Leave);
        this.HearAlways(Guild.OnRemoveGuildEvent, Leave);
        this.HearAlways(Guild.OnGetZuquakBoxGachaRecordEvent, ShowBox);
        UIManager.Instance.OnUILinkPrepareEvent += GoOn;
        this.HearAlways(EventManager.ID.BACK_TO_HOMETOP, GoHome);
        // Each day has a new donation box, and each week another siege.
        this.HearAlways(EventManager.ID.CHANGE_DAY, () =>
        {
            Guild.ReqGetGuildInfo(false);
            ShowSiegeTime();
        });
        UntilRemoved(() =>
        {
            UIManager.Instance.OnUILinkPrepareEvent -= GoOn;
            // Whoever loses the guild needs no lesson about it.
            if (TutorialUI.IsTutorialing()) TutorialUI.ForceCloseTutorial();
        });
    }

    /// <summary>What has grown meanwhile grows now.</summary>
    protected override void OnReturned() => _square.RefreshCityModel();

    private void ShowSiegeTime() => SiegeClock.Show(siegeTime, isOpen => Array.ForEach(siegeWays, way => way.Interactable = isOpen));

    public void ShowDoor(BuildingType which, bool isThere) => doors[(int)which].Show(isThere);

    /// <summary>The player jumps to another feature.</summary>
    private static void GoOn() => Guild.CloseGuildLobbyScene(null);

    /// <summary>From any page: everything closes in the dark.</summary>
    private static void GoHome() => Guild.CloseGuildLobbyScene(null, () => UIManager.Instance.BackToHometop(true, true));

    private void Leave(Code _)
    {
        if (!Guild.HasGuild) OnClickCloseBtn();
    }

    private void RefreshGuildInfo()
    {
        if (Guild.GuildInfoCache is not { } guild || Guild.GuildSetting is not { } setting) return;
        (_guildName.Value, _guildAnnouncement.Value, _guildMoney.Value) = (guild.GuildName, guild.Board, guild.Money.Grouped());
        _guildAnnouncement.Transform.Parent!.SceneObject.IsOn = guild.Board.Length > 0;
        _guildBadge.Setup(guild.Badge, guild.BadgeColor / 360f);
        _guildRankInfoHelper.Setup(guild, setting, Guild.SelfMemberInfo?.Privilege == (int)GuildPrivilege.GuildLeader);
        _guildDonate.Value = Texts.GetStr("GUILD_BOX_TODAY", guild.ZuquakMoney.Grouped());
        _zuquakRewardProgressHelper.Setup(guild.ZuquakMoney, setting.ZuquakDonateSettings);
    }

    public void OnClickGuildBossEntryHintBtn() => UI.Open(CommonUI.Id, box => box.SetupConfirmByKey("GUILD_SQUARE_SIEGE", "GUILD_CRUSADE_HINT", "COMMON_OK", null));

    public void OnClickGuildLobbyBtn() => _square.OnClickGuildLobbyBtn();
    public void OnClickGuildBossBtn() => _square.OnClickGuildBossBtn();
    public void OnClickPowerTowerBtn() => _square.OnClickPowerTowerBtn();
    public void OnClickWantedBtn() => _square.OnClickWantedBtn();

    public void OnClickChannelBtn() => UI.Open(FriendScreens.Chat, chat => chat.Setup(ChatChannel.GuildChannel));

    public void OnClickDonateBtn()
    {
        if (Guild.GuildInfoCache is { } guild && guild.Money >= VarnoConst.GUILD_MONEY_MAX) CommonUIHelper.ShowCommonTipUI("GUILD_GIFT_FULL");
        else UI.Open(GuildDonateUI.Id);
    }

    public void OnClickZuquakDonateBtn() => UI.Open(GuildZuquakDonateUI.Id);

    public void OnClickZuquakRewardBtn() => Guild.ReqGetZuquakBoxGachaRecord();

    private static void ShowBox(Code code, int rank, int donated, List<NetZuquakBoxGachaRecord>? draws, string mvp)
    {
        if (code == Code.GUILD_GET_ZUQUAK_BOX_GACHA_RECORD_SUCCESS && draws is not null)
            Guild.SearchHUD([.. draws.Select(d => d.PlayerID).Distinct()], () => UI.Open(GuildZuquakRewardUI.Id, box => box.Setup(rank, donated, draws, mvp)));
    }

    /// <summary>The way home begins in the dark.</summary>
    public override void OnClickCloseBtn() => GuildUIHelper.OpenLoadingUI(base.OnClickCloseBtn, GuildUIHelper.LOADING_FADE_TIME);
}
