using System.Numerics;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>Moments of one place of the window in a single picture, row by row: whoever makes a motion or an effect sees at once how it goes.</summary>
public sealed class FilmStrip(int moments, int width)
{
    private const int RowWidth = 1920, Height = 340;

    private readonly int _inRow = RowWidth / width;
    private readonly SKBitmap _strip = new(RowWidth, Height * ((moments - 1) / (RowWidth / width) + 1));
    private int _taken;

    /// <summary>Takes what the next frame shows around a place, in pixels of the window.</summary>
    public void Take(Vector2 middle) => Screen.Take(window =>
    {
        int left = (int)middle.X - width / 2, top = Screen.Height - (int)middle.Y - Height / 2;
        int x = _taken % _inRow * width, y = _taken++ / _inRow * Height;
        using var canvas = new SKCanvas(_strip);
        canvas.ClipRect(new(x, y, x + width - 2, y + Height - 2));
        canvas.DrawBitmap(window, x - left, y - top, SKSamplingOptions.Default);
    });

    public void Save(string path)
    {
        if (_taken > 0) Gpu.Save(_strip, path);
        _strip.Dispose();
    }
}
