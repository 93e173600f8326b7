namespace Varno.Game;

/// <summary>Colours that last for one life only.</summary>
public partial class FxBase
{
    private readonly record struct OwnColor(ParticleSystem System, Color Main, Gradient? Trail);

    private readonly List<OwnColor> _own = [];

    /// <summary>Gives all that shows, ribbons included, one colour until the effect goes back to its pool.</summary>
    public void Recolor(Color color)
    {
        if (_own.Count == 0)
            foreach (ParticleSystem s in _systems) _own.Add(new(s, s.StartColor, s.TrailColor));
        foreach (ParticleSystem s in _systems)
            if (s.SceneObject.IsOnInHierarchy) s.StartColor = color;
    }

    private void ForgetLooks()
    {
        foreach (OwnColor o in _own) (o.System.StartColor, o.System.TrailColor) = (o.Main, o.Trail);
        _own.Clear();
        SetRate(1);
    }
}
