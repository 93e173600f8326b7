using System.Globalization;
using System.Numerics;

namespace Varno.Engine;

/// <summary>One piece of a larger drawing: its place and size in units, and the part of the picture that it shows, in the picture's own measure.</summary>
/// <param name="At">The lower left corner.</param>
/// <param name="Size">In units.</param>
/// <param name="Part">Left, top, width and height.</param>
/// <param name="Rise">How much higher its right side stands than its left.</param>
public readonly record struct Tile(Vector2 At, Vector2 Size, Rect Part, float Rise = 0)
{
    /// <summary>Reads its numbers in that order; the last may be missing.</summary>
    public static bool TryParse(string text, IFormatProvider? provider, out Tile tile)
    {
        tile = default;
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Span<float> n = stackalloc float[9];
        if (words.Length is not (8 or 9)) return false;
        for (int i = 0; i < words.Length; i++)
            if (!TextLine.TryNumber(words[i], out n[i])) return false;
        tile = new(new(n[0], n[1]), new(n[2], n[3]), new(n[4], n[5], n[6], n[7]), n[8]);
        return true;
    }

    /// <inheritdoc/>
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{At.X:0.###} {At.Y:0.###} {Size.X:0.###} {Size.Y:0.###} {Part.X:0.#} {Part.Y:0.#} {Part.Width:0.#} {Part.Height:0.#}") + (Rise == 0 ? "" : string.Create(CultureInfo.InvariantCulture, $" {Rise:0.###}"));
}

/// <summary>Draws many parts of one picture at once: the ground of a stage, or a skyline that follows the camera.</summary>
public sealed class TileRenderer : Renderer
{
    private Tile[] _tiles = [];
    private QuadVertex[] _corners = [];
    private PaintedSprite _painted;
    private Vector2 _min, _max;

    /// <summary>Holds all parts.</summary>
    [TemplateField] public Sprite? Sprite { get; set; }
    /// <summary>How many pixels of the picture make a unit, where it is drawn as it was meant.</summary>
    [TemplateField] public float PixelsPerUnit { get; set; } = 96;
    /// <summary>What it draws, the first behind the others.</summary>
    [TemplateField]
    public Tile[] Tiles
    {
        get => _tiles;
        set
        {
            _tiles = value;
            (_min, _max) = (new(float.MaxValue), new(float.MinValue));
            foreach (Tile t in value)
            {
                _min = Vector2.Min(_min, t.At + new Vector2(0, MathF.Min(0, t.Rise)));
                _max = Vector2.Max(_max, t.At + t.Size + new Vector2(0, MathF.Max(0, t.Rise)));
            }
        }
    }

    /// <summary>How fast it goes by when the camera moves: 1 stands in the world, 0 never leaves its place in the picture. Below 1 its height counts from the lower edge of what the camera sees.</summary>
    [TemplateField] public Vector2 Pace { get; set; } = Vector2.One;
    /// <summary>It begins anew after so many units, without an end; 0: only once.</summary>
    [TemplateField] public float Repeat { get; set; }
    /// <summary>Its unit is the height of what the camera sees.</summary>
    [TemplateField] public bool FillsView { get; set; }
    /// <summary>How many units a second its pictures run to the right within their tiles, as water does. Each tile shows the first half of a drawing whose second half is the same.</summary>
    [TemplateField] public float Runs { get; set; }
    /// <summary>Units by which it is elsewhere than if it had always run as it does now.</summary>
    private double _ran;

    /// <summary>Runs faster or slower from here on, and goes on where it is.</summary>
    public void RunAt(float speed)
    {
        _ran += (Runs - speed) * GameTime.Scenery;
        Runs = speed;
    }

    private bool Follows => FillsView || Repeat > 0 || Pace != Vector2.One;

    /// <inheritdoc/>
    public override Bounds Bounds => _tiles.Length == 0 ? base.Bounds : Follows ? new(Transform.Position, new(1e6f)) : MeshRenderer.Around(Bounds.Between(new(_min, 0), new(_max, 0)), Transform.World);

    /// <summary>Where in the world a camera sees it.</summary>
    public Vector3 SeenAt(Camera camera)
    {
        Vector3 eye = camera.Transform.Position, at = Transform.Position;
        if (!Follows) return at;
        float half = camera.HalfView(Vector3.Dot(at - eye, camera.Transform.Forward)).Y;
        return at + new Vector3(new Vector2(eye.X, eye.Y - half) * (Vector2.One - Pace), 0);
    }

    internal override void Draw(Camera camera)
    {
        if (Sprite is not { } sprite || _tiles.Length == 0) return;
        Vector3 eye = camera.Transform.Position, at = Transform.Position;
        Vector2 half = camera.HalfView(Vector3.Dot(at - eye, camera.Transform.Forward)), foot = new(eye.X, eye.Y - half.Y);
        float unit = FillsView ? half.Y * 2 : 1;
        (Texture? texture, Rect uv) = _painted.Find(sprite, sprite.Size.Y / PixelsPerUnit * unit * MathF.Abs(Transform.WorldScale.Y) / (2 * half.Y) * (camera.Target?.Height ?? Screen.Height));
        Matrix4x4 m = Transform.World;
        Vector3 right = new Vector3(m.M11, m.M12, m.M13) * unit, up = new Vector3(m.M21, m.M22, m.M23) * unit;
        at = SeenAt(camera);
        var scale = new Vector2(uv.Width / sprite.Size.X, uv.Height / sprite.Size.Y);
        uint rgba = QuadVertex.Pack(Tint);
        if (_corners.Length < _tiles.Length * 4) _corners = new QuadVertex[_tiles.Length * 4];

        float step = Repeat * unit, left = foot.X - half.X, end = foot.X + half.X;
        if (step > 0) at.X += MathF.Floor((left - at.X - _max.X * unit) / step) * step;
        do
        {
            int count = 0;
            foreach (ref readonly Tile t in _tiles.AsSpan())
            {
                if (Follows && (at.X + (t.At.X + t.Size.X) * unit < left || at.X + t.At.X * unit > end)) continue;
                Vector3 a = at + right * t.At.X + up * t.At.Y, b = a + right * t.Size.X + up * t.Rise, high = up * t.Size.Y;
                double rounds = -(Runs * GameTime.Scenery + _ran) / t.Size.X;
                float ran = (float)(rounds - Math.Floor(rounds));
                float u0 = uv.X + (t.Part.X + t.Part.Width * ran) * scale.X, u1 = u0 + t.Part.Width * scale.X, v0 = uv.Y + t.Part.Y * scale.Y, v1 = v0 + t.Part.Height * scale.Y;
                _corners[count++] = new(a, new(u0, v1), rgba);
                _corners[count++] = new(b, new(u1, v1), rgba);
                _corners[count++] = new(b + high, new(u1, v0), rgba);
                _corners[count++] = new(a + high, new(u0, v0), rgba);
            }
            Quads.Draw(texture, _corners.AsSpan(0, count));
            at.X += step;
        }
        while (step > 0 && at.X + _min.X * unit < end);
    }
}
