using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Missions;
using Varno.Game.Rooms;
using Varno.Game.Weapons;
using Varno.Screens.Friends;
using Varno.Screens.Guide;
using Varno.Screens.Heroes;
using Varno.Screens.Items;
using Varno.Screens.Mail;
using Varno.Screens.Rooms;
using Varno.Screens.Settings;
using Varno.Screens.Shop;
using Varno.Screens.Stages;
using Varno.Screens.Weapons;

namespace Varno.Screens.Home;

/// <summary>The ways from the home screen: each button opens a feature's screen, and home is brought up to date when that closes.</summary>
public partial class HometopUI
{
    [TemplateField] public SystemSE m_clickBoard = SystemSE.SELECT, m_clickSub = SystemSE.ENTER, m_clickLeft = SystemSE.PAGE;

    private void Open<T>(string name, SystemSE cue, Action<T>? setup = null, bool backToMain = false) where T : VarnoUIBase
    {
        if (!UIManager.HasScreen(name)) return;
        if (cue != SystemSE.NONE) PlayUISE(cue);
        UIManager.Instance.LoadUI<T>(name, ui =>
        {
            ui.closeCB += OnUpdateHometopData;
            setup?.Invoke(ui);
            if (backToMain) UpdateBoard(Board.MAIN);
        });
    }

    private void To(Board board, SystemSE cue)
    {
        PlayUISE(cue);
        UpdateBoard(board);
    }

    // The boards.
    public void OnClickBoard_To_Main() => UpdateBoard(Board.MAIN);
    public void OnClickClose_SubBoard() => To(Board.MAIN, SystemSE.BACK);
    public void OnClickBoard_To_Pve() => To(Board.PVE, m_clickBoard);
    public void OnClickBoard_To_Equip() => To(Board.EQUIP, m_clickBoard);
    public void OnClickBoard_To_Pvp() => To(Board.PVP, m_clickBoard);
    public void OnClickBoard_To_Lab() => To(Board.LAB, m_clickBoard);
    public void OnClickBoard_To_Character() => To(Board.CHAR, m_clickBoard);
    public void OnClickBoard_To_Guild() => To(Board.GUILD, m_clickBoard);

    // The main board and what stands around it.
    public void OnClickMenuCharacterBtn() => Open<CharacterInfoSelect>("UI_CharacterInfo_Select", m_clickBoard, ui => ui.Setup(), true);
    public void OnClickMenuCardBtn() => Open<VarnoUIBase>("UI_CardMain", m_clickSub, null, true);
    public void OnClickShopBtn() => Open<ShopTopUI>("UI_ShopTop", SystemSE.PAGE, ui => ui.Setup(ShopTopUI.ShopSelectTab.item_shop, ShopTopUI.ShopSubType.sub_1));
    public void OnClickPowerBtn() => Open<GuideUI>("UI_Guide", SystemSE.PAGE, ui => ui.Setup(GuideUI.GuideType.POWER));
    public void OnClickMailBtn() => Open<MailSelectUI>("UI_MailSelect", SystemSE.PAGE, ui => ui.Setup());
    public void OnClickSettingBtn() => Open<SettingUI>("UI_Setting", SystemSE.PAGE, ui => ui.Setup());
    public void OnClickQuestBtn() => Open<VarnoUIBase>("UI_Mission", m_clickBoard, ui => ((IMissionScreen)ui).Setup(MissionType.Daily, MissionHelper.MissionStatus.RUNNING, MissionSubType.Stage));

    public void OnClickGharaBtn()
    {
        PlayUISE(m_clickBoard);
        UIManager.Instance.OpenLoadingUI(() => Open<GachaUI>("UI_Gacha", SystemSE.NONE, ui => ui.Setup(null)), VarnoSceneManager.LoadingType.DEFAULT);
    }

    // Story and company.
    public void OnClick_PVE_BtnStory() => Open<StoryStageSelectUI>("UI_StoryStageSelect", m_clickSub, ui => ui.Setup(true), true);
    public void OnClick_PVE_BtnEvent() => Open<EventStageMain>("UI_EventStage", m_clickSub, ui => ui.Setup(0), true);

    public void OnClick_PVE_BtnMultiplay()
    {
        if (VarnoBattleServerManager.Instance.CheckCardCountMax() || EquipHelper.Instance.ShowEquipmentLimitReachedDialog()) return;
        Open<CoopStageSelectUI>("UI_CoopStageSelectUI", m_clickSub, ui => ui.Setup(), true);
    }

    public void OnClick_PVE_BtnChallenge()
    {
        VarnoBattleServerManager.Instance.bTowerBase = false;
        Open<VarnoUIBase>("UI_BossChallenge", m_clickSub, null, true);
    }

    // Sparring, the Lab, and what heroes carry.
    public void OnClick_PVP_BtnPvpMain() => Open<PvpRoomSelectUI>("UI_PvpRoomSelect", m_clickSub, ui => ui.Setup(), true);
    public void OnClick_PVP_BtnPvpRank() => Open<QualifingUI>("UI_Qualifing", m_clickSub, ui => ui.Setup(), true);
    public void OnClick_LAB_BtnItem() => Open<ResearchUI>("UI_Research", m_clickSub, ui => ui.Setup(ResearchUI.ResearchPageType.FREE_RESEARCH, -1), true);
    public void OnClick_LAB_BtnSkill() => Open<FinalStrikeMain>("UI_FinalStrikeMain", m_clickSub, ui => ui.Setup(), true);
    public void OnClick_LAB_BtnBackup() => Open<BackupSystemUI>("UI_BackupSystem", m_clickSub, ui => ui.Setup(), true);
    public void OnClick_Equip_BtnWeaponUI() => Open<VarnoUIBase>("UI_WEAPONMAIN", m_clickSub, null, true);
    public void OnClick_Equip_BtnArmorUI() => Open<ItemBoxUI>("UI_ItemBox", m_clickSub, ui => ui.Setup(ItemType.Currency), true);
    public void OnClick_Equip_BtnChipUI() => Open<VarnoUIBase>("UI_CHIPMAIN", m_clickSub, null, true);

    // The side window.
    public void OnClickIllustrationBtn() => Open<IllustrationUI>("UI_Illustration", m_clickLeft, ui => ui.Setup(GalleryType.Character));
    public void OnClickPrizeBtn() => Open<PrizeTopUI>("UI_PrizeTop", m_clickLeft, ui => ui.Setup());
    public void OnClickFriendBtn() => Open<FriendMainUI>("UI_FriendMain", m_clickLeft, ui => ui.Setup());

    public void OnClickRankingBtn()
    {
        if (!VarnoCommunityManager.Instance.OnCheckCommunityServerConnected()) return;
        if (VarnoCommunityManager.Instance.RankingUIFlag) Open<RankingMainUI>("UI_RankingMain", m_clickLeft, ui => ui.Setup(0));
        else PlayUISE(SystemSE.ERROR);
    }

    public void OnClickPlayerInfoBtn() => Open<PlayerInfoMainUI>("UI_PlayerInfoMain", SystemSE.WINDOW_OPEN, ui =>
    {
        ui.CloseSE = SystemSE.WINDOW_CLOSE;
        ui.Setup(GameServerService.Instance.PlayerIdentify);
    });

    public void OnClickChannelBtn() => Open<ChannelUI>("UI_Channel", SystemSE.NONE, ui =>
    {
        PlayUISE(SystemSE.WINDOW_OPEN);
        ui.CloseSE = SystemSE.WINDOW_CLOSE;
        ui.Setup(ChatChannel.SystemChannel);
    });

    /// <summary>Members go to their guild's house, all others see how to find a guild.</summary>
    public void OnClickGuildBtn() => AskForGuild(() => To(Board.GUILD, m_clickBoard));

    /// <summary>
    /// Asks whether the player is in a guild by now. Members are brought to its house; for all others <paramref name="without"/> goes on.
    /// Touches count again after every answer, also after a failed one.
    /// </summary>
    internal void AskForGuild(Action without)
    {
        if (!VarnoCommunityManager.Instance.OnCheckCommunityServerConnected()) return;
        GuildSystem guild = GuildSystem.Instance;
        OwnCanvasGroup.BlocksRaycasts = false;
        guild.OnGetCheckGuildStateOnceEvent += Answered;
        guild.ReqCheckGuildState(answered =>
        {
            if (answered) return;
            guild.OnGetCheckGuildStateOnceEvent -= Answered;
            OwnCanvasGroup.BlocksRaycasts = true;
        });

        void Answered()
        {
            if (guild.HasGuild)
            {
                PlayUISE(SystemSE.ENTER);
                UpdateBoard(Board.MAIN);
                guild.ReqGetGuildInfo(true, _ => OwnCanvasGroup.BlocksRaycasts = true);
                return;
            }
            OwnCanvasGroup.BlocksRaycasts = true;
            without();
        }
    }
}
