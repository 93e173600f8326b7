namespace Varno.Battle;

/// <summary>A line of light from place to place: a ribbon, or lightning that never keeps still.</summary>
internal sealed class LinkLine : Component
{
    private const float Piece = 0.7f, Core = 0.3f, Flicker = 0.04f;

    private readonly List<Vector3> _points = [];
    private LineRenderer _glow = null!, _core = null!;
    private double _drawn;

    /// <summary>In units.</summary>
    public float Width { get; set; } = 0.2f;
    /// <summary>How far it strays from the straight way; it does so anew all the time.</summary>
    public float Stray { get; set; }

    protected override void OnCreated()
    {
        Color color = SceneObject.Get<ParticleSystem>()?.StartColor ?? Color.White;
        (_glow, _core) = (Line(color.Fade(0.5f)), Line(Color.White));
        Hide();
    }

    private LineRenderer Line(Color color)
    {
        var line = new SceneObject("line") { Layer = SceneObject.Layer };
        line.Transform.SetParent(Transform, keepWorld: false);
        LineRenderer drawn = line.Add<LineRenderer>();
        (drawn.StartColor, drawn.EndColor, drawn.Round) = (color, color, true);
        return drawn;
    }

    /// <summary>Once a frame, for as long as it is to be seen.</summary>
    public void Draw(ReadOnlySpan<Vector3> stops)
    {
        if (Stray > 0 && _glow.ComponentEnabled && GameTime.Now - _drawn < Flicker) return;
        _drawn = GameTime.Now;
        _points.Clear();
        for (int i = 1; i < stops.Length; i++)
        {
            Vector3 way = stops[i] - stops[i - 1];
            int pieces = Stray > 0 ? Math.Max(2, (int)(way.Length() / Piece)) : 1;
            for (int k = 0; k < pieces; k++)
                _points.Add(stops[i - 1] + way * ((float)k / pieces) + (k == 0 ? default : new Vector3(LooseRandom.Range(-Stray, Stray), LooseRandom.Range(-Stray, Stray), 0)));
        }
        _points.Add(stops[^1]);
        Show(_glow, Width);
        Show(_core, Width * Core);
    }

    private void Show(LineRenderer line, float width)
    {
        line.Count = _points.Count;
        for (int i = 0; i < _points.Count; i++) line[i] = _points[i];
        (line.StartWidth, line.EndWidth, line.ComponentEnabled) = (width, width, true);
    }

    public void Hide() => _glow.ComponentEnabled = _core.ComponentEnabled = false;
}
