using Varno.Screens.Rewards;

namespace Varno.Screens.Stages;

/// <summary>What a present for stars holds, and whether it has been claimed.</summary>
public sealed class StarConditionPopupUI : VarnoUIBase
{
    public static readonly ScreenId<StarConditionPopupUI> Id = new("UI_StarConditionPopup");

    [Bound] private ItemIconWithAmount[] rewardUnit = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private Text textMsg = null!, textReceive = null!;

    public void Setup(MISSION_TABLE mission, bool received)
    {
        string name = mission.w_NAME.IsNullString() ? Texts.GetStr("MISSION_ACTIVITY_NAME") : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.MISSIONTEXT_TABLE_DICT, mission.w_NAME);
        textMsg.Value = Texts.GetStr("CHARGE_ITEM_DESC", name, mission.n_CONDITION_Y);
        textReceive.Key = received ? "ALREADY_GET" : "NOT_FINISHED";
        (int Id, int Amount)[] items = [(mission.n_ITEMID_1, mission.n_ITEMCOUNT_1), (mission.n_ITEMID_2, mission.n_ITEMCOUNT_2), (mission.n_ITEMID_3, mission.n_ITEMCOUNT_3)];
        for (int i = 0; i < rewardUnit.Length; i++)
        {
            places[i].IsOn = items[i].Id > 0;
            if (items[i].Id > 0) rewardUnit[i].ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = items[i].Id, Amount = items[i].Amount });
        }
    }
}
