using System.Numerics;

namespace Varno.Engine;

/// <summary>Lets what rests stand on whole pixels, which keeps thin lines sharp. What moves keeps its exact place, or it would tremble.</summary>
internal readonly struct PixelGrid
{
    private readonly float _middleX, _middleY, _left, _right, _bottom, _top;

    /// <summary>Whether there is anything to move.</summary>
    public readonly bool Counts;

    /// <summary>How far the edges of a frame, or else of all of a rectangle, lie from whole pixels. Its size is rounded, not both its edges: equal parts stay equal.</summary>
    public PixelGrid(RectTransform r, Rect? part = null)
    {
        ref readonly Matrix4x4 world = ref r.World;
        var place = new Vector4(world.M11, world.M22, world.M41, world.M42);
        bool rests = r.DrawnAt == place;
        r.DrawnAt = place;
        if (!rests || world.M12 != 0 || world.M21 != 0 || !(world.M11 > 0 && world.M22 > 0)) return;
        Counts = true;
        Rect frame = part ?? r.Rect;
        // What meets in the middle stays together.
        (_middleX, _middleY) = (frame.Center.X + 0.01f, frame.Center.Y + 0.01f);
        float pixels = UiSpace.PixelsPerPoint / UiSpace.UnitsPerPoint;
        (_left, _right) = Edges(world.M41 + frame.X * world.M11, frame.Width * world.M11, pixels, Screen.Width / 2f);
        (_top, _bottom) = Edges(-world.M42 - frame.Top * world.M22, frame.Height * world.M22, pixels, Screen.Height / 2f);
        (_top, _bottom) = (-_top, -_bottom);
    }

    private static (float First, float Last) Edges(float at, float size, float pixels, float middle)
    {
        float first = at * pixels + middle, wide = size * pixels;
        float by = MathF.Round(first) - first, grow = MathF.Round(wide) is > 0 and var whole ? whole - wide : 0;
        return (by / pixels, (by + grow) / pixels);
    }

    /// <summary>A corner's place in the UI's world.</summary>
    public Vector3 Move(Vector3 local, in Matrix4x4 world) => new(
        local.X * world.M11 + world.M41 + (local.X < _middleX ? _left : _right),
        local.Y * world.M22 + world.M42 + (local.Y < _middleY ? _bottom : _top), 0);
}
