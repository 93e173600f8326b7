using System.Numerics;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>The shapes that all effects are made of.</summary>
internal enum Spark { Disc, Ring, Streak, Star, Ball, Band, Chip, Smoke, Puff, Flame, Shard, Flake, Leaf, Heart, Bubble, Orb }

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
        float width = 1f / Count, edge = width / Cell;       // a texel stays out, or the neighbour would show as a fine line
        // Bands touch their neighbours lengthwise, so they take only their own middle.
        return kind == Spark.Band ? (_atlas, new((int)kind * width + width * 0.4f, 0, width * 0.2f, 1)) : (_atlas, new((int)kind * width + edge, 0, width - 2 * edge, 1));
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
        At(Spark.Orb, () => c.DrawCircle(64, 64, 58, Fill(255, 1.5f)));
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
        // These are pale with one hard step of shade, like everything in the world.
        At(Spark.Ball, () =>
        {
            c.DrawCircle(64, 64, 58, Shade(0.72f));
            c.DrawCircle(54, 54, 44, Fill(255, 1));
        });
        At(Spark.Puff, () =>
        {
            foreach ((float x, float y, float r) in new[] { (46f, 74f, 32f), (82f, 76f, 30f), (64f, 50f, 34f) }) c.DrawCircle(x, y, r, Shade(0.72f));
            foreach ((float x, float y, float r) in new[] { (46f, 67f, 24f), (80f, 68f, 21f), (62f, 46f, 28f) }) c.DrawCircle(x, y, r, Fill(255, 1));
        });
        At(Spark.Flame, () =>
        {
            Path(c, "M64 4 C70 34 104 50 104 84 C104 110 86 124 64 124 C42 124 24 110 24 84 C24 64 38 58 44 38 C52 46 56 52 56 60 C64 44 66 24 64 4 Z", Shade(0.8f));
            Path(c, "M64 52 C68 70 86 76 86 94 C86 108 76 116 64 116 C52 116 42 108 42 94 C42 80 58 74 64 52 Z", Fill(255, 1));
        });
        At(Spark.Shard, () =>
        {
            Path(c, "M64 4 L92 50 L74 124 L36 64 Z", Shade(0.75f));
            Path(c, "M64 4 L68 66 L74 124 L36 64 Z", Fill(255, 0.8f));
        });
        At(Spark.Flake, () =>
        {
            for (int i = 0; i < 6; i++)
            {
                c.DrawLine(64, 64, 64, 8, Line(255, 9, 1));
                c.DrawLine(64, 32, 46, 18, Line(255, 7, 1));
                c.DrawLine(64, 32, 82, 18, Line(255, 7, 1));
                c.RotateDegrees(60, 64, 64);
            }
        });
        At(Spark.Leaf, () =>
        {
            Path(c, "M8 74 C24 26 78 14 120 30 C114 78 66 112 8 74 Z", Shade(0.72f));
            Path(c, "M8 74 C24 26 78 14 120 30 C84 44 46 56 8 74 Z", Fill(255, 0.8f));
        });
        At(Spark.Heart, () =>
        {
            const string Heart = "M64 116 C22 84 8 62 8 42 C8 20 24 10 38 10 C52 10 60 20 64 30 C68 20 76 10 90 10 C104 10 120 20 120 42 C120 62 106 84 64 116 Z";
            Path(c, Heart, Shade(0.8f));
            c.Translate(-3, -3);
            c.Scale(0.84f, 0.84f, 64, 56);
            Path(c, Heart, Fill(255, 1));
        });
        At(Spark.Bubble, () =>
        {
            c.DrawCircle(64, 64, 54, Fill(60, 1));
            c.DrawCircle(64, 64, 52, Line(230, 8, 1));
            c.DrawCircle(44, 42, 11, Fill(255, 1));
        });
    }

    private static void Path(SKCanvas c, string data, SKPaint paint)
    {
        using SKPath path = SKPath.ParseSvgPathData(data);
        c.DrawPath(path, paint);
    }

    private static SKPaint Shade(float light) => new()
    {
        IsAntialias = true, Color = new SKColor((byte)(255 * light), (byte)(240 * light), (byte)Math.Min(255, 275 * light)),
        MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 0.8f),
    };

    private static SKColor White(byte alpha) => new(255, 255, 255, alpha);

    private static SKPaint Glow(params byte[] alphas) => new() { Shader = SKShader.CreateRadialGradient(new(64, 64), 62, [.. alphas.Select(White)], null, SKShaderTileMode.Clamp) };

    private static SKPaint Fill(byte alpha, float blur) => new() { IsAntialias = true, Color = White(alpha), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) };

    private static SKPaint Line(byte alpha, float width, float blur) => new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = White(alpha), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur),
    };
}
