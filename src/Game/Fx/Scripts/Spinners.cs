#pragma warning disable CS8981 // templates know them by these names
namespace Varno.Game;

/// <summary>Turns wheels by the same angle every frame.</summary>
public sealed class Tire : Component
{
    [TemplateField] public Transform[] TireList = [];
    [TemplateField] public float rotX, rotY, rotZ;

    protected override void OnFrame()
    {
        foreach (Transform t in TireList) t.Turn(new(rotX, rotY, rotZ));
    }
}

/// <summary>Turns its object about its own axes.</summary>
public sealed class AxisRotator : Component
{
    /// <summary>Degrees a second.</summary>
    [TemplateField] public Vector3 Axis;
    [TemplateField] public float smooth = 1;

    protected override void OnFrame() => Transform.Turn(Axis * GameTime.Delta * smooth);
}

/// <summary>Turns its object about its own axes or those of the world.</summary>
public sealed class Effect_Rotate : Component
{
    public enum QueueType { Space_World, Space_Local }

    /// <summary>Degrees a second.</summary>
    [TemplateField] public float RotateEffectX, RotateEffectY, RotateEffectZ;
    [TemplateField] public QueueType Space_Type = QueueType.Space_Local;

    protected override void OnFrame() => Transform.Turn(new Vector3(RotateEffectX, RotateEffectY, RotateEffectZ) * GameTime.Delta, Space_Type == QueueType.Space_Local);
}

/// <summary>Turns a little every frame.</summary>
public sealed class earth : Component
{
    protected override void OnFrame() => Transform.Turn(new(0, 0, 0.2f));
}

/// <summary>Turns the other way, twice as fast.</summary>
public sealed class earth1 : Component
{
    protected override void OnFrame() => Transform.Turn(new(0, 0, -0.4f));
}
