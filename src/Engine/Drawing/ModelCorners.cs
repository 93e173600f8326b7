using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>
/// The corners of posed models as the graphics card gets them: many models in one go, only faces that the camera can see, and their outlines.
/// The processor moves them: it does so node by node, far faster than a shader that looks up a node for each corner when there is no card.
/// </summary>
[OutlivesReset("what the window and its drawing hold")]
internal static unsafe class ModelCorners
{
    private const int MostCorners = ushort.MaxValue + 1, MostTriangles = 3 * MostCorners;
    /// <summary>Each corner takes a second one for the outline.</summary>
    public const int MostOfNode = MostCorners / 2;

    [StructLayout(LayoutKind.Sequential)]
    private struct Corner
    {
        public Vector4 At;
        public Vector3 Normal;
        public uint Rgba;
    }

    /// <summary>How the outline of one figure is drawn.</summary>
    /// <param name="Reach">The line's width, as a part of the picture's half width and height.</param>
    /// <param name="Behind">How much deeper it lies, in clip space, so that no lines show where parts merely touch.</param>
    public readonly record struct Outline(Vector2 Reach, Vector4 Behind);

    private static readonly Corner[] Corners = new Corner[MostCorners];
    private static readonly ushort[] Faces = new ushort[MostTriangles * 3], Lines = new ushort[MostTriangles * 3];
    private static int _corners, _faces, _lines;
    private static uint _array, _buffer, _order;

    public static bool HasRoom(in NodeMesh mesh) => _corners + 2 * mesh.Corners.Length <= MostCorners && Math.Max(_faces, _lines) + mesh.Triangles.Length <= Faces.Length;

    /// <summary>Adds a node's solids. Each colour has its number's place in <paramref name="colors"/>, and in <paramref name="inks"/> that of its outline.</summary>
    public static void Add(in NodeMesh mesh, in Matrix4x4 world, in Matrix4x4 toClip, ReadOnlySpan<uint> colors, ReadOnlySpan<uint> inks, in Outline line)
    {
        Matrix4x4 m = world * toClip;
        Vector4 x = new(m.M11, m.M12, m.M13, m.M14), y = new(m.M21, m.M22, m.M23, m.M24), z = new(m.M31, m.M32, m.M33, m.M34), origin = new(m.M41, m.M42, m.M43, m.M44);
        Vector3 nx = new(world.M11, world.M12, world.M13), ny = new(world.M21, world.M22, world.M23), nz = new(world.M31, world.M32, world.M33);
        bool lined = line.Reach.X > 0;
        int first = _corners;
        Span<Corner> into = Corners.AsSpan(first, 2 * mesh.Corners.Length);
        for (int i = 0; i < mesh.Corners.Length; i++)
        {
            ref readonly ModelCorner c = ref mesh.Corners[i];
            ref Corner face = ref into[2 * i];
            face.At = x * c.Point.X + y * c.Point.Y + z * c.Point.Z + origin;
            face.Normal = nx * c.Normal.X + ny * c.Normal.Y + nz * c.Normal.Z;
            face.Rgba = colors[c.Color];
            if (!lined || !c.Outlined) continue;
            // The same shape, swollen by the line's width on the screen.
            Vector4 n = x * c.Normal.X + y * c.Normal.Y + z * c.Normal.Z;
            float flat = n.X * n.X + n.Y * n.Y, far = face.At.W / MathF.Max(MathF.Sqrt(flat), 0.4f * MathF.Sqrt(flat + n.W * n.W));
            ref Corner ink = ref into[2 * i + 1];
            ink.At = new(face.At.X + n.X * far * line.Reach.X, face.At.Y + n.Y * far * line.Reach.Y,
                (face.At.Z + line.Behind.Z) / (face.At.W + line.Behind.W) * face.At.W, face.At.W);
            (ink.Normal, ink.Rgba) = (face.Normal, inks[c.Color]);
        }
        _corners += into.Length;

        // Whatever is mirrored is inside out: the whole model, or one arm of it.
        float front = Vector3.Dot(Vector3.Cross(nx, ny), nz) < 0 ? -1 : 1;
        ushort[] triangles = mesh.Triangles;
        for (int t = 0; t + 2 < triangles.Length; t += 3)
        {
            int a = 2 * triangles[t], b = 2 * triangles[t + 1], c = 2 * triangles[t + 2];
            if (Turn(into[a].At, into[b].At, into[c].At) * front > 0)
            {
                (Faces[_faces], Faces[_faces + 1], Faces[_faces + 2]) = ((ushort)(first + a), (ushort)(first + b), (ushort)(first + c));
                _faces += 3;
            }
            // Of the swollen shape only the far side is drawn: it shows where it reaches out behind the near one.
            if (!lined || !mesh.Corners[triangles[t]].Outlined || Turn(into[a + 1].At, into[b + 1].At, into[c + 1].At) * front >= 0) continue;
            (Lines[_lines], Lines[_lines + 1], Lines[_lines + 2]) = ((ushort)(first + a + 1), (ushort)(first + b + 1), (ushort)(first + c + 1));
            _lines += 3;
        }
    }

    /// <summary>Above 0 when the corners run to the left on the screen.</summary>
    private static float Turn(in Vector4 a, in Vector4 b, in Vector4 c) =>
        a.X * (b.Y * c.W - c.Y * b.W) - a.Y * (b.X * c.W - c.X * b.W) + a.W * (b.X * c.Y - c.X * b.Y);

    /// <summary>Draws what was added, first all faces, then, once the shader is ready for them, their outlines.</summary>
    public static void Flush(Action beforeLines)
    {
        if (_corners == 0) return;
        if (_array == 0) Start();
        fixed (Corner* p = Corners) Rlgl.UpdateVertexBuffer(_buffer, p, _corners * sizeof(Corner), 0);
        Rlgl.EnableVertexArray(_array);
        Draw(Faces, _faces);
        beforeLines();
        Draw(Lines, _lines);
        Rlgl.DisableVertexArray();
        (_corners, _faces, _lines) = (0, 0, 0);
    }

    private static void Draw(ushort[] order, int count)
    {
        if (count == 0) return;
        fixed (ushort* p = order) Rlgl.UpdateVertexBufferElements(_order, p, count * 2, 0);
        Gpu.DrawTriangles(count);
    }

    private static void Start()
    {
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _buffer = Rlgl.LoadVertexBuffer(null, Corners.Length * sizeof(Corner), true);
        Rlgl.SetVertexAttribute(0, 4, 0x1406, false, sizeof(Corner), 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.SetVertexAttribute(2, 3, 0x1406, false, sizeof(Corner), 16);
        Rlgl.EnableVertexAttribute(2);
        Rlgl.SetVertexAttribute(3, 4, 0x1401, true, sizeof(Corner), 28);
        Rlgl.EnableVertexAttribute(3);
        _order = Rlgl.LoadVertexBufferElement(null, Faces.Length * 2, true);
        Rlgl.DisableVertexArray();
    }
}
