using System.Globalization;
using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Rooms;

/// <summary>What a stage that Menders share asks for and brings, and what more there is for whoever brings somebody along.</summary>
public sealed class CoopStageInfo : Component
{
    [Bound] private Text textStageTile = null!, textLvReq = null!, textCp = null!, textRewardCount = null!;
    [Bound] private SceneObject hard = null!, bonusInfo = null!, rewardIcon = null!;
    [Bound] private SceneObject[] imgClear = [];
    [Bound] private Text[] textClear = [];
    [Bound] private RectTransform rewardParent = null!, extraParent = null!;
    [Bound] private CoopMissionRow textExtra = null!;
    [Bound] private BonusInfoTag bonusTag = null!;

    private Action? _renew;

    /// <summary>A new day pays for more, and may end a festival.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, () => _renew?.Invoke());

    /// <param name="bonuses">The list that a tap on the strip of bonuses opens; it lies over the whole page.</param>
    /// <param name="fromLevel">From which level on others may join, if a room asks for more than its stage.</param>
    public void Setup(STAGE_TABLE stage, BonusInfoSub bonuses, int fromLevel = 0)
    {
        _renew = () => Setup(stage, bonuses, fromLevel);
        int stars = Net.dicStage.GetValueOrDefault(stage.n_ID)?.netStageInfo?.Star ?? 0;
        textStageTile.Value = StageTexts.Name(stage);
        hard.IsOn = stage.n_DIFFICULTY > 1;
        ShowBonuses(stage.n_ID, bonuses);
        textLvReq.Value = Math.Max(stage.n_RANK, fromLevel).Grouped();
        textCp.Value = stage.n_CP.Grouped();
        textRewardCount.Value = $"{StageHelper.Instance.GetCoopRewardCount()}/{VarnoConst.CORP_REWARD_COUNT}";
        string[] goals = StageHelper.Instance.GetStageClearMsg(stage);
        for (int i = 0; i < textClear.Length; i++)
        {
            textClear[i].Value = goals[i];
            imgClear[i].IsOn = (stars & 1 << i) != 0;
        }
        // The first prizes are for whoever has no star here yet.
        ShowRewards(stars > 0 ? stage.n_FIRST_REWARD : stage.n_GET_REWARD);
        ShowMissions(stage.n_ID);
    }

    /// <summary>What there is more of while something is celebrated.</summary>
    private void ShowBonuses(int stage, BonusInfoSub list)
    {
        List<InfoLabel> labels = list.SetupInfo(stage);
        bonusTag.infoSub = list;
        bonusTag.ClearContent();
        bonusTag.Setup(labels);
        bonusInfo.IsOn = labels.Count > 0;
        if (bonusInfo.IsOn) bonusTag.StartRolling();
    }

    public void OnClickBonus() => bonusTag.OnTagClick();

    private void ShowRewards(int group)
    {
        Empty(rewardParent);
        foreach (GACHA_TABLE prize in ExtendDataHelper.Instance.GetListGachaByGroup(group))
        {
            SceneObject place = rewardIcon.Copy(rewardParent);
            place.IsOn = true;
            place.GetBelow<ItemIconWithAmount>()!.ShowPrize(prize);
        }
    }

    /// <summary>Those of the stage come before those of all.</summary>
    private void ShowMissions(int stage)
    {
        Empty(extraParent);
        MissionHelper missions = MissionHelper.Instance;
        foreach (MISSION_TABLE mission in new[] { stage, 0 }.SelectMany(of => missions.GetMissionByTypeAndSubType(MissionType.MultiPlayer, of)))
        {
            CoopMissionRow row = textExtra.SceneObject.Copy(extraParent).Get<CoopMissionRow>()!;
            row.SceneObject.IsOn = true;
            row.Setup(mission, missions.GetMissionProgressCount(mission.n_ID));
        }
    }

    private static void Empty(RectTransform parent)
    {
        for (int i = parent.ChildCount - 1; i >= 0; i--) Remove(parent.Child(i).SceneObject);
    }
}

/// <summary>Something that is only paid to Menders who play together, and how often it has been today.</summary>
public sealed class CoopMissionRow : Component
{
    [Bound] private ItemIconWithAmount[] icons = [];
    [Bound] private Text text = null!, count = null!;
    [Bound] private SceneObject done = null!;

    public void Setup(MISSION_TABLE mission, int progress)
    {
        (int Id, int Amount)[] prizes = [(mission.n_ITEMID_1, mission.n_ITEMCOUNT_1), (mission.n_ITEMID_2, mission.n_ITEMCOUNT_2), (mission.n_ITEMID_3, mission.n_ITEMCOUNT_3)];
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].SceneObject.IsOn = prizes[i].Id != 0;
            if (prizes[i].Id != 0) icons[i].ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = prizes[i].Id, Amount = prizes[i].Amount });
        }
        text.Value = string.Format(CultureInfo.InvariantCulture, VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.MISSIONTEXT_TABLE_DICT, mission.w_TIP), Wanted(mission));
        count.Value = mission.n_LIMIT < 1 ? "" : $"{Math.Min(progress, mission.n_LIMIT)}/{mission.n_LIMIT}";
        done.IsOn = progress > 0 && progress >= mission.n_LIMIT;
    }

    /// <summary>What a mission names: heroes, weapons or their kinds, else a number.</summary>
    private static string Wanted(MISSION_TABLE mission)
    {
        int[] named = [.. new[] { mission.n_CONDITION_X, mission.n_CONDITION_Y, mission.n_CONDITION_Z }.Where(id => id != 0)];
        return (MissionCondition)mission.n_CONDITION switch
        {
            MissionCondition.TeamUpWithAssignedCharacterAccumulated => Join(named.Select(Tables.GetHeroName)),
            MissionCondition.TeamUpWithAssignedWeaponAccumulated => Join(named.Select(Tables.GetWeaponName)),
            MissionCondition.TeamUpWithAssignedWeaponTypeAccumulated => Join(EquipHelper.KindNames(named.Sum())),
            _ => mission.n_CONDITION_X.Grouped(),
        };

        static string Join(IEnumerable<string> names) => string.Join(" · ", names);
    }
}
