using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Gallery;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Research;
using Varno.Game.Rooms;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Guide;
using Varno.Screens.Mail;
using Varno.Screens.Settings;
using Varno.Screens.Stages;

namespace Varno.Screens.Home;

/// <summary>The ways from the home screen: each button opens a feature's screen, and home is brought up to date when that closes.</summary>
public partial class HometopUI
{
    [TemplateField] public SystemSE m_clickBoard = SystemSE.SELECT, m_clickSub = SystemSE.ENTER, m_clickLeft = SystemSE.PAGE;

    /// <summary>A way on a board was taken: once the page covers this screen, the main board takes that board's place.</summary>
    private bool _leavesBoard;

    private void Open(ScreenId screen, SystemSE cue)
    {
        Leave(cue);
        UI.Open(screen, OnUpdateHometopData);
    }

    private void Open<T>(ScreenId<T> screen, SystemSE cue, Action<T> setup) where T : class
    {
        Leave(cue);
        UI.Open(screen, setup, OnUpdateHometopData);
    }

    private void Leave(SystemSE cue)
    {
        PlayUISE(cue);
        _leavesBoard = cue == m_clickSub;
    }

    private void To(Board board, SystemSE cue)
    {
        PlayUISE(cue);
        _leavesBoard = false;
        UpdateBoard(board);
    }

    /// <summary>Shows the ways of a board. Where only one is open yet, it is taken at once.</summary>
    private void Enter(Board board)
    {
        Button[] open = [.. arrayBoard[(int)board].SceneObject.GetAllBelow<HometopWay>().Where(way => way.SceneObject.GetBelow<HometopLockerChk>() is null).Select(way => way.SceneObject.Get<Button>()).OfType<Button>()];
        if (open is [Button only]) only.Clicked.Invoke();
        else To(board, m_clickBoard);
    }

    // The boards.
    public void OnClickBoard_To_Main() => UpdateBoard(Board.MAIN);
    public void OnClickClose_SubBoard() => To(Board.MAIN, SystemSE.BACK);
    public void OnClickBoard_To_Pve() => Enter(Board.PVE);
    public void OnClickBoard_To_Equip() => Enter(Board.EQUIP);
    public void OnClickBoard_To_Pvp() => Enter(Board.PVP);
    public void OnClickBoard_To_Lab() => Enter(Board.LAB);

    // The main board and what stands around it.
    public void OnClickMenuCharacterBtn() => Open(HeroScreens.Crew, m_clickBoard);
    public void OnClickMenuCardBtn() => Open(WeaponScreens.Cards, m_clickSub);
    public void OnClickShopBtn() => Open(ShopScreens.Shop, SystemSE.PAGE, shop => shop.Setup(ShopTab.Goods, 1));
    public void OnClickPowerBtn() => Open(GuideUI.Id, SystemSE.PAGE, guide => guide.Setup(GuideUI.GuideType.POWER));
    public void OnClickMailBtn() => Open(MailSelectUI.Id, SystemSE.PAGE);
    public void OnClickSettingBtn() => Open(SettingUI.Id, SystemSE.PAGE);
    public void OnClickQuestBtn() => Open(MissionScreens.Tasks, m_clickBoard, tasks => tasks.Setup(MissionType.Daily, MissionHelper.MissionStatus.RUNNING, MissionSubType.Stage));

    public void OnClickCharaBtn() => Open(ShopScreens.Kiln, m_clickBoard, kiln => kiln.Setup(null));

    /// <summary>To the stage that the button names.</summary>
    public void OnClickMissionBtn() => Open(StoryStageSelectUI.Next, m_clickBoard);

    // Story and company.
    public void OnClick_PVE_BtnStory() => Open(StageScreens.Story, m_clickSub, map => map.Setup(true));
    public void OnClick_PVE_BtnEvent() => Open(StageScreens.Festival, m_clickSub, page => page.Setup(0));

    public void OnClick_PVE_BtnMultiplay()
    {
        if (VarnoBattleServerManager.Instance.CheckCardCountMax() || EquipHelper.Instance.ShowEquipmentLimitReachedDialog()) return;
        Open(RoomScreens.Coop, m_clickSub, stages => stages.Setup());
    }

    public void OnClick_PVE_BtnChallenge()
    {
        VarnoBattleServerManager.Instance.bTowerBase = false;
        Open(EventScreens.Rematch, m_clickSub, hub => hub.Setup());
    }

    // Sparring, the Lab, and what heroes carry.
    public void OnClick_PVP_BtnPvpMain() => Open(RoomScreens.Sparring, m_clickSub, rooms => rooms.Setup());
    public void OnClick_PVP_BtnPvpRank() => Open(RoomScreens.Season, m_clickSub);
    public void OnClick_LAB_BtnItem() => Open(ResearchScreens.Lab, m_clickSub, lab => lab.Setup(LabPage.Free, -1));
    public void OnClick_LAB_BtnSkill() => Open(HeroScreens.Moonstrikes, m_clickSub);
    public void OnClick_LAB_BtnBackup() => Open(WeaponScreens.Rack, m_clickSub);
    public void OnClick_Equip_BtnWeaponUI() => Open(WeaponScreens.Weapons, m_clickSub);
    public void OnClick_Equip_BtnArmorUI() => Open(ItemScreens.Box, m_clickSub, box => box.Setup(ItemType.Currency));
    public void OnClick_Equip_BtnChipUI() => Open(WeaponScreens.Chips, m_clickSub);

    // The side window.
    public void OnClickIllustrationBtn() => Open(GalleryScreens.Shelf, m_clickLeft, shelf => shelf.Setup(GalleryType.Character));
    public void OnClickPrizeBtn() => Open(ShopScreens.Prizes, m_clickLeft);
    public void OnClickFriendBtn() => Open(FriendScreens.Friends, m_clickLeft, friends => friends.Setup());

    public void OnClickRankingBtn()
    {
        if (!VarnoCommunityManager.Instance.OnCheckCommunityServerConnected()) return;
        if (VarnoCommunityManager.Instance.RankingUIFlag) Open(FriendScreens.Rankings, m_clickLeft, rankings => rankings.Setup(0));
        else PlayUISE(SystemSE.ERROR);
    }

    public void OnClickPlayerInfoBtn() => UI.Open(FriendScreens.Profile, profile => profile.Setup(GameServerService.Instance.PlayerIdentify), OnUpdateHometopData);

    public void OnClickChannelBtn() => UI.Open(FriendScreens.Chat, chat => chat.Setup(ChatChannel.SystemChannel), OnUpdateHometopData);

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
        guild.ReqCheckGuildState(() =>
        {
            if (guild.HasGuild)
            {
                PlayUISE(SystemSE.ENTER);
                UpdateBoard(Board.MAIN);
                guild.ReqGetGuildInfo(true, Release, Release);
                return;
            }
            Release();
            without();
        }, Release);

        void Release() => OwnCanvasGroup.BlocksRaycasts = true;
    }
}
