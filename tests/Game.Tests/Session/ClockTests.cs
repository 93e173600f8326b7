namespace Varno.Game.Tests;

/// <summary>Somebody has played while the machine's clock was ahead; then it is put right.</summary>
public sealed class ClockTests : ServedGame
{
    private const int Stage = 121, Test = 101, Tea = 1, FreeOpening = 201;

    private static bool IsDone<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse => Ask<bool>(over => Net.Send(request, refused: _ => { }, completed: over));

    [Theory]
    [InlineData(365 * 24)]
    [InlineData(3 * 24)]
    [InlineData(20)]
    public void Nobody_waits_for_the_dates_of_a_clock_that_was_ahead(int hours)
    {
        Start();
        DateTime right = WallClock.UtcNow;
        Login();
        WallClock.Set(right.AddHours(hours));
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

        // What comes once a day comes again tomorrow, unless that day has been lived already.
        WallClock.Set(right.AddDays(1));
        Login();
        Assert.Equal(hours > 24 ? 1 : 2, Refill());
        Assert.Equal(hours > 24, IsDone(new ReceiveFreeResearchReq { ResearchID = Tea }));

        // How many there were today.
        static int Refill() => Ask(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.Gold }).ChargeInfo!.Count;
    }

    [Fact]
    public void Tomorrow_shop_and_kiln_have_their_daily_offers_again()
    {
        Start();
        DateTime right = WallClock.UtcNow;
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 100_000);
        WallClock.Set(right.AddYears(1));
        Login();
        SHOP_TABLE offer = Data.SHOP_TABLE_DICT.Values.First(row => row.n_RESET_RULE == (int)ResetRule.DailyReset && row.n_LIMIT > 0 && row.n_COIN_ID == VarnoConst.ITEMID_MONEY && row.n_PRE == 0);
        PurchaseItemReq all = new() { ShopItemID = offer.n_ID, Count = (short)offer.n_LIMIT };
        GachaReq free = new() { GachaEventID = FreeOpening };
        Assert.Equal((true, false), (IsDone(all), IsDone(all)));
        Assert.Equal((true, false), (IsDone(free), IsDone(free)));

        WallClock.Set(right);
        Login();
        Assert.Equal((false, false), (IsDone(all), IsDone(free)));
        WallClock.Set(right.AddDays(1));
        Login();
        Assert.Equal((true, true), (IsDone(all), IsDone(free)));
    }

    /// <summary>A service lasts for thirty days and brings something each day, whatever the clock said when it was bought or says meanwhile.</summary>
    [Theory]
    [InlineData("1970-01-02", 0, 28, 0, 28, -20_000, 0, 15, 28, 31, 32, 99)]
    [InlineData("2026-12-22", 0, 28, 0, 28, -20_000, 0, 15, 28, 31, 32, 99)]
    [InlineData("2026-12-22", -20_000, 12, -20_000, 13, 32)]
    public async Task A_service_brings_each_day_once(string bought, params int[] days)
    {
        const int Letter = 9, Bought = 6, Dust = 200001;
        Start();
        DateTime right = WallClock.UtcNow;
        WallClock.Set(DateTime.SpecifyKind(DateTime.Parse(bought, System.Globalization.CultureInfo.InvariantCulture).AddHours(12), DateTimeKind.Utc));
        using BareClient client = await BareClient.LogIn("somebody");
        int number = 1;
        await client.Ask<CreatePlayerRes>(number++, new CreatePlayerReq { Nickname = "Umi" });
        Servers.Give(client.Token, RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 5000);
        int shop = Data.SHOP_TABLE_DICT.Values.First(row => row.n_PRODUCT_TYPE == Bought && Data.SERVICE_TABLE_DICT[row.n_PRODUCT_ID].n_GROUP == 5).n_ID;
        Assert.NotNull((await client.Ask<PurchaseItemRes>(number++, new PurchaseItemReq { ShopItemID = shop, Count = 1 })).Answer);
        int dust = 0;
        // Now and then the battery is empty.
        foreach (int day in days)
        {
            WallClock.Set(right.AddDays(day));
            List<NetMailInfo> letters = (await client.Ask<RetrieveMailListRes>(number++, new RetrieveMailListReq())).Answer!.MailList.FindAll(letter => letter.TitleID == Letter);
            dust += letters.Sum(letter => letter.AttachmentAmount1);
            await client.Ask<RetrieveMailItemRes>(number++, new RetrieveMailItemReq { MailIDList = letters.ConvertAll(letter => letter.MailID) });
            Assert.All(letters, letter => Assert.Equal(Dust, letter.AttachmentID1));
        }
        Assert.InRange(dust, 2 * 29, 2 * 30);
    }

    /// <summary>An empty battery sets the clock to 1970; after 2038 no letter can tell its date.</summary>
    [Theory]
    [InlineData(1970)]
    [InlineData(2040)]
    public async Task The_welcome_letter_waits_for_the_right_day(int year)
    {
        Start();
        DateTime right = WallClock.UtcNow;
        WallClock.Set(new DateTime(year, 1, 2, 12, 0, 0, DateTimeKind.Utc));
        using BareClient client = await BareClient.LogIn("somebody");
        await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Umi" });
        WallClock.Set(right);
        NetMailInfo letter = Assert.Single((await client.Ask<RetrieveMailListRes>(2, new RetrieveMailListReq())).Answer!.MailList);
        Assert.Equal((int)WallClock.UnixSeconds, letter.DeliveryTime);
        WallClock.Set(right.AddDays(29));
        Assert.Single((await client.Ask<RetrieveMailListRes>(3, new RetrieveMailListReq())).Answer!.MailList);
        WallClock.Set(right.AddDays(31));
        Assert.Empty((await client.Ask<RetrieveMailListRes>(4, new RetrieveMailListReq())).Answer!.MailList);
    }

    [Fact]
    public void Nobody_waits_at_the_title_until_the_battery_is_changed()
    {
        Start();
        WallClock.Set(new DateTime(1970, 1, 2, 12, 0, 0, DateTimeKind.Utc));
        Login();
    }

    [Fact]
    public void Whoever_comes_in_after_2038_hears_that_the_clock_is_wrong()
    {
        Start();
        WallClock.Set(new DateTime(2040, 1, 2, 12, 0, 0, DateTimeKind.Utc));
        VarnoGameManager.Instance.LoginToGameService(ServerConfig.Instance.ServerSetting!.Game[0].Zone[0].Host, () => Assert.Fail("in"));
        Until(() => UI.Find(CommonUI.Urgent) is { } told && told.SceneObject.GetAllBelow<Text>().Any(text => text.Value == Texts.GetStr("LOGIN_CLOCK")));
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

    /// <summary>The answer tells the time of before: as if the machine had slept meanwhile.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_clock_that_is_set_while_an_answer_is_under_way_counts_at_once(int days)
    {
        Start();
        Login();
        Frames(30);
        bool isThere = false;
        Net.Send(new RetrieveNewMailCountReq(), _ => isThere = true);
        Thread.Sleep(300);
        WallClock.Set(WallClock.UtcNow.AddDays(days));
        Until(() => isThere);
        Assert.InRange(VarnoGameManager.Instance.ServerUnixTimeNowUTC - WallClock.UnixSeconds, -1, 1);
    }
}
