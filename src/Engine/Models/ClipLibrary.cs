namespace Varno.Engine;

/// <summary>All clips by the family or model they are for, and the search for the one that fits a name.</summary>
public static class ClipLibrary
{
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, Dictionary<string, AnimationClip>> Sets = [];
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<(string Model, string Name), AnimationClip?> Known = [];
    /// <summary>The tempers of a model: sets of clips that come before its family's, the first one first.</summary>
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, List<string>> Tempers = [];
    private static readonly Dictionary<string, AnimationClip> Neutral = [];
    private static readonly HashSet<string> Played = [];
    private static readonly string[] WeaponWords =
        ["normal_", "buster_", "spray_", "sprayheavy_", "saber_", "dualgun_", "mgun_", "gatling_", "launcher_", "melee_"];

    static ClipLibrary() => Statics.OnReset(() =>
    {
        Neutral.Clear();
        Played.Clear();
    });

    /// <summary>The names that played although nobody authored a clip for them.</summary>
    public static IReadOnlyCollection<string> StandIns => Played;

    /// <summary>Adds the clips of a file; faults are logged and the rest counts.</summary>
    public static void Read(string file, string text, Action<string>? fault = null)
    {
        LateAssets.Read();
        foreach ((string set, AnimationClip clip) in ClipText.Read(file, text, Find, fault ?? Log.Error))
        {
            if (!Sets.TryGetValue(set, out var clips)) Sets[set] = clips = [];
            clips[clip.Name] = clip;
        }
        Known.Clear();
    }

    internal static void GiveTemper(string model, string temper)
    {
        if (!Tempers.TryGetValue(model, out var all)) Tempers[model] = all = [];
        if (!all.Contains(temper)) all.Add(temper);
    }

    /// <summary>
    /// A clip that somebody authored under exactly this name, for this model or for all who have one of its tempers, or null.
    /// Clips without a weapon's word are for every weapon.
    /// </summary>
    public static AnimationClip? Find(string set, string name)
    {
        if (Own(set, name) is { } own) return own;
        if (Tempers.TryGetValue(set, out var tempers))
            foreach (string temper in tempers)
                if (Own(temper, name) is { } clip) return clip;
        return null;
    }

    private static AnimationClip? Own(string set, string name)
    {
        LateAssets.Read();
        if (!Sets.TryGetValue(set, out var clips)) return null;
        return clips.GetValueOrDefault(name) ?? (WithoutWeapon(name) is { Length: > 0 } plain && plain != name ? clips.GetValueOrDefault(plain) : null);
    }

    /// <summary>The best clip for a name that is about to play: an authored one that is made for it or like it, or a neutral one. Never null.</summary>
    internal static AnimationClip Best(string[] kin, string name)
    {
        if (Authored(kin, name) is { } clip) return clip;
        Played.Add(name);
        return Placeholder(name);
    }

    /// <summary>
    /// What a model, or else those it descends from, has for a name: "osk@idle_loop" is its idle_loop, "buster_run_loop" its run_loop,
    /// "ch022_skill_01_step2_crouch_start" the start clip that shares most words with it.
    /// </summary>
    internal static AnimationClip? Authored(string[] kin, string name)
    {
        if (Known.TryGetValue((kin[0], name), out AnimationClip? clip)) return clip;
        return Known[(kin[0], name)] = Exact(kin, name) ?? Nearest(kin, new(ClipWords.WithoutOwner(WithoutWeapon(name))));
    }

    /// <summary>What a model has under this very name, except for whose it is.</summary>
    internal static AnimationClip? Exact(string[] kin, string name)
    {
        string plain = ClipWords.WithoutOwner(WithoutWeapon(name));
        foreach (string set in kin)
            if ((Find(set, name) ?? Find(set, plain)) is { } clip) return clip;
        return null;
    }

    private static AnimationClip? Nearest(string[] kin, ClipWords wanted)
    {
        (AnimationClip? best, int most) = (null, 0);
        foreach (string set in kin)
            if (Sets.TryGetValue(set, out var clips))
                foreach (AnimationClip clip in clips.Values)
                    if (wanted.Shared(clip.Words) is var shared && shared > most) (best, most) = (clip, shared);
        return best;
    }

    private static string WithoutWeapon(string name)
    {
        foreach (string word in WeaponWords)
            if (name.StartsWith(word, StringComparison.Ordinal)) return name[word.Length..];
        return name;
    }

    /// <summary>Holds the rest pose with a slight sway. Its length follows from the name, because phases of fights wait for it.</summary>
    internal static AnimationClip Placeholder(string name)
    {
        if (Neutral.TryGetValue(name, out AnimationClip? clip)) return clip;
        (int frames, bool loops) = Length(name.ToLowerInvariant());
        clip = new() { Name = name, Length = frames / ClipText.FramesPerSecond, Loops = loops };
        clip.SetCurve("Bip", "rx", (0, 0), (clip.Length / 2, 3), (clip.Length, 0));
        clip.SetCurve("Bip", "y", (0, 0), (clip.Length / 2, -0.03f), (clip.Length, 0));
        return Neutral[name] = clip;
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
