using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Screens.Profile;

namespace Varno.Screens.Tests;

/// <summary>On a Saturday, when the garden is open.</summary>
public class RankingPageTests() : ScreenFixture(day: 4)
{
    private const int Garden = 15201, Gate = 152011;

    private static string[] Texts(VarnoUIBase page, string name) => [.. page.SceneObject.GetAllBelow<RankingScrollCell>().Select(row => row.SceneObject.GetAllBelow<Text>().First(t => t.SceneObject.Name == name).Value)];

    /// <summary>What the player's own row says; nothing until it is there.</summary>
    private static string Own(VarnoUIBase page, string name) =>
        Part<Transform>(page, "ownRow").SceneObject.GetAllBelow<Text>().FirstOrDefault(t => t.SceneObject.Name == name)?.Value ?? "";

    [Fact]
    public void A_festival_has_a_board_and_the_player_a_place_on_it_once_something_is_found()
    {
        Until(() => VarnoCommunityManager.Instance.RankingUIFlag, 60);
        string power = Player.GetBattlePower().Grouped();                       // as the boards of strength know it
        foreach (SocketPlayerHUD known in VarnoCommunityManager.Instance.dicHUD.Values) known.m_Name = "Until today";
        RankingMainUI page = Open<RankingMainUI>("UI_RankingMain", ui => ui.Setup(Garden));
        Until(() => Texts(page, "textName") is [.., _]);
        Assert.DoesNotContain("Until today", Texts(page, "textName"));
        Assert.Equal(("1", "Not yet"), (Texts(page, "textRank")[0], Own(page, "textValue")));
        Assert.DoesNotContain(Texts(page, "textName"), name => name.All(char.IsDigit));        // everybody is known by name
        page.OnClickCloseBtn();
        Gone(page);

        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[20].n_TOTAL_RANKEXP);
        Clear(Gate);
        page = Open<RankingMainUI>("UI_RankingMain", ui => ui.Setup(Garden));
        Until(() => Own(page, "textRank") .Length > 0);
        (int place, string found) = (int.Parse(Own(page, "textRank")), Own(page, "textValue"));
        Part<Toggle>(page, "where", 1).IsOn = true;
        Until(() => Texts(page, "textRank").Contains($"{place}") && Texts(page, "textRank")[0] != "1");
        Assert.Equal(found, Texts(page, "textValue")[Array.IndexOf(Texts(page, "textRank"), $"{place}")]);

        // A friend's boards have no festivals: the board of power comes, and the player stands there alone.
        Part<Toggle>(page, "who", 1).IsOn = true;
        Until(() => Texts(page, "textRank") is ["1"]);
        Assert.Equal(power, Texts(page, "textValue")[0]);
        Assert.Single(page.SceneObject.GetAllBelow<RankingRow>());
    }

    [Fact]
    public void Whoever_is_chosen_keeps_the_rank_of_his_row_when_places_change()
    {
        Until(() => VarnoCommunityManager.Instance.RankingUIFlag, 60);
        foreach (SocketRankingInfo row in VarnoCommunityManager.Instance.dicRankingList[RankType.TopPower]) row.m_Rank += 5;
        RankingMainUI page = Open<RankingMainUI>("UI_RankingMain", ui => ui.Setup(0));
        Until(() => Texts(page, "textRank") is ["1", ..]);
        Assert.Equal("1", Part<Text>(page, "TargetRank").Value);
    }

    /// <summary>In the first hours of a siege no guild has a place.</summary>
    [Fact]
    public void A_board_of_guilds_shows_the_own_one_before_any_has_a_place()
    {
        const int Siege = 15701;
        Net.TutorialList = [.. Data.TUTORIAL_TABLE_DICT.Keys];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.GUILD_FOUND_LEVEL - 1].n_TOTAL_RANKEXP);
        GuildSystem.Instance.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => GuildSystem.Instance.HasGuild);
        Ask<bool>(done => CrusadeSystem.Instance.RetrieveCrusadeInfo(() => done(true)));
        WallClock.Set(DateTimeOffset.FromUnixTimeSeconds(CrusadeSystem.Instance.EventStartTime).UtcDateTime.AddDays(7).AddSeconds(30));
        Ask(new RetrieveNewMailCountReq());
        Until(() => GameServerService.Instance.DayChange);
        RankingMainUI page = Open<RankingMainUI>("UI_RankingMain", ui => ui.Setup(Siege));
        Until(() => Part<Text>(page, "TargetName").Value == "Loose Bricks");
        Assert.True(Part<Transform>(page, "emptyNote").SceneObject.IsOn);
        Assert.False(Part<Transform>(page, "choices").SceneObject.IsOn);
    }
}
