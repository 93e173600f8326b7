using System.Numerics;

namespace Varno.Engine;

/// <summary>How a particle system stops.</summary>
public enum ParticleStop
{
    /// <summary>Nothing new comes; what is there lives on.</summary>
    Emitting,
    /// <summary>Everything vanishes at once.</summary>
    EmittingAndClear,
}

/// <summary>Sparks, smoke and glow. Its clock runs whether anybody looks or not.</summary>
public sealed partial class ParticleSystem : Component
{
    private Effect? _effect;
    private Color? _color;
    private float? _duration, _lifetime;
    private bool? _loop;
    private int? _maxCount;
    private bool _emitting, _paused;

    /// <summary>How much of their particles effects show, from 0 to 1; a setting of the player.</summary>
    public static float Density { get; set; } = 1;

    static ParticleSystem() => Statics.OnReset(() => Density = 1);

    /// <summary>The effect that it shows, by the name of its text.</summary>
    [TemplateField] public string Look { get; set { field = value; _effect = null; } } = "";

    internal Effect Effect => _effect ??= EffectLibrary.Find(Look);

    /// <summary>Begins, begins again after its end, or goes on after a pause. Nothing changes while it plays.</summary>
    public void Play(bool children = true)
    {
        if (children) Each(static s => s.Play(false));
        if (!IsWorking) return;
        if (_paused) _paused = false;
        else if (!_emitting) Begin();
    }

    /// <summary>Stands still until it is played or stopped.</summary>
    public void Pause(bool children = true)
    {
        if (children) Each(static s => s.Pause(false));
        if (IsPlaying) _paused = true;
    }

    /// <summary>Ends it; also out of a pause.</summary>
    public void Stop(bool children = true, ParticleStop how = ParticleStop.Emitting)
    {
        if (children) Each(how == ParticleStop.Emitting ? static s => s.Stop(false) : static s => s.Stop(false, ParticleStop.EmittingAndClear));
        if (how == ParticleStop.EmittingAndClear) _count = 0;
        else if (_emitting) FadeLasting();
        _emitting = _paused = false;
    }

    /// <summary>Takes all particles away; new ones may come.</summary>
    public void Clear(bool children = true)
    {
        if (children) Each(static s => s.Clear(false));
        _count = 0;
    }

    /// <summary>Stands at its beginning, empty, until it is played.</summary>
    public void Rewind(bool children = true)
    {
        if (children) Each(static s => s.Rewind(false));
        _count = 0;
        Time = 0;
        _emitting = _paused = false;
    }

    /// <summary>Whether it gives off particles or some are left, and it is not paused.</summary>
    public bool IsPlaying => !_paused && (_emitting || _count > 0);
    /// <summary>Whether it stands still.</summary>
    public bool IsPaused => _paused;

    /// <summary>Whether it gives off particles or some are left.</summary>
    public bool IsAlive(bool children = true)
    {
        if (_emitting || _count > 0) return true;
        return children && AnyAlive(Transform);
    }

    /// <summary>How many particles there are.</summary>
    public int Count => _count;
    /// <summary>How many there can be.</summary>
    [TemplateField]
    public int MaxCount
    {
        get => _maxCount ?? (int)Math.Clamp(Effect.Capacity * Longer, Effect.Capacity, EffectPart.MostParticles * Effect.Parts.Length);
        set => _maxCount = value == MaxCount ? _maxCount : value;
    }
    /// <summary>Seconds since it began.</summary>
    public float Time { get; private set; }
    /// <summary>How long it gives off particles; a looping one then begins again.</summary>
    [TemplateField] public float Duration { get => _duration ?? Effect.Duration; set => _duration = value; }
    /// <summary>A factor on its clock.</summary>
    [TemplateField] public float Speed { get; set; } = 1;
    /// <summary>Seconds from the call of <see cref="Play"/> to the first particle.</summary>
    [TemplateField] public float StartDelay { get; set; }
    /// <summary>Begins again until it is stopped.</summary>
    [TemplateField] public bool Loop { get => _loop ?? Effect.Loops; set => _loop = value; }
    /// <summary>All particles stay behind when the object moves.</summary>
    [TemplateField] public bool WorldSpace { get; set; }
    /// <summary>Plays whenever its object is shown.</summary>
    [TemplateField] public bool PlayOnShow { get; set; } = true;
    /// <summary>How long the longest-lived particles live; the others change with them.</summary>
    [TemplateField] public float StartLifetime { get => _lifetime ?? Effect.LongestLife; set => _lifetime = value; }
    /// <summary>A factor on what streams give off.</summary>
    [TemplateField] public float RateFactor { get; set; } = 1;
    /// <summary>The main colour; setting it recolours the whole effect, the ribbon behind it included.</summary>
    [TemplateField]
    public Color StartColor
    {
        get => _color ?? Effect.Colors.Main;
        set
        {
            _color = value;
            if (SceneObject.Get<TrailRenderer>() is { } trail) trail.Color = value;
        }
    }
    /// <summary>Moves all particles, in the object's space and in units a second; null when the effect has no such movement.</summary>
    [TemplateField] public Vector3? Velocity { get; set; }

    /// <summary>What the main colour is multiplied with along the ribbon behind it, from the object to its end; null when it has no ribbon.</summary>
    public Gradient? TrailColor
    {
        get => SceneObject.Get<TrailRenderer>() is { } t ? new((0, Color.White), (1, t.EndFactor)) : null;
        set
        {
            if (value is not null && SceneObject.Get<TrailRenderer>() is { } t) t.EndFactor = value.At(1);
        }
    }

    /// <summary>Where particles are born.</summary>
    [TemplateField] public EmitShape Shape { get => field ??= new(); set; }

    internal Palette Colors => _color is { } c && c != Effect.Colors.Main ? Palette.Of(c) : Effect.Colors;

    /// <summary>Copies the living particles out and tells how many there are.</summary>
    public int Read(Particle[] into)
    {
        int count = Math.Min(_count, into.Length);
        _particles.AsSpan(0, count).CopyTo(into);
        return count;
    }

    /// <summary>Replaces the living particles.</summary>
    public void Write(Particle[] from, int count)
    {
        count = Math.Clamp(count, 0, Math.Min(from.Length, _particles.Length));
        from.AsSpan(0, count).CopyTo(_particles);
        _count = count;
    }

    /// <summary>Changes the velocity of a particle by one of the world.</summary>
    public void Push(ref Particle p, Vector3 by)
    {
        FlatSpace space = Space;
        p.Velocity += InWorld(Effect.Parts[p.Part]) ? by : space.Turned(new(by.X, by.Y)) / Math.Max(space.Scale, 1e-6f);
    }

    protected override void OnCreated() => SceneObject.GetOrAdd<ParticleRenderer>();

    protected override void OnEnabled()
    {
        Particles.Systems.Add(this);
        if (PlayOnShow) Play(children: false);
    }

    protected override void OnDisabled()
    {
        Particles.Systems.Remove(this);
        Stop(children: false, ParticleStop.EmittingAndClear);
    }

    private void Each(Action<ParticleSystem> act)
    {
        Below(Transform, act);

        static void Below(Transform t, Action<ParticleSystem> act)
        {
            for (int i = 0; i < t.ChildCount; i++)
            {
                if (t.Child(i).SceneObject.Get<ParticleSystem>() is { } s) act(s);
                Below(t.Child(i), act);
            }
        }
    }

    private static bool AnyAlive(Transform t)
    {
        for (int i = 0; i < t.ChildCount; i++)
            if (t.Child(i).SceneObject.Get<ParticleSystem>()?.IsAlive(false) == true || AnyAlive(t.Child(i))) return true;
        return false;
    }
}

/// <summary>Moves all particles; the frame loop calls it after the animators.</summary>
internal static class Particles
{
    public static readonly LiveList<ParticleSystem, SystemSlot<ParticleSystem>> Systems = new();

    static Particles() => Statics.OnReset(Systems.Clear);

    public static void Step()
    {
        Systems.Tidy();
        for (int i = 0; i < Systems.End; i++) Systems[i]?.Step(GameTime.Delta);
    }
}
