using System.Numerics;

namespace Varno.Engine;

/// <summary>Takes the corners that a graphic draws with, in its own space.</summary>
public sealed class QuadBuffer
{
    internal struct Run
    {
        public Texture? Texture;
        public int Start, End;
    }

    internal QuadVertex[] Corners = [];
    internal int Count;
    internal readonly List<Run> Runs = [];

    /// <summary>What is drawn in whole pixels, if it isn't all of the graphic's rectangle.</summary>
    internal Rect? Frame;

    internal void Clear()
    {
        Frame = null;
        Count = 0;
        Runs.Clear();
    }

    /// <summary>What the next quads show; null for plain colour.</summary>
    public Texture? Texture { get; set; }

    /// <summary>A picture over a rectangle; the place in the texture counts downward.</summary>
    public void Quad(Rect at, Rect uv, Color color)
    {
        uint rgba = QuadVertex.Pack(color);
        Corners4(
            new(new(at.X, at.Y, 0), new(uv.X, uv.Top), rgba), new(new(at.Right, at.Y, 0), new(uv.Right, uv.Top), rgba),
            new(new(at.Right, at.Top, 0), new(uv.Right, uv.Y), rgba), new(new(at.X, at.Top, 0), new(uv.X, uv.Y), rgba));
    }

    /// <summary>A picture that begins again past its edges. <paramref name="part"/> is what shows of it, 1 for the whole, y up.</summary>
    internal void Tiles(Rect at, Rect uv, Rect part, Color color)
    {
        const int Most = 64;
        if (part.Width <= 0 || part.Height <= 0 || part.Width > Most || part.Height > Most || new Rect(0, 0, 1, 1) == part)
        {
            Quad(at, new(uv.X + uv.Width * part.X, uv.Y + uv.Height * (1 - part.Top), uv.Width * part.Width, uv.Height * part.Height), color);
            return;
        }
        Vector2 scale = at.Size / part.Size;
        for (float y = MathF.Floor(part.Y); y < part.Top; y++)
            for (float x = MathF.Floor(part.X); x < part.Right; x++)
                Piece(new(at.X + (x - part.X) * scale.X, at.Y + (y - part.Y) * scale.Y, scale.X, scale.Y), uv, at, color);
    }

    /// <summary>The part of a picture that lies in <paramref name="shown"/>.</summary>
    internal void Piece(Rect at, Rect uv, Rect shown, Color color)
    {
        if (at.Width <= 0.001f || at.Height <= 0.001f) return;
        Rect cut = at.Cut(shown);
        if (cut.Width <= 0.001f || cut.Height <= 0.001f) return;
        Vector2 scale = uv.Size / at.Size;
        Quad(cut, new(uv.X + (cut.X - at.X) * scale.X, uv.Y + (at.Top - cut.Top) * scale.Y, cut.Width * scale.X, cut.Height * scale.Y), color);
    }

    /// <summary>A triangle of one colour.</summary>
    public void Triangle(Vector2 a, Vector2 b, Vector2 c, Color color)
    {
        uint rgba = QuadVertex.Pack(color);
        Corners4(new(new(a, 0), default, rgba), new(new(b, 0), default, rgba), new(new(c, 0), default, rgba), new(new(c, 0), default, rgba));
    }

    /// <summary>Any four corners.</summary>
    public void Corners4(in QuadVertex a, in QuadVertex b, in QuadVertex c, in QuadVertex d)
    {
        if (Count + 4 > Corners.Length) Array.Resize(ref Corners, Math.Max(16, Corners.Length * 2));
        (Corners[Count], Corners[Count + 1], Corners[Count + 2], Corners[Count + 3]) = (a, b, c, d);
        if (Runs.Count == 0 || !ReferenceEquals(Runs[^1].Texture, Texture)) Runs.Add(new() { Texture = Texture, Start = Count });
        Count += 4;
        Runs[^1] = Runs[^1] with { End = Count };
    }
}
