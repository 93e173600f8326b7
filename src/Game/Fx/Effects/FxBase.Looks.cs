namespace Varno.Game;

/// <summary>Colours that last for one life only.</summary>
public partial class FxBase
{
    private readonly record struct OwnColor(ParticleSystem System, Color Main, Gradient? Trail);

    private readonly List<OwnColor> _own = [];

    /// <summary>Gives all that shows one colour until the effect goes back to its pool. Ribbons begin in it and end in a darker one.</summary>
    public void Recolor(Color color)
    {
        if (_own.Count == 0)
            foreach (ParticleSystem s in _systems) _own.Add(new(s, s.StartColor, s.TrailColor));
        foreach (ParticleSystem s in _systems)
        {
            if (!s.SceneObject.IsOnInHierarchy) continue;
            s.StartColor = color;
            if (s.TrailColor is { } ribbon) s.TrailColor = Tinted(ribbon, color);
        }
    }

    /// <summary>The first key stays, and so does the strength of all; the others take their share of the colour.</summary>
    private static Gradient Tinted(Gradient ribbon, Color color)
    {
        var keys = new (float At, Color Color)[ribbon.Keys.Count];
        for (int i = 0; i < keys.Length; i++)
        {
            (float at, Color own) = ribbon.Keys[i];
            float share = (float)i / keys.Length;
            keys[i] = (at, i == 0 ? own : new(color.R * share, color.G * share, color.B * share, own.A));
        }
        return new(keys);
    }

    private void ForgetLooks()
    {
        foreach (OwnColor o in _own) (o.System.StartColor, o.System.TrailColor) = (o.Main, o.Trail);
        _own.Clear();
        SetRate(1);
    }
}
