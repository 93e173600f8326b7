namespace Varno.Engine;

/// <summary>What an animator plays: the state, how many times it has played (2.3 is in the third play, also without a loop) and one play's seconds.</summary>
public readonly record struct StateInfo(int Hash, float NormalizedTime, float Length, bool Loops)
{
    /// <summary>Whether it is the state of that name.</summary>
    public bool IsNamed(string name) => Hash == NameHash.Of(name);
}

/// <summary>Plays the states of its controller on the model below it. A state counts at once, and so does its pose.</summary>
public sealed partial class Animator : Component
{
    private sealed class Layer
    {
        public ControllerState? State;
        public Motion Motion = null!;
        public float Time;
        public float Weight = 1;
        public bool HasEnded;
        public int Entered;
    }

    /// <summary>Hears the events of a state until one of them brings another.</summary>
    private readonly struct Listener(SceneObject target, Layer layer) : IClipListener
    {
        private readonly int _entered = layer.Entered;

        public bool GoesOn => layer.Entered == _entered;

        public bool Hear(ClipEvent e)
        {
            ClipEvents.Send(target, e);
            return GoesOn;
        }
    }

    private readonly List<Layer> _layers = [new()];
    private readonly Dictionary<int, float> _floats = [];
    private readonly Dictionary<int, int> _ints = [];
    private readonly Dictionary<(int State, int Weapon), Motion> _motions = [];
    private readonly HashSet<int> _triggers = [];
    private Figure? _figure;
    private int _version = -1, _weapon;

    /// <summary>Where states and clips come from. A new one starts afresh.</summary>
    [TemplateField]
    public AnimatorController? Controller
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            foreach (Layer layer in _layers) layer.State = null;
            _motions.Clear();
            _version = -1;
        }
    }

    /// <summary>Factor on game time; 0 holds everything. Kept exactly as it was set.</summary>
    [TemplateField] public float Speed { get; set; } = 1;

    /// <summary>Goes to a state, or goes on with it when it is playing already.</summary>
    public void Play(int stateHash, int layer = 0)
    {
        if (At(layer).State?.Hash != stateHash) Play(stateHash, layer, 0);
    }

    /// <summary>Starts a state at a time, also when it is playing already. Unknown numbers change nothing.</summary>
    public void Play(int stateHash, int layer, float normalizedTime)
    {
        if (IsRemoved || FindState(stateHash, layer) is not { } state) return;
        Layer l = At(layer);
        Enter(l, state, normalizedTime);
        ApplyPose();
    }

    /// <summary>Goes to a state by name.</summary>
    public void Play(string state, int layer = 0) => Play(NameHash.Of(state), layer);

    /// <summary>Nothing plays on an upper layer any more.</summary>
    public void End(int layer) => At(layer).State = null;

    /// <summary>What plays on a layer.</summary>
    public StateInfo Current(int layer = 0)
    {
        Layer l = At(layer);
        if (l.State is null) EnterDefault(l, layer);
        return l.State is null ? default : new(l.State.Hash, l.Time, l.Motion.Lead.Length, l.Motion.Lead.Loops);
    }

    /// <summary>The clip that plays on a layer.</summary>
    public AnimationClip? CurrentClip(int layer = 0)
    {
        Layer l = At(layer);
        if (l.State is null) EnterDefault(l, layer);
        return l.State is null ? null : l.Motion.ClipAt(l.Time);
    }

    /// <summary>Advances by that many seconds and poses the model; 0 only poses it.</summary>
    public void Evaluate(float seconds)
    {
        Advance(seconds);
        ApplyPose();
    }

    /// <summary>A number that states blend or pace by.</summary>
    public float GetFloat(int hash) => _floats.GetValueOrDefault(hash);
    /// <inheritdoc cref="GetFloat"/>
    public void SetFloat(int hash, float value) => _floats[hash] = value;
    /// <summary>A number that brings states by itself.</summary>
    public int GetInt(int hash) => _ints.GetValueOrDefault(hash);
    /// <inheritdoc cref="GetInt"/>
    public void SetInt(int hash, int value) => _ints[hash] = value;

    /// <summary>A state comes by itself when that number has this value.</summary>
    public bool HasStateFor(int hash, int value) => Controller?.Automatic.Exists(s => s.When == hash && s.WhenValue == value) == true;

    /// <summary>Brings the state that waits for this trigger, or the one of its name, once.</summary>
    public void SetTrigger(int hash)
    {
        _triggers.Add(hash);
        _ints[hash] = 1;
    }

    private Layer At(int layer)
    {
        while (_layers.Count <= layer) _layers.Add(new());
        return _layers[layer];
    }

    /// <summary>A name that no controller knows still is a state: it plays the clip of its name.</summary>
    private ControllerState? FindState(int hash, int layer)
    {
        if (hash == 0) return null;
        if (Controller?.States.TryGetValue(hash, out ControllerState? known) == true) return known;
        if (NameHash.NameOf(hash) is not { } name) return null;
        Controller ??= new() { Name = "" };
        var made = new ControllerState(name, layer);
        Controller.States[hash] = made;
        return made;
    }

    private void EnterDefault(Layer l, int layer)
    {
        if (layer > 0 || Controller is null) return;
        ControllerState? first = null;
        foreach (ControllerState s in Controller.States.Values)
            if (s.Layer == 0 && s.When == 0) { first = s; break; }
        if ((first ?? FindState(NameHash.Of("idle"), 0)) is { } state) Enter(l, state, 0);
    }

    protected override void OnEnabled() => Animators.All.Add(this);
    protected override void OnDisabled() => Animators.All.Remove(this);
}
