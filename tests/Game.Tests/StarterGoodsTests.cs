/*
 * Checks the starting tables against each other: what a kiln opening, a shop row, a hero's recipe
 * or a Moonstrike refers to has to exist and be within reach. The base constructor loads the
 * tables afresh for each test, and the tests then read them through Data. The kiln and shop tests
 * share Exists, which turns a reward type and an id into a lookup in the matching table. The last
 * test also fills the player's own collections in Net and asks the mission code how far such a
 * player gets.
 */
using Varno.Game.Missions;

namespace Varno.Game.Tests;

/// <summary>What kiln, shop and the heroes' pages offer, with the tables as they stand: nothing of it may lead nowhere.</summary>
public class StarterGoodsTests : StarterContent
{
    /// <summary>
    /// Exchange is the prize type that is chosen instead of drawn, so it alone may go without a
    /// chance. FirstOpening is the id of the opening that has to cost nothing.
    /// </summary>
    private const int Exchange = 3, RecipeLines = 8, FirstOpening = 1, Package = 4;

    /// <summary>
    /// A reward type without an arm here counts as missing, so a prize or product of a new type
    /// fails its test until its table is added.
    /// </summary>
    private static bool Exists(int type, int id) => (RewardType)type switch
    {
        RewardType.Item => Data.ITEM_TABLE_DICT.ContainsKey(id),
        RewardType.Weapon => Data.WEAPON_TABLE_DICT.ContainsKey(id),
        RewardType.Character => Data.CHARACTER_TABLE_DICT.ContainsKey(id),
        RewardType.Equipment => Data.EQUIP_TABLE_DICT.ContainsKey(id),
        RewardType.Chip => Data.DISC_TABLE_DICT.ContainsKey(id),
        RewardType.Card => Data.CARD_TABLE_DICT.ContainsKey(id),
        RewardType.Service => Data.SERVICE_TABLE_DICT.ContainsKey(id),
        _ => false,
    };

    [Fact]
    public void Every_opening_has_prizes_that_exist_and_a_chance_for_each()
    {
        Assert.Equal(0, Data.GACHALIST_TABLE_DICT[FirstOpening].n_COIN_MOUNT);
        foreach (GACHALIST_TABLE list in Data.GACHALIST_TABLE_DICT.Values)
        {
            // An opening with a predecessor takes its place once that one is used up. The
            // predecessor therefore needs a limit above zero, or it would never give way, and has
            // to belong to the same group. An n_PRE of 0 means that there is none; one that names
            // no row throws here.
            Assert.True(list.n_PRE == 0 || Data.GACHALIST_TABLE_DICT[list.n_PRE] is { n_LIMIT: > 0 } before && before.n_GROUP == list.n_GROUP, $"{list.n_ID} never shows");
            // An opening may use one pool or two; an id of 0 marks an unused place.
            foreach (int pool in new[] { list.n_GACHAID_1, list.n_GACHAID_2 }.Where(p => p > 0))
            {
                GACHA_TABLE[] prizes = [.. Data.GACHA_TABLE_DICT.Values.Where(g => g.n_GROUP == pool)];
                // At least one prize must be there to be drawn. This also catches an empty pool,
                // which Assert.All below would let pass.
                Assert.Contains(prizes, p => p.n_TYPE != Exchange);
                Assert.All(prizes, p => Assert.True(Exists(p.n_REWARD_TYPE, p.n_REWARD_ID) && (p.n_TYPE == Exchange || p.n_VALUE > 0), $"prize {p.n_ID}"));
                // Whoever has opened it often enough chooses a prize; all buttons of a page name the same price.
                if (prizes.Any(p => p.n_TYPE == Exchange)) Assert.Equal(Data.GACHALIST_TABLE_DICT.Values.First(other => other.n_GROUP == list.n_GROUP).n_GACHASELECT_NUM, list.n_GACHASELECT_NUM);
            }
        }
    }

    [Fact]
    public void Every_page_of_the_shop_has_goods_that_exist()
    {
        // The sorted, distinct pages must match exactly, so a page without goods fails, and so
        // does a tenth page that is not listed here.
        Assert.Equal([1, 2, 3, Package, 5, 6, 7, 8, 9], Data.SHOP_TABLE_DICT.Values.Select(s => s.n_MAIN_TYPE).Distinct().Order());
        Assert.All(Data.SHOP_TABLE_DICT.Values, s => Assert.True(Exists(s.n_PRODUCT_TYPE, s.n_PRODUCT_ID) && s is { n_COIN_ID: > 0, n_COIN_MOUNT: > 0 }, $"{s.n_ID}"));
    }

    [Fact]
    public void Every_hero_has_a_whole_recipe()
    {
        foreach (int hero in Data.CHARACTER_TABLE_DICT.Keys)
        {
            DNA_TABLE[] lines = [.. Data.DNA_TABLE_DICT.Values.Where(d => d.n_CHARACTER == hero)];
            // The lines are compared as the table gives them, without sorting, so the slots must
            // run from 1 to 8 in that order, with no gap and no double.
            Assert.Equal(Enumerable.Range(1, RecipeLines), lines.Select(l => l.n_SLOT));
            // For type 0, n_GROUP is the id of one skill; for other types it names a group, which
            // needs at least one skill in it.
            Assert.All(lines, l => Assert.True(l.n_TYPE == 0 ? Data.RANDOMSKILL_TABLE_DICT.ContainsKey(l.n_GROUP) : Data.RANDOMSKILL_TABLE_DICT.Values.Any(r => r.n_GROUP == l.n_GROUP)));
        }
    }

    /// <summary>The screen takes a level's row by its place, and tells tiers apart by the levels that open them.</summary>
    [Fact]
    public void Moonstrikes_can_all_be_reached()
    {
        var strikes = Data.FS_TABLE_DICT.Values.GroupBy(f => f.n_FS_ID).ToArray();
        // GroupBy keeps the order of the table, so 1, 3, 2 fails here just as 1, 2, 4 does.
        Assert.All(strikes, s => Assert.Equal(Enumerable.Range(1, s.Count()), s.Select(f => f.n_LV)));
        // Adds up the levels that the tiers passed so far can give. It starts at 0, so the lowest
        // tier must open at 0; if that tier had two strikes of 5 levels, the next could ask for 10
        // at most.
        int levels = 0;
        foreach (var tier in strikes.GroupBy(s => s.First().n_DEPTH).OrderBy(t => t.Key))
        {
            // The next check looks at the first strike of the tier only, which is enough because
            // they all share one unlock level.
            Assert.Single(tier.Select(s => s.First().n_UNLOCK_LV).Distinct());
            Assert.True(tier.First().First().n_UNLOCK_LV <= levels, $"tier {tier.Key} never opens");
            levels += tier.Sum(s => s.Count());
        }
    }

    /// <summary>No task asks for more things or stars than there are.</summary>
    [Fact]
    public void Whoever_has_everything_has_done_the_tasks_about_it()
    {
        const int star = 5, allStars = 7;
        MissionCondition[] asked = [MissionCondition.WeaponTypeCollectionReached, MissionCondition.CharacterCollectionReached, MissionCondition.ChipCollectionReached, MissionCondition.CharacterStarReached,
            MissionCondition.StageClearStarReached, MissionCondition.WeaponTypeRarityTotalStarReached, MissionCondition.CardRarityStarReached, MissionCondition.CardTypeReached,
            MissionCondition.ScenarioStageStarReached, MissionCondition.BossChallengeStageStarReached, MissionCondition.TeamUpStageStarReached];
        foreach (int id in Data.CHARACTER_TABLE_DICT.Keys) Net.dicCharacter[id] = new() { netInfo = new() { CharacterID = id, Star = star } };
        foreach (int id in Data.WEAPON_TABLE_DICT.Keys) Net.dicWeapon[id] = new() { netInfo = new() { WeaponID = id, Star = star } };
        foreach (int id in Data.DISC_TABLE_DICT.Keys) Net.dicChip[id] = new() { netChipInfo = new() { ChipID = id, Star = star } };
        // Cards are kept by the number of the copy, not by the card's id. Using the id for both
        // gives one copy of each card.
        foreach (int id in Data.CARD_TABLE_DICT.Keys) Net.dicCard[id] = new() { netCardInfo = new() { CardSeqID = id, CardID = id, Star = star } };
        foreach (int id in Data.STAGE_TABLE_DICT.Keys) Net.dicStage[id] = new() { netStageInfo = new() { StageID = id, Star = allStars } };
        // The lower bound of 1 catches a task that would be done before it began; the upper bound
        // is the progress that the mission code counts from the records above.
        Assert.All(Data.MISSION_TABLE_DICT.Values.Where(m => asked.Contains((MissionCondition)m.n_CONDITION)),
            m => Assert.InRange(MissionGoals.Target(m), 1, MissionHelper.Instance.GetMissionProgressCount(m.n_ID)));
    }
}
