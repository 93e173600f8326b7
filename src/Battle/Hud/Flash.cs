namespace Varno.Battle;

/// <summary>Light over the whole fight: bosses go in it, and scripts hide behind it what nobody is to see.</summary>
public sealed class Flash : Component
{
    private const float In = 0.7f, Out = 1.1f, ScriptTime = 0.7f;

    [Bound] private readonly Image cover = null!;

    private sealed class Burst
    {
        public float Time, Strength;
        public Action? Peak, End;
    }

    private readonly List<Burst> _bursts = [];
    private Color _script = Theme.Color("porcelain");
    private float _from, _to, _time = ScriptTime;

    /// <summary>Light comes and goes again. Several at once share it.</summary>
    /// <param name="peak">Runs while it is strongest.</param>
    /// <param name="end">Runs once it has cleared.</param>
    /// <param name="strength">How much it hides at its peak.</param>
    public void Start(Action peak, Action end, float strength = 1)
    {
        _bursts.Add(new() { Peak = peak, End = end, Strength = strength });
        SceneObject.IsOn = true;
    }

    /// <summary>Covers everything until it is told to clear again.</summary>
    public void Cover(Color color, bool on)
    {
        (_script, _from, _to, _time) = (color, on ? 0 : 1, on ? 1 : 0, 0);
        SceneObject.IsOn = true;
        Draw();
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        _time = Math.Min(ScriptTime, _time + GameTime.Delta);
        foreach (Burst burst in _bursts.ToArray())
        {
            burst.Time += GameTime.Delta;
            if (burst.Time >= In) Call(ref burst.Peak);
            if (burst.Time < In + Out) continue;
            _bursts.Remove(burst);
            Call(ref burst.End);
        }
        Draw();
    }

    private static void Call(ref Action? once)
    {
        Action? action = once;
        once = null;
        action?.Invoke();
    }

    private void Draw()
    {
        float white = 0, script = float.Lerp(_from, _to, _time / ScriptTime);
        foreach (Burst burst in _bursts) white = Math.Max(white, burst.Strength * (burst.Time < In ? burst.Time / In : 1 - (burst.Time - In) / Out));
        cover.Color = white > script ? Theme.Color("porcelain").Fade(white) : _script.Fade(script);
        SceneObject.IsOn = _bursts.Count > 0 || script > 0 || _time < ScriptTime;
    }
}
