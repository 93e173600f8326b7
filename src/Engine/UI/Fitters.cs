using System.Numerics;

namespace Varno.Engine;

/// <summary>Where a size comes from.</summary>
public enum Fit
{
    /// <summary>From the rectangle.</summary>
    Free,
    /// <summary>From what is inside.</summary>
    Preferred,
}

/// <summary>Makes a rectangle as large as what is inside it.</summary>
public sealed class SizeFitter : Component
{
    /// <summary>Its width.</summary>
    [TemplateField] public Fit Horizontal { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } }
    /// <summary>Its height.</summary>
    [TemplateField] public Fit Vertical { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } }

    internal void Fit(ref Vector2 size)
    {
        if (!ComponentEnabled) return;
        Vector2 wanted = LayoutGroup.Content(SceneObject.Rect!, Horizontal == Engine.Fit.Free ? size.X : 0);
        if (Horizontal == Engine.Fit.Preferred) size.X = wanted.X;
        if (Vertical == Engine.Fit.Preferred) size.Y = wanted.Y;
    }

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is { } r) r.Fitter = this;
    }

    protected override void OnEnabled() => SceneObject.Rect?.MarkLayout();
    protected override void OnDisabled() => SceneObject.Rect?.MarkLayout();
}

/// <summary>How a picture with a fixed shape fills its space.</summary>
public enum AspectMode
{
    /// <summary>All of it shows.</summary>
    Fit,
    /// <summary>It covers the whole space.</summary>
    Envelope,
}

/// <summary>Keeps the shape of a rectangle.</summary>
public sealed class AspectFitter : Component
{
    /// <summary>How it fills the space above it.</summary>
    [TemplateField] public AspectMode Mode { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } }
    /// <summary>Width over height.</summary>
    [TemplateField] public float Ratio { get; set { field = value; SceneObject?.Rect?.MarkLayout(); } } = 1;

    internal void Fit(ref Vector2 size, Vector2 space)
    {
        if (!ComponentEnabled || Ratio <= 0 || space.Y <= 0) return;
        bool wide = space.X / space.Y > Ratio;
        size = wide == (Mode == AspectMode.Envelope) ? new(space.X, space.X / Ratio) : new(space.Y * Ratio, space.Y);
    }

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is { } r) r.Aspect = this;
    }

    protected override void OnEnabled() => SceneObject.Rect?.MarkLayout();
    protected override void OnDisabled() => SceneObject.Rect?.MarkLayout();
}
