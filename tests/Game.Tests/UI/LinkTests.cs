/*
 * Follows links as the game does and checks which pages open, what they are told and when the
 * caller's callback runs. The constructor of LinkTests registers a layout with a LinkedPage under
 * each page name, and that class writes what it is told into the shared list Told, as the page's
 * name and a message. Follow sends a link through UILinkHelper and lets enough frames pass for the
 * pages to open. The order of the entries counts, because the tests compare the whole list.
 */
using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Research;
using Varno.Game.Rooms;
using Varno.Game.Shop;
using Varno.Game.Stages;

namespace Varno.Game.Tests;

/// <summary>Stands for every page that a link can lead to, and notes what it is told.</summary>
internal sealed class LinkedPage : VarnoUIBase, IStoryScreen, IFestivalScreen, IRematchScreen, IBossScreen, IStageScreen, ICoopScreen, IKilnScreen, ILabScreen, ISparringScreen, ITaskScreen, IShopScreen, IRankedEventScreen
{
    public static readonly List<string> Told = [];

    /// <summary>
    /// The list is static and would carry entries from one test into the next, so it is emptied
    /// whenever the statics are reset.
    /// </summary>
    static LinkedPage() => Statics.OnReset(Told.Clear);

    /// <summary>
    /// An empty message still leaves the space after the name, which is why some expected entries
    /// end in one.
    /// </summary>
    private void Note(string what) => Told.Add($"{SceneObject.Name} {what}");

    public int CurrentArea => 0;
    public int TargetArea { set => Note($"area {value}"); }
    public int TargetDifficulty { set => Note($"difficulty {value}"); }
    public int NowPage { set => Note($"page {value}"); }
    /// <summary>
    /// The answer decides whether the link goes on to the boss's stand and the popup. Only a boss
    /// of rank 1 says yes: 111 leads on, while 811 with rank 99 ends at the list.
    /// </summary>
    public bool TurnTo(STAGE_TABLE boss)
    {
        Note($"boss {boss.n_ID}");
        return boss.n_RANK == 1;
    }
    public int LinkSelectStageMainId { set => Note($"main {value}"); }
    public int LinkSelectStageSubId { set => Note($"sub {value}"); }
    public int DefaultSubIdx { set => Note($"index {value}"); }
    public override void Setup() => Note("");
    public void Setup(bool restoreLastArea) => Note(restoreLastArea ? "as it was" : "anew");
    public void Setup(int id) => Note($"{id}");
    public void Setup(LabPage page, int parameter) => Note($"{page} {parameter}");
    public void Setup(ShopTab tab, int subType) => Note($"{tab} {subType}");
    public void Setup(Callback? loaded) => Note("all");
    public void Setup(string introKey) => Note(introKey);
    public void Setup(STAGE_TABLE stage) => Note($"stage {stage.n_ID}");
    public void Setup(MissionType type, MissionHelper.MissionStatus status, MissionSubType subType) => Note($"{type} {status} {subType}");
    public void SetupByGachaGroupId(int groupId) => Note($"group {groupId}");
    public int FirstEvent { set => Note($"event {value}"); }
    public void OnClickRewardBtn() => Note("prizes");
    public void GoShop(ShopTab tab) => Note($"tab {tab}");
}

public class LinkTests : EngineFixture
{
    private static readonly string[] Pages =
    [
        "UI_StoryStageSelect", "UI_EventStage", "UI_BossChallenge", "UI_BossStand", "UI_ChallengePopup", "UI_CoopStageSelectUI", "UI_Mission", "UI_ShopTop", "UI_Gacha",
        "UI_Research", "UI_FriendMain", "UI_WORLDBOSSEVENT", "UI_TotalWar", "UI_PvpRoomSelect", "UI_Qualifing",
    ];

    public LinkTests()
    {
        foreach (string page in Pages) Layouts.Add(page + ".layout", "<screen class=\"LinkedPage\"/>");
        // Fresh readers keep the built tables out, so the tests rest on the few rows that are
        // added here.
        VarnoDataManager.Reader = VarnoTextDataManager.Reader = new();
        Data.EXP_TABLE_DICT[1] = new() { n_ID = 1, n_STAMINA = 10, n_RANKEXP = 100, n_TOTAL_RANKEXP = 100 };
        // A player without experience is at level 1, where the row above allows 10 stamina.
        PlayerNetManager.Instance.playerInfo.netPlayerInfo = new();
        // The three stages stand for three cases: 111 is open, 911 costs far more energy than the
        // player can hold, and 811 asks for a rank far above his.
        Stage(1, 1, 1, rank: 1);
        Stage(9, 1, 1, rank: 1, energy: 9999);
        Stage(8, 1, 1, rank: 99);
    }

    private static void Stage(int main, int sub, int difficulty, int rank, int energy = 0)
    {
        // Main 8, sub 1 and difficulty 1 give 811. The ids stay distinct as long as sub and
        // difficulty have one digit.
        int id = main * 100 + sub * 10 + difficulty;
        Data.STAGE_TABLE_DICT[id] = new() { n_ID = id, n_MAIN = main, n_SUB = sub, n_DIFFICULTY = difficulty, n_RANK = rank, n_AP = energy, n_PLAY_COUNT = -1, w_BOSS_INTRO = "intro" };
    }

    private static void Follow(UILinkHelper.LINK link, int x, int y, int z, Callback? closed = null)
    {
        UILinkHelper.LoadUI(new HOWTOGET_TABLE { n_UILINK = (int)link, n_VALUE_X = x, n_VALUE_Y = y, n_VALUE_Z = z }, closed);
        // One link may open several pages in turn, up to three for a boss, and all of them must be
        // there before Told is read.
        Frames(240);
    }

    /// <summary>
    /// Each case holds a link, its three values and the expected entries, joined by "|". A value of
    /// 0 leaves its choice out: STORY with zeros opens the page without area, difficulty or popup.
    /// For CHALLENGE, z counts from 1 and the pages from 0, so 3 becomes page 2; with z at 0 no
    /// page is set, yet boss 811 is still found.
    /// </summary>
    [Theory]
    [InlineData(UILinkHelper.LINK.STORY, 1, 1, 1, "UI_StoryStageSelect area 1|UI_StoryStageSelect difficulty 1|UI_StoryStageSelect anew|UI_ChallengePopup stage 111")]
    [InlineData(UILinkHelper.LINK.STORY, 0, 0, 0, "UI_StoryStageSelect anew")]
    [InlineData(UILinkHelper.LINK.EVENT, 8, 0, 0, "UI_EventStage 8")]
    [InlineData(UILinkHelper.LINK.EVENT, 9, 1, 0, "UI_EventStage 9")]               // too little energy is no reason
    [InlineData(UILinkHelper.LINK.CHALLENGE, 0, 0, 3, "UI_BossChallenge |UI_BossChallenge page 2")]
    [InlineData(UILinkHelper.LINK.CHALLENGE, 1, 1, 1, "UI_BossChallenge |UI_BossChallenge page 0|UI_BossChallenge boss 111|UI_BossStand intro|UI_ChallengePopup stage 111")]
    [InlineData(UILinkHelper.LINK.CHALLENGE, 8, 1, 0, "UI_BossChallenge |UI_BossChallenge boss 811")]     // he doesn't fight yet
    [InlineData(UILinkHelper.LINK.COOP, 4, 0, 0, "UI_CoopStageSelectUI main 4|UI_CoopStageSelectUI ")]
    [InlineData(UILinkHelper.LINK.MISSION, 1, 0, 0, "UI_Mission Daily RUNNING Stage")]
    [InlineData(UILinkHelper.LINK.MISSION, 4, 51, 0, "UI_Mission event 51|UI_Mission Activity RUNNING Stage")]
    [InlineData(UILinkHelper.LINK.SHOP, 1, 0, 3, "UI_ShopTop index 3|UI_ShopTop Goods 1")]
    [InlineData(UILinkHelper.LINK.GACHA, 7, 0, 0, "UI_Gacha group 7")]
    [InlineData(UILinkHelper.LINK.RESEARCH, 2, 0, 0, "UI_Research Normal 2")]
    [InlineData(UILinkHelper.LINK.TOTAL_WAR, 0, 0, 0, "UI_TotalWar ")]
    [InlineData(UILinkHelper.LINK.PVP, 0, 0, 0, "UI_PvpRoomSelect |UI_PvpRoomSelect prizes")]
    [InlineData(UILinkHelper.LINK.PVP, 1, 0, 0, "UI_PvpRoomSelect ")]
    [InlineData(UILinkHelper.LINK.QUALITING, 0, 0, 0, "UI_Qualifing ")]
    public void A_link_opens_its_page_and_tells_it_what_to_show(UILinkHelper.LINK link, int x, int y, int z, string told)
    {
        int closed = 0;
        Follow(link, x, y, z, () => closed++);
        Assert.Equal(told.Split('|'), LinkedPage.Told);
        // Opening the pages must not count as the end of the jump; the callback is due only when
        // they have been closed again.
        Assert.Equal(0, closed);
        // Closes the pages from the top down and lets each one go before asking for the next.
        // However many there were, the callback may run only once.
        while (UIManager.Instance.LastUI is { } top)
        {
            top.OnClickCloseBtn();
            Frames(60);
        }
        Assert.Equal(1, closed);
    }

    [Fact]
    public void What_is_closed_to_the_player_opens_nothing_and_leaves_the_rest_alone()
    {
        int closed = 0;
        UIManager screens = UIManager.Instance;
        // This screen is open before the links are tried, to show that a link leading nowhere
        // doesn't close what is already there.
        VarnoUIBase below = UI.OpenNow(new ScreenId<VarnoUIBase>("UI_Below"));
        Follow(UILinkHelper.LINK.WEAPONS, 0, 0, 0, () => closed++);                          // has no page yet
        Follow((UILinkHelper.LINK)99, 0, 0, 0, () => closed++);
        UILinkHelper.LoadUI(12345, () => closed++);
        // Three links have been tried, but only two callbacks have run by now. From here on each
        // refused link adds one.
        Assert.Equal(2, closed);
        Assert.True(EngineObject.Exists(below));

        // Stage 811 asks for rank 99 and the player is at level 1, so the event page must not even
        // open.
        Follow(UILinkHelper.LINK.EVENT, 8, 1, 0, () => closed++);                            // the player's level is too low
        Assert.Equal(3, closed);
        // Here the link's own row sets the bar: its n_RANK of 4 is above the player's level,
        // whatever the page would allow.
        UILinkHelper.LoadUI(new HOWTOGET_TABLE { n_UILINK = (int)UILinkHelper.LINK.RESEARCH, n_RANK = 4 }, () => closed++);
        Frames(240);
        Assert.Equal(4, closed);
        Assert.Empty(LinkedPage.Told);

        // A screen that nobody has made holds up no other.
        UI.Open(new ScreenId("UI_Nowhere"));
        UI.Open(new ScreenId("UI_Mission"));
        Frames(120);
        Assert.True(UI.IsOpen(MissionScreens.Tasks));
        Assert.False(UI.IsOpen(new ScreenId("UI_Nowhere")));
    }

    [Fact]
    public void A_page_that_a_jump_has_thrown_away_hears_of_no_end()
    {
        UI.Open(new ScreenId("UI_Gacha"));
        Frames(120);
        VarnoUIBase kiln = UI.Find(new ScreenId("UI_Gacha"))!;
        // The kiln's Setup is handed over as what to do when the shop closes, and it would add an
        // entry to Told.
        UI.Open(new ScreenId("UI_ShopTop"), kiln.Setup);
        Frames(120);
        // Opening the two pages has left entries of its own; without them, whatever turns up later
        // comes from closing the shop.
        LinkedPage.Told.Clear();
        // The kiln is gone before the shop closes, so the callback belongs to a removed page and
        // has to be left out.
        EngineObject.Remove(kiln.SceneObject);
        UI.Find(new ScreenId("UI_ShopTop"))!.OnClickCloseBtn();
        Frames(60);
        Assert.Empty(LinkedPage.Told);
    }
}
