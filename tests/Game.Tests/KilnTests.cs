using Varno.Game.Events;
using Varno.Game.Missions;

namespace Varno.Game.Tests;

/// <summary>What comes out of the kiln, between client and server.</summary>
public sealed class KilnTests : ServedGame
{
    private const int Crystals = 2, Clay = 10, FreeOnce = 1, FreeDaily = 201, One = 202, Ten = 203, TenForKeys = 205, Key = 300003, SecondStep = 302, WheelTen = 502, WheelPage = 70005, MainPrize = 7000501;

    private static int Held(int item) => PlayerHelper.Instance.GetItemValue(item);

    [Fact]
    public void Draws_follow_the_chances_that_players_read()
    {
        Start();
        foreach (int group in new[] { 70002, 70004, WheelPage })
        {
            var pool = new PrizePool(Data.GACHA_TABLE_DICT.Values, group);
            const int Draws = 100_000;
            var random = new Random(7);
            Dictionary<int, int> drawn = Enumerable.Range(0, Draws).Select(_ => pool.Draw(random)!.n_ID).CountBy(id => id).ToDictionary();
            Assert.Equal(1, pool.Prizes.Sum(pool.Chance), 9);
            foreach (GACHA_TABLE prize in pool.Prizes)
            {
                double chance = pool.Chance(prize), spread = Math.Sqrt(chance * (1 - chance) / Draws);
                Assert.InRange(drawn.GetValueOrDefault(prize.n_ID) / (double)Draws, chance - 5 * spread, chance + 5 * spread);
            }
            Assert.All(drawn.Keys, id => Assert.NotEqual(PrizePool.Exchange, Data.GACHA_TABLE_DICT[id].n_TYPE));
        }
    }

    /// <summary>Vermil, Celadon and Basalt are on the picture of each kiln, whoever is the season's guest.</summary>
    [Fact]
    public void Whoever_stands_before_a_kiln_may_come_out_of_it()
    {
        Start();
        foreach (int pool in Data.GACHALIST_TABLE_DICT.Values.Where(kiln => kiln is { n_TYPE: ExtendDataHelper.Kilns, n_ID: not FreeOnce }).Select(kiln => kiln.n_GACHAID_1).Distinct())
            Assert.Equal([1, 2, 3], new PrizePool(Data.GACHA_TABLE_DICT.Values, pool).Prizes.Where(prize => prize is { n_REWARD_TYPE: (int)RewardType.Character, n_REWARD_ID: <= 3 }).Select(prize => prize.n_REWARD_ID).Order());
    }

    [Fact]
    public void Openings_are_paid_limited_and_earn_a_free_choice()
    {
        Start();
        Login();
        int heroes = Net.dicCharacter.Count, crystals = Held(Crystals);
        Ask(new GachaReq { GachaEventID = FreeOnce });
        Assert.Equal((heroes + 1, crystals), (Net.dicCharacter.Count, Held(Crystals)));
        AssertRefused(new GachaReq { GachaEventID = FreeOnce });
        // Only after the free one, only after the step before, and only for a key.
        foreach (int early in new[] { One, SecondStep, TenForKeys, 9999 }) AssertRefused(new GachaReq { GachaEventID = early });
        Ask(new GachaReq { GachaEventID = FreeDaily });
        AssertRefused(new GachaReq { GachaEventID = FreeDaily });
        AssertRefused(new GachaReq { GachaEventID = Ten });

        Give(RewardType.Item, Crystals, 5000 - Held(Crystals));
        GachaRes ten = Ask(new GachaReq { GachaEventID = Ten });
        Assert.Equal((10, 4500), (ten.RewardEntities!.RewardList.Count, Held(Crystals) - ten.RewardEntities.RewardList.Where(r => r is { RewardType: 1, RewardID: Crystals }).Sum(r => r.Amount)));
        Assert.InRange(ten.RewardEntities.RewardList[^1].RewardType, (sbyte)RewardType.Weapon, (sbyte)RewardType.Character);
        SetupGachaReq choice = new() { GachaEventID = One, GachaID = 7000292 };
        Give(RewardType.Item, Key, 90);
        for (int i = 0; i < 8; i++) Ask(new GachaReq { GachaEventID = TenForKeys });
        AssertRefused(choice);                                             // 91 of 100
        Ask(new GachaReq { GachaEventID = TenForKeys });
        // A prize of the kiln that isn't for choosing, one that nobody knows, kilns and a wheel without a choice, and a kiln that nobody knows.
        AssertRefused(new SetupGachaReq { GachaEventID = One, GachaID = 7000201 });
        AssertRefused(new SetupGachaReq { GachaEventID = One, GachaID = 9999999 });
        foreach (int other in new[] { FreeOnce, SecondStep, WheelTen, 9999 }) AssertRefused(new SetupGachaReq { GachaEventID = other, GachaID = choice.GachaID });
        // The task that asks for keys counts them in tens, too.
        Assert.Equal(90, MissionHelper.Instance.GetMissionCounter(3035));
        Ask(choice);
        Assert.True(Net.dicCharacter.ContainsKey(3));
        AssertRefused(choice);                                             // 1 is left
        // Whatever came out can be practised with at once.
        Assert.All(Net.dicWeapon.Values, weapon => Assert.Equal(WeaponGrowth.Practices, weapon.netExpertInfos?.Count));

        // Nobody has seen anything of it yet. At the next start all of it is there.
        Net.dicGacha.Clear();
        Net.dicCharacter.Clear();
        Login();
        Assert.True(Net.dicCharacter.ContainsKey(3));
        Assert.Equal((1, 90), (Net.dicGacha[One].netGachaEventRecord!.SetupDrawCount, Net.dicGacha[TenForKeys].netGachaEventRecord!.TotalDrawCount));
        AssertRefused(new GachaReq { GachaEventID = FreeDaily });
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask(new GachaReq { GachaEventID = FreeDaily });
    }

    [Fact]
    public void What_is_there_already_comes_as_something_to_trade()
    {
        Start();
        Login();
        for (int hero = 1; hero <= 3; hero++) Give(RewardType.Character, hero);
        GachaRes again = Ask(new GachaReq { GachaEventID = FreeOnce });
        Assert.Empty(again.RewardEntities!.CharacterList);
        Assert.Equal(VarnoConst.GACHA_CHARA_CHANGE_ITEM_B, Held(VarnoConst.GACHA_CHARA_CHANGE_ITEM));
    }

    [Fact]
    public void A_full_gauge_brings_the_wheels_main_prize()
    {
        Start();
        Login();
        Give(RewardType.Item, Clay, 110);
        for (int turns = 10; turns <= 100; turns += 10)
        {
            GachaRes answer = Ask(new GachaReq { GachaEventID = WheelTen });
            Assert.Equal(turns, answer.GachaGuaranteeRecord!.Value);
        }
        GachaRes full = Ask(new GachaReq { GachaEventID = WheelTen });
        Ask(new RetrieveGachaRecordReq());
        Assert.Equal((MainPrize, 9, 0), (full.RewardEntities!.RewardList[0].GachaID, Net.dicGachaGuaranteeRecord[WheelPage], Held(Clay)));
    }

    [Fact]
    public void A_box_gives_all_that_is_in_it_and_then_the_next_one_comes()
    {
        BOXGACHA_TABLE first = new() { n_ID = 1, n_GROUP = 9, n_GACHA = 5 }, last = new() { n_ID = 2, n_GROUP = 9, n_GACHA = 6, n_CYCLE = 1 }, other = new() { n_ID = 3, n_GROUP = 8 };
        BOXGACHACONTENT_TABLE[] contents = [new() { n_ID = 11, n_GROUP = 5, n_TOTAL = 1, n_PICKUP = 1 }, new() { n_ID = 12, n_GROUP = 5, n_TOTAL = 7 }, new() { n_ID = 13, n_GROUP = 6, n_TOTAL = 9 }];
        var drawn = new Dictionary<int, int>();
        var box = new PrizeBox(first, contents, drawn);
        var random = new Random(3);
        for (int left = 8; left > 0; left--)
        {
            Assert.Equal((left, drawn.ContainsKey(11)), (box.Left, box.IsDone));
            Assert.NotNull(box.Draw(random));
        }
        Assert.Null(box.Draw(random));
        Assert.Equal((1, 7, true), (drawn[11], drawn[12], box.IsDone));
        Assert.Equal((last, last, null), (PrizeBox.After(first, [first, last, other]), PrizeBox.After(last, [first, last, other]), PrizeBox.After(other, [first, last, other])));
    }
}
