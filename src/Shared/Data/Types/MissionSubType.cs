namespace Varno.Shared;

/// <summary>The tab that a mission stands under.</summary>
public enum MissionSubType
{
    None = 0, Stage = 1, Leveling = 2, PVP = 3, Collect = 4, Others = 5, Sign = 6,
}
