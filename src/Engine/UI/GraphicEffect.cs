using System.Numerics;

namespace Varno.Engine;

/// <summary>What an effect adds to a graphic.</summary>
public enum EffectKind
{
    /// <summary>A copy behind it.</summary>
    Shadow,
    /// <summary>An even edge.</summary>
    Outline,
    /// <summary>From one colour at the top to another at the foot.</summary>
    Gradient,
    /// <summary>A light that runs across.</summary>
    Shine,
    /// <summary>A soft glow around it.</summary>
    Bloom,
}

/// <summary>Changes how the graphic of its object is drawn. An object may have several.</summary>
public sealed class GraphicEffect : Component
{
    private double _started = double.MinValue;

    /// <summary>The next one of the same object.</summary>
    internal GraphicEffect? Next;

    /// <summary>What it adds.</summary>
    [TemplateField] public EffectKind Kind { get; set; }
    /// <summary>Its colour; of a gradient, the upper one.</summary>
    [TemplateField] public Color Color { get; set; } = Color.Black;
    /// <summary>The lower colour of a gradient.</summary>
    [TemplateField] public Color Color2 { get; set; } = Color.White;
    /// <summary>How far a shadow falls or an edge reaches, in points.</summary>
    [TemplateField] public Vector2 Distance { get; set; } = new(3, -3);
    /// <summary>How long a shine takes.</summary>
    [TemplateField] public float Duration { get; set; } = 0.7f;
    /// <summary>A shine comes again after that many seconds; 0 for once.</summary>
    [TemplateField] public float Every { get; set; }

    /// <summary>Starts a shine.</summary>
    public void Play() => _started = GameTime.RealNow;

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is not { } r) return;
        ref GraphicEffect? end = ref r.Effect;
        while (end is not null) end = ref end.Next;
        end = this;
    }

    protected override void OnEnabled()
    {
        if (Every > 0) Play();
    }

    protected override void OnRemoved()
    {
        if (SceneObject.Rect is not { } r) return;
        ref GraphicEffect? at = ref r.Effect;
        while (at is not null && !ReferenceEquals(at, this)) at = ref at.Next;
        if (at is not null) at = Next;
    }

    /// <summary>The shape in the colours of this effect.</summary>
    internal QuadBuffer Dye(QuadBuffer shape) => Kind == EffectKind.Gradient ? Recolouring.Gradient(shape, Color, Color2) : shape;

    internal void DrawBelow(QuadBuffer shape, RectTransform r, float alpha, Rect? clip)
    {
        if (Kind == EffectKind.Shadow) UiSystem.Emit(shape, r.World, alpha, false, clip, Distance, Color);
        else if (Kind is EffectKind.Outline or EffectKind.Bloom)
        {
            float width = MathF.Abs(Distance.X);
            // The wider the edge, the more copies it takes to look round.
            int copies = Math.Clamp((int)(width * 4), 8, 40);
            for (int i = 0; i < copies; i++)
            {
                (float y, float x) = MathF.SinCos(MathF.Tau * i / copies);
                UiSystem.Emit(shape, r.World, alpha, false, clip, new Vector2(x, y) * width, Kind == EffectKind.Bloom ? Color.Fade(Color.A * 1.6f / copies) : Color);
            }
        }
    }

    internal void DrawAbove(QuadBuffer shape, RectTransform r, float alpha, Rect? clip)
    {
        // What can't be pressed doesn't invite to it.
        if (Kind != EffectKind.Shine || SceneObject.Get<Selectable>() is { Interactable: false }) return;
        double t = (GameTime.RealNow - _started) / Duration;
        if (t > 1 && Every > 0 && GameTime.RealNow - _started > Every) Play();
        if (t is >= 0 and <= 1) UiSystem.Emit(Recolouring.Band(shape, (float)t), r.World, alpha, false, clip, default, null);
    }
}
