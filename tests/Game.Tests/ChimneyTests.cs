using Varno.Game.Guild;

namespace Varno.Game.Tests;

/// <summary>The guild's Great Chimney between a member's game and the server.</summary>
public sealed class ChimneyTests : GuildedGame
{
    private const int Coal = 1, Chalk = 2, Crumbs = 6, Cinder = 7;

    private static PowerTowerSystem Tower => PowerTowerSystem.Instance;
    private static (int, int, int) Wealth => (Guild.GuildInfoCache!.Money, Guild.GuildInfoCache.Score, Guild.GuildInfoCache.PowerTower);

    private void FoundWithChimney(int money, int score)
    {
        FoundGuild(money, score);
        Do(done => Tower.ReqGetPowerPillarInfo(done));
        Do(done => Tower.ReqGetOreInfo(done));
    }

    private static OreInfoData Ore(int group) => Tower.OreInfoDataListCache.Find(ore => ore.Group == group)!;
    private static int[] Help(STAGE_TABLE stage) => [.. Tower.GetEffectivePowerPillarInfoDataList(stage).Select(fire => fire.OreInfo!.Group)];

    [Fact]
    public void A_fire_helps_in_its_stages_until_it_has_burnt_down()
    {
        FoundWithChimney(6000, 300);
        Assert.Equal(new[] { Coal, Chalk }, Tower.OreInfoDataListCache.Select(ore => ore.Group));
        Do(done => Tower.ReqOpenPowerPillar(1, Ore(Coal), done));
        Assert.Equal((4000, 300, 1), Wealth);
        STAGE_TABLE mission = new() { n_TYPE = (int)StageType.Scenario }, sparring = new() { n_TYPE = (int)StageType.PVP };
        STAGE_TABLE lowFloor = new() { n_TYPE = (int)StageType.Tower, n_DIFFICULTY = 2 }, highFloor = new() { n_TYPE = (int)StageType.Tower, n_DIFFICULTY = 3 };
        Assert.Equal((1, 0, 1, 0), (Help(mission).Length, Help(sparring).Length, Help(lowFloor).Length, Help(highFloor).Length));

        // One fire, one ore; and what burns already costs nothing.
        Do(done => Tower.ReqOpenPowerPillar(1, Ore(Chalk), done));
        Do(done => Tower.ReqOpenPowerPillar(2, Ore(Chalk), done));
        Assert.Equal((4000, 300, 1), Wealth);

        WallClock.Set(WallClock.UtcNow.AddMinutes(VarnoConst.GUILD_POWERPILLAR_MAXTIME));
        Assert.Empty(Help(mission));
        Do(done => Tower.ReqGetPowerPillarInfo(done));
        Assert.Null(Assert.Single(Tower.PowerPillarInfoDataListCache).OreInfo);
    }

    [Fact]
    public void A_fire_that_was_lit_by_a_clock_a_year_ahead_burns_for_a_day()
    {
        FoundWithChimney(6000, 300);
        DateTime right = WallClock.UtcNow;
        WallClock.Set(right.AddYears(1));
        Login();
        Do(done => Tower.ReqOpenPowerPillar(1, Ore(Coal), done));
        WallClock.Set(right);
        Login();
        Assert.InRange(Ask(new GuildGetPowerPillarInfoReq()).PillarInfo[0].OpenTime, 1, VarnoConst.GUILD_POWERPILLAR_MAXTIME * 60);
    }

    [Fact]
    public void A_stage_says_what_it_pays_while_an_ore_makes_it_more()
    {
        const int Stage = 121;
        FoundWithChimney(10_000, 400);
        Tower.ReqRankup();
        Until(() => Tower.PowerPillarInfoDataListCache.Count == 2);
        Do(done => Tower.ReqOpenPowerPillar(2, Ore(Cinder), done));
        int usual = Data.STAGE_TABLE_DICT[Stage].n_FIRST_MONEY, told = InfoLabel.Raised(usual, BonusType.BONUS_GOLD, InfoLabel.Of(Stage));
        Ask<string>(done => Net.StageStartReq(Stage, "", 0, done));
        Assert.Equal((true, told), (told > usual, Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Stage, Result = (sbyte)StageResult.Win }, done)).DisplayMoney));
    }

    [Fact]
    public void The_chimney_grows_as_far_as_the_guilds_rank_and_wealth_allow()
    {
        FoundWithChimney(5000, 400);
        Tower.ReqRankup();
        Until(() => Tower.PowerPillarInfoDataListCache.Count == 2);
        Assert.Equal((0, 300, 2), Wealth);
        Assert.Equal(4, Tower.OreInfoDataListCache.Count);
        Assert.False(Ore(Coal).NextLevelInfoData!.IsOpen(Guild.GuildInfoCache!));

        // The first rank has no higher chimney, whatever the guild has; a better ore needs one.
        Servers.Enrich(GameServerService.Instance.ServiceToken, 1_000_000, 5000);
        Tower.ReqRankup();
        Tower.ReqOreLevelUp(Ore(Coal));
        Do(done => Guild.ReqGetGuildInfo(false, done));
        Assert.Equal((1_000_000, 5300, 2), Wealth);
        for (int level = 3; level <= 5; level++)
        {
            while (Guild.GuildSetting!.MaxPowerTowerLevel < level)
            {
                int rank = Guild.GuildInfoCache!.Rank;
                Guild.ReqRankupGuild();
                Until(() => Guild.GuildInfoCache.Rank > rank);
            }
            Tower.ReqRankup();
            Until(() => Guild.GuildInfoCache!.PowerTower == level);
        }
        Tower.ReqOreLevelUp(Ore(Coal));
        Until(() => Ore(Coal).Level == 2);
        Assert.NotNull(Ore(Crumbs));
    }

    [Fact]
    public void Members_hear_of_each_others_fires()
    {
        FoundWithChimney(0, 0);
        int closed = 0;
        Tower.OnSocketPowerTowerRankupEvent.Add(() => closed++);
        Hear(new GuildEventPowerTowerRankup
        {
            PowerTowerRank = 3, Score = 7, Money = 900, PillarInfoDataList = [new() { PillarID = 1, OreID = 21, ExpireTime = WallClock.UtcNow.AddHours(2) }, new() { PillarID = 2 }],
        });
        Assert.Equal(((900, 7, 3), 1, 6), (Wealth, closed, Tower.OreInfoDataListCache.Count));
        Assert.Equal([Chalk], Help(new() { n_TYPE = (int)StageType.Scenario }));
        Hear(new GuildEventOreChanged { Money = 100, ChangedOreInfoList = [new() { OreGroup = Coal, OreLevel = 2 }] });
        Assert.Equal((2, 1), (Ore(Coal).Level, Ore(Chalk).Level));
        Hear(new GuildEventGuildRemoved());
        Assert.Empty(Tower.PowerPillarInfoDataListCache);

        static void Hear(GuildEventDataBase news)
        {
            SendProtocol sent = FlatBufferCCHelper.CreateNTGuildEvent(JsonHelper.Serialize(news));
            SignalDispatcher.Instance.Dispatch(CC.NTGuildEvent, FlatBufferCCDeserializer.Deserialize(CC.NTGuildEvent, sent.Data!));
        }
    }
}
