using Varno.Game.Stages;

namespace Varno.Game.Tests;

/// <summary>A stage of a festival that can be played once a day, between client and server.</summary>
public sealed class LimitedStageTests : ServedGame
{
    private const int Festival = 121;

    [Fact]
    public void A_play_takes_festival_energy_and_another_one_takes_crystals()
    {
        string content = CopyContent("content");
        ChangedDesign.Write(content, stages =>
            (stages[Festival].n_TYPE, stages[Festival].n_PLAY_COUNT, stages[Festival].n_RESET_RULE) = ((int)StageType.Event, 1, (int)ResetRule.DailyReset));
        StartServers(content);
        Boot();
        UntilTitle();
        Login();

        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[Festival];
        (int common, int festive) = (Me.ActionPoint, Me.EventActionPoint);
        Ask<string>(done => Net.StageStartReq(Festival, "", 0, done));
        Assert.Equal((common, festive - stage.n_AP), (Me.ActionPoint, Me.EventActionPoint));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Festival, Result = (sbyte)StageResult.Win }, done));
        Assert.Equal((StageHelper.StageJoinCondition.COUNT, false), (Obstacle(), IsLetIn()));

        int crystals = PlayerHelper.Instance.GetTotalJewel(), price = Data.BUYSTEP_TABLE_DICT[(int)BuyStepType.BuyBossChallenge].n_STEP1_COST;
        Ask(new StageLimitResetReq { StageID = Festival });
        Assert.Equal((crystals - price, 1), (PlayerHelper.Instance.GetTotalJewel(), StageHelper.Instance.GetExtraResetCount(Festival)));
        Assert.Equal((StageHelper.StageJoinCondition.NONE, true), (Obstacle(), IsLetIn()));

        // Nobody pays for a play while one is left.
        AssertRefused(new StageLimitResetReq { StageID = Festival });
        Ask(new RetrieveShopRecordReq());
        Assert.Equal(crystals - price, PlayerHelper.Instance.GetTotalJewel());

        // A new day begins before he wins: he has used up the old one's play.
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Festival, Result = (sbyte)StageResult.Win }, done));
        Assert.Equal((StageHelper.StageJoinCondition.NONE, true), (Obstacle(), IsLetIn()));

        StageHelper.StageJoinCondition Obstacle()
        {
            StageHelper.Instance.IsStageConditionOK(stage, out StageHelper.StageJoinCondition condition, 1);
            return condition;
        }
    }

    private static bool IsLetIn() => Ask<bool>(done => Net.StageStartReq(Festival, "", 0, null, completed: done));
}
