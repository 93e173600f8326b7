using System.Numerics;

namespace Varno.Engine;

/// <summary>Stretches a sprite over a rectangle in nine pieces: its borders keep their size.</summary>
internal static class NinePatch
{
    public static void Draw(QuadBuffer quads, Sprite sprite, Rect at, Color color) => Draw(quads, sprite, at, at, color);

    /// <summary>Only what lies in <paramref name="shown"/> is drawn, as gauges need it. Borders are <paramref name="thick"/> times as wide as they were painted.</summary>
    public static void Draw(QuadBuffer quads, Sprite sprite, Rect at, Rect shown, Color color, float detail = 1, float thick = 1)
    {
        (quads.Texture, Rect uv, float stretch) = SpritePainter.Find(sprite, at.Size, sliced: true, detail);
        stretch *= thick;
        Insets b = sprite.Border;
        Vector2 size = sprite.Size;
        float left = b.Left * stretch, right = b.Right * stretch, top = b.Top * stretch, bottom = b.Bottom * stretch;
        float narrow = Math.Min(1, at.Width / Math.Max(1, left + right)), low = Math.Min(1, at.Height / Math.Max(1, top + bottom));
        Span<float> x = [at.X, at.X + left * narrow, at.Right - right * narrow, at.Right], y = [at.Top, at.Top - top * low, at.Y + bottom * low, at.Y];
        Span<float> u = [uv.X, uv.X + uv.Width * b.Left / size.X, uv.Right - uv.Width * b.Right / size.X, uv.Right];
        Span<float> v = [uv.Y, uv.Y + uv.Height * b.Top / size.Y, uv.Top - uv.Height * b.Bottom / size.Y, uv.Top];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                quads.Piece(
                    new(x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]),
                    new(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]), shown, color);
    }
}
