namespace Varno.Engine;

/// <summary>Effects by name, from their one-line texts. An unknown name gets a look derived from it.</summary>
public static class EffectLibrary
{
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, List<EffectLine>> Files = [];
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, EffectLine> Exact = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>The most telling first; null while files are still being added.</summary>
    [OutlivesReset("assets are the same for every game")]
    private static EffectLine[][]? _patterns;
    private static readonly Dictionary<string, NamedPalette> Palettes = [];
    private static readonly Dictionary<string, Effect> Known = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, SceneObject> Built = new(StringComparer.OrdinalIgnoreCase);

    private static readonly EffectPart[] StandIn =
        [new(PartKind.Flash) { Size = 0.6f, Time = 0.1f }, new(PartKind.Burst) { Count = 6, Speed = new(2, 4), Size = new(0.15f, 0.15f, 0), Time = 0.3f }];

    static EffectLibrary() => Statics.OnReset(() => { Built.Clear(); Known.Clear(); });

    /// <summary>The names that were asked for and that no text fits.</summary>
    public static IReadOnlyCollection<string> StandIns => [.. Known.Values.Where(e => e.IsStandIn).Select(e => e.Name)];

    /// <summary>The names that have a line of their own.</summary>
    public static IReadOnlyCollection<string> Names
    {
        get
        {
            LateAssets.Read();
            return Exact.Keys;
        }
    }

    /// <summary>Adds the effects of a file.</summary>
    public static void Read(string file, string text, Action<string>? fault = null)
    {
        LateAssets.Read();
        fault ??= Log.Error;
        string key = Path.GetFileName(file);
        foreach (EffectLine old in Files.GetValueOrDefault(key) ?? [])
            if (old.IsExact && ReferenceEquals(Exact.GetValueOrDefault(old.Pattern), old)) Exact.Remove(old.Pattern);
        var lines = Files[key] = [];
        EffectText.Read(file, text, Palettes, lines.Add, fault);
        foreach (EffectLine line in lines)
            if (line.IsExact && !Exact.TryAdd(line.Pattern, line)) fault(line.Source.Fault($"\"{line.Pattern}\" has a line already, {Exact[line.Pattern].Source.Place}").Message);
        _patterns = null;
        Known.Clear();
        Built.Clear();
    }

    /// <summary>The template of an effect; copy it. Never null.</summary>
    public static SceneObject Build(string name)
    {
        if (Built.TryGetValue(name, out SceneObject? template) && EngineObject.Exists(template)) return template;
        Effect effect = Find(name);
        SceneObject root = SceneObject.Loose(name, new Transform(), 0, true);
        var info = root.Add<EffectInfo>();
        (info.TimeBackToPool, info.Loops, info.ClassName) = (effect.Life, effect.Loops, effect.ClassName);
        (info.Sounds, info.EndSounds, info.HitRadius) = (effect.Sounds, effect.EndSounds, effect.HitRadius * effect.Size);
        root.Add<ParticleSystem>().Look = name;
        root.Add<ParticleRenderer>();
        if (Array.Find(effect.Parts, p => p.Kind == PartKind.Trail) is { } trail)
        {
            var ribbon = root.Add<TrailRenderer>();
            ribbon.Width = trail.Width.Min * effect.Size;
            ribbon.Time = trail.LifeTime(0, false);
            ribbon.Delay = trail.Delay;
            ribbon.Color = (trail.Colors?.Colors ?? effect.Colors).Main;
        }
        if (effect.Model.Length > 0) Carry(root.Transform, effect);
        return Built[name] = root;
    }

    /// <summary>Models look along their depth, effects to the right.</summary>
    private static void Carry(Transform root, Effect effect)
    {
        if (ModelLibrary.Build(effect.Model) is not { } model)
        {
            Log.Error($"there is no model \"{effect.Model}\" for the effect \"{effect.Name}\"");
            return;
        }
        Transform copy = model.CopyInto(root).Transform;
        copy.LocalRotation = Rotations.Euler(new(0, 90, 0));
        copy.LocalScale = new(effect.Size);
    }

    /// <summary>Whether somebody authored that name, or what all names like it have in common.</summary>
    public static bool Knows(string name) => !Find(name).IsStandIn;

    /// <summary>Puts the lines together that fit a name: its own, then the most telling patterns. Each setting comes from the first that states it.</summary>
    internal static Effect Find(string name)
    {
        LateAssets.Read();
        if (Known.TryGetValue(name, out Effect? known)) return known;
        var lines = new List<EffectLine>();
        Collect(name, lines);
        T? First<T>(Func<EffectLine, T?> setting) => lines.Select(setting).FirstOrDefault(v => v is not null);
        EffectPart[]? parts = First(l => l.Parts);
        if (parts is null && name.Length > 0) Log.Warn($"there is no effect \"{name}\"");
        foreach (EffectLine line in lines)
            foreach (NamedPalette? p in (line.Parts ?? []).Select(p => p.Colors).Append(line.Colors))
                if (p is { Colors: null }) Log.Error(line.Source.Fault($"there is no palette \"{p.Name}\"").Message);
        float life = First(l => l.Life) ?? 1;
        bool loops = First(l => l.Loops) ?? false;
        parts ??= StandIn;
        return Known[name] = new()
        {
            Name = name, Parts = parts, IsStandIn = parts == StandIn && name.Length > 0, Life = life, Loops = loops, Size = First(l => l.Size) ?? 1,
            Duration = First(l => l.Every) ?? (loops ? 1 : parts.Max(p => p.Delay + (p.Kind == PartKind.Stream ? p.For > 0 ? p.For : life / 2 : 0))),
            Colors = First(l => l.Colors)?.Colors ?? ColorsOf(name),
            ClassName = First(l => l.ClassName) ?? "", Model = First(l => l.Model) ?? "", HitRadius = First(l => l.HitRadius) ?? 0, Sounds = First(l => l.Sounds) ?? [], EndSounds = First(l => l.EndSounds) ?? [],
        };
    }

    private static EffectLine[][] Patterns() =>
        _patterns ??= [.. Files.Values.SelectMany(f => f).Where(l => !l.IsExact).GroupBy(l => l.Pattern).Select(g => g.ToArray()).OrderByDescending(g => g[0].Rank)];

    private static void Collect(string name, List<EffectLine> lines)
    {
        if (Exact.TryGetValue(name, out EffectLine? own)) Add(own);
        // Several lines of one pattern share its names out, so that not all look the same.
        foreach (EffectLine[] pattern in Patterns())
            if (pattern[0].Fits(name)) Add(pattern[Family(name) % pattern.Length]);

        void Add(EffectLine line)
        {
            if (lines.Contains(line)) return;
            lines.Add(line);
            if (line.Base is not { } other) return;
            if (Exact.ContainsKey(other) || Array.Exists(Patterns(), p => p[0].Fits(other))) Collect(other, lines);
            else Log.Error(line.Source.Fault($"there is no effect \"{other}\" to copy").Message);
        }
    }

    /// <summary>A number that is the same for all names that differ in their numbers only.</summary>
    private static uint Family(string name)
    {
        uint hash = 2166136261;
        foreach (char c in name.ToLowerInvariant().TrimEnd('_', '0', '1', '2', '3', '4', '5', '6', '7', '8', '9')) hash = (hash ^ c) * 16777619;
        return hash ^ hash >> 15;
    }

    /// <summary>The colours that its name calls for, or else some of those for everybody, the same for all names that differ in their numbers only.</summary>
    private static Palette ColorsOf(string name)
    {
        var called = from p in Palettes.Values
                     from pattern in p.Patterns
                     where pattern.Length > 1 && System.IO.Enumeration.FileSystemName.MatchesSimpleExpression(pattern, name)
                     orderby pattern.Length descending
                     select p;
        if (called.FirstOrDefault() is { } fitting) return fitting.Colors!.Value;
        NamedPalette[] free = [.. Palettes.Values.Where(p => p.Colors is not null && p.Patterns is ["*"])];
        if (free.Length == 0) return Palette.Of(Color.White);
        return free[Family(name) % free.Length].Colors!.Value;
    }
}
