namespace Varno.Battle;

/// <summary>Puts foes onto the nearest of the surfaces that they may cling to.</summary>
internal static class StickToWall
{
    private static readonly (StickWall Side, Vector2 Way, float Turn)[] Sides =
        [(StickWall.Below, new(0, -1), 0), (StickWall.Above, new(0, 1), 180), (StickWall.Left, new(-1, 0), 270), (StickWall.Right, new(1, 0), 90)];
    private static readonly Hit2D[] Hits = new Hit2D[8];

    public static void Place(EnemyControllerBase foe, Vector3 place, StickWall wall, bool back)
    {
        // In company the host may bring a foe to where this player's stage still sleeps.
        StageUpdate.Running?.Groups.Wake(place.X);
        int ground = Layers.Mask("Block", "SemiBlock");
        Vector2 from = new(place.X, place.Y);
        float distance = float.MaxValue, turn = 0;
        foreach ((StickWall side, Vector2 way, float angle) in Sides)
        {
            if (!wall.HasFlag(side)) continue;
            int met = Physics2D.RayAll(from, way, float.PositiveInfinity, ground, Hits);
            for (int i = 0; i < met; i++)
            {
                if (Hits[i].Distance >= distance || Hits[i].Collider!.Transform.IsBelow(foe.Transform)) continue;
                (distance, turn, place) = (Hits[i].Distance, angle, new(Hits[i].Point, 0));
            }
        }
        foe.SetPositionAndRotation(place, back);
        foe.Transform.LocalEuler = new(0, 0, turn);
    }

    /// <summary>What the stage has to know of a foe that lives like this.</summary>
    public static StageUpdate.EnemyCtrlID.Marks MarksOf(StickWall wall) =>
        (wall.HasFlag(StickWall.StaysUp) ? StageUpdate.EnemyCtrlID.Marks.StaysUp : 0) | (wall.HasFlag(StickWall.DiesQuietly) ? StageUpdate.EnemyCtrlID.Marks.DiesQuietly : 0);
}
