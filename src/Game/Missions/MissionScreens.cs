namespace Varno.Game.Missions;

public static class MissionScreens
{
    public static readonly ScreenId<ITaskScreen> Tasks = new("UI_Mission");
}

/// <summary>The tasks, opened at a page.</summary>
public interface ITaskScreen { void Setup(MissionType type, MissionHelper.MissionStatus status, MissionSubType subType); }
