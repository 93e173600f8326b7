namespace Varno.Engine;

/// <summary>All clips by the family or model they are for, and the search for the one that fits a name.</summary>
public static class ClipLibrary
{
    private static readonly Dictionary<(string Set, string Name), AnimationClip> Clips = [];
    private static readonly Dictionary<string, AnimationClip> Neutral = [];
    private static readonly string[] WeaponWords = ["normal_", "buster_", "spray_", "sprayheavy_", "saber_", "dualgun_", "mgun_", "gatling_", "launcher_", "melee_"];

    static ClipLibrary() => Statics.OnReset(Neutral.Clear);

    /// <summary>The names that played although nobody authored a clip for them.</summary>
    public static IReadOnlyCollection<string> StandIns => Neutral.Keys;

    /// <summary>Adds the clips of a file; faults are logged and the rest counts.</summary>
    public static void Read(string file, string text, Action<string>? fault = null)
    {
        foreach ((string set, AnimationClip clip) in ClipText.Read(file, text, Find, fault ?? Log.Error)) Clips[(set, clip.Name)] = clip;
    }

    /// <summary>A clip that somebody authored under exactly this name, or null.</summary>
    public static AnimationClip? Find(string set, string name) => Clips.GetValueOrDefault((set, name));

    /// <summary>The best clip for a name that is about to play: the model's own, one of its family with the same ending, or a neutral one. Never null.</summary>
    internal static AnimationClip Best(string family, string name)
    {
        if (Authored(family, name) is { } clip) return clip;
        if (Neutral.TryGetValue(name, out clip)) return clip;
        return Neutral[name] = MakeNeutral(name);
    }

    internal static AnimationClip? Authored(string family, string name)
    {
        if (Find(family, name) is { } exact) return exact;
        // "BS029@idle_loop" is the family's idle_loop, "ch022_skill_01_crouch" its skill_crouch, "buster_run_loop" its run_loop.
        string rest = name[(name.IndexOf('@') + 1)..];
        foreach (string word in WeaponWords)
            if (rest.StartsWith(word, StringComparison.Ordinal))
            {
                rest = rest[word.Length..];
                break;
            }
        if (rest.StartsWith("ch", StringComparison.Ordinal) && rest.IndexOf('_') is > 0 and int end) rest = rest[(end + 1)..];
        if (Find(family, rest) is { } same) return same;
        string plain = WithoutNumbers(rest);
        return Find(family, plain);
    }

    private static string WithoutNumbers(string name)
    {
        IEnumerable<string> words = name.ToLowerInvariant().Split('_').Where(w => w.Length > 0 && !char.IsAsciiDigit(w[0]) && !w.StartsWith("step", StringComparison.Ordinal));
        return string.Join('_', words.Select(w => w.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9')));
    }

    /// <summary>Holds the rest pose with a slight sway. Its length follows from the name, because phases of fights wait for it.</summary>
    private static AnimationClip MakeNeutral(string name)
    {
        (int frames, bool loops) = Length(name.ToLowerInvariant());
        var clip = new AnimationClip { Name = name, Length = frames / ClipText.FramesPerSecond, Loops = loops };
        clip.SetCurve("Bip", "rx", (0, 0), (clip.Length / 2, 3), (clip.Length, 0));
        clip.SetCurve("Bip", "y", (0, 0), (clip.Length / 2, -0.03f), (clip.Length, 0));
        return clip;
    }

    private static (int Frames, bool Loops) Length(string name)
    {
        bool Has(params ReadOnlySpan<string> words)
        {
            foreach (string word in words)
                if (name.Contains(word)) return true;
            return false;
        }
        bool loop = Has("loop");
        if (Has("idle", "idl", "stand", "run", "walk", "move") && (loop || !Has("_start", "_end", "skill", "atk"))) return (30, true);
        if (loop) return (15, true);
        if (Has("_start", "casting", "opening", "_end", "castout", "landing", "to_fall")) return (12, false);
        if (Has("debut", "login", "win", "dead", "death")) return (60, false);
        return (24, false);
    }
}
