namespace Varno.Engine;

/// <summary>Marks a field that the layout fills with the node of its name. Copies of the screen get their own nodes.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BoundAttribute : Attribute
{
    /// <summary>The layout may leave it out.</summary>
    public bool Optional { get; set; }
}
