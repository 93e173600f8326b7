namespace Varno.Battle;

/// <summary>What stands around the box, and how it gets out of another one.</summary>
public sealed partial class Controller2D
{
    private readonly Hit2D[] _onTheLine = new Hit2D[10];

    /// <summary>The first thing that the box would meet on such a way; with no way at all, what crosses the box.</summary>
    public Hit2D ObjectMeeting(float x, float y, int mask)
    {
        if (x == 0 && y == 0) return Across(mask, skipOneSided: false);
        if (x != 0)
            for (int i = 0; i < HorizontalRayCount; i++)
            {
                var origin = new Vector2(x > 0 ? _max.X : _min.X, _max.Y - _rowGap * i);
                Hit2D hit = Cast(origin, new(SignOf(x), 0), MathF.Abs(x), mask);
                if (!hit.Found) continue;
                SceneObject met = hit.Collider!.SceneObject;
                if (met.Layer != VarnoLayerManager.Instance.BlockPlayerLayer) return hit;
                // Only a wall whose closed side faces the box counts.
                if (met.Get<StageBlockWall>() is { } wall && (x > 0 ? origin.X < hit.Point.X && wall.isBlockLeft() : origin.X > hit.Point.X && wall.isBlockRight())) return hit;
            }
        if (y != 0)
            for (int i = 0; i < VerticalRayCount; i++)
            {
                var origin = new Vector2(_min.X + _columnGap * i, y > 0 ? _max.Y : _min.Y);
                Hit2D hit = Cast(origin, new(0, SignOf(y)), MathF.Abs(y), mask);
                if (hit.Found) return hit;
            }
        return default;
    }

    /// <inheritdoc cref="ObjectMeeting"/>
    public Hit2D SolidMeeting(float x, float y) => ObjectMeeting(x, y, collisionMask);

    /// <summary>What crosses the box, walls with an open side left out.</summary>
    public Hit2D ObjectMeetingIgnoreSideStageBlockWall(int mask) => Across(mask, skipOneSided: true);

    private Hit2D Across(int mask, bool skipOneSided)
    {
        for (int i = 0; i < HorizontalRayCount; i++)
        {
            Hit2D hit = Cast(new(_min.X, _max.Y - _rowGap * i), Vector2.UnitX, _max.X - _min.X, mask);
            if (hit.Found && !(skipOneSided && OneSided(hit) is not null)) return hit;
        }
        return default;
    }

    /// <summary>Whether a wall stands between the middle of the box and a muzzle.</summary>
    public bool CheckCenterToShotPos(Vector2 vShotPos, List<Transform>? ignore)
    {
        Vector2 from = (_min + _max) / 2, way = vShotPos - from;
        int met = Physics2D.RayAll(from, way, way.Length(), 1 << VarnoLayerManager.Instance.BlockLayer, _onTheLine);
        if (ignore is null) return met > 0;
        for (int i = 0; i < met; i++)
            if (!ignore.Contains(_onTheLine[i].Collider!.Transform)) return true;
        return false;
    }

    /// <summary>Gives the box another size. Who stands up below a ceiling is put down as far as needed.</summary>
    public void SetColliderBox(Vector2 offset, Vector2 size)
    {
        float bottom = _min.Y, before = Collider2D.Size.Y;
        (Collider2D.Offset, Collider2D.Size) = (offset, size);
        UpdateRaycastOrigins();
        CalculateRaySpacing();
        if (MathF.Abs(_min.Y - bottom) >= 0.001f || SceneObject.Get<VarnoCharacter>() is null) return;
        for (int i = 0; i < VerticalRayCount; i++)
        {
            Hit2D hit = Cast(new(_min.X + _columnGap * i, _min.Y), Vector2.UnitY, size.Y, collisionMask);
            if (!hit.Found || hit.Distance >= size.Y || hit.Distance <= before) continue;
            AddLogicPosition(new(new Vector3(0, hit.Distance - size.Y, 0)));
            return;
        }
    }

    /// <summary>Puts it there, or beside something solid that has moved there meanwhile. A ceiling that it touches has always been there: it comes down from that by itself.</summary>
    public void ComeBack(Vector3 place)
    {
        SetLogicPosition(new(place));
        UpdateRaycastOrigins();
        if (ObjectMeeting(0, 0, Layers.Mask("Block")).Collider is BoxCollider2D solid && solid.SceneObject.GetAbove<EventPointBase>() is not null) CheckCanMovePositionX(solid);
    }

    /// <summary>Moves the body sideways out of another box, the shorter way first. False when both ways are shut.</summary>
    public bool CheckCanMovePositionX(BoxCollider2D? other) => Escape(other, Vector2.UnitX);

    /// <summary>Moves the body up or down out of another box, the shorter way first. False when both ways are shut.</summary>
    public bool CheckCanMovePositionY(BoxCollider2D? other) => Escape(other, Vector2.UnitY);

    private bool Escape(BoxCollider2D? other, Vector2 axis)
    {
        VInt3 before = LogicPosition;
        (float first, float second) = WaysOut(other, axis);
        foreach (float way in (ReadOnlySpan<float>)[first, second])
        {
            var by = new Vector3(axis * way, 0);
            LogicPosition = new(before.vec3 + by);
            UpdateRaycastOrigins();
            if (!IsFree(axis)) continue;
            Transform.Position += by;
            _path.Carry(by);
            return true;
        }
        LogicPosition = before;
        UpdateRaycastOrigins();
        return false;
    }

    private bool IsFree(Vector2 axis)
    {
        int solid = collisionMask | collisionMaskThrough;
        // Whoever is pressed against a wall touches it with his skin.
        Vector3 size = Collider2D.Bounds.Size - new Vector3(4 * SkinWidth);
        if (axis.X != 0)
        {
            for (int i = 0; i < VerticalRayCount; i++)
                if (Physics2D.Ray(_min + new Vector2(_columnGap * i, SkinWidth), Vector2.UnitY, size.Y, solid).Found) return false;
            return true;
        }
        for (int i = 0; i < HorizontalRayCount; i++)
            if (Physics2D.Ray(_min + new Vector2(SkinWidth, _rowGap * i), Vector2.UnitX, size.X, solid).Found) return false;
        return true;
    }

    private (float, float) WaysOut(BoxCollider2D? other, Vector2 axis)
    {
        if (!Exists(other)) return default;
        Bounds there = other.Bounds, own = Collider2D.Bounds;
        // Where it is by now, whatever the picture shows.
        own = own with { Center = own.Center + LogicPosition.vec3 - Transform.LocalPosition };
        Vector3 along = new(axis, 0);
        float back = MathF.Min(Vector3.Dot(there.Min - own.Max, along), 0), ahead = MathF.Max(Vector3.Dot(there.Max - own.Min, along), 0);
        return ahead > -back ? (back, ahead) : (ahead, back);
    }
}
