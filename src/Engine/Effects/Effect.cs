using System.Numerics;

namespace Varno.Engine;

/// <summary>What a part of an effect is made of.</summary>
internal enum PartKind
{
    /// <summary>Particles that fly off at once.</summary>
    Burst,
    /// <summary>Particles that keep coming.</summary>
    Stream,
    /// <summary>A star of light.</summary>
    Flash,
    /// <summary>A soft disc of light.</summary>
    Glow,
    /// <summary>A circle of light; with an arc, the cut of a blade.</summary>
    Ring,
    /// <summary>A straight band of light.</summary>
    Beam,
    /// <summary>Lightning.</summary>
    Zap,
    /// <summary>The body of a shot of ours.</summary>
    Shot,
    /// <summary>The body of a shot of theirs.</summary>
    Orb,
    /// <summary>A ribbon behind a moving effect.</summary>
    Trail,
}

/// <summary>One part of an effect, as its text states it. Lengths are in units of the world, times in seconds, angles in degrees.</summary>
internal sealed class EffectPart(PartKind kind)
{
    /// <summary>More of one part never helps a picture, and costs time.</summary>
    public const int MostParticles = 64;

    public PartKind Kind { get; } = kind;
    /// <summary>What particles look like.</summary>
    public Spark Shape { get; set; } = Spark.Streak;
    public Amount Count { get; set; } = kind == PartKind.Burst ? 8 : 1;
    /// <summary>Particles each second.</summary>
    public Amount Rate { get; set; } = 12;
    public Amount Speed { get; set; }
    public Amount Size { get; set; } = kind switch { PartKind.Burst or PartKind.Stream => 0.2f, PartKind.Shot or PartKind.Orb => 0.5f, _ => 1 };
    public Amount Width { get; set; } = 0.2f;
    public Amount Length { get; set; } = 4;
    /// <summary>How long it is seen; 0 takes what fits its kind.</summary>
    public Amount Time { get; set; }
    public float Delay { get; set; }
    /// <summary>How long a stream goes on; 0 means for half of the effect's life.</summary>
    public float For { get; set; }
    /// <summary>0 is ahead, 90 is up.</summary>
    public float Direction { get; set; }
    /// <summary>Degrees by which it turns while it is seen.</summary>
    public float Turns { get; set; }
    public float Cone { get; set; } = 360;
    public float Gravity { get; set; }
    public float Drag { get; set; } = kind == PartKind.Burst ? 4 : 0;
    /// <summary>Radius in which particles are born. Those with a speed below 0 start at its edge and fly inward.</summary>
    public float Area { get; set; }
    /// <summary>Below 360 a blade's way, in degrees; below 0 it goes clockwise.</summary>
    public float Arc { get; set; } = 360;
    /// <summary>Height of a ring over its width: below 1 it lies on the ground.</summary>
    public float Flat { get; set; } = 1;
    /// <summary>Degrees each second.</summary>
    public float Spin { get; set; }
    public Vector2 At { get; set; }
    /// <summary>Stays behind when the effect moves.</summary>
    public bool World { get; set; }
    /// <summary>Comes only where there is ground close below.</summary>
    public bool Grows { get; set; }
    /// <summary>How strongly its particles are drawn to where <see cref="To"/> is by then, or each to its own point on the body on which the effect hangs.</summary>
    public float Pull { get; set; }
    public Vector2? To { get; set; }
    public bool ToBody { get; set; }
    /// <summary>Covers what is behind it instead of adding light.</summary>
    public bool Mix { get; set; }
    /// <summary>Hot air: it has no colour, and what is behind it trembles.</summary>
    public bool Bends { get; set; }
    public NamedPalette? Colors { get; set; }

    public bool Flies => Kind is PartKind.Burst or PartKind.Stream;

    /// <summary>Seconds that a particle is seen; without end for the lasting parts of a looping effect.</summary>
    public float LifeTime(float chance, bool loops) => Time.Most > 0 ? Math.Max(Time.Pick(chance), 0.001f)
        : loops && !Flies ? float.PositiveInfinity
        : Kind switch { PartKind.Flash => 0.1f, PartKind.Burst or PartKind.Stream => 0.4f, PartKind.Shot or PartKind.Orb => 1, _ => 0.3f };

    /// <summary>How many can be alive at a time.</summary>
    public int Capacity(bool loops) => Kind switch
    {
        PartKind.Trail => 0,
        PartKind.Stream => Math.Clamp((int)MathF.Ceiling(Rate.Most * LifeTime(1, loops)) + 1, 1, MostParticles),
        _ => Math.Clamp((int)MathF.Ceiling(Count.Most) * (loops ? 2 : 1), 1, MostParticles),
    };

    /// <summary>How far from the effect it can be seen.</summary>
    public float Reach => At.Length() + Area + Size.Most * 1.5f + Kind switch
    {
        PartKind.Beam or PartKind.Zap => Length.Most,
        PartKind.Burst or PartKind.Stream => Speed.Most * Math.Min(LifeTime(1, false), 1),
        _ => 0,
    };
}

/// <summary>An effect as its texts describe it, put together for one name.</summary>
internal sealed class Effect
{
    public required string Name { get; init; }
    public required EffectPart[] Parts { get; init; }
    public Palette Colors { get; init; }
    /// <summary>Seconds until it is over.</summary>
    public float Life { get; init; } = 1;
    public bool Loops { get; init; }
    /// <summary>Seconds that it gives off particles; a looping one then begins again.</summary>
    public float Duration { get; init; } = 1;
    public float Size { get; init; } = 1;
    public string ClassName { get; init; } = "";
    /// <summary>The name of a model that it carries along.</summary>
    public string Model { get; init; } = "";
    /// <summary>How far a shot that looks like this hits around its middle.</summary>
    public float HitRadius { get; init; }
    public string[] Sounds { get; init; } = [];
    public string[] EndSounds { get; init; } = [];
    /// <summary>No text fits the name: it only has a stand-in.</summary>
    public bool IsStandIn { get; init; }

    /// <summary>Some of its particles take the shape of a body.</summary>
    public bool WantsBody => Array.Exists(Parts, static part => part.ToBody);

    /// <summary>How many particles can be alive at a time.</summary>
    public int Capacity { get => field > 0 ? field : field = Parts.Sum(p => p.Capacity(Loops)); private set; }
    public float Reach { get => field > 0 ? field : field = Parts.Max(p => p.Reach) * Size; private set; }
    /// <summary>The longest that one of its particles lives.</summary>
    public float LongestLife { get => field > 0 ? field : field = Parts.Max(p => p.LifeTime(1, false)); private set; }
}
