using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>What the Hot Stairs do to everybody, on the floors that say so.</summary>
public sealed class StairRuleTests : ServedGame
{
    private const int Attack = 2, Defence = 3, MainWeapon = 4;

    private static VarnoCharacter Hero => StageUpdate.GetMainPlayerVC()!;

    private void Enter(int floor)
    {
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[floor];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
    }

    private static void Pass(float seconds)
    {
        double end = GameTime.Now + seconds;
        while (GameTime.Now < end) Frames();
    }

    [Fact]
    public void The_floor_is_hot_but_never_takes_the_last_of_anybody()
    {
        Enter(60051);
        int full = Hero.Hp;
        Pass(6);
        Assert.InRange(Hero.Hp, full * 0.95f, full * 0.985f);
        Hero.Hp = 2;
        Pass(12);
        Assert.Equal(1, Hero.Hp);
    }

    [Fact]
    public void The_floor_is_cold_for_whoever_has_won()
    {
        Enter(60051);
        VarnoCharacter hero = Hero;
        int full = hero.Hp;
        Until(() => hero.Hp < full, 10);
        int left = hero.Hp;
        Pass(3);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Pass(4);
        Assert.Equal(left, hero.Hp);
    }

    [Fact]
    public void Whoever_falls_leaves_time_behind()
    {
        Enter(60041);
        string assets = Environment.GetEnvironmentVariable("VARNO_ASSETS")!;
        var tourist = new Tourist(assets);
        double since = GameTime.Now;
        float before = BattleInfoUI.Instance!.fCountDownTimerValue;
        while (GameTime.Now - since < 15 && !tourist.Go(1000)) Frames();
        Assert.InRange(BattleInfoUI.Instance.fCountDownTimerValue, before - (float)(GameTime.Now - since) + 4, 1000);
    }

    [Theory]
    [InlineData(60021, Attack, 1.25f)]
    [InlineData(60081, Defence, 0.5f)]
    [InlineData(60103, Attack, 1.5f)]
    public void Heroes_are_worth_more_or_less_there(int floor, int kind, float ratio)
    {
        Enter(floor);
        Assert.Equal(ratio, Hero.tRefPassiveskill!.GetRatioStatus(kind, MainWeapon), 0.001f);
    }

    /// <summary>Where each beaten foe gives time, a clock runs, and nowhere else.</summary>
    [Fact]
    public void A_clock_runs_wherever_a_rule_speaks_of_it()
    {
        const int givesTime = 39002;
        Start();
        Assert.All(Data.STAGE_TABLE_DICT.Values.Where(static stage => stage.n_TYPE == (int)StageType.Tower), static floor =>
            Assert.Equal(Data.STAGE_RULE_TABLE_DICT.GetValueOrDefault(floor.n_STAGE_RULE) is { n_PASSIVE_SKILL1: givesTime } or { n_PASSIVE_SKILL2: givesTime }, floor.n_TIME > 0));
    }

    /// <summary>Who has no form for a column would be missing there, and a boss of another column would keep all of his health.</summary>
    [Fact]
    public void Everybody_has_a_form_for_each_column()
    {
        Start();
        STAGE_TABLE[] floors = [.. Data.STAGE_TABLE_DICT.Values.Where(static stage => stage.n_TYPE == (int)StageType.Tower)];
        int[] columns = [.. floors.Select(static floor => floor.n_DIFFICULTY).Distinct().Order()];
        Assert.Equal([1, 2, 3], columns);
        Assert.All(floors, floor => Assert.All(Towers.Bosses(floor), boss => Assert.Equal(floor.n_DIFFICULTY, Data.MOB_TABLE_DICT[boss].n_DIFFICULTY)));
        int[] groups = [.. floors.SelectMany(Towers.Bosses).Select(boss => Data.MOB_TABLE_DICT[boss].n_GROUP).Distinct()];
        Assert.All(groups, group => Assert.Equal(columns, Tables.GetMobArrayFromGroup(group).Select(static foe => foe.n_DIFFICULTY).Order()));
    }

    /// <summary>Whoever isn't named there would be whole again in each try.</summary>
    [Fact]
    public void Every_Warden_of_a_floor_is_among_its_bosses()
    {
        Start();
        foreach (STAGE_TABLE floor in Data.STAGE_TABLE_DICT.Values.Where(static stage => stage.n_TYPE == (int)StageType.Tower))
        {
            string stage = "";
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<TextAsset>("jsondatas/stagedata/" + floor.s_STAGE, floor.s_STAGE, file => stage = file!.Text);
            Until(() => stage.Length > 0);
            IEnumerable<MOB_TABLE> wardens = Data.MOB_TABLE_DICT.Values.Where(foe => Tables.IsBoss(foe) && foe.n_DIFFICULTY == floor.n_DIFFICULTY && stage.Contains($":{foe.n_GROUP};", StringComparison.Ordinal));
            Assert.Equal(Towers.Bosses(floor).Order(), wardens.Select(static foe => foe.n_ID).Order());
        }
    }
}
