using Varno.Game.Missions;
using Varno.Game.Stages;
using RewardState = Varno.Screens.Stages.StarConditionComponentUnit.RewardState;

namespace Varno.Screens.Stages;

/// <summary>What the stars of an area are worth, and the points of a day.</summary>
internal static class StarRewards
{
    /// <summary>The smallest number first. Difficulty 0 stands for all. Titles are won with stars, too, but wait elsewhere.</summary>
    public static List<MISSION_TABLE> Of(MissionCondition condition, int filter, int difficulty) =>
    [
        .. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE != (int)MissionType.Achievement && m.n_CONDITION == (int)condition && m.n_CONDITION_X == filter && (difficulty == 0 || m.n_CONDITION_Z == difficulty))
            .OrderBy(m => m.n_CONDITION_Y),
    ];

    /// <summary>What the player has of it.</summary>
    public static int Held(MissionCondition condition, int filter, int difficulty) => condition == MissionCondition.ActivityReached
        ? MissionHelper.Instance.GetActivityValue(MissionType.Daily)
        : StageHelper.Instance.GetListNetStageByMainId(filter, 0).Where(s => difficulty == 0 || Data.STAGE_TABLE_DICT[s.StageID].n_DIFFICULTY == difficulty)
            .Sum(s => StageHelper.Instance.GetStarAmount(s.Star));

    public static RewardState StateOf(MISSION_TABLE reward, int held) => Net.dicMission.GetValueOrDefault(reward.n_ID)?.netMissionInfo is { Received: > 0 } ? RewardState.RECEIVED
        : held >= reward.n_CONDITION_Y ? RewardState.REACH : RewardState.NOT_REACHED;

    public static bool HasReady(MissionCondition condition, int filter, int difficulty)
    {
        int held = Held(condition, filter, difficulty);
        return Of(condition, filter, difficulty).Exists(reward => StateOf(reward, held) == RewardState.REACH);
    }
}
