namespace Varno.Battle;

/// <summary>One more box of a foe that can be hit, as a part of its own.</summary>
public sealed class EnemyCollider : Component
{
    public enum ColliderType { Box, Circle, Capsule }

    private Collider2D? _collider;

    [TemplateField] public ColliderType colliderType = ColliderType.Circle;
    [TemplateField] public Vector2 Offset;
    /// <summary>Of a circle the first is its radius.</summary>
    [TemplateField] public Vector2 Size = new(0.5f);

    public bool IsColliderEnable => _collider is { ComponentEnabled: true };

    protected override void OnCreated()
    {
        _collider = colliderType switch
        {
            ColliderType.Box => SceneObject.GetOrAdd<BoxCollider2D>(),
            ColliderType.Capsule => SceneObject.GetOrAdd<CapsuleCollider2D>(),
            _ => SceneObject.GetOrAdd<CircleCollider2D>(),
        };
        SetOffset(Offset);
        SetSize(Size);
        SceneObject.Layer = VarnoLayerManager.Instance.EnemyLayer;
        _collider.ComponentEnabled = false;
    }

    public void SetOffset(Vector2 offset)
    {
        if (_collider is not null) _collider.Offset = Offset = offset;
    }

    public void SetSize(Vector2 size)
    {
        switch (_collider)
        {
            case BoxCollider2D box: box.Size = Size = size; break;
            case CapsuleCollider2D capsule: capsule.Size = Size = size; break;
            case CircleCollider2D circle: (circle.Radius, Size) = (size.X, size); break;
        }
    }

    public void SetColliderEnable(bool on)
    {
        if (_collider is not null) _collider.ComponentEnabled = on;
    }
}
