namespace Varno.Battle;

// Whoever has fallen in company sees how the others go on, until he gets up.
public sealed partial class CameraControl
{
    /// <summary>Seconds that it stays behind.</summary>
    private const float GoesAlong = 0.4f;

    /// <summary>Where it looks meanwhile: a range that closes around whoever has fallen doesn't shake it.</summary>
    private Vector2 _looks, _looksSpeed;
    /// <summary>The frame around him, in which he jumps without the picture.</summary>
    private FocusArea? _watched;

    /// <summary>It goes along with whoever still stands. Whatever decides the fight doesn't notice.</summary>
    private void Watch()
    {
        if (!_saves || !StageUpdate.gbIsNetGame || StageRun.Current.IsPvp || Fight.Now.Players.Find(one => one.Hp > 0) is not { } other)
        {
            _watched = null;
            return;
        }
        Bounds box = other.Controller.Collider2D.Bounds;
        Vector2 body = new(box.Center.X, box.Center.Y), here = Place - new Vector2(_lean.X + _jolt.X, _lean.Y + _jolt.Y);
        LockRange range = CurrentLockRange;
        // He may have gone on into a room that each player enters by himself.
        if (body.X < CameraMinRangeX || body.X > CameraMaxRangeX) (range.MinX, range.MaxX) = (LockRange.Everywhere.MinX, LockRange.Everywhere.MaxX);
        if (_watched is null) (_looks, _looksSpeed) = (here, default);
        FocusArea area = _watched ?? AreaAt(body, range);
        area.Update(body, range, float.MaxValue);
        if (other.Controller.Collisions.below && !Fight.Now.IsHeld) area.Settle(box.Min.Y, range, Settling * GameTime.Delta);
        _watched = area;
        Vector2 goal = Seen(area.Center);
        goal.Y = Math.Max(goal.Y, Math.Min(box.Max.Y + Headroom - _halfHeight, Highest + VerticalOffset));
        if (MathF.Abs(body.X - goal.X) >= _halfWidth || MathF.Abs(body.Y - goal.Y) >= _halfHeight) goal = here;
        _looks = new(FloatMath.Follow(_looks.X, goal.X, ref _looksSpeed.X, GoesAlong, GameTime.Delta), FloatMath.Follow(_looks.Y, goal.Y, ref _looksSpeed.Y, GoesAlong, GameTime.Delta));
        var along = new Vector3(_looks - here, 0);
        _lean += along;
        Transform.Position += along;
    }
}
