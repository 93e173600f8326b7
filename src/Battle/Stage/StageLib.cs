namespace Varno.Battle;

/// <summary>What stage files and stage scripts have in common.</summary>
public static partial class StageLib
{
    /// <summary>The kinds of stage event; the numbers are stored in stage files.</summary>
    public enum STAGE_EVENT
    {
        NONE = 0,
        STAGE_START_SUMMON_ENEMY = 21,
    }
}
