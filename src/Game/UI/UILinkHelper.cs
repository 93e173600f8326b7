using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Gallery;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Mosaic;
using Varno.Game.Research;
using Varno.Game.Rooms;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Game.Weapons;

namespace Varno.Game;

/// <summary>Jumps from any screen to the feature that a row of the table of ways names, and leaves a sensible way back.</summary>
public static partial class UILinkHelper
{
    /// <summary>The kinds of ways. What the three values of a row mean depends on the kind.</summary>
    public enum LINK
    {
        STORY = 1, EVENT = 2, CHALLENGE = 3, COOP = 4, MISSION = 5, SHOP = 6, GACHA = 7, RESEARCH = 8, PVP = 9, FRIEND = 10, QUALITING = 11, TOWER = 12,
        SPEED = 13, WORLD_BOSS = 14, GUILD_BOSS = 15, TOTAL_WAR = 16, DEEP_RECORD = 17, WANTED = 18, WEAPONS = 19, SHELF = 20,
        CHIPS = 21, CARDS = 22, MOONSTRIKES = 23, RACK = 24, CREW = 25, PRESENTS = 26,
    }

    /// <summary>Where a way ends, and how it is gone; the callback runs when the feature's screen closes.</summary>
    private sealed record Way(ScreenName Screen, Action<HOWTOGET_TABLE, Callback?> Go);

    private const float Pause = 0.3f;

    private static readonly Dictionary<LINK, Way> dicLink = new()
    {
        [LINK.STORY] = new(StageScreens.Story, LoadStoryUI),
        [LINK.EVENT] = new(StageScreens.Festival, LoadFestival),
        [LINK.CHALLENGE] = new(EventScreens.Rematch, LoadRematch),
        [LINK.COOP] = Page(RoomScreens.Coop, (page, row) =>
        {
            if (row.n_VALUE_X != 0) page.LinkSelectStageMainId = row.n_VALUE_X;
            if (row.n_VALUE_Y != 0) page.LinkSelectStageSubId = row.n_VALUE_Y;
            page.Setup();
        }),
        [LINK.MISSION] = Page(MissionScreens.Tasks, (page, row) =>
        {
            if (row.n_VALUE_Y != 0) page.FirstEvent = row.n_VALUE_Y;
            page.Setup((MissionType)row.n_VALUE_X, MissionHelper.MissionStatus.RUNNING, MissionSubType.Stage);
        }),
        [LINK.SHOP] = Page(ShopScreens.Shop, (page, row) =>
        {
            if (row.n_VALUE_Z > 0) page.DefaultSubIdx = row.n_VALUE_Z;
            page.Setup((ShopTab)row.n_VALUE_X, Math.Max(1, row.n_VALUE_Y));
        }),
        [LINK.GACHA] = Page(ShopScreens.Kiln, (page, row) => page.SetupByGachaGroupId(row.n_VALUE_X)),
        [LINK.RESEARCH] = Page(ResearchScreens.Lab, (page, row) => page.Setup(LabPage.Normal, row.n_VALUE_X)),
        [LINK.PVP] = Page(RoomScreens.Sparring, (page, row) =>
        {
            page.Setup();
            if (row.n_VALUE_X == 0) page.OnClickRewardBtn();
        }),
        [LINK.FRIEND] = Page(FriendScreens.Friends, (page, _) => page.Setup()),
        [LINK.QUALITING] = Page(RoomScreens.Season),
        [LINK.TOWER] = new(EventScreens.Rematch, (_, closed) => LoadChallengeTab(1, closed)),
        [LINK.SPEED] = new(EventScreens.Rematch, (_, closed) => LoadChallengeTab(2, closed)),
        [LINK.WORLD_BOSS] = Page(EventScreens.WalkingHill, (page, _) => page.Setup()),
        [LINK.GUILD_BOSS] = new(GuildScreens.Siege, (_, closed) => CrusadeSystem.Instance.Open(closed)),
        [LINK.TOTAL_WAR] = Page(EventScreens.ThreeFronts, (page, _) => page.Setup()),
        [LINK.DEEP_RECORD] = new(MosaicScreens.Floor, (_, _) => DeepRecordHelper.Instance.RetrieveRecordGridInfoReq(false)),
        [LINK.WANTED] = new(GuildScreens.Errands, (_, _) => LoadErrands()),
        [LINK.SHELF] = Page(GalleryScreens.Shelf, (shelf, _) => shelf.Setup(GalleryType.Character)),
        [LINK.WEAPONS] = Page(WeaponScreens.Weapons),
        [LINK.CHIPS] = Page(WeaponScreens.Chips),
        [LINK.CARDS] = Page(WeaponScreens.Cards),
        [LINK.MOONSTRIKES] = Page(HeroScreens.Moonstrikes),
        [LINK.RACK] = Page(WeaponScreens.Rack),
        [LINK.CREW] = Page(HeroScreens.Crew),
        [LINK.PRESENTS] = Page(RewardScreens.Presents, (week, _) => week.ShowWeek()),
    };

    private static Way Page(ScreenId screen) => new(screen, (_, closed) => UI.Open(screen, closed));
    private static Way Page<T>(ScreenId<T> screen, Action<T, HOWTOGET_TABLE> setup) where T : class => new(screen, (row, closed) => UI.Open(screen, page => setup(page, row), closed));

    /// <summary>Follows a row by its id; nothing happens when there is none.</summary>
    public static void LoadUI(int howToGetId, Callback? closed = null)
    {
        if (Data.HOWTOGET_TABLE_DICT.TryGetValue(howToGetId, out HOWTOGET_TABLE? row)) LoadUI(row, closed);
    }

    /// <summary>Clears the stack down to the last full page, then goes. What isn't open yet is said before anything closes, and counts as closed.</summary>
    public static void LoadUI(HOWTOGET_TABLE row, Callback? closed = null)
    {
        UIManager screens = UIManager.Instance;
        if (!dicLink.TryGetValue((LINK)row.n_UILINK, out Way? way) || !UI.Has(way.Screen))
        {
            screens.NotOpenMsgUI();
            closed.CheckTargetToInvoke();
            return;
        }
        if (Player.GetLV() < row.n_RANK)
        {
            VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", row.n_RANK));
            closed.CheckTargetToInvoke();
            return;
        }
        screens.Connecting(true);
        screens.UILinkPrepare(() => Tweens.Call(screens, Pause, () =>
        {
            screens.Connecting(false);
            way.Go(row, closed);
        }).IgnoreTimeScale(), way.Screen);
    }
}
