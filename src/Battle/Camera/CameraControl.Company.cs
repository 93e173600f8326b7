namespace Varno.Battle;

// Whoever has fallen in company sees how the others go on, until he gets up.
public sealed partial class CameraControl
{
    /// <summary>Seconds that it stays behind.</summary>
    private const float GoesAlong = 0.4f;

    /// <summary>Where it looks for him. A new room or fight moves only the place to which it comes back.</summary>
    private Vector2? _watches;
    private Vector2 _alongSpeed;
    /// <summary>The frame around him, in which he jumps without the picture.</summary>
    private FocusArea? _watched;

    /// <summary>After it has gone where it belongs it looks to his friend. Whatever decides the fight doesn't notice.</summary>
    private void Watch()
    {
        if (_saves && StageUpdate.gbIsNetGame) GoAlong();
        // Whoever gets up among rivals has to see at once who stands before him.
        bool watchesOn = _saves || !StageRun.Current.IsPvp && _watches is { } seen && SeesEnd(seen);
        // In the frame in which he gets up he still lies where he has fallen.
        StayWithFriend();
        if (!watchesOn) (_watches, _alongSpeed, _watched) = (null, default, null);
    }

    /// <summary>With whoever still stands on his side, as long as he is within the room that he has reached. When he falls, too, he is seen falling. When they have won by that he may get up first, and nobody looks to him any more.</summary>
    private void GoAlong()
    {
        if (_watched is null && Outcome.IsWon || Fight.Now.Players.Find(static one => one.Hp > 0 && one.SceneObject.Layer != VarnoLayerManager.Instance.PvpPlayerLayer) is not { } other)
        {
            (_alongSpeed, _watched) = (default, null);
            return;
        }
        Bounds box = other.Controller.Collider2D.Bounds;
        Vector3 body = box.Center;
        Vector2 at = _watches ?? Place;
        (LockRange range, float highest) = RangeOf(other, body.X);
        FocusArea area = _watched ?? AreaAt(new(body.X, body.Y), range);
        area.Update(new(body.X, body.Y), range, float.MaxValue);
        if (other.Controller.Collisions.below && !Fight.Now.IsHeld) area.Settle(box.Min.Y, range, Settling * GameTime.Delta);
        _watched = area;
        var goal = new Vector2(area.Center.X, Seen(area.Center.Y, range.MinY));
        goal.Y = ToShow(box.Max.Y, goal.Y, highest);
        // Whoever is in a pit is back in a moment.
        bool falls = body.Y < goal.Y && !other.Controller.Collisions.below;
        if (MathF.Abs(body.X - goal.X) >= _halfWidth || MathF.Abs(body.Y - goal.Y) >= _halfHeight && !falls) goal = Place;
        _watches = new(FloatMath.Follow(at.X, goal.X, ref _alongSpeed.X, GoesAlong, GameTime.Delta), FloatMath.Follow(at.Y, goal.Y, ref _alongSpeed.Y, GoesAlong, GameTime.Delta));
    }

    /// <summary>The last foe falls slowly. Whoever gets up by that, somewhere else, sees it from where he has watched. Then the picture goes on from there by itself.</summary>
    private bool SeesEnd(Vector2 seen)
    {
        EnemyControllerBase? warden = NearestWarden(seen.X);
        if (warden is { Hp: > 0 }) return false;
        if (GameTime.Scale == 1)
        {
            Vector2 way = seen - Place;
            Transform.Position += new Vector3(way, 0);
            (_aside, _asideSpeed) = (_aside + way.X, 0);
            return false;
        }
        if (warden is not null)
        {
            float way = warden.AimPosition.X - seen.X, room = Math.Max(0, _halfWidth - FallFromEdge);
            _watches = seen with { X = FloatMath.Follow(seen.X, seen.X + way - Math.Clamp(way, -room, room), ref _alongSpeed.X, GoesIn, GameTime.RealDelta) };
        }
        return true;
    }

    /// <summary>How far the picture may go for him, and how high. Some rooms each player enters by himself.</summary>
    private (LockRange Range, float Highest) RangeOf(VarnoCharacter friend, float x)
    {
        LockRange range = CurrentLockRange;
        if (StageUpdate.Running?.Locks.Ahead(friend) is { } room)
        {
            (range.MinX, range.MaxX) = LockRange.Inside(room.fMin, room.fMax, _halfWidth);
            range.SetHeight(room.fBtn, room.fTop, _halfHeight);
            return (range, range.MaxY);
        }
        if (x < CameraMinRangeX || x > CameraMaxRangeX) (range.MinX, range.MaxX) = (LockRange.Everywhere.MinX, LockRange.Everywhere.MaxX);
        return (range, Highest);
    }

    /// <summary>Also when whoever has fallen is fetched to him meanwhile.</summary>
    private void StayWithFriend()
    {
        if (_watches is not { } at) return;
        var way = new Vector3(at - Place, 0);
        _lean += way;
        Transform.Position += way;
    }
}
