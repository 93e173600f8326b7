namespace Varno.Engine;

/// <summary>The progress of one clip in a <see cref="ClipPlayer"/>.</summary>
public sealed class ClipState(AnimationClip clip)
{
    /// <summary>What it plays.</summary>
    public AnimationClip Clip { get; } = clip;
    /// <summary>In seconds.</summary>
    public float Time { get; set; }
    /// <summary>In plays.</summary>
    public float NormalizedTime { get => Time / Clip.Length; set => Time = value * Clip.Length; }
    /// <summary>Factor on game time.</summary>
    public float Speed { get; set; } = 1;
}

/// <summary>Plays single clips by name, without states.</summary>
public sealed class ClipPlayer : Component, IClipListener
{
    private readonly Dictionary<string, ClipState> _states = [];
    private readonly List<string> _names = [];
    private ClipState? _playing;
    private Figure? _figure;

    /// <summary>Clips that it has from the start; the first one plays when no name is given.</summary>
    [TemplateField] public string[] ClipsAtStart { get; set; } = [];
    /// <summary>Begins by itself.</summary>
    [TemplateField] public bool PlayOnShow { get; set; }

    /// <summary>Whether a clip runs. One without a loop ends by itself.</summary>
    public bool IsPlaying => _playing is not null;
    /// <summary>A clip's progress; null for an unknown name.</summary>
    public ClipState? this[string name] => _states.GetValueOrDefault(name);

    /// <summary>Adds a clip under a name.</summary>
    public void Add(AnimationClip clip, string name)
    {
        if (!_states.ContainsKey(name)) _names.Add(name);
        _states[name] = new(clip);
    }

    /// <summary>Plays a clip from its start, or the first one.</summary>
    public void Play(string? name = null)
    {
        name ??= _names.Count > 0 ? _names[0] : "";
        if (!_states.TryGetValue(name, out ClipState? state)) return;
        state.Time = 0;
        _playing = state;
    }

    /// <summary>Stops where it is.</summary>
    public void Stop() => _playing = null;

    protected override void OnCreated()
    {
        _figure = Figure.Of(SceneObject);
        foreach (string name in ClipsAtStart)
            if (!_states.ContainsKey(name)) Add(ClipLibrary.Best(_figure.Shape.Kin, name), name);
    }

    protected override void OnEnabled()
    {
        Animators.Players.Add(this);
        if (PlayOnShow) Play();
    }

    protected override void OnDisabled()
    {
        Animators.Players.Remove(this);
        Stop();
    }

    bool IClipListener.Hear(ClipEvent e)
    {
        ClipEvents.Send(SceneObject, e);
        return IsPlaying;
    }

    internal void Advance(float seconds)
    {
        if (_playing is not { } state) return;
        float from = state.NormalizedTime;
        state.Time += seconds * state.Speed;
        Pose pose = Pose.Shared;
        pose.Clear(_figure!.Nodes.Length);
        pose.Add(state.Clip, _figure.Shape, state.Clip.TimeAt(state.NormalizedTime), 1);
        pose.Apply(_figure);
        ClipEvents.Pass(state.Clip, from, state.NormalizedTime, state.Clip.Plays, this);
        if (!ReferenceEquals(_playing, state)) return;
        if (!state.Clip.Loops && state.Time >= state.Clip.Length) _playing = null;
    }
}
