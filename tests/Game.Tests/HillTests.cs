namespace Varno.Game.Tests;

/// <summary>The Walking Hill between client and server: who may climb it, what everybody has done to it together, and what that brings.</summary>
public sealed class HillTests : ServedGame
{
    private const int Hill = 13001, Stairs = 130011, Doorbell = 14, Damage = 1300101, Cloth = 100001;

    private static RetrieveRaidBossInfoRes Look() => Ask(new RetrieveRaidBossInfoReq());

    private static RaidBossEndRes Fight(int damage)
    {
        Ask(new RaidBossStartReq { StageID = Stairs });
        return Ask(new RaidBossEndReq { StageID = Stairs, Result = (sbyte)StageResult.Win, Score = damage });
    }

    private void StartOn(DateTime time)
    {
        WallClock.Set(time);
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
    }

    [Fact]
    public void Whoever_has_been_up_there_is_tired_until_the_next_day()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        int energy = Player.GetStamina(), hero = Me.StandbyChara;
        RetrieveRaidBossInfoRes before = Look();
        Assert.Equal((Hill, 5, 0), (before.EventID, before.RBPlayerInfo!.BattleCount, before.RBPlayerInfo.Score));
        Assert.Equal(40000, Assert.Single(Fight(40000).RBBattleRecordList).Score);
        Assert.Equal(energy, Player.GetStamina());
        RetrieveRaidBossInfoRes after = Look();
        Assert.Equal((4, 40000, $"{hero}"), (after.RBPlayerInfo!.BattleCount, after.RBPlayerInfo.Score, Assert.Single(after.RBPlayerInfo.UsedCharacterIDList)));
        Assert.Equal((Me.Nickname, 40000), (after.RBOnTimeRecordList[0].NickName, after.RBOnTimeRecordList[0].Score));
        Assert.Equal(before.RBBossInfo!.TotalHP - 40000, after.RBBossInfo!.TotalHP);
        AssertRefused(new RaidBossStartReq { StageID = Stairs });

        // Somebody else needs other weapons too.
        Give(RewardType.Character, Doorbell);
        Ask(new CharacterStandbyReq { CharacterId = Doorbell });
        AssertRefused(new RaidBossStartReq { StageID = Stairs });
        WallClock.Set(new(2026, 12, 23, 12, 0, 0));
        Login();
        Assert.Equal((5, 40000), (Look().RBPlayerInfo!.BattleCount, Look().RBPlayerInfo!.Score));
        Fight(1000);
        Assert.Equal([1000, 40000], Look().RBBattleRecordList.Select(r => r.Score));

        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        int gems = Player.GetTotalJewel();
        Assert.True(Ask(new RaidBossLimitResetReq()).RBPlayerInfo!.BattleCount > 4);
        Assert.True(Player.GetTotalJewel() < gems);
    }

    [Fact]
    public void A_record_shows_the_weapon_as_it_was()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        foreach (int item in new[] { Cloth, VarnoConst.ITEMID_MONEY, VarnoConst.ITEMID_SHARE_PROF }) Give(RewardType.Item, item, 10_000);
        int weapon = Me.MainWeaponID;
        Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = Cloth, Amount = 100 }] });
        Ask(new WeaponExpertTransferReq { WeaponID = weapon, TransferAmount = 1000 });
        int[] steps = [.. WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, Data.WEAPON_TABLE_DICT[weapon], 0).Select(step => step.n_ID)];
        foreach (sbyte kind in new sbyte[] { 1, 2 }) Ask(new WeaponExpertUpReq { WeaponID = weapon, ExpertType = kind, UpgradeIDList = [.. steps.Take(kind)] });
        Assert.Equal(3, Fight(1000).RBBattleRecordList[0].UseMainWeapon!.ExpertNum);
    }

    [Fact]
    public void Each_step_thanks_whoever_has_helped_and_places_are_paid_on_monday()
    {
        StartOn(new(2026, 12, 21, 6, 0, 0));
        Assert.Equal(1, Look().RBBossInfo!.BossStep);
        long all = Look().RBBossInfo!.TotalHP;
        Assert.Null(Look().RewardEntities?.RewardList.FirstOrDefault());
        Fight(12_000_000);
        RetrieveRaidBossInfoRes pushed = Look();
        Assert.True(pushed.RBBossInfo!.BossStep > 1, $"{all} were not enough");
        Assert.NotEmpty(pushed.RewardEntities!.RewardList);
        Assert.Empty(Look().RewardEntities!.RewardList);                     // once for each
        Assert.Equal(1, Ask(new RetrievePersonnelEventRankingReq { EventID = Hill }).EventRanking!.Ranking);

        // On Sunday it rests: nobody climbs, but the prizes wait.
        WallClock.Set(new(2026, 12, 27, 12, 0, 0));
        Login();
        AssertRefused(new RaidBossStartReq { StageID = Stairs });
        Ask<List<NetRewardInfo>>(done => VarnoGameManager.Instance.ReceiveMissionRewardReq([Damage], done));
        // Since the player's last look others have pushed it on.
        int steps = Ask(new CheckRaidBossInfoReq()).RBBossInfo!.BossStep - 1;
        int thanks = Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.RaidBossStepClear && m.n_CONDITION_Y >= pushed.RBBossInfo.BossStep && m.n_CONDITION_Y <= steps).Sum(m => m.n_ITEMCOUNT_1);
        Assert.True(thanks > 0);

        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Login();
        Assert.Equal((0, 5), (Look().RBPlayerInfo!.Score, Look().RBPlayerInfo!.BattleCount));
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [Damage] });
        // What nobody fetched comes by itself, and each letter says where it is from.
        NetMailInfo[] letters = [.. Ask(new RetrieveMailListReq()).MailList.Where(m => m.TitleID == 2)];
        int left = Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.EventScoreReward && m.n_SUB_TYPE == Hill && m.n_ID != Damage && m.n_ITEMID_1 == VarnoConst.ITEMID_FREE_JEWEL).Sum(m => m.n_ITEMCOUNT_1);
        // What doesn't fit into one comes in two, which are numbered.
        Assert.Equal([(250, 1, 0, 0), (thanks, 0, 0, 0), (left, 0, 1, 2)], letters.Where(m => m.Part < 2).Select(m => (m.AttachmentAmount1, m.Place, m.Part, m.Parts)));
        Assert.All(letters, letter => Assert.Equal("EVENT_HILL", letter.About));
    }

    [Fact]
    public void A_week_is_paid_that_was_over_by_a_clock_that_was_ahead()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        WallClock.Set(new(2026, 12, 29, 11, 0, 0));
        Login();
        WallClock.Set(new(2026, 12, 22, 13, 0, 0));
        Login();
        Fight(40000);
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Login();
        Assert.Equal(0, Look().RBPlayerInfo!.Score);
        Assert.Contains(Ask(new RetrieveMailListReq()).MailList, letter => letter is { About: "EVENT_HILL", Place: > 0 });
    }

    [Theory]
    [InlineData("Asia/Tokyo", "America/Los_Angeles", -8)]
    [InlineData("America/Los_Angeles", "Asia/Tokyo", 9)]
    public void Whoever_flies_over_the_ocean_keeps_his_share(string from, string to, int hours)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "the time zone is the machine's");
        string? before = Environment.GetEnvironmentVariable("TZ");
        try
        {
            TableHelperTests.SetZone(from);
            StartOn(new(2026, 12, 24, 12, 0, 0));
            Fight(40000);
            TableHelperTests.SetZone(to);
            RestartServers();
            Login();
            Assert.Equal((4, 40000), (Look().RBPlayerInfo!.BattleCount, Look().RBPlayerInfo!.Score));

            // The next week begins when it does over there, and pays for this one.
            WallClock.Set(new(2026, 12, 29, 12, 0, 0));
            RestartServers();
            Login();
            Assert.Equal((hours, 0), (Tables.ServerTimeZone, Look().RBPlayerInfo!.Score));
            Assert.Contains(Ask(new RetrieveMailListReq()).MailList, letter => letter is { About: "EVENT_HILL", Place: > 0 });
        }
        finally { TableHelperTests.SetZone(before); }
    }
}
