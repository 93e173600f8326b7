using Link = Varno.Game.UILinkHelper.LINK;

namespace Varno.Game.Tests;

/// <summary>The guide to an item's sources, with the tables as they stand.</summary>
public class WayTests : StarterContent
{
    private const int Daily = 1, Milestones = 2, Opening = 1;

    /// <summary>What stands for a card is where the card is.</summary>
    private static bool Holds(int group, int item)
    {
        (RewardType kind, int id) = VarnoTableHelper.Instance.GetCard(Data.ITEM_TABLE_DICT[item]) is { } card ? (RewardType.Card, card.n_ID) : (RewardType.Item, item);
        return group > 0 && Data.GACHA_TABLE_DICT.Values.Any(g => g.n_GROUP == group && g.n_REWARD_TYPE == (int)kind && g.n_REWARD_ID == id);
    }

    /// <summary>Whether something is the item, or a parcel that holds it.</summary>
    private static bool IsIn(int thing, int item) => thing == item || Data.ITEM_TABLE_DICT[thing] is { n_TYPE: (int)ItemType.GiftPack } parcel && Holds((int)parcel.f_VALUE_X, item);

    /// <summary>Whether the page where a way ends gives an item again and again.</summary>
    private static bool Gives(HOWTOGET_TABLE way, int item) => (Link)way.n_UILINK switch
    {
        // Weapons practise in every stage.
        Link.STORY => way.n_VALUE_X == 0 ? item == VarnoConst.ITEMID_MONEY || item == VarnoConst.ITEMID_PLAYER_EXP || item == VarnoConst.ITEMID_SHARE_PROF
            : Data.STAGE_TABLE_DICT.Values.Any(s => (s.n_MAIN, s.n_SUB, s.n_DIFFICULTY) == (way.n_VALUE_X, way.n_VALUE_Y, way.n_VALUE_Z) && Holds(s.n_GET_REWARD, item)),
        Link.MISSION => Data.MISSION_TABLE_DICT.Values.Any(m => (m.n_TYPE == way.n_VALUE_X || way.n_VALUE_X == Daily && m.n_TYPE == Milestones)
            && (m.n_ITEMID_1 == item || m.n_ITEMID_2 == item || m.n_ITEMID_3 == item || item == VarnoConst.ITEMID_DAILY_ACTIVE && m.n_ACTIVITY > 0)),
        Link.SHOP => Data.SHOP_TABLE_DICT.Values.Any(s => s.n_MAIN_TYPE == Math.Max(1, way.n_VALUE_Z) && s.n_SUB_TYPE == Math.Max(1, way.n_VALUE_Y) && s.n_PRODUCT_TYPE == (int)RewardType.Item && IsIn(s.n_PRODUCT_ID, item)),
        // What one has already comes out as leaf or handles.
        Link.GACHA => item == VarnoConst.GACHA_CHARA_CHANGE_ITEM || item == VarnoConst.GACHA_WEAPON_CHANGE_ITEM
            || Data.GACHALIST_TABLE_DICT.Values.Any(l => l.n_TYPE == Opening && (Holds(l.n_GACHAID_1, item) || Holds(l.n_GACHAID_2, item))),
        Link.RESEARCH => item == VarnoConst.ITEMID_RESEARCH_EXP || item == VarnoConst.ITEMID_AP || Data.RESEARCH_TABLE_DICT.Values.Any(r => r.n_RESEARCH_LV == way.n_VALUE_X && r.n_ITEMID == item),
        Link.EVENT => Data.STAGE_TABLE_DICT.Values.Any(s => s.n_MAIN == way.n_VALUE_X && (Holds(s.n_GET_REWARD, item) || item == VarnoConst.ITEMID_MONEY && s.n_GET_MONEY > 0)) || Data.EVENT_TABLE_DICT.TryGetValue(way.n_VALUE_X, out EVENT_TABLE? festival)
            && Data.BOXGACHA_TABLE_DICT.Values.Any(box => box.n_GROUP == festival.n_BOXGACHA && Data.BOXGACHACONTENT_TABLE_DICT.Values.Any(prize => prize.n_GROUP == box.n_GACHA && IsIn(prize.n_REWARD_ID, item))),
        Link.CHALLENGE => InStages(StageType.BossChallenge, item),
        Link.COOP => InStages(StageType.TeamUp, item),
        Link.TOWER => item == VarnoConst.TOWER_DAILY_REWARD_DUMMY || InStages(StageType.Tower, item),
        Link.SPEED => InStages(StageType.TimeAttack, item) || InPrizes(MissionType.TAStageRanking, item),
        Link.DEEP_RECORD => InPrizes(MissionType.RecordGridRanking, item),
        Link.WORLD_BOSS => InStages(StageType.RaidBoss, item) || InPrizes(MissionType.RaidBossRanking, item),
        Link.TOTAL_WAR => InStages(StageType.TWSuppress, item) || InPrizes(MissionType.TotalWarRanking, item),
        Link.PVP => Data.PVP_REWARD_TABLE_DICT.Values.Any(step => !SparringPrizes.IsOfSeason(step) && Holds(step.n_GACHAID, item)),
        Link.QUALITING => Data.PVP_REWARD_TABLE_DICT.Values.Any(step => SparringPrizes.IsOfSeason(step) && Holds(step.n_GACHAID, item)) || InPrizes(MissionType.PVPSeasonReward, item),
        Link.GUILD_BOSS => InPrizes(MissionType.CrusadeStepClear, item) || InPrizes(MissionType.CrusadeRanking, item),
        Link.WANTED => Data.WANTED_TABLE_DICT.Values.Any(errand => errand.n_REWRD_1 == item || errand.n_REWRD_2 == item || errand.n_REWRD_3 == item),
        _ => false,
    };

    private static bool InStages(StageType type, int item) => Data.STAGE_TABLE_DICT.Values.Any(s => s.n_TYPE == (int)type && (Holds(s.n_GET_REWARD, item) || Holds(s.n_FIRST_REWARD, item)));
    private static bool InPrizes(MissionType type, int item) => Data.MISSION_TABLE_DICT.Values.Any(m => m.n_TYPE == (int)type && (m.n_ITEMID_1 == item || m.n_ITEMID_2 == item || m.n_ITEMID_3 == item));

    [Fact]
    public void Every_way_to_an_item_leads_to_where_it_is()
    {
        string[] lies =
        [
            .. from item in Data.ITEM_TABLE_DICT.Values
               from id in VarnoTableHelper.Instance.ParseHowToGetRow(item.s_HOWTOGET)
               where !Data.HOWTOGET_TABLE_DICT.TryGetValue(id, out HOWTOGET_TABLE? way) || !Gives(way, item.n_ID)
               select $"item {item.n_ID}, way {id}",
        ];
        Assert.Empty(lies);
    }

    [Fact]
    public void What_the_days_chores_bring_leads_to_them()
    {
        string[] silent =
        [
            .. from stage in Data.STAGE_TABLE_DICT.Values
               where stage is { n_TYPE: (int)StageType.Activity, n_PLAY_COUNT: > 0 }
               from prize in Data.GACHA_TABLE_DICT.Values
               where prize.n_GROUP == stage.n_GET_REWARD && prize.n_REWARD_TYPE == (int)RewardType.Item
               where !VarnoTableHelper.Instance.ParseHowToGetRow(Data.ITEM_TABLE_DICT[prize.n_REWARD_ID].s_HOWTOGET)
                   .Any(id => Data.HOWTOGET_TABLE_DICT[id] is { n_UILINK: (int)Link.EVENT } way && way.n_VALUE_X == stage.n_MAIN)
               select $"item {prize.n_REWARD_ID}, stage {stage.n_ID}",
        ];
        Assert.Empty(silent);
    }

    /// <summary>The story may go on elsewhere.</summary>
    [Fact]
    public void A_task_for_an_areas_stars_leads_to_that_area()
    {
        MISSION_TABLE[] tasks = [.. Data.MISSION_TABLE_DICT.Values.Where(m => m is { n_CONDITION: (int)MissionCondition.ScenarioStageStarReached, n_UILINK: not 0 })];
        Assert.NotEmpty(tasks);
        Assert.All(tasks, task => Assert.Equal(task.n_CONDITION_X, Data.HOWTOGET_TABLE_DICT[task.n_UILINK].n_VALUE_X));
    }

    [Fact]
    public void Whatever_something_costs_can_be_found()
    {
        IEnumerable<int> prices = Data.MATERIAL_TABLE_DICT.Values.SelectMany(Recipes.Materials).Select(m => m.Item)
            .Concat(Data.WEAPON_TABLE_DICT.Values.Select(w => w.n_UNLOCK_ID)).Concat(Data.DISC_TABLE_DICT.Values.Select(d => d.n_UNLOCK_ID)).Concat(Data.EQUIP_TABLE_DICT.Values.Select(e => e.n_UNLOCK_ID))
            .Concat([VarnoConst.LABOEVENT_ITEM_1, VarnoConst.LABOEVENT_ITEM_2, VarnoConst.LABOEVENT_ITEM_3, VarnoConst.LABOEVENT_ITEM_4]);
        Assert.All(prices.Distinct().Where(id => id != 0), id => Assert.NotEmpty(VarnoTableHelper.Instance.ParseHowToGetRow(Data.ITEM_TABLE_DICT[id].s_HOWTOGET) ?? []));
    }
}
