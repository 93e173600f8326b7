using System.Numerics;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>The shapes that all effects are made of.</summary>
internal enum Spark { Disc, Ring, Streak, Star, Ball, Band, Chip, Smoke }

/// <summary>One texture holds them side by side, so that the effects of a camera need one draw call.</summary>
internal static class Sparks
{
    private const int Cell = 128;
    private static readonly int Count = Enum.GetValues<Spark>().Length;
    private static Texture? _atlas;

    static Sparks() => Statics.OnReset(() => { if (!GameWindow.IsOpen) _atlas = null; });

    /// <summary>The texture, and the shape's place in it.</summary>
    public static (Texture Atlas, Rect Uv) Picture(Spark kind)
    {
        _atlas ??= Textures.Paint("sparks", Cell * Count, Cell, Paint);
        float width = 1f / Count;
        // Bands touch their neighbours lengthwise, so they take only their own middle.
        return kind == Spark.Band ? (_atlas, new((int)kind * width + width * 0.4f, 0, width * 0.2f, 1)) : (_atlas, new((int)kind * width, 0, width, 1));
    }

    /// <summary>One shape with its half axes.</summary>
    public static void Draw(Texture atlas, Rect uv, Vector3 at, Vector3 x, Vector3 y, uint rgba) => Quads.Draw(atlas,
    [
        new(at - x - y, new(uv.X, uv.Top), rgba), new(at + x - y, new(uv.Right, uv.Top), rgba), new(at + x + y, new(uv.Right, uv.Y), rgba), new(at - x + y, new(uv.X, uv.Y), rgba),
    ]);

    private static void Paint(SKCanvas c)
    {
        void At(Spark kind, Action paint)
        {
            c.Save();
            c.Translate((int)kind * Cell, 0);
            c.ClipRect(new SKRect(0, 0, Cell, Cell));
            paint();
            c.Restore();
        }
        At(Spark.Disc, () => c.DrawCircle(64, 64, 62, Glow(255, 160, 72, 20, 0)));
        At(Spark.Ring, () =>
        {
            c.DrawCircle(64, 64, 50, Line(112, 12, 4));
            c.DrawCircle(64, 64, 50, Line(255, 5, 1));
        });
        At(Spark.Streak, () =>
        {
            using SKPath streak = SKPath.ParseSvgPathData("M6 64 C44 58 84 44 106 46 C130 48 130 80 106 82 C84 84 44 70 6 64 Z");
            c.DrawPath(streak, Fill(176, 7));
            c.DrawPath(streak, Fill(255, 1.5f));
        });
        At(Spark.Star, () =>
        {
            using var star = new SKPathBuilder();
            star.AddPoly([.. Enumerable.Range(0, 16).Select(i =>
            {
                float a = i * MathF.PI / 8, r = i % 2 == 1 ? 13 : i % 4 == 0 ? 61 : 34;
                return new SKPoint(64 + r * MathF.Cos(a), 64 + r * MathF.Sin(a));
            })], true);
            using SKPath path = star.Detach();
            c.DrawPath(path, Fill(255, 1.2f));
        });
        At(Spark.Ball, () => c.DrawCircle(64, 64, 58, Fill(255, 1.5f)));
        At(Spark.Band, () => c.DrawRect(0, 0, Cell, Cell, new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Cell), [White(0), White(90), White(255), White(255), White(90), White(0)], [0, 0.25f, 0.42f, 0.58f, 0.75f, 1], SKShaderTileMode.Clamp),
        }));
        At(Spark.Chip, () => c.DrawRoundRect(34, 44, 60, 40, 8, 8, Fill(255, 1)));
        At(Spark.Smoke, () =>
        {
            c.DrawCircle(64, 64, 56, Glow(150, 130, 80, 30, 0));
            c.DrawCircle(50, 52, 34, Glow(90, 70, 30, 10, 0));
            c.DrawCircle(80, 72, 34, Glow(90, 70, 30, 10, 0));
        });
    }

    private static SKColor White(byte alpha) => new(255, 255, 255, alpha);

    private static SKPaint Glow(params byte[] alphas) => new() { Shader = SKShader.CreateRadialGradient(new(64, 64), 62, [.. alphas.Select(White)], null, SKShaderTileMode.Clamp) };

    private static SKPaint Fill(byte alpha, float blur) => new() { IsAntialias = true, Color = White(alpha), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) };

    private static SKPaint Line(byte alpha, float width, float blur) => new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = White(alpha), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur),
    };
}
