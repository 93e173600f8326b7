
namespace Varno.Game.Missions;

/// <summary>Which missions of playing together a party fulfils.</summary>
public sealed partial class MissionHelper
{

    /// <summary>Somebody's level is far from the player's own.</summary>
    public List<MISSION_TABLE> CheckTeamUpWithLevelGapPlayer(List<int> levels) => TeamUp(MissionCondition.TeamUpLevelGapPlayerAccumulated,
        m => levels.Exists(level => Math.Abs(_player.Level - level) >= m.n_CONDITION_X));

    public List<MISSION_TABLE> CheckTeamUpWithAssignedCharacter(List<int> characterIDs) =>
        Assigned(MissionCondition.TeamUpWithAssignedCharacterAccumulated, characterIDs);

    /// <summary>Takes out the missions that have given all they can.</summary>
    public void FilterMissionByProgress(List<MISSION_TABLE> missions) => missions.RemoveAll(m => GetMissionCounter(m.n_COUNTER) >= m.n_LIMIT);

    // Everybody has to bring one of the up to three things that a mission names.
    private List<MISSION_TABLE> Assigned(MissionCondition condition, List<int> brought) =>
        TeamUp(condition, m => brought.TrueForAll(id => id == m.n_CONDITION_X || id == m.n_CONDITION_Y || id == m.n_CONDITION_Z));

    private List<MISSION_TABLE> TeamUp(MissionCondition condition, Predicate<MISSION_TABLE>? isFulfilled = null)
    {
        List<MISSION_TABLE> missions = GetMissionByTypeAndCondition(MissionType.MultiPlayer, condition);
        FilterMissionByProgress(missions);
        if (isFulfilled is not null) missions.RemoveAll(m => !isFulfilled(m));
        return missions;
    }
}
