using System.Numerics;

namespace Varno.Engine;

/// <summary>One spark of a particle system, in the world or in the space of its object.</summary>
public struct Particle
{
    /// <summary>Place and movement.</summary>
    public Vector3 Position, Velocity;
    /// <summary>In units; what it started with.</summary>
    public float Size;
    /// <summary>In degrees.</summary>
    public float Rotation;
    /// <summary>Seconds since its birth.</summary>
    public float Age;
    /// <summary>Seconds that it lives; without end for the lasting parts of a looping effect.</summary>
    public float Life;
    /// <summary>Multiplies the colours of the effect.</summary>
    public Color Color;

    /// <summary>The part of the effect that it belongs to.</summary>
    internal byte Part;
    /// <summary>From 0 to 1, its own for life.</summary>
    internal float Chance;
}

/// <summary>Where particles are born.</summary>
[TemplateData]
public sealed class EmitShape
{
    /// <summary>Moves the place of birth.</summary>
    public Vector3 Position { get; set; }
    /// <summary>Stretches it.</summary>
    public Vector3 Scale { get; set; } = Vector3.One;
    /// <summary>A part of a model; particles then start on its surface.</summary>
    public Renderer? Source { get; set; }
}
