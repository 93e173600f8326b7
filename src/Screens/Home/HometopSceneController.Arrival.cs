using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Home;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Guide;
using Varno.Screens.Rooms;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Home;

/// <summary>What opens on arrival: the screen from which the player left for a stage, a draw or a match.</summary>
public sealed partial class HometopSceneController
{
    private const float ToRead = 3;

    /// <summary>A note about a stage that was cut short is still there.</summary>
    private bool _hasTold;

    /// <summary>Opens what the last scene has chosen, once.</summary>
    public void UpdateHometopState(HometopUI home)
    {
        STAGE_END_GO target = Stages.nStageEndGoUI;
        Stages.nStageEndGoUI = STAGE_END_GO.HOMETOP;
        switch (target)
        {
            case STAGE_END_GO.STORYSTAGESELECT: Open(home, StageScreens.Story, map => map.Setup(true)); break;
            case STAGE_END_GO.COOPSTAGESELECT: Open(home, RoomScreens.Coop, stages => stages.Setup()); break;
            case STAGE_END_GO.PVPROOMSELECT: Open(home, RoomScreens.Sparring, rooms => rooms.Setup()); break;
            case STAGE_END_GO.BOSSCHALLENGE: Open(home, EventScreens.Rematch, hub => hub.Setup()); break;
            case STAGE_END_GO.LOGIN_BONUS: StartLoginBonus(); break;
            case STAGE_END_GO.PVPRANDOMMATCHING: LoginForMatch(VarnoMatchManager.Instance.LastRqPvpMatchType, true, () => LookForMatch(home)); break;
            case STAGE_END_GO.GUIDE: Open(home, GuideUI.Id, guide => guide.Setup(GuideUI.GuideType.POWER)); break;
            case STAGE_END_GO.SEASONRANDOMMATCHING: LoginForMatch(VarnoMatchManager.Instance.LastRqPvpMatchType, false, () => LookForSeasonMatch(home)); break;
            case STAGE_END_GO.SEASON: Open(home, RoomScreens.Season, closesLoading: false); break;
            case STAGE_END_GO.ACTIVITYEVENT: Open(home, StageScreens.Festival, page => page.Setup(Stages.activityEventStageMainID)); break;
            case STAGE_END_GO.WOLRDBOSS: Open(home, EventScreens.WalkingHill, page => page.Setup()); break;
            case STAGE_END_GO.CRUSADE: GoToGuildSiege(); break;
            case STAGE_END_GO.FRIENDPVPCREATEPRIVATEROOM: BackToFriend(home, FriendPVPHelper.CreatePrivateRoomAndWaitForGuest); break;
            case STAGE_END_GO.FRIENDPVPJOINPRIVATEROOM: BackToFriend(home, FriendPVPHelper.StartReconnectingToHost); break;
            case STAGE_END_GO.TOTALWAR: Open(home, EventScreens.ThreeFronts, page => page.Setup()); break;
            default: StayHome(home); break;
        }
    }

    private void StayHome(HometopUI home)
    {
        UpdateHometopRender(true);
        home.OnUpdateHometopData();
        Uncover();
        TellOfLosses();
    }

    /// <summary>Of what nobody could tell the player while he was away. Two notes would lie over each other: the second one waits until he comes home again.</summary>
    private void TellOfLosses()
    {
        if (!_hasTold && !(_hasTold = TellOfOpenStage())) TellOfLostGuild();
    }

    /// <summary>Whoever comes home while a stage still waits for its end has lost the game in the middle of it, and what it cost.</summary>
    private static bool TellOfOpenStage()
    {
        if (!Data.STAGE_TABLE_DICT.TryGetValue(Save.OpenStageID, out STAGE_TABLE? stage)) return false;
        PlayerNetManager.KeepOpenStage(0);
        bool isTry = stage.n_TYPE == (int)StageType.RaidBoss || stage.n_TYPE == (int)StageType.Crusade && Sieges.IsGiant(stage);
        if (!isTry && StageHelper.Instance.Cost(stage) <= 0) return false;
        Screens.CloseLoadingUI(() => VarnoGameManager.ShowTipDialogByKey(isTry ? "BATTLE_CUT_SHORT_TRY" : "BATTLE_CUT_SHORT", ToRead));
        return true;
    }

    /// <summary>Whoever was in a guild and is in none any more has been sent away from it, or it has ended.</summary>
    private static void TellOfLostGuild()
    {
        // On a new day the game may still ask which guild it is.
        if (Save.GuildID == GuildSystem.GUILD_ID_UNDEFINED || GuildSystem.Instance.HasGuild || !VarnoGameManager.Instance.IsLogin) return;
        GuildSystem.KeepGuild(GuildSystem.GUILD_ID_UNDEFINED);
        Screens.CloseLoadingUI(() => VarnoGameManager.ShowTipDialogByKey("GUILD_LOST", ToRead));
    }

    private static void CloseLoading() => Screens.CloseLoadingUI(null);

    private void Open<T>(HometopUI home, ScreenId<T> screen, Action<T> setup, bool closesLoading = true) where T : class
    {
        if (!UI.Has(screen)) StayHome(home);
        else UI.Open(screen, opened =>
        {
            setup(opened);
            if (closesLoading) CloseLoading();
        }, home.OnUpdateHometopData);
    }

    private void Open(HometopUI home, ScreenId screen, bool closesLoading = true) =>
        Open(home, new ScreenId<VarnoUIBase>(screen.Layout), opened => opened.Setup(), closesLoading);

    private static void LoginForMatch(PVPMatchType type, bool seals, Callback ready)
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        if (ServerConfig.Instance.ServerSetting?.Match is { } server) (match.Host, match.Port) = (server.Host, server.Port);
        match.PvpMatchType = type;
        match.MatchServerLogin(ready, seals);
    }

    private void LookForMatch(HometopUI home)
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.PVP_REWARD);
        // Whoever stops looking is back where he has begun to, as after his first search.
        Open(home, RoomScreens.Sparring, rooms => rooms.Setup(), closesLoading: false);
        Open(home, RoomScreens.Match);
    }

    private void LookForSeasonMatch(HometopUI home)
    {
        VarnoBattleServerManager season = VarnoBattleServerManager.Instance;
        season.OnInitSeasonCharacterMaxHPList();
        Net.SealBattleSettingReq(season.SeasonCharacterList, setting =>
        {
            VarnoMatchManager.Instance.SelfSealedBattleSetting = setting;
            Open(home, RoomScreens.Season, closesLoading: false);
            Open(home, RoomScreens.Match);
        }, season.nMainWeaponID, season.nSubWeaponID);
    }

    private void BackToFriend(HometopUI home, Action meet)
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        match.PvpGameType = PVPGameType.OneVSOneBattle;
        LoginForMatch(PVPMatchType.FriendOneVSOne, true, () =>
        {
            Open(home, RoomScreens.Sparring, rooms =>
            {
                rooms.Setup();
                Net.SealBattleSettingReq(Net.playerInfo.netPlayerInfo?.StandbyChara ?? 0, setting =>
                {
                    match.SelfSealedBattleSetting = setting;
                    meet();
                    CloseLoading();
                });
            }, closesLoading: false);
        });
    }

    private void GoToGuildSiege()
    {
        GuildSystem guild = GuildSystem.Instance;
        guild.ReqGetGuildInfo(false, () =>
        {
            if (guild.GuildInfoCache is null) CloseLoading();
            else guild.GoInto(square => square.TriggerGuildBossBtnAction(true));
        }, CloseLoading);
    }
}
