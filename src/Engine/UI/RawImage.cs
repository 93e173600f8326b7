namespace Varno.Engine;

/// <summary>Shows a texture as it is: downloaded pictures and previews.</summary>
public sealed class RawImage : Graphic
{
    /// <summary>What it shows.</summary>
    [TemplateField] public Texture? Texture { get; set { if (ReferenceEquals(field, value)) return; field = value; MarkDirty(); } }
    /// <summary>Which part of it, from 0 to 1, y up; past the edge it begins again.</summary>
    [TemplateField] public Rect Uv { get; set { field = value; MarkDirty(); } } = new(0, 0, 1, 1);

    protected override void Build(QuadBuffer quads)
    {
        quads.Texture = Material?.GetTexture(MainTex) ?? Texture;
        if (quads.Texture is not { } texture) return;
        Rect part = Uv with { X = Uv.X + Offset.X, Y = Uv.Y + Offset.Y };
        quads.Tiles(RectTransform.Rect, texture.IsFlipped ? new(0, 1, 1, -1) : new(0, 0, 1, 1), part, Color);
    }
}
