namespace Varno.Engine;

/// <summary>A flat figure: pictures on nodes, moved by the same clips as models. What these ask for its other components do.</summary>
public sealed class Armature : Component, IClipListener
{
    private Figure? _figure;
    private AnimationClip? _clip;
    private string _name = "";
    private float _time;
    private int _times;

    /// <summary>The animations that it has.</summary>
    [TemplateField] public string[] Animations { get; set; } = [];

    /// <inheritdoc cref="Animations"/>
    public IReadOnlyList<string> AnimationNames => Animations;
    /// <summary>Whether an animation runs.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Plays an animation that many times, 0 for ever; without a name the last one or the first.</summary>
    public void Play(string? name = null, int times = 1)
    {
        name ??= _name.Length > 0 ? _name : Animations.FirstOrDefault("");
        if (name.Length == 0) return;
        _clip = ClipLibrary.Best(Figure.Shape.Kin, name);
        (_name, _time, _times, IsPlaying) = (name, 0, times, true);
        Apply();
    }

    private Figure Figure => _figure ??= Figure.Of(SceneObject);

    private void Apply()
    {
        Pose pose = Pose.Shared;
        pose.Clear(Figure.Nodes.Length);
        pose.Add(_clip!, Figure.Shape, _clip!.TimeAt(_times == 1 ? MathF.Min(_time, 1) : _time - MathF.Floor(_time)), 1);
        pose.Apply(Figure);
    }

    bool IClipListener.Hear(ClipEvent e)
    {
        ClipEvents.Send(SceneObject, e);
        return IsPlaying;
    }

    protected override void OnFrame()
    {
        if (!IsPlaying || _clip is not { } clip) return;
        float before = _time;
        _time += GameTime.Delta / clip.Length;
        ClipEvents.Pass(clip, before, _time, _times > 0 ? _times : int.MaxValue, this);
        if (!IsPlaying || !ReferenceEquals(_clip, clip)) return;
        bool ended = _times > 0 && _time >= _times;
        if (ended) (_time, IsPlaying) = (_times, false);
        Apply();
    }
}
