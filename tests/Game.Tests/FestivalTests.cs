using Varno.Game.Events;
using Varno.Game.Missions;

namespace Varno.Game.Tests;

/// <summary>The festivals between client and server: when they are on, what is found there, and what that brings.</summary>
public sealed class FestivalTests : ServedGame
{
    private const int Garden = 15201, Gate = 152011, Wheel = 152012, Bulb = 310002, Concert = 15101, Booth = 151011, Token = 310001, Doorbell = 14;

    private static int Held(int item) => Player.GetItemValue(item);
    private static int Found(int festival) => MissionHelper.Instance.GetMissionCounter(festival);

    private static StageEndRes Play(int stage, int ratio = 1)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done, ratio));
        return Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)StageResult.Win, Star = 7 }, done));
    }

    private void StartOn(DateTime time)
    {
        WallClock.Set(time);
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
    }

    [Fact]
    public void The_garden_opens_each_weekend_and_pays_its_ranking_on_monday()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        AssertRefused(new StageStartReq { StageID = Gate });
        // The client knows the next weekend, and the one after it once that is over.
        Assert.Equal("2026-12-25 17:00:00", ExtendDataHelper.Instance.EVENT_TABLE_DICT[Garden].s_BEGIN_TIME);
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Login();
        AssertRefused(new StageStartReq { StageID = Wheel });             // one step after the other
        Play(Gate);
        Play(Gate, ratio: 3);
        Assert.Equal((Held(Bulb), Held(Bulb)), (Found(Garden), Found(Garden)));
        Assert.InRange(Held(Bulb), 15 + 3 * 5, 15 + 3 * 7);

        // The neighbours have found as much as half the weekend lets them.
        List<EventRankingInfo> top = Ask(new RetrieveEventRankingReq { EventID = Garden, StartRanking = 1, StopRanking = 30 }).EventRankingList;
        EventRankingInfo own = Ask(new RetrievePersonnelEventRankingReq { EventID = Garden }).EventRanking!;
        Assert.Equal([.. Enumerable.Range(1, 21)], top.Select(p => p.Ranking));
        Assert.Equal(top.Select(p => p.Score), top.Select(p => p.Score).OrderDescending());
        Assert.Equal((own.PlayerID, own.Score), (top[own.Ranking - 1].PlayerID, Found(Garden)));
        Assert.InRange(own.Ranking, 2, 20);

        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Login();
        AssertRefused(new StageStartReq { StageID = Gate });
        Assert.Equal((0, "2027-01-01 17:00:00"), (Found(Garden), ExtendDataHelper.Instance.EVENT_TABLE_DICT[Garden].s_BEGIN_TIME));
        NetMailInfo letter = Assert.Single(Ask(new RetrieveMailListReq()).MailList, m => m.TitleID == 2);
        Assert.Equal(VarnoConst.ITEMID_FREE_JEWEL, letter.AttachmentID1);
    }

    [Fact]
    public void Guests_of_honour_find_more_and_presents_are_given_once_a_month()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Play(Booth);
        int before = Held(Token);
        Give(RewardType.Character, Doorbell);
        Ask(new CharacterStandbyReq { CharacterId = Doorbell });
        Play(Booth);
        Assert.InRange(Held(Token) - before, 6, 9);                       // half as much again as 4 to 6
        List<int> steps = [.. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.EventScoreReward && m.n_SUB_TYPE == Concert).Select(m => m.n_ID)];
        Ask<List<NetRewardInfo>>(done => VarnoGameManager.Instance.ReceiveMissionRewardReq(steps, done));
        Assert.Equal(steps[..1], steps.Where(MissionHelper.Instance.CheckMissionRewardRetrieved));
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = steps });

        WallClock.Set(new(2027, 1, 2, 12, 0, 0));
        Login();
        Assert.Equal(0, Found(Concert));
        Assert.DoesNotContain(steps, MissionHelper.Instance.CheckMissionRewardRetrieved);
        Assert.True(Held(Token) > 0);
    }

    [Fact]
    public void A_box_gives_each_prize_as_often_as_it_holds_it()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Give(RewardType.Item, Token, 100);
        BOXGACHACONTENT_TABLE[] prizes = [.. Data.BOXGACHACONTENT_TABLE_DICT.Values.Where(p => p.n_GROUP == 1)];
        int all = prizes.Sum(p => p.n_TOTAL);
        AssertRefused(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 102, Count = 1 });
        AssertRefused(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 101, Count = all + 1 });
        AssertRefused(new ResetBoxGachaStatusReq { EventID = Concert });
        Ask(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 101, Count = all });
        Assert.Equal(100 - all, Held(Token));
        Assert.Equal(prizes.ToDictionary(p => p.n_ID, p => p.n_TOTAL), Ask(new RetrieveBoxGachaRecordReq { EventID = Concert, CurrentBoxGachaID = 101 }).BoxGachaRecordList.ToDictionary(r => r.GachaID, r => r.Count));
        Assert.Equal(102, Ask(new ResetBoxGachaStatusReq { EventID = Concert }).BoxGachaStatus!.CurrentBoxGachaID);
        Assert.NotEmpty(Ask(new RetrieveBoxGachaRecordReq { EventID = Concert, CurrentBoxGachaID = 101 }).BoxGachaRecordList);
        Ask(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 102, Count = 1 });
    }
}
