using System.Numerics;

namespace Varno.Engine;

public enum ParticleStop { Emitting, EmittingAndClear }

public struct Particle
{
    public Vector3 Position, Velocity;
    public float Size, Rotation, Age, Life;
    public Color Color;
}

public sealed class EmitShape
{
    public Vector3 Position { get; set; }
    public Vector3 Scale { get; set; } = Vector3.One;
    public Renderer? Source { get; set; }
}

/// <summary>Sparks, smoke and glow. Its clock runs whether anybody looks or not.</summary>
public sealed class ParticleSystem : Component
{
    public void Play(bool children = true) { }
    public void Pause(bool children = true) { }
    public void Stop(bool children = true, ParticleStop how = ParticleStop.Emitting) { }
    public void Clear(bool children = true) { }
    public void Rewind(bool children = true) { }
    public bool IsPlaying => false;
    public bool IsPaused => false;
    public bool IsAlive(bool children = true) => false;
    public int Count => 0;
    [TemplateField] public int MaxCount { get; set; } = 64;
    public float Time => 0;
    [TemplateField] public float Duration { get; set; } = 1;
    [TemplateField] public float Speed { get; set; } = 1;
    [TemplateField] public float StartDelay { get; set; }
    [TemplateField] public bool Loop { get; set; }
    [TemplateField] public bool WorldSpace { get; set; }
    [TemplateField] public bool PlayOnShow { get; set; } = true;
    [TemplateField] public float StartSize { get; set; } = 1;
    [TemplateField] public float StartLifetime { get; set; } = 1;
    [TemplateField] public float RateFactor { get; set; } = 1;
    [TemplateField] public Color StartColor { get; set; } = Color.White;
    [TemplateField] public Vector3 StartRotation { get; set; }
    [TemplateField] public Vector3? Velocity { get; set; }
    [TemplateField] public Gradient? TrailColor { get; set; }
    public EmitShape Shape { get; } = new();
    public int Read(Particle[] into) => 0;
    public void Write(Particle[] from, int count) { }
}

/// <summary>Moves all particles; the frame loop calls it after the animators.</summary>
internal static class Particles { public static void Step() { } }

/// <summary>Effects by name, from their one-line texts. An unknown name gets a look derived from it.</summary>
public static class EffectLibrary
{
    /// <summary>Never null.</summary>
    public static SceneObject Build(string name) => new(name);
    /// <summary>Seconds until an effect of that name is over.</summary>
    public static float Lifetime(string name) => 1;
    /// <summary>Whether somebody authored that name.</summary>
    public static bool Knows(string name) => false;
}
