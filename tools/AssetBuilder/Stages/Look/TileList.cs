using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Tiles cut from one sheet, the first behind the others.</summary>
internal sealed class TileList(PartSheet sheet, float pixelsPerUnit)
{
    private readonly List<Tile> _tiles = [];

    public string Sheet => sheet.Name;
    public float PixelsPerUnit => pixelsPerUnit;
    public int Count => _tiles.Count;
    public override string ToString() => string.Join(';', _tiles);

    /// <summary>A drawing in its own size, with its lower left corner there.</summary>
    public void Add(string part, float x, float y) => Add(part, x, y, sheet[part].Width / pixelsPerUnit, sheet[part].Height / pixelsPerUnit);

    /// <summary>A drawing, or a part of it from the left, stretched over a box that may lean.</summary>
    public void Add(string part, float x, float y, float width, float height, float rise = 0, float from = 0, float share = 1)
    {
        Rect r = sheet[part];
        _tiles.Add(new(new(x, y), new(width, height), new(r.X + r.Width * from, r.Y, r.Width * share, r.Height), rise));
    }

    /// <summary>A part of a drawing from its top, and from its left, stretched over a box.</summary>
    public void AddRows(string part, float x, float y, float width, float height, float from, float share, float left = 0, float wide = 1)
    {
        Rect r = sheet[part];
        _tiles.Add(new(new(x, y), new(width, height), new(r.X + r.Width * left, r.Y + r.Height * from, r.Width * wide, r.Height * share)));
    }

    /// <summary>Draws out the lowest line of a drawing, downward from there.</summary>
    public void AddFoot(string part, float x, float y, float depth)
    {
        Rect r = sheet[part];
        _tiles.Add(new(new(x, y - depth), new(r.Width / pixelsPerUnit, depth), new(r.X, r.Y + r.Height - 2, r.Width, 1)));
    }

    /// <summary>How large a drawing is, in units.</summary>
    public Vector2 SizeOf(string part) => new(sheet[part].Width / pixelsPerUnit, sheet[part].Height / pixelsPerUnit);
}
