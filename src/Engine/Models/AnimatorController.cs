namespace Varno.Engine;

/// <summary>One state of a controller: its clips by name, and when it comes by itself.</summary>
internal sealed class ControllerState(string name, int layer)
{
    public string Name { get; } = name;
    public int Hash { get; } = NameHash.Of(name);
    public int Layer { get; } = layer;
    /// <summary>One clip, or three for up, level and down. "{w}" stands for the weapon's word.</summary>
    public string[] Clips = [name];
    /// <summary>As many, for when those have played once.</summary>
    public string[] Then = [];
    /// <summary>Whether it depends on the weapon: clips of its own for each, and left and right changed for those that the right hand holds.</summary>
    public bool IsHeld;
    /// <summary>The parameter that blends three clips from 0 to 1; 0 for none.</summary>
    public int Blend;
    /// <summary>The parameter that sets the pace; 0 for none.</summary>
    public int Pace;
    /// <summary>Comes by itself when this parameter has this value.</summary>
    public int When, WhenValue;
    /// <summary>Set when the state has played once.</summary>
    public int EndSet, EndValue;
    /// <summary>The state that follows when this one has played once.</summary>
    public int Next;
}

/// <summary>The states that an animator can play, and their clips by name.</summary>
public class AnimatorController
{
    internal Dictionary<int, ControllerState> States { get; init; } = [];
    internal List<ControllerState> Automatic { get; init; } = [];

    /// <summary>Game rules ask for it: hero skills run only on "NewEmptyController".</summary>
    public string Name { get; set; } = "";

    /// <summary>Changes whenever a clip does; animators look theirs up again.</summary>
    internal virtual int Version => 0;

    /// <summary>The clip that it has for a name instead of the model's own.</summary>
    internal virtual AnimationClip? Entry(string clip) => null;

    internal void Add(ControllerState state)
    {
        States[state.Hash] = state;
        if (state.When != 0) Automatic.Add(state);
    }
}

/// <summary>The states of another controller with other clips. Many models may share one.</summary>
public sealed class OverrideController : AnimatorController
{
    private readonly Dictionary<string, AnimationClip> _entries = [];
    private int _changes;

    /// <summary>Takes over states, clips and name.</summary>
    public OverrideController(AnimatorController source)
    {
        if (source is OverrideController other)
            foreach ((string name, AnimationClip clip) in other._entries) _entries[name] = clip;
        Name = source.Name;
        States = source.States;
        Automatic = source.Automatic;
    }

    /// <summary>The clip that plays for a name; null goes back to the model's own.</summary>
    public AnimationClip? this[string clipName]
    {
        get => _entries.GetValueOrDefault(clipName);
        set
        {
            if (value is null) _entries.Remove(clipName);
            else _entries[clipName] = value;
            _changes++;
        }
    }

    internal override int Version => _changes;

    internal override AnimationClip? Entry(string clip) => this[clip];
}
