namespace Varno.Game.Tests;

/// <summary>Whatever is sent twice, too late or from two places counts once, and nothing that counted gets lost.</summary>
public sealed class CountOnceTests : ServedGame
{
    private const int First = 121;

    private static async Task<int> Energy(BareClient client, int number) => (await client.Ask<RetrievePlayerInfoRes>(number, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!.ActionPoint;

    private static async Task<BareClient> NewPlayer()
    {
        BareClient client = await BareClient.LogIn("somebody");
        await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Umi" });
        return client;
    }

    [Fact]
    public async Task A_request_counts_once_however_late_it_comes_again()
    {
        Start();
        using BareClient client = await NewPlayer();
        int energy = await Energy(client, 2), price = Data.STAGE_TABLE_DICT[First].n_AP;
        StageStartReq start = new() { StageID = First, StageKey = "one" }, other = new() { StageID = First, StageKey = "two" };

        // The answer got lost.
        for (int i = 0; i < 2; i++) Assert.Equal(energy - price, (await client.Ask<StageStartRes>(3, start)).Answer!.PlayerInfo!.ActionPoint);
        // The game gave the first one up and took its number for another; only then the first one comes again.
        Assert.Equal(energy - 2 * price, (await client.Ask<StageStartRes>(3, other)).Answer!.PlayerInfo!.ActionPoint);
        Assert.Equal(energy - price, (await client.Ask<StageStartRes>(3, start)).Answer!.PlayerInfo!.ActionPoint);
        Assert.Equal(energy - 2 * price, await Energy(client, 4));
        // By now the game has gone on.
        Assert.Equal(Code.SYSTEM_SEQID_NOT_CONTINUOUS, (await client.Ask<StageStartRes>(3, start)).Refusal);
        Assert.Equal(energy - 2 * price, await Energy(client, 5));
    }

    [Fact]
    public async Task A_stage_pays_once_for_each_time_that_it_was_entered()
    {
        Start();
        using BareClient client = await NewPlayer();
        int number = 2;
        Task<(StageEndRes? Answer, Code)> End(int stage) => client.Ask<StageEndRes>(number++, new StageEndReq { StageID = stage, Result = (sbyte)StageResult.Win, KillCount = 5 });
        await client.Ask<StageStartRes>(number++, new StageStartReq { StageID = First });
        Assert.Equal((int)Code.STAGE_END_PLAYERDATA_ERROR, (await End(161)).Answer!.Code);
        StageEndRes paid = (await End(First)).Answer!, again = (await End(First)).Answer!;
        Assert.Equal((int)Code.STAGE_END_SUCCESS, paid.Code);
        Assert.Equal(((int)Code.STAGE_END_PLAYERDATA_ERROR, 0, 0, null), (again.Code, again.DisplayExp, again.ItemList.Count, again.StageInfo));
        LoginRetrieveCollector3Res kept = (await client.Ask<LoginRetrieveCollector3Res>(number, new LoginRetrieveCollector3Req())).Answer!;
        Assert.Equal((1, false), (kept.StageClearList.Find(s => s.StageID == First)!.ClearCount, kept.StageClearList.Exists(s => s.StageID == 161)));
        Assert.Equal(5, kept.MissionProgressList.Find(c => c.CounterID == 1002)!.Count);
    }

    [Fact]
    public async Task Two_logins_at_a_time_lose_nothing()
    {
        Start();
        (await NewPlayer()).Dispose();
        var done = new List<int>();
        int flag = 1000;
        for (int round = 0; round < 40; round++)
        {
            using BareClient one = await BareClient.LogIn("somebody");
            // These are on their way while the other device logs in.
            Task<int>[] early = [.. Enumerable.Range(1, 4).Select(i => Mark(one, i, flag++))];
            using BareClient two = await BareClient.LogIn("somebody");
            Task<int>[] late = [.. Enumerable.Range(1, 4).Select(i => Mark(two, 1, flag++))];
            done.AddRange(await Task.WhenAll([.. early, .. late]));
        }
        done.RemoveAll(f => f == 0);
        Assert.True(done.Count >= 160);
        using BareClient last = await BareClient.LogIn("somebody");
        List<int> kept = (await last.Ask<LoginRetrieveCollector2Res>(1, new LoginRetrieveCollector2Req())).Answer!.TutorialList;
        Assert.Empty(done.Except(kept));

        static async Task<int> Mark(BareClient client, int number, int flag) => (await client.Ask<SetTutorialFlagRes>(number, new SetTutorialFlagReq { Flag = flag })).Answer is null ? 0 : flag;
    }
}
