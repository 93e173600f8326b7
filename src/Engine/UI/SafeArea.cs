using System.Numerics;

namespace Varno.Engine;

/// <summary>Keeps a rectangle that fills the screen away from the edges that a device covers.</summary>
public sealed class SafeArea : Component
{
    /// <summary>Keeps away from the left and right edges.</summary>
    [TemplateField] public bool ConformX { get; set; } = true;
    /// <summary>Keeps away from the upper and lower edges.</summary>
    [TemplateField] public bool ConformY { get; set; } = true;

    /// <summary>Takes over what can be seen, in pixels of the screen.</summary>
    public void Apply(Rect area)
    {
        if (SceneObject.Rect is not { } r) return;
        Vector2 screen = new(Screen.Width, Screen.Height), min = area.Min / screen, max = area.Max / screen;
        r.AnchorMin = new(ConformX ? min.X : 0, ConformY ? min.Y : 0);
        r.AnchorMax = new(ConformX ? max.X : 1, ConformY ? max.Y : 1);
    }
}
