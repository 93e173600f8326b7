namespace Varno.Battle;

// Whoever has fallen in company sees how the others go on, until he gets up.
public sealed partial class CameraControl
{
    /// <summary>Seconds that it stays behind.</summary>
    private const float GoesAlong = 0.4f;

    private Vector2 _along, _alongSpeed;

    /// <summary>It goes along with whoever still stands, as long as he is within the range. Whatever decides the fight doesn't notice.</summary>
    private void Watch()
    {
        if (!_saves || !StageUpdate.gbIsNetGame || StageRun.Current.IsPvp || Fight.Now.Players.Find(one => one.Hp > 0) is not { } other)
        {
            (_along, _alongSpeed) = (default, default);
            return;
        }
        Vector3 body = other.Controller.Collider2D.Bounds.Center, here = Transform.Position - _lean;
        Vector2 goal = Seen(AreaAt(new(body.X, body.Y), CurrentLockRange).Center), way = default;
        if (MathF.Abs(body.X - goal.X) < _halfWidth && MathF.Abs(body.Y - goal.Y) < _halfHeight) way = goal - new Vector2(here.X, here.Y);
        _along = new(FloatMath.Follow(_along.X, way.X, ref _alongSpeed.X, GoesAlong, GameTime.Delta), FloatMath.Follow(_along.Y, way.Y, ref _alongSpeed.Y, GoesAlong, GameTime.Delta));
        _lean += new Vector3(_along, 0);
        Transform.Position += new Vector3(_along, 0);
    }
}
