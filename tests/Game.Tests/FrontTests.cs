using Varno.Game.Missions;

namespace Varno.Game.Tests;

/// <summary>Three Fronts between client and server: which battles count, and when they pay.</summary>
public sealed class FrontTests : ServedGame
{
    private const int Yard = 170011, Letter = 170021;

    private static RetrieveTotalWarInfoRes Look() => Ask(new RetrieveTotalWarInfoReq());
    /// <summary>What the first two fronts have brought.</summary>
    private static int[] Each() => [.. Look().BattleRecordList.Take(2).Select(r => r.TWBattleRecords.Sum(b => b.Score))];

    private static TotalWarEndRes Fight(int stage, int damage, bool wins = true)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
        // Without a second to spare
        return Ask(new TotalWarEndReq { StageID = stage, Result = (sbyte)(wins ? 1 : 2), Score = damage, Duration = Data.STAGE_TABLE_DICT[stage].n_TIME * 1000 });
    }

    private void StartOn(DateTime time)
    {
        WallClock.Set(time);
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
    }

    [Fact]
    public void Nobody_counts_on_two_fronts_and_the_player_chooses_where()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Assert.Equal(0, Fight(Yard, 5000, wins: false).FinalScore);
        Assert.Equal(60000, Fight(Yard, 60000).FinalScore);
        Assert.Null(Look().TmpRecord);
        Fight(Yard, 50000);                                              // worse than before: nothing to choose
        Assert.Null(Look().TmpRecord);
        AssertRefused(new TotalWarRecordReplaceReq { Replaced = 1 });

        Fight(Letter, 20000);
        Assert.Equal(20000, Look().TmpRecord!.Score);
        Ask(new TotalWarRecordReplaceReq { Replaced = 0 });
        Assert.Equal([60000, 0], Each());
        Fight(Letter, 30000);
        Ask(new TotalWarRecordReplaceReq { Replaced = 1 });
        Assert.Equal([0, 30000], Each());
        Assert.Equal((30000, $"{Me.StandbyChara}"), (Look().TotalScore, Assert.Single(Look().UsedCharacterIDList)));

        // Time that is left scores too.
        Ask<string>(done => Net.StageStartReq(Letter, "", 0, done));
        Assert.Equal(1000 + 20 * VarnoConst.TOTALWAR_STAGE_2_TIMEBONUS, Ask(new TotalWarEndReq { StageID = Letter, Result = 1, Score = 1000, Duration = (Data.STAGE_TABLE_DICT[Letter].n_TIME - 20) * 1000 }).FinalScore);
    }

    [Fact]
    public void A_battle_won_there_is_a_stage_cleared()
    {
        const int Daily = 10003;
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Fight(Yard, 5000, wins: false);
        Assert.Equal((0, 0, 0), Cleared());
        Fight(Yard, 5000);
        Assert.Equal((1, 1, 1), Cleared());

        static (int, int, int) Cleared() =>
            (MissionHelper.Instance.GetMissionProgressCount(Daily), Net.dicCharacter[Me.StandbyChara].netInfo!.PveCount, Net.dicWeapon[Me.MainWeaponID].netInfo!.PveCount);
    }

    [Fact]
    public void Prizes_wait_until_all_is_quiet()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Fight(Yard, 120000);
        int[] prizes = [.. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_CONDITION == (int)MissionCondition.TWSuppressScoreReached).Select(m => m.n_ID)];
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [.. prizes[..2]] });
        WallClock.Set(new(2026, 12, 26, 18, 0, 0));
        Login();
        AssertRefused(new StageStartReq { StageID = Yard });
        Ask<List<NetRewardInfo>>(done => VarnoGameManager.Instance.ReceiveMissionRewardReq([prizes[0]], done));
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [prizes[2]] });

        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Login();
        Assert.Equal([0, 0], Each());
        // The place, and the prize that wasn't fetched.
        Assert.Equal([0, Data.MISSION_TABLE_DICT[prizes[1]].n_ITEMCOUNT_1], Ask(new RetrieveMailListReq()).MailList.Where(m => m.TitleID == 2).Select(m => m.AttachmentAmount2 > 0 ? 0 : m.AttachmentAmount1));
    }
}
