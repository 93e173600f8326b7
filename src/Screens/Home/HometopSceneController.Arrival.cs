using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Home;
using Varno.Game.Rooms;
using Varno.Screens.Guide;
using Varno.Screens.Rewards;
using Varno.Screens.Rooms;
using Varno.Screens.Shop;
using Varno.Screens.Stages;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Home;

/// <summary>What opens on arrival: the screen from which the player left for a stage, a draw or a match.</summary>
public sealed partial class HometopSceneController
{
    /// <summary>Opens what the last scene has chosen, once.</summary>
    public void UpdateHometopState(HometopUI home)
    {
        STAGE_END_GO target = Stages.nStageEndGoUI;
        Stages.nStageEndGoUI = STAGE_END_GO.HOMETOP;
        switch (target)
        {
            case STAGE_END_GO.STORYSTAGESELECT: Open<StoryStageSelectUI>(home, "UI_StoryStageSelect", ui => ui.Setup(true)); break;
            case STAGE_END_GO.COOPSTAGESELECT: Open<CoopStageSelectUI>(home, "UI_CoopStageSelectUI", ui => ui.Setup()); break;
            case STAGE_END_GO.PVPROOMSELECT: Open<PvpRoomSelectUI>(home, "UI_PvpRoomSelect", ui => ui.Setup()); break;
            case STAGE_END_GO.BOSSCHALLENGE: Open<VarnoUIBase>(home, "UI_BossChallenge", _ => { }); break;
            case STAGE_END_GO.GACHA: Open<GachaUI>(home, "UI_Gacha", ui => ui.Setup(ShowDraw), closesLoading: false); break;
            case STAGE_END_GO.LOGIN_BONUS: StartLoginBonus(); break;
            case STAGE_END_GO.PVPRANDOMMATCHING: LoginForMatch(VarnoMatchManager.Instance.LastRqPvpMatchType, true, () => LookForMatch(home)); break;
            case STAGE_END_GO.GUIDE: Open<GuideUI>(home, "UI_Guide", ui => ui.Setup(GuideUI.GuideType.POWER)); break;
            case STAGE_END_GO.SEASONRANDOMMATCHING: LoginForMatch(VarnoMatchManager.Instance.LastRqPvpMatchType, false, () => LookForSeasonMatch(home)); break;
            case STAGE_END_GO.SEASON: Open<QualifingUI>(home, "UI_Qualifing", ui => ui.Setup(), closesLoading: false); break;
            case STAGE_END_GO.ACTIVITYEVENT: Open<EventStageMain>(home, "UI_EventStage", ui => ui.Setup(Stages.activityEventStageMainID)); break;
            case STAGE_END_GO.WOLRDBOSS: Open<VarnoUIBase>(home, "UI_WORLDBOSSEVENT", ui => ((IEventScreen)ui).Setup()); break;
            case STAGE_END_GO.CRUSADE: GoToGuildSiege(); break;
            case STAGE_END_GO.FRIENDPVPCREATEPRIVATEROOM: BackToFriend(home, FriendPVPHelper.CreatePrivateRoomAndWaitForGuest); break;
            case STAGE_END_GO.FRIENDPVPJOINPRIVATEROOM: BackToFriend(home, FriendPVPHelper.StartReconnectingToHost); break;
            case STAGE_END_GO.TOTALWAR: Open<VarnoUIBase>(home, "UI_TotalWar", ui => ((IEventScreen)ui).Setup()); break;
            default: StayHome(home); break;
        }
    }

    private void StayHome(HometopUI home)
    {
        UpdateHometopRender(true);
        home.OnUpdateHometopData();
        Uncover();
    }

    private static void CloseLoading() => Screens.CloseLoadingUI(null);

    private void Open<T>(HometopUI home, string name, Action<T> setup, bool closesLoading = true) where T : VarnoUIBase
    {
        if (!UIManager.HasScreen(name))
        {
            StayHome(home);
            return;
        }
        Screens.LoadUI<T>(name, ui =>
        {
            ui.closeCB += home.OnUpdateHometopData;
            setup(ui);
            if (closesLoading) CloseLoading();
        });
    }

    /// <summary>What the kiln gave stands before its screen.</summary>
    private static void ShowDraw()
    {
        if (Stages.nStageEndParam is [NetRewardsEntity rewards, bool isCeiling, ..])
            Screens.LoadUI<RewardPopopUI>("UI_RewardPopup", ui => ui.Setup(rewards, isCeiling));
    }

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
        Open<PvpMatchUI>(home, "UI_PvpMatch", ui => ui.Init());
    }

    private void LookForSeasonMatch(HometopUI home)
    {
        VarnoBattleServerManager season = VarnoBattleServerManager.Instance;
        season.OnInitSeasonCharaterMaxHPList();
        Net.SealBattleSettingReq(season.SeasonCharaterList, setting =>
        {
            VarnoMatchManager.Instance.SelfSealedBattleSetting = setting;
            Open<PvpMatchUI>(home, "UI_PvpMatch", ui => ui.Init());
        }, season.nMainWeaponID, season.nSubWeaponID);
    }

    private void BackToFriend(HometopUI home, Action meet)
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        match.PvpGameType = PVPGameType.OneVSOneBattle;
        LoginForMatch(PVPMatchType.FriendOneVSOne, true, () =>
        {
            Open<PvpRoomSelectUI>(home, "UI_PvpRoomSelect", ui => ui.Setup(), closesLoading: false);
            Net.SealBattleSettingReq(Net.playerInfo.netPlayerInfo?.StandbyChara ?? 0, setting =>
            {
                match.SelfSealedBattleSetting = setting;
                meet();
                CloseLoading();
            });
        });
    }

    private void GoToGuildSiege()
    {
        GuildSystem guild = GuildSystem.Instance;
        guild.OnGetGuildInfoOnceEvent += LoadGuildSceneAndCrusadeUI;
        guild.ReqGetGuildInfo(false, answered =>
        {
            if (answered) return;
            guild.OnGetGuildInfoOnceEvent -= LoadGuildSceneAndCrusadeUI;
            CloseLoading();
        });

        void LoadGuildSceneAndCrusadeUI()
        {
            if (guild.GuildInfoCache is null) CloseLoading();
            else guild.OpenGuildLobbyScene(() => guild.MainSceneController?.TriggerGuildBossBtnAction(true));
        }
    }
}
