using Varno.Game.Rooms;

namespace Varno.Game.Tests;

public class PlayerHelperTests : Workshop
{
    private static PlayerHelper Players => PlayerHelper.Instance;

    [Fact]
    public void Energy_comes_back_with_the_servers_clock()
    {
        int now = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        (VarnoConst.AP_RECOVER_TIME, VarnoConst.EP_MAX, VarnoConst.EP_RECOVER_TIME) = (5, 12, 5);
        (Player.ActionPoint, Player.ActionPointTimer, Player.EventActionPoint, Player.EventActionPointTimer) = (10, now - 1799, 10, now - 1799);
        Assert.Equal((60, 15, 12), (Players.GetStaminaLimit(), Players.GetStamina(), Players.GetEventStamina()));
        Player.Exp = 50;
        Assert.Equal((1, 10, 10), (Players.GetLV(), Players.GetStaminaLimit(), Players.GetStamina()));
        Net.playerInfo = new();
        Assert.Equal((0, 0, 0), (Players.GetStamina(), Players.GetEventStamina(), Players.GetExp()));
    }

    [Fact]
    public void A_recipe_takes_money_and_either_kind_of_crystal()
    {
        Hold((1, 500), (2, 40), (3, 60), (9, 1));
        Data.MATERIAL_TABLE_DICT[1] = new() { n_MONEY = 500, n_MATERIAL_1 = 2, n_MATERIAL_MOUNT1 = 100, n_MATERIAL_3 = 9, n_MATERIAL_MOUNT3 = 1 };
        Assert.True(Players.CheckMaterialEnough(1, out int missing));
        Assert.Equal(0, missing);
        Hold((3, 59), (9, 0));
        Assert.False(Players.CheckMaterialEnough(1, out missing));
        Assert.Equal(2, missing);
        // Crystals are no money.
        Hold((1, 499), (3, 10000), (9, 1));
        Assert.False(Players.CheckMaterialEnough(1, out missing));
        Assert.Equal(0, missing);
        Assert.False(Players.CheckMaterialEnough(77, out _));
    }

    [Fact]
    public void Tutorial_steps_go_on_where_the_player_stopped()
    {
        void Step(int id, int pre, string trigger = "", int save = 0) =>
            Data.TUTORIAL_TABLE_DICT[id] = new() { n_ID = id, n_PRE = pre, s_TRIGGER = trigger, n_SAVE = save };
        Step(1, 0);
        Step(3, 0, save: 3);
        Step(7, 2, "UI_Crew");
        Step(8, 7, "UI_Shop");
        Step(9, 6, "!x/UI_Shop", save: 9);
        Step(10, 5, "UI_Hometop");
        Assert.Equal(1, Players.GetCurrentTutorialID());
        Net.TutorialList.AddRange([1, 3, 7]);
        Assert.Equal(3, Players.GetCurrentTutorialID());
        Assert.Equal([9], Players.GetListTutorialBySave().Select(row => row.n_ID));
        Assert.Equal((9, 10, 9), (Players.GetTutorialNonLinear("UI_Shop"), Players.GetTutorialNonLinear("UI_Crew"), Players.GetTutorialNonLinear("")));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(100, 1)]
    [InlineData(101, 2)]
    [InlineData(999, 2)]
    public void A_score_has_a_rank(int score, int tier)
    {
        Assert.Equal(1, Players.GetSeasonTier());
        Data.HUNTERRANK_TABLE_DICT[1] = new() { n_PT_MAX = 100, n_MAIN_RANK = 1 };
        Data.HUNTERRANK_TABLE_DICT[2] = new() { n_PT_MAX = 200, n_MAIN_RANK = 2 };
        Players.UpdateMatchHunterRankTable(score);
        Assert.Equal((score, tier), (VarnoBattleServerManager.Instance.CurrentScore, Players.GetSeasonTier()));
    }

    [Fact]
    public void Friends_are_online_or_away_for_a_while()
    {
        foreach (string key in new[] { "FRIENDLIST_STATUS_BATTLE", "FRIENDLIST_STATUS_ONLINE", "STATUS_OFFLINE" }) Say(key, key);
        Say("FRIEND_OFFLINE_MORE_THAN_DAYS", "{0} d");
        Say("FRIEND_OFFLINE_LESS_THAN_DAY", "{0} h");
        Say("FRIEND_OFFLINE_LESS_THAN_HOURS", "{0} min");
        LocalizationManager.Instance.LoadVarnoTextTable();

        int now = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        Assert.Equal([(true, "FRIENDLIST_STATUS_BATTLE"), (true, "FRIENDLIST_STATUS_ONLINE"), (false, "7 d")], new[] { 2, 1, 0 }.Select(Status));
        Assert.Equal(["STATUS_OFFLINE", "STATUS_OFFLINE", "1 min", "60 min", "1 h", "24 h", "1 d", "7 d"],
            new[] { -50, 60, 90, 3600, 3601, 86400, 90000, 30 * 86400 }.Select(away => Status(now - away).Item2));

        void Say(string key, string text) => VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT[key] = new() { w_KEY = key, w_ENG = text };
        (bool, string) Status(int busy) => (Players.GetOnlineStatus(busy, out string text), text);
    }

    [Fact]
    public void Only_the_player_is_the_player()
    {
        VarnoPlayerLocalData.Instance.SaveData.CurrentPlayerID = "";
        Assert.False(Players.CheckPlayerIsSelf(""));
        VarnoPlayerLocalData.Instance.SaveData.CurrentPlayerID = "ab";
        Assert.Equal([true, false, false], new[] { "ab", "AB", null }.Select(Players.CheckPlayerIsSelf));
    }
}
