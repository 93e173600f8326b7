using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Screens.Recruiting;
using Varno.Screens.Rewards;

namespace Varno.Screens.Events;

/// <summary>What a festival gives to whoever has collected enough, and to the first in its ranking.</summary>
internal static class EventRewards
{
    private static MissionHelper Tasks => MissionHelper.Instance;

    public static List<MISSION_TABLE> Of(MissionType type, int group) => Tasks.GetMissionByTypeAndSubType(type, group);

    public static bool CanClaim(MISSION_TABLE step) => Tasks.CheckMissionCompleted(step.n_ID) && !Tasks.CheckMissionRewardRetrieved(step.n_ID);

    public static IEnumerable<(int Item, int Amount)> Things(MISSION_TABLE row) =>
        new[] { (row.n_ITEMID_1, row.n_ITEMCOUNT_1), (row.n_ITEMID_2, row.n_ITEMCOUNT_2), (row.n_ITEMID_3, row.n_ITEMCOUNT_3) }.Where(thing => thing.Item1 > 0);

    public static List<NetRewardInfo> Rewards(MISSION_TABLE row) => [.. Things(row).Select(thing => new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = thing.Item, Amount = thing.Amount })];

    /// <summary>A player's own place, or a line for none yet.</summary>
    public static string Place(int place) => place > 0 ? place.Grouped() : Texts.GetStr("NOT_FINISHED");

    /// <summary>What the places of a ranking bring.</summary>
    public static IEnumerable<(string, List<NetRewardInfo>)> OfPlaces(MissionType type, int group) => Of(type, group).Select(row => (Places(row), Rewards(row)));

    /// <summary>What a stage may leave behind.</summary>
    public static IEnumerable<(string, List<NetRewardInfo>)> Finds(STAGE_TABLE stage) =>
        ExtendDataHelper.Instance.GetListGachaByGroup(stage.n_GET_REWARD).Select(prize => prize.Reward()).Select(reward => (reward.Name(), new List<NetRewardInfo> { reward }));

    /// <summary>The places that get it: one, from one to another, or all that follow.</summary>
    public static string Places(MISSION_TABLE row)
    {
        string first = row.n_CONDITION_Y.Grouped();
        return row.n_CONDITION_Z < 0 ? Texts.GetStr("EVENT_PLACE_ON", first)
            : Texts.GetStr("EVENT_PLACE", row.n_CONDITION_Y == row.n_CONDITION_Z ? first : $"{first}–{row.n_CONDITION_Z.Grouped()}");
    }
}

/// <summary>Has a list of prizes.</summary>
internal interface IPrizeList
{
    (string Title, List<NetRewardInfo> Things) Prize(int index);
    /// <summary>They are for places in a ranking, of which the first three stand out.</summary>
    bool IsRanking { get; }
    /// <summary>The player has had it.</summary>
    bool IsReceived(int index) => false;
}

/// <summary>What places in a ranking get, or what a stage may leave behind.</summary>
public sealed class EventPrizes : Component
{
    [TemplateField] public Color[] medals = [];
    [Bound] private Text textTitle = null!;
    [Bound] private Image medal = null!;
    [Bound] private ItemIconWithAmount[] icons = [];
    [Bound] private SceneObject received = null!;

    /// <param name="rank">Counted from 0; the first ones have a medal.</param>
    public void Setup(string title, List<NetRewardInfo> things, int rank, bool isReceived = false)
    {
        (textTitle.Value, received.IsOn) = (title, isReceived);
        medal.Color = rank < medals.Length ? medals[rank] : Color.Clear;
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].Transform.Parent!.SceneObject.IsOn = i < things.Count;
            if (i >= things.Count) continue;
            icons[i].ShowReward(things[i]);
            if (ExtendDataHelper.Instance.GACHA_TABLE_DICT.TryGetValue(things[i].GachaID, out GACHA_TABLE? drawn)) icons[i].SetAmount(drawn.n_AMOUNT_MIN, drawn.n_AMOUNT_MAX);
        }
    }
}

public sealed class EventPrizeCell : ScrollIndexCallback
{
    [Bound] private EventPrizes row = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<IPrizeList>() is not { } list) return;
        (string title, List<NetRewardInfo> things) = list.Prize(idx);
        row.Setup(title, things, list.IsRanking ? idx : int.MaxValue, list.IsReceived(idx));
    }
}
