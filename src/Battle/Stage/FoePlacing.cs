namespace Varno.Battle;

/// <summary>Puts foes where their stage wants them, and tells them what it says of them.</summary>
internal static class FoePlacing
{
    private static readonly Collider2D[] _met = new Collider2D[8];

    /// <summary>Before it enters the stage.</summary>
    public static void Place(EnemyControllerBase foe, Vector3 place, EnemySpawnData who)
    {
        // In company the host may bring a foe to where this player's stage still sleeps.
        StageUpdate.Running?.Groups.Wake(place.X);
        foe.SetPositionAndRotation(place, who.bBack);
        if (Above(foe) is { } top) foe.SetPositionAndRotation(top, who.bBack);
        foe.Transform.LocalEuler = default;
        if (((StickWall)who.nStickWall & EnemyControllerBase.AnySurface) is not 0 and var which) foe.TakeSurface(which, float.PositiveInfinity);
        if (who.fAiRange > 0) foe.Eyes?.UpdateAimRange(new Vector2(who.fOffsetX, who.fOffsetY), new Vector2(who.fAiRange, who.fAiRangeY));
        if (who.lsPatrolPath.Count > 0) foe.SetPatrolPath(who.bIsLoop, who.nMoveSpeed, [.. who.lsPatrolPath]);
        if (who.nEventCtrlID != 0) foe.SetEventCtrlID(who.nEventCtrlID);
        if (who.nIntParam != 0) foe.SetFloatParameter(who.nIntParam);
        foe.SetSummonEventID(who.nSummonEventId);
        foe.SetStageCustomParams(who.nStageCustomType, who.nStageCustomParams);
    }

    /// <summary>On top of something solid that another foe carries through this place right now, with both feet: inside it nobody gets out, and whoever looks for a floor beside it ends there, too.</summary>
    private static Vector3? Above(EnemyControllerBase foe)
    {
        Bounds own = foe.Controller.Collider2D.Bounds;
        Vector3 at = foe.Transform.Position;
        int met = Physics2D.OverlapBox(new(own.Center.X, own.Center.Y), new(own.Size.X, own.Size.Y), 0, foe.Controller.collisionMask, _met);
        Bounds? below = null;
        foreach (Collider2D solid in _met.AsSpan(0, met))
            if (solid.SceneObject.GetAbove<SolidPart>() is not null && !solid.Transform.IsBelow(foe.Transform)) below ??= solid.Bounds;
        Array.Clear(_met);                                 // nothing of a stage outlives it
        if (below is not { } top) return null;
        float aside = MathF.Max(0, (top.Size.X - own.Size.X) / 2);
        return at with { X = top.Center.X + Math.Clamp(at.X - top.Center.X, -aside, aside), Y = top.Max.Y };
    }

    /// <summary>What the stage has to know of a foe that lives like this.</summary>
    public static StageUpdate.EnemyCtrlID.Marks MarksOf(StickWall wall) =>
        (wall.HasFlag(StickWall.StaysUp) ? StageUpdate.EnemyCtrlID.Marks.StaysUp : 0) | (wall.HasFlag(StickWall.DiesQuietly) ? StageUpdate.EnemyCtrlID.Marks.DiesQuietly : 0);
}
