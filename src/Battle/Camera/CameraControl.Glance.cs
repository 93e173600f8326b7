namespace Varno.Battle;

// For a moment it comes close to somebody who is up to something.
public sealed partial class CameraControl
{
    private const float ComesClose = 0.2f, Closer = 0.84f, Aside = 1.8f, Below = 1.5f, Chest = 2.6f;

    private Transform? _seen;
    private Vector3 _seenAt, _lean;
    private float _closeness;

    /// <summary>It comes close to him, as far as the hero whom it follows stays in the picture and the room goes; with nobody it is back in a moment. Whatever decides the fight doesn't notice.</summary>
    public void Glance(Transform? at) => _seen = at;

    /// <summary>After it has gone where it belongs.</summary>
    private void Lean()
    {
        if (Exists(_seen)) _seenAt = _seen!.Position;
        else _seen = null;
        float before = _closeness;
        _closeness = Math.Clamp(before + (_seen is null ? -1 : 1) * GameTime.Delta / ComesClose, 0, 1);
        if (before == 0 && _closeness == 0 || !Exists(Target)) return;
        float share = _closeness * _closeness * (3 - 2 * _closeness), angle = DesignFov * float.Lerp(1, Closer, share);
        foreach (Camera camera in _cameras) camera.FieldOfView = angle;
        _camera.FieldOfView = angle;
        Vector3 here = Transform.Position, hero = Target!.Collider2D.Bounds.Center - here, way = _seenAt - here;
        float wide = _halfWidth * Closer - Aside, high = _halfHeight * Closer - Below;
        _lean = share * new Vector3(InRoom(Math.Clamp(way.X, hero.X - wide, hero.X + wide), here.X, _halfWidth * (1 - Closer)), Math.Clamp(way.Y + Chest, hero.Y - high, hero.Y + high), 0);
        Transform.Position += _lean;
    }

    private void StandUpright()
    {
        Transform.Position -= _lean;
        _lean = default;
    }
}
