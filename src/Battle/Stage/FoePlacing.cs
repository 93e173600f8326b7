namespace Varno.Battle;

/// <summary>Puts foes where their stage wants them.</summary>
internal static class FoePlacing
{
    public static void Place(EnemyControllerBase foe, Vector3 place, bool back)
    {
        // In company the host may bring a foe to where this player's stage still sleeps.
        StageUpdate.Running?.Groups.Wake(place.X);
        foe.SetPositionAndRotation(place, back);
        foe.Transform.LocalEuler = default;
    }

    /// <summary>What the stage has to know of a foe that lives like this.</summary>
    public static StageUpdate.EnemyCtrlID.Marks MarksOf(StickWall wall) =>
        (wall.HasFlag(StickWall.StaysUp) ? StageUpdate.EnemyCtrlID.Marks.StaysUp : 0) | (wall.HasFlag(StickWall.DiesQuietly) ? StageUpdate.EnemyCtrlID.Marks.DiesQuietly : 0);
}
