using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Research;

namespace Varno.Game.Tests;

/// <summary>A day in the Lab, between client and server. It is noon: of the three teas one was missed, one is ready, one is still to come.</summary>
public sealed class ResearchTests : ServedGame
{
    private const int Flakes = 200003, Crystals = 2;

    private static ResearchHelper Lab => ResearchHelper.Instance;
    private static int Held(int item) => PlayerHelper.Instance.GetItemValue(item);

    private void Begin()
    {
        Start();
        Login();
        foreach (int stage in new[] { 121, 131, 141 })
        {
            Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
            Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)StageResult.Win }, done));
        }
        Assert.True(PlayerHelper.Instance.GetLV() >= VarnoConst.OPENRANK_RESEARCH);
    }

    [Fact]
    public void A_test_takes_materials_and_time_and_counts_for_the_day()
    {
        Begin();
        int flakes = Held(Flakes), made = Held(100001);
        Lab.CollectUIViewData(1, true, true, true);
        Assert.Equal((6, 1), (Lab.FilteredDataCount, Lab.GetIdleResearchSlot()));
        Ask(new ResearchStartReq { ResearchID = 101, Slot = 1 });
        Assert.Equal((flakes - 5, int.MaxValue), (Held(Flakes), Lab.GetIdleResearchSlot()));
        Assert.Equal(ResearchHelper.ResearchNaviTalk.RESEARCH_ING, Lab.GetNormalResearchTalk());

        AssertRefused(new ReceiveResearchReq { Slot = 1 });

        WallClock.Set(WallClock.UtcNow.AddMinutes(30));
        Assert.True(Lab.IsAnyNormalResearchDoneByLevel(1) && !Lab.IsAnyNormalResearchDoneByLevel(2));
        Ask(new ReceiveResearchReq { Slot = 1 });
        Until(() => MissionHelper.Instance.CheckMissionCompleted(10004));
        Assert.Equal((made + 5, 50, 1), (Held(100001), PlayerHelper.Instance.GetResearchExp(), Lab.GetIdleResearchSlot()));

        // Who can't wait pays for every hour that has begun.
        Ask(new ResearchStartReq { ResearchID = 102, Slot = 1 });
        int crystals = Held(Crystals);
        Ask(new ReceiveResearchReq { Slot = 1, IsBoost = 1 });
        Assert.Equal(crystals - 5, Held(Crystals));
    }

    [Fact]
    public void Bought_services_shorten_tests_and_strengthen_tea()
    {
        Begin();
        Give(RewardType.Item, Crystals, 5000);
        Ask(new PurchaseItemReq { ShopItemID = 40101, Count = 1 });
        Ask(new ResearchStartReq { ResearchID = 101, Slot = 1 });
        NetResearchInfo table = Lab.GetResearchInfo(101)!;
        Assert.Equal(1440, table.FinishTime - table.StartTime);

        // Another one makes the tea stronger.
        Ask(new PurchaseItemReq { ShopItemID = 40104, Count = 1 });
        int energy = Me.ActionPoint, tea = Data.RESEARCH_TABLE_DICT[3].n_GET_AP;
        Ask(new ReceiveFreeResearchReq { ResearchID = 3 });
        Assert.Equal(tea * 120 / 100, Me.ActionPoint - energy);
    }

    [Fact]
    public void A_festivals_tests_begin_only_while_it_lasts()
    {
        const int Small = 1001, Tokens = 310001;
        WallClock.Set(new(2026, 11, 20, 12, 0, 0, DateTimeKind.Utc));
        Begin();
        AssertRefused(new ResearchStartReq { ResearchID = Small, Slot = 1 });
        Assert.Empty(ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_RESEARCH, VarnoGameManager.Instance.ServerUnixTimeNowUTC));
        EVENT_TABLE festival = Data.EVENT_TABLE_DICT[Data.RESEARCH_TABLE_DICT[Small].n_EVENT];
        WallClock.Set(DateTimeOffset.FromUnixTimeSeconds(VarnoTableHelper.Instance.ServerDateToUTC(festival.s_BEGIN_TIME)).UtcDateTime.AddHours(1));
        Login();
        Lab.CollectUIViewData(festival.n_TYPE_X, true, true, true);
        Assert.Equal(2, Lab.FilteredDataCount);
        Ask(new ResearchStartReq { ResearchID = Small, Slot = 1 });
        WallClock.Set(WallClock.UtcNow.AddHours(1));
        Ask(new ReceiveResearchReq { Slot = 1 });
        Assert.Equal(Data.RESEARCH_TABLE_DICT[Small].n_ITEMCOUNT, Held(Tokens));
    }

    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(3600, 20, 1)]
    [InlineData(3601, 50, 2)]
    [InlineData(7200, 100, 2)]
    public void Part_of_a_second_or_an_hour_counts_whole(int seconds, int less, int hours) =>
        Assert.Equal(((int)Math.Ceiling(seconds * (100 - less) / 100m), hours), (LabTimes.Of(new() { n_TIME = seconds }, less), LabTimes.HoursBegun(seconds)));

    [Fact]
    public void Free_tests_have_their_hours()
    {
        Begin();
        int crystals = Held(Crystals);
        Assert.True(Lab.DisplayHint);
        Assert.Equal(ResearchHelper.ResearchNaviTalk.FREE_RESEARCH_GET, Lab.GetFreeResearchTalk());
        Collect(1);
        Collect(3);
        Assert.Equal(ResearchHelper.ResearchNaviTalk.FREE_RESEARCH_MISS, Lab.GetFreeResearchTalk());
        Assert.False(Lab.DisplayHint);
        Assert.Equal(crystals, Held(Crystals));
        Collect(2);
        Assert.Equal((ResearchHelper.ResearchNaviTalk.FREE_RESEARCH_ING, crystals - 10), (Lab.GetFreeResearchTalk(), Held(Crystals)));

        AssertRefused(new ReceiveFreeResearchReq { ResearchID = 4 });
        WallClock.Set(WallClock.UtcNow.AddHours(7));
        Collect(4);
        Assert.Equal(ResearchHelper.ResearchNaviTalk.FREE_RESEARCH_ALLCLEAR, Lab.GetFreeResearchTalk());

        static void Collect(int test) => Ask(new ReceiveFreeResearchReq { ResearchID = test });
    }
}
