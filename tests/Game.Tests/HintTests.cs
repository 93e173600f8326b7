using Varno.Game.Home;

namespace Varno.Game.Tests;

public class HintTests : Workshop
{
    private const int Spark = 50;

    private static HintHelper Hints => HintHelper.Instance;

    [Fact]
    public void A_moonstrike_tells_when_it_can_be_unlocked_and_when_it_can_grow()
    {
        Data.FS_TABLE_DICT[1] = new() { n_ID = 1, n_FS_ID = 1, n_LV = 1 };
        Data.FS_TABLE_DICT[2] = new() { n_ID = 2, n_FS_ID = 2, n_LV = 1, n_UNLOCK_ID = Spark, n_UNLOCK_COUNT = 5, n_UNLOCK_LV = 3 };
        Stars(StarTableType.FinalStrike, 1, (0, Spark, 10));
        Net.dicFinalStrike.Value(1).netFinalStrikeInfo = new() { FinalStrikeID = 1, Level = 3 };
        Assert.False(Hints.IsAnyFinalStrikeCanStrengthen());
        Hold((Spark, 5));
        Assert.True(Hints.IsAnyFinalStrikeCanStrengthen() && Hints.IsFinalStrikeCanUnLock(2));
        Assert.False(Hints.IsFinalStrikeCanUnLock(1) || Hints.IsFinalStrikeCanStarUp(1));

        Net.dicFinalStrike.Value(2).netFinalStrikeInfo = new() { FinalStrikeID = 2, Level = 1 };
        Assert.False(Hints.IsAnyFinalStrikeCanStrengthen());
        Hold((Spark, 10));
        Assert.True(Hints.IsFinalStrikeCanStarUp(1) && Hints.IsAnyFinalStrikeCanStrengthen());
        // No mark leads to a locked door.
        VarnoConst.OPENRANK_FS = 7;
        Assert.False(Hints.IsAnyFinalStrikeCanStrengthen());
        VarnoConst.OPENRANK_FS = 6;
        // The highest star has nothing above it.
        Net.dicFinalStrike.Value(1).netFinalStrikeInfo = new() { FinalStrikeID = 1, Level = 3, Star = 1 };
        Assert.False(Hints.IsFinalStrikeCanStarUp(1) || Hints.IsAnyFinalStrikeCanStrengthen());
    }

    [Fact]
    public void Sparring_and_the_guide_have_their_marks()
    {
        void Reward(int id, MultiPlayGachaType type, int matches) =>
            Data.PVP_REWARD_TABLE_DICT[id] = new() { n_ID = id, n_TYPE = (int)type, n_COUNTER = (int)type, n_CONDITION_X = matches, n_GACHACOUNT = 1 };
        Reward(1, MultiPlayGachaType.PVP_DAILY, 0);
        Reward(2, MultiPlayGachaType.PVP_DAILY, 3);
        Reward(3, MultiPlayGachaType.PVP_WEEKLY, 9);
        Assert.False(Hints.DisplayPvpRewardHint);
        Net.dicMissionProgress[1] = new() { netMissionProgressInfo = new() { CounterID = 1, Count = 3 } };
        Net.mmapMultiPlayGachaRecord.Add(MultiPlayGachaType.PVP_DAILY, new());
        Assert.True(Hints.DisplayPvpRewardHint);
        VarnoConst.OPENRANK_PVP = 7;
        Assert.False(Hints.DisplayPvpRewardHint);
        VarnoConst.OPENRANK_PVP = 6;
        Net.mmapMultiPlayGachaRecord.Add(MultiPlayGachaType.PVP_DAILY, new());
        Assert.False(Hints.DisplayPvpRewardHint);
        // Season matches have boxes of their own.
        Reward(4, MultiPlayGachaType.ARENA_DAILY, 1);
        Assert.False(Hints.DisplaySeasonRewardHint);
        Net.dicMissionProgress[3] = new() { netMissionProgressInfo = new() { CounterID = 3, Count = 1 } };
        Assert.True(Hints.DisplaySeasonRewardHint && !Hints.DisplayPvpRewardHint);

        Assert.False(Hints.DisplayGuideHint);
        Data.BPGUIDE_TABLE_DICT[6] = new() { n_ID = 6, n_TOTAL_BP = PlayerHelper.Instance.GetBattlePower() + 1 };
        Assert.True(Hints.DisplayGuideHint);
        // It goes when the guide has been read, until there is a new level.
        Save.GuideReadLevel = 6;
        Assert.False(Hints.DisplayGuideHint);
        Save.GuideReadLevel = 5;
        Data.BPGUIDE_TABLE_DICT[6].n_TOTAL_BP--;
        Assert.False(Hints.DisplayGuideHint);
    }
}
