namespace Varno.Engine;

/// <summary>Remembers a sprite as it was last painted for the world: a vector picture is painted about as large as it appears, and again only once that has changed much.</summary>
internal struct PaintedSprite
{
    private Sprite? _sprite;
    private Texture? _texture;
    private Rect _uv;
    private float _pixels;
    private int _generation;

    /// <summary>The texture and the place in it, for a picture that appears so many pixels high.</summary>
    public (Texture?, Rect) Find(Sprite sprite, float pixels)
    {
        if (sprite.Vector is null) return (sprite.Texture, sprite.Uv);
        if (!ReferenceEquals(_sprite, sprite) || _generation != UiAtlas.Generation || pixels > _pixels * 1.2f || pixels < _pixels / 2)
        {
            (_texture, _uv, _) = SpritePainter.Find(sprite, sprite.Size * (pixels / UiSpace.PixelsPerPoint / sprite.Size.Y), sliced: false);
            (_sprite, _pixels, _generation) = (sprite, pixels, UiAtlas.Generation);
        }
        return (_texture, _uv);
    }
}
