namespace Varno.Battle;

/// <summary>A part of a hero that can be hit, such as a shield that stands for its owner and weakens hits.</summary>
public sealed class PlayerCollider : Component
{
    public enum ColliderType { Box, Circle, Capsule }

    [TemplateField] public ColliderType colliderType = ColliderType.Circle;
    [TemplateField] public Vector2 Offset, Size = new(0.5f);

    private StageObjParam? _owner;
    private Collider2D _collider = null!;

    protected override void OnCreated()
    {
        _collider = colliderType switch
        {
            ColliderType.Box => SceneObject.GetOrAdd<BoxCollider2D>(),
            ColliderType.Circle => SceneObject.GetOrAdd<CircleCollider2D>(),
            _ => SceneObject.GetOrAdd<CapsuleCollider2D>(),
        };
        SetOffset(Offset);
        SetSize(Size);
    }

    /// <summary>A hero who changes sides takes it along.</summary>
    protected override void OnFrame()
    {
        Transform root = Transform;
        while (root.Parent is { } above) root = above;
        if (SceneObject.Layer != root.SceneObject.Layer) SceneObject.Layer = root.SceneObject.Layer;
    }

    public void SetOffset(Vector2 offset) => _collider.Offset = Offset = offset;

    public void SetSize(Vector2 size)
    {
        Size = size;
        if (_collider is BoxCollider2D box) box.Size = size;
        else if (_collider is CapsuleCollider2D capsule) capsule.Size = size;
        else if (_collider is CircleCollider2D circle) circle.Radius = size.X;
    }

    public StageObjParam? GetDmgReduceOwner() => _owner;
    public bool IsDmgReduceShield() => Exists(_owner);
}
