namespace Varno.Game;

/// <summary>The large picture of a hero beside a screen's content.</summary>
public sealed class StandBase : Component
{
    public enum Rotation { TOP = 0, LEFT = 1 }

    private const float Sideways = 270;

    [TemplateField] public Rotation rotation;
    [TemplateField] public float scale = 1;

    protected override void OnCreated()
    {
        SetRotation();
        UpdateScale();
    }

    public void Setup(Transform parent)
    {
        Transform.SetParent(parent, keepWorld: false);
        SetColor(Color.White);
    }

    public void SetRotation() => Transform.LocalEuler = new(0, 0, rotation == Rotation.LEFT ? Sideways : 0);
    public void UpdateScale() => Transform.LocalScale = new(scale);

    public void SetColor(Color color)
    {
        if (SceneObject.Get<Graphic>() is { } picture) picture.Color = color;
    }
}
