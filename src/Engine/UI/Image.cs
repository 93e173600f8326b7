namespace Varno.Engine;

/// <summary>How an image fills its rectangle.</summary>
public enum ImageKind
{
    /// <summary>Stretched.</summary>
    Plain,
    /// <summary>Its borders keep their size.</summary>
    Sliced,
    /// <summary>Only a part shows, as a gauge.</summary>
    Filled,
}

/// <summary>Which way a filled image grows.</summary>
public enum FillKind
{
    /// <summary>Sideways.</summary>
    Horizontal,
    /// <summary>Up or down.</summary>
    Vertical,
    /// <summary>Around its middle, clockwise from the top.</summary>
    Radial,
}

/// <summary>The side that a filled image grows from.</summary>
public enum FillFrom
{
    /// <summary>The left or lower side.</summary>
    Left,
    /// <summary>The right side.</summary>
    Right,
    /// <summary>The lower side.</summary>
    Bottom,
    /// <summary>The upper side.</summary>
    Top,
}

/// <summary>Shows a sprite.</summary>
public sealed class Image : Graphic
{
    /// <summary>What it shows; none means plain colour.</summary>
    [TemplateField] public Sprite? Sprite { get; set { if (ReferenceEquals(field, value)) return; field = value; MarkDirty(); } }
    /// <summary>How it fills its rectangle.</summary>
    [TemplateField] public ImageKind Kind { get; set { field = value; MarkDirty(); } }
    /// <summary>Which way a filled image grows.</summary>
    [TemplateField] public FillKind Fill { get; set { field = value; MarkDirty(); } }
    /// <summary>The side that it grows from.</summary>
    [TemplateField] public FillFrom From { get; set { field = value; MarkDirty(); } }
    /// <summary>How much of a filled image shows, from 0 to 1.</summary>
    [TemplateField] public float FillAmount { get; set { if (field == value) return; field = value; MarkDirty(); } } = 1;
    /// <summary>How much finer it is painted than its rectangle asks for, where something above it is enlarged.</summary>
    public float Detail { get; set { if (field == value) return; field = value; MarkDirty(); } } = 1;
    /// <summary>Keeps the picture's shape.</summary>
    [TemplateField] public bool KeepShape { get; set { field = value; MarkDirty(); } }

    protected override void Build(QuadBuffer quads)
    {
        Rect at = RectTransform.Rect;
        float amount = Kind == ImageKind.Filled ? Math.Clamp(FillAmount, 0, 1) : 1;
        if (at.Width <= 0 || at.Height <= 0 || !(amount > 0)) return;
        if (KeepShape && Sprite?.Size is { X: > 0, Y: > 0 } s)
        {
            float scale = Math.Min(at.Width / s.X, at.Height / s.Y);
            at = new(at.Center.X - s.X * scale / 2, at.Center.Y - s.Y * scale / 2, s.X * scale, s.Y * scale);
            quads.Frame = at;
        }
        bool whole = amount == 1, fan = !whole && Fill == FillKind.Radial;
        Rect shown = whole || fan ? at : Part(at, amount);
        if (Sprite is { } sprite && Kind != ImageKind.Plain && sprite.Border != default && !fan)
        {
            NinePatch.Draw(quads, sprite, at, shown, Color, Detail);
            return;
        }
        Rect uv = new(0, 0, 1, 1);
        if (Sprite is { } picture) (quads.Texture, uv, _) = SpritePainter.Find(picture, at.Size, sliced: false, Detail);
        if (fan) Fan(quads, at, uv, amount);
        else if (Offset is { X: 0, Y: 0 }) quads.Piece(at, uv, shown, Color);
        else quads.Tiles(at, uv, new(Offset.X, Offset.Y, 1, 1), Color);
    }

    private Rect Part(Rect at, float amount) => (Fill, From) switch
    {
        (FillKind.Horizontal, FillFrom.Right) => new(at.Right - at.Width * amount, at.Y, at.Width * amount, at.Height),
        (FillKind.Horizontal, _) => at with { Width = at.Width * amount },
        (_, FillFrom.Top) => new(at.X, at.Top - at.Height * amount, at.Width, at.Height * amount),
        _ => at with { Height = at.Height * amount },
    };

    /// <summary>Clockwise from the top. Steps of an eighth meet the corners.</summary>
    private void Fan(QuadBuffer quads, Rect at, Rect uv, float amount)
    {
        const int Steps = 8;
        uint rgba = QuadVertex.Pack(Color);
        var middle = new QuadVertex(new(at.Center, 0), uv.Center, rgba);
        for (int i = 0; i < amount * Steps; i++)
        {
            QuadVertex a = Edge((float)i / Steps), b = Edge(MathF.Min(amount, (i + 1f) / Steps));
            quads.Corners4(middle, a, b, b);
        }

        QuadVertex Edge(float turn)
        {
            (float sin, float cos) = SteadyMath.SinCos(turn * MathF.Tau);
            float reach = 0.5f / Math.Max(MathF.Abs(sin), MathF.Abs(cos));
            float x = 0.5f + sin * reach, y = 0.5f + cos * reach;
            return new(new(at.X + at.Width * x, at.Y + at.Height * y, 0), new(uv.X + uv.Width * x, uv.Y + uv.Height * (1 - y)), rgba);
        }
    }
}
