namespace Varno.Game.Missions;

public static class MissionScreens
{
    public static readonly ScreenId<ITaskScreen> Tasks = new("UI_Mission");
}

/// <summary>The tasks, opened at a page.</summary>
public interface ITaskScreen
{
    /// <summary>Whose tasks are shown first among those of events, by the event's n_TYPE_X.</summary>
    int FirstEvent { set; }
    void Setup(MissionType type, MissionHelper.MissionStatus status, MissionSubType subType);
}
