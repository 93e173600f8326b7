using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Missions;

namespace Varno.Game.Tests;

public class MissionRuleTests : Workshop
{
    private const int Id = 1;

    private static MissionHelper Missions => MissionHelper.Instance;

    private static MISSION_TABLE Mission(int id, MissionType type = MissionType.Achievement, MissionCondition condition = MissionCondition.PlayerLevelReached,
        int x = 1, int y = 0, int z = 0) => Data.MISSION_TABLE_DICT[id] =
        new() { n_ID = id, n_TYPE = (int)type, n_CONDITION = (int)condition, n_CONDITION_X = x, n_CONDITION_Y = y, n_CONDITION_Z = z };

    private static void Received(int id, sbyte received = 1) =>
        Net.dicMission[id] = new() { netMissionInfo = new() { MissionID = id, Received = received } };
    private static void Count(int counter, int count) =>
        Net.dicMissionProgress[counter] = new() { netMissionProgressInfo = new() { CounterID = counter, Count = count } };
    private static void Card(int copy, int id, int exp = 0, sbyte star = 0) =>
        Net.dicCard[copy] = new() { netCardInfo = new() { CardSeqID = copy, CardID = id, Exp = exp, Star = star } };

    // The player is at level 6, as are things with 500 to 599 points.
    [Theory]
    [InlineData(MissionCondition.SpecificStageCompleted, 7, 0, 0, 1, 1)]
    [InlineData(MissionCondition.SpecificStageCompleted, 9, 0, 0, 0, 1)]
    [InlineData(MissionCondition.PlayerLevelReached, 8, 0, 0, 6, 8)]
    [InlineData(MissionCondition.ArenaRankingReached, 3, 5, 0, 2, 3)]
    [InlineData(MissionCondition.EnhanceWeaponCountReached, 3, 6, 0, 1, 3)]
    [InlineData(MissionCondition.EnhanceWeaponExpertCountReached, 3, 7, 0, 1, 3)]
    [InlineData(MissionCondition.WeaponTypeCollectionReached, 3, 4, 0, 2, 3)]
    [InlineData(MissionCondition.WeaponTypeRarityTotalStarReached, 4, 2, 9, 3, 9)]
    [InlineData(MissionCondition.WeaponStarAndExpertReached, 1, 3, 9, 7, 9)]
    [InlineData(MissionCondition.WeaponStarAndExpertReached, 1, 4, 9, 0, 9)]
    [InlineData(MissionCondition.StageClearStarReached, 7, 2, 0, 1, 1)]
    [InlineData(MissionCondition.StageClearStarReached, 7, 3, 0, 0, 1)]
    [InlineData(MissionCondition.ScenarioStageStarReached, 3, 9, 0, 3, 9)]
    [InlineData(MissionCondition.SecretStageStartCollectionReached, 5, 0, 0, 3, 5)]
    [InlineData(MissionCondition.CardRarityStarReached, 9, 2, 4, 3, 9)]
    [InlineData(MissionCondition.CardRarityStarReached, 2, 2, 4, 2, 2)]
    [InlineData(MissionCondition.CardRarityLevelReached, 9, 2, 6, 1, 9)]
    [InlineData(MissionCondition.CardTypeReached, 8, 9, 0, 2, 9)]
    [InlineData(MissionCondition.KillEnemyAccumulated, 50, 0, 0, 0, 50)]
    [InlineData(MissionCondition.RecordGridRankingReached, 1, 1, 1, 0, 255)]
    [InlineData((MissionCondition)104, 1, 1, 1, 0, 255)]
    public void Progress_and_target_of_each_kind(MissionCondition condition, int x, int y, int z, int progress, int target)
    {
        Weapon(1, rarity: 2, type: 4);
        Weapon(2, rarity: 1, type: 6);
        OwnWeapon(1, exp: 550, star: 3).netExpertInfos = [new() { ExpertType = 1, ExpertLevel = 3 }, new() { ExpertType = 2, ExpertLevel = 4 }];
        OwnWeapon(2, exp: 400, star: 5);
        Data.STAGE_TABLE_DICT[7] = new() { n_ID = 7, n_MAIN = 3 };
        Data.STAGE_TABLE_DICT[8] = new() { n_ID = 8, n_MAIN = 3 };
        Net.dicStage[7] = new() { netStageInfo = new() { StageID = 7, Star = 5 }, StageSecretList = [1, 2] };
        Net.dicStage[8] = new() { netStageInfo = new() { StageID = 8, Star = 1 }, StageSecretList = [1] };
        // Cards 1 and 2 are remembered with a star of 4; 2 is still there, 3 has the star itself, 4 is too common.
        for (int card = 1; card <= 4; card++) Data.CARD_TABLE_DICT[card] = new() { n_ID = card, n_RARITY = card == 4 ? 1 : 2, n_TYPE = card < 3 ? 8 : 4 };
        Data.GALLERY_TABLE_DICT[50] = new() { n_ID = 50, n_CONDITION = (int)GalleryCondition.UpgradeStar, n_CONDITION_X = 4 };
        Net.galleryInfo.GalleryCardList = [new() { GalleryMainID = 1, GalleryIDList = [50] }, new() { GalleryMainID = 2, GalleryIDList = [50] }];
        Card(11, 2, star: 4);
        Card(12, 3, exp: 1000, star: 4);
        Card(13, 4, exp: 1000, star: 5);

        MISSION_TABLE row = Mission(Id, MissionType.Achievement, condition, x, y, z);
        Assert.Equal((progress, target), (Missions.GetMissionProgressCount(Id), Missions.GetMissionProgressTotalCount(Id)));
        Assert.Equal(progress >= target, Missions.CheckMissionCompleted(Id));

        // A counter comes before everything else.
        row.n_COUNTER = 5;
        Count(5, 1000);
        Assert.Equal((1000, true), (Missions.GetMissionProgressCount(Id), Missions.CheckMissionCompleted(Id)));
    }

    [Fact]
    public void A_mission_waits_for_what_comes_first()
    {
        Mission(2).n_OPEN_CONDITION = (int)MissionOpenCondition.MissionComplete;
        Data.MISSION_TABLE_DICT[2].n_OPEN_CONDITION_X = Id;
        Received(Id, 0);
        Assert.False(Missions.CheckMissionCompleted(2));
        Received(Id);
        Assert.True(Missions.CheckMissionCompleted(2));
        Assert.Equal((0, 255), (Missions.GetMissionProgressCount(9), Missions.GetMissionProgressTotalCount(9)));
        Assert.False(Missions.CheckMissionCompleted(9));

        // The guild's siege has scores beyond an int.
        Mission(3, condition: MissionCondition.CrusadeScoreReached, y: int.MaxValue);
        CrusadeSystem.Instance.PlayerInfoCache = new() { Score = 1L << 31 };
        Assert.True(Missions.CheckMissionCompleted(3));
    }

    [Fact]
    public void The_list_shows_what_is_ready_first()
    {
        for (int id = 1; id <= 8; id++) Mission(id, x: id is 3 or 4 ? 1 : 10).n_SUB_TYPE = 2;
        Received(1);
        Received(2, 0);
        Data.MISSION_TABLE_DICT[5].n_END_RANK = 5;             // only for players below level 6
        Data.MISSION_TABLE_DICT[6].n_SUB_TYPE = 0;             // on every tab
        Data.MISSION_TABLE_DICT[7].n_SUB_TYPE = 1;
        Assert.Equal("4 3 2 6 8", Shown(MissionHelper.MissionStatus.RUNNING));
        Assert.Equal("1", Shown(MissionHelper.MissionStatus.DONE));
        Assert.Equal("4 3 2 6 8 1", Shown(MissionHelper.MissionStatus.ALL));

        static string Shown(MissionHelper.MissionStatus status)
        {
            Missions.CollectUIViewData(MissionType.Achievement, status, 2);
            return string.Join(' ', Enumerable.Range(0, Missions.FilteredDataCount).Select(i => Missions.GetUIViewData(i).n_ID));
        }
    }

    [Fact]
    public void One_claim_takes_what_it_completes_itself_but_wastes_no_energy()
    {
        // 25 at once, and one that their points complete.
        for (int id = 1; id <= 25; id++) Mission(id, MissionType.Daily).n_ACTIVITY = 1;
        Received(25, 0);
        Assert.Equal([.. Enumerable.Range(1, 21)], Claim(out bool wasted));
        Assert.False(wasted);
        Assert.Equal((sbyte)0, Assert.Single(Net.dicMission).Value.netMissionInfo!.Received);

        Data.MISSION_TABLE_DICT.Clear();
        Mission(1, MissionType.Daily, MissionCondition.ActivityReached, y: 20);
        Mission(2, MissionType.Daily).n_ACTIVITY = 20;
        Assert.Equal([2, 1], Claim(out _));

        (VarnoConst.EP_MAX, Player.EventActionPoint) = (100, 95);
        for (int id = 3; id <= 5; id++) Mission(id, MissionType.Daily).n_EP = 3;
        Assert.Equal([2, 5, 1], Claim(out wasted));
        Assert.True(wasted);

        static List<int> Claim(out bool wasted) => Missions.GetMissionCouldBeRetrievedListIncludePredict(MissionType.Daily, 0, out wasted);
    }

    [Fact]
    public void Events_and_periods_decide_what_is_told()
    {
        VarnoConst.OPENRANK_DAILY_MISSION = 7;
        Mission(1, MissionType.Daily).n_END_RANK = 10;
        Mission(2, MissionType.MultiPlayer);
        Mission(3, MissionType.Activity).n_SUB_TYPE = 4;
        Assert.False(Missions.DisplayHint || Missions.DisplayDailySuggest || Missions.HasMissionToRetrieve(MissionType.Activity, 4));
        Data.EVENT_TABLE_DICT[1] = new() { n_ID = 1, n_TYPE = (int)EventType.EVENT_MISSION, n_TYPE_X = 4, n_AREA_VERSION = 255 };
        ExtendDataHelper.Instance.Reset();
        Assert.True(Missions.DisplayHint && Missions.HasMissionToRetrieve(MissionType.Activity, 4));
        Received(3);
        Assert.False(Missions.DisplayHint);
        VarnoConst.OPENRANK_DAILY_MISSION = 6;
        Assert.True(Missions.DisplayHint);
        Data.MISSION_TABLE_DICT[1].s_BEGIN_TIME = Data.MISSION_TABLE_DICT[1].s_END_TIME = "2001-01-01 00:00:00";
        Assert.False(Missions.DisplayHint);
        // Nobody is called to the month's presents before their page opens.
        Mission(4, MissionType.MonthActivity, x: 2);
        VarnoConst.OPENRANK_MONTHLY_ACTIVE = 7;
        Assert.False(Missions.DisplayHint);
        VarnoConst.OPENRANK_MONTHLY_ACTIVE = 6;
        Assert.True(Missions.DisplayHint);
    }

    [Fact]
    public void The_event_for_new_players_goes_with_its_last_mission()
    {
        const int NewPlayers = 15;
        Data.EVENT_TABLE_DICT[1] = new() { n_ID = 1, n_TYPE = (int)EventType.EVENT_MISSION, n_TYPE_X = NewPlayers, n_AREA_VERSION = 255 };
        Mission(1, MissionType.Activity).n_SUB_TYPE = NewPlayers;
        MISSION_TABLE unclear = Mission(2, MissionType.Activity);
        (unclear.n_SUB_TYPE, unclear.s_CREATE_TIME) = (NewPlayers, "some day");
        Assert.Single(Events());
        Received(1);
        Assert.Empty(Events());

        static List<EVENT_TABLE> Events() => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_MISSION, 0);
    }
}
