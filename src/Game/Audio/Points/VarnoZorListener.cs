namespace Varno.Game;

/// <summary>The ears of a scene. They may follow an object, and sounds of the scene itself come from them.</summary>
public sealed class VarnoZorListener : Component
{
    [TemplateField] public Vector3 offset;
    [TemplateField] public Transform? attachObj;

    public VarnoZorSource VCS { get; private set; } = null!;

    protected override void OnCreated()
    {
        VCS = SceneObject.GetOrAdd<VarnoZorSource>();
        VCS.Initial(VarnoSSType.SYSTEM);
    }

    protected override void OnLateFrame()
    {
        if (Exists(attachObj)) Transform.Position = attachObj.Position + offset;
        Sounds.Listener = Transform.Position;
    }
}
