namespace Varno.Game.Tests;

/// <summary>Somebody has played while the machine's clock was a year ahead; then it is put right.</summary>
public sealed class ClockTests : ServedGame
{
    private const int Stage = 121, Test = 101, Tea = 1;

    private static bool IsDone<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse => Ask<bool>(over => Net.Send(request, refused: _ => { }, completed: over));

    [Theory]
    [InlineData(365)]
    [InlineData(3)]
    public void Nobody_waits_for_the_dates_of_a_clock_that_was_ahead(int days)
    {
        Start();
        DateTime right = WallClock.UtcNow;
        Login();
        WallClock.Set(right.AddDays(days));
        Login();
        foreach (int stage in new[] { Stage, 131, 141 })
        {
            Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
            Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)StageResult.Win }, done));
        }
        Assert.True(IsDone(new ResearchStartReq { ResearchID = Test, Slot = 1 }));
        Assert.Equal(1, Refill());
        Assert.True(IsDone(new ReceiveFreeResearchReq { ResearchID = Tea }));

        WallClock.Set(right);
        Login();
        Me.ActionPoint = 0;
        WallClock.Set(right.AddMinutes(31));
        Assert.True(IsDone(new ReceiveResearchReq { Slot = 1 }));
        Assert.InRange(PlayerHelper.Instance.GetStamina(), 6, 7);

        // What comes once a day comes again tomorrow, unless those days have been lived already.
        WallClock.Set(right.AddDays(1));
        Login();
        Assert.Equal(days > 7 ? 1 : 2, Refill());
        Assert.Equal(days > 7, IsDone(new ReceiveFreeResearchReq { ResearchID = Tea }));

        // How many there were today.
        static int Refill() => Ask(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.Gold }).ChargeInfo!.Count;
    }

    [Fact]
    public async Task What_had_expired_by_a_clock_that_was_ahead_is_there_again()
    {
        Start();
        using BareClient client = await BareClient.LogIn("somebody");
        long sent = new DateTimeOffset(WallClock.UtcNow).ToUnixTimeSeconds() + 60;
        int number = 1;
        await client.Ask<CreatePlayerRes>(number++, new CreatePlayerReq { Nickname = "Umi" });
        NetPlayerInfo player = (await client.Ask<RetrievePlayerInfoRes>(number++, new RetrievePlayerInfoReq())).Answer!.PlayerInfo!;
        await client.Ask<InitializeRecordGridRes>(number++, new InitializeRecordGridReq { CharacterList = [player.StandbyChara], WeaponList = [player.MainWeaponID] });
        Assert.Equal((1, Code.RECORDGRID_PLAYER_STATUS_ACTIVITY), await Look());

        DateTime right = WallClock.UtcNow;
        WallClock.Set(right.AddYears(1));
        Assert.Equal((0, Code.RECORDGRID_PLAYER_STATUS_RESET), await Look());
        Assert.Equal((0, Code.RECORDGRID_PLAYER_STATUS_NOT_FOUND), await Look());
        WallClock.Set(right);
        Assert.Equal((1, Code.RECORDGRID_PLAYER_STATUS_ACTIVITY), await Look());

        // The prize of a week that is over is a letter of its own.
        async Task<(int, Code)> Look() => ((await client.Ask<RetrieveMailListRes>(number++, new RetrieveMailListReq())).Answer!.MailList.Count(letter => letter.DeliveryTime < sent),
            (Code)(await client.Ask<RetrieveRecordGridInfoRes>(number++, new RetrieveRecordGridInfoReq())).Answer!.Code);
    }
}
