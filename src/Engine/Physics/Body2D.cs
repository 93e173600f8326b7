namespace Varno.Engine;

/// <summary>Makes the colliders on and below its object report contacts. It never moves by itself.</summary>
public sealed class Body2D : Component
{
    /// <summary>While off, its colliders take part in nothing.</summary>
    [TemplateField] public bool Simulated { get; set; } = true;
    /// <summary>Reports solids against solids too.</summary>
    [TemplateField] public bool FullKinematicContacts { get; set; }

    internal bool IsAwake { get; private set; } = true;
    internal bool Counts => IsWorking && Simulated;

    /// <summary>Lasting contacts are told again from the next pass on.</summary>
    public void Wake() => IsAwake = true;

    /// <summary>Contacts rest as they are. Nothing falls asleep by itself.</summary>
    public void Sleep() => IsAwake = false;

    protected override void OnCreated() => TellColliders();
    protected override void OnRemoved() => TellColliders();

    private void TellColliders()
    {
        foreach (Collider2D c in SceneObject.GetAllBelow<Collider2D>(includeOff: true)) c.BodyChanged();
    }
}
