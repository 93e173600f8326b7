namespace Varno.Game;

/// <summary>The cue of the interface's sheet for an event of a flat figure's motion.</summary>
[TemplateData]
public sealed class DBSoundEvent
{
    public string EventName = "";
    public int SeCudID;
}

/// <summary>Gives a flat figure of the interface its sounds while it is seen.</summary>
public sealed class VarnoDBSoundEvent : Component
{
    [TemplateField] public DBSoundEvent[] dbEvents = [];

    protected override void OnCreated()
    {
        if (dbEvents.Length > 0 && SceneObject.Get<Armature>() is { } figure) figure.Event += Hear;
    }

    private void Hear(string kind, ArmatureEvent e)
    {
        if (IsWorking && kind == "frameEvent" && Array.Find(dbEvents, d => d.EventName == e.Name) is { } sound) AudioManager.Instance.PlaySystemSE((SystemSE)sound.SeCudID);
    }
}
