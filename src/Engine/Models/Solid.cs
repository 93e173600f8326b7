using System.Numerics;

namespace Varno.Engine;

/// <summary>One shape serves for ball, box, tube and cone: a sphere cut at its three middle planes, the eight pieces pulled apart, and the whole narrowed toward its lower end.</summary>
internal sealed record Solid(Vector3 Half, Vector3 Round, float Taper, Matrix4x4 Place, int Color, bool Outlined = true)
{
    /// <summary>Where a direction from the middle meets the surface, and the normal there.</summary>
    public (Vector3 Point, Vector3 Normal) Surface(Vector3 direction, Vector3 side)
    {
        Vector3 p = side * (Half - Round) + direction * Round, n = direction / Round;
        float slope = (1 - Taper) / (2 * Half.Y), width = 1 - (Half.Y - p.Y) * slope;
        n = new(n.X / width, n.Y - (p.X * n.X + p.Z * n.Z) * slope / width, n.Z / width);
        p = new(p.X * width, p.Y, p.Z * width);
        return (Vector3.Transform(p, Place), Vector3.Normalize(Vector3.TransformNormal(n, Place)));
    }
}
