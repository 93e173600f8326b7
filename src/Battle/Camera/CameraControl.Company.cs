namespace Varno.Battle;

// Whoever has fallen in company sees how the others go on, until he gets up.
public sealed partial class CameraControl
{
    /// <summary>Seconds that it stays behind.</summary>
    private const float GoesAlong = 0.4f;

    private Vector2 _along, _alongSpeed;
    /// <summary>The frame around him, in which he jumps without the picture.</summary>
    private FocusArea? _watched;

    /// <summary>It goes along with whoever still stands, as long as he is within the range. Whatever decides the fight doesn't notice.</summary>
    private void Watch()
    {
        if (!_saves || !StageUpdate.gbIsNetGame || StageRun.Current.IsPvp || Fight.Now.Players.Find(one => one.Hp > 0) is not { } other)
        {
            (_along, _alongSpeed, _watched) = (default, default, null);
            return;
        }
        Bounds box = other.Controller.Collider2D.Bounds;
        Vector3 body = box.Center, here = Transform.Position - _lean;
        FocusArea area = _watched ?? AreaAt(new(body.X, body.Y), CurrentLockRange);
        area.Update(new(body.X, body.Y), CurrentLockRange, fSpeed * GameTime.Delta);
        if (other.Controller.Collisions.below && !Fight.Now.IsHeld) area.Settle(box.Min.Y, CurrentLockRange, Settling * GameTime.Delta);
        _watched = area;
        Vector2 goal = Seen(area.Center), way = default;
        goal.Y = Math.Max(goal.Y, Math.Min(box.Max.Y + Headroom - _halfHeight, Highest + VerticalOffset));
        if (MathF.Abs(body.X - goal.X) < _halfWidth && MathF.Abs(body.Y - goal.Y) < _halfHeight) way = goal - new Vector2(here.X, here.Y);
        _along = new(FloatMath.Follow(_along.X, way.X, ref _alongSpeed.X, GoesAlong, GameTime.Delta), FloatMath.Follow(_along.Y, way.Y, ref _alongSpeed.Y, GoesAlong, GameTime.Delta));
        _lean += new Vector3(_along, 0);
        Transform.Position += new Vector3(_along, 0);
    }
}
