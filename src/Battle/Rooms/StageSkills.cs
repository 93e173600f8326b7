namespace Varno.Battle;

/// <summary>Skills that the stage itself casts.</summary>
internal static class StageSkills
{
    public static void Hit(EventManager.StageSkillAtkTargetParam p) => Later.Call();
}
