namespace Varno.Battle;

/// <summary>A straight light that hurts whoever stands in it. It lies on the box that hurts, and its child is what is seen.</summary>
public sealed class LightBeam : Component
{
    private const float Width = 0.3f;

    private CollideBullet _box = null!;
    private Transform _light = null!;

    /// <summary>In units.</summary>
    public float Length { get; private set; }
    public CollideBullet Box => _box;

    protected override void OnCreated() => (_box, _light) = (SceneObject.GetOrAdd<CollideBullet>(), Transform.Child(0));

    /// <summary>Reaches so far in a direction, from where it begins.</summary>
    public void Shine(Vector3 way, float length)
    {
        Length = length;
        (Transform.LocalScale, Transform.LocalEuler) = (Vector3.One, new(0, 0, SteadyMath.Atan2(way.Y, way.X) * (180 / MathF.PI)));
        (_light.LocalScale, _light.SceneObject.IsOn) = (new(MathF.Max(length, 0.01f), 1, 1), length > 0);
        if (_box.GetHitCollider() is BoxCollider2D area) (area.Offset, area.Size) = (new(length / 2, 0), new(length, Width));
    }

    public void Off()
    {
        Length = 0;
        _light.SceneObject.IsOn = false;
        _box.BackToPool();
    }
}
