using System.Buffers;
using System.Numerics;
using SkiaSharp;

namespace Varno.AssetBuilder;

/// <summary>Takes a picture of a model in the game's own light, so that icons of heroes and weapons follow their models.</summary>
internal static class ModelPhoto
{
    private const int Usual = 160, Fine = 4;
    /// <summary>How far the ink reaches around the model and around parts that stand out, in fine pixels.</summary>
    private const int Around = 12, Between = 7;
    /// <summary>Not smaller than what the ink reaches.</summary>
    private const int Block = 12;
    private const float StandsOut = 0.07f;
    /// <summary>What stays free above a tall head and beside the shoulders, for their ink.</summary>
    private const float Rim = 0.03f;
    /// <summary>A portrait grows by so much at most for what reaches out at its sides. Whoever carries a door on his back shows a part of it.</summary>
    private const float Broad = 1.15f;

    /// <summary>Photos are taken several at a time, but the library isn't made for that.</summary>
    private static readonly Lock Models = new();
    private static readonly Vector3 KeyLight = Vector3.Normalize(new(-0.12f, 0.72f, -0.68f)), BackLight = new(0.30f, 0.42f, 0.44f), Ink = new(0.09f, 0.06f, 0.17f), Shade = new(0.50f, 0.44f, 0.68f);

    /// <summary>
    /// photo NAME model=M turn="SPIN LIFT TILT" shows the whole model: spun about its own upright axis, then lifted, then tilted.
    /// pose="CLIP FRAME" catches it in a motion. With of=NODE size=UNITS at="X Y" it shows what lies around a node, of several (A,B) around the first that the model has;
    /// tall=TIMES lets it grow upward by so much for a head that stands out, and a little for shoulders and braids. Gives an image element 128 wide; what is shown larger has more pixels=.
    /// </summary>
    public static string Take(TextLine line, ILookup<string, Source> rigs)
    {
        Dictionary<string, string> values = PictureFamilyStep.Values(line);
        Rig? rig;
        lock (Models) rig = ModelLibrary.Build(values.GetValueOrDefault("model", ""))?.Get<Figure>()?.Shape.Rig;
        if (rig is null) throw line.Fault($"there is no model {values.GetValueOrDefault("model")}");
        if (values.TryGetValue("pose", out string? pose)) rig = Posed(line, rig, pose);
        int node = values.TryGetValue("of", out string? name) ? name.Split(',').Select(n => rig.Find(n)).FirstOrDefault(n => n >= 0, -1) : 0;
        if (node < 0) throw line.Fault($"{rig.Name} has no node {name}");
        if (!TextLine.TryNumber(values.GetValueOrDefault("size", "0"), out float size)) throw line.Fault("size is a number");
        if (!TextLine.TryNumber(values.GetValueOrDefault("pixels", $"{Usual}"), out float pixels)) throw line.Fault("pixels is a number");
        if (!TextLine.TryNumber(values.GetValueOrDefault("tall", "1"), out float tall)) throw line.Fault("tall is a number");
        Vector3 turn = Numbers("turn", "132 0 0"), at = Numbers("at", "0 0 0");
        // It changes with the model and with those that it stands on.
        var sources = rig.Kin.SelectMany(kin => rigs[kin]).Select(s => (s.Path, (ReadOnlyMemory<byte>)s.Bytes));
        string stance = pose is null ? "" : string.Join(' ', rig.Nodes.Select(n => $"{n.At}{n.Turn}"));
        byte[] png = BuildCache.Get(BuildCache.Key($"photo {string.Join(' ', line.Words.Skip(2))} {stance} {BuildCache.Drawing}", sources), () => Paint(rig, rig.Rest(node).Translation, size, tall, turn, at, (int)pixels));
        return $"""<image width="128" height="128" href="data:image/png;base64,{Convert.ToBase64String(png)}"/>""";

        Vector3 Numbers(string key, string otherwise)
        {
            string[] words = values.GetValueOrDefault(key, otherwise).Split(' ');
            var v = new float[3];
            for (int i = 0; i < Math.Min(3, words.Length); i++)
                if (!TextLine.TryNumber(words[i], out v[i])) throw line.Fault($"{key} takes numbers");
            return new(v[0], v[1], v[2]);
        }
    }

    /// <summary>The model as it stands at a frame of one of its motions.</summary>
    private static Rig Posed(TextLine line, Rig rig, string pose)
    {
        if (pose.Split(' ') is not [var name, var frame] || !TextLine.TryNumber(frame, out float at)) throw line.Fault("a pose is the name of a motion and a frame");
        AnimationClip clip = ClipLibrary.Exact(rig.Kin, name) ?? throw line.Fault($"{rig.Name} has no motion {name}");
        Rig posed = rig.CopyAs(rig.Name);
        posed.Kin = rig.Kin;
        foreach (Curve curve in clip.Curves)
        {
            if (posed.Find(curve.Node) is not (>= 0 and var bent)) continue;
            float value = curve.At(at / ClipText.FramesPerSecond);
            (Vector3 moved, Vector3 turned) = curve.Channel switch
            {
                Channel.X => (new(value, 0, 0), Vector3.Zero), Channel.Y => (new(0, value, 0), Vector3.Zero), Channel.Z => (new(0, 0, value), Vector3.Zero),
                Channel.RX => (Vector3.Zero, new(value, 0, 0)), Channel.RY => (Vector3.Zero, new(0, value, 0)), Channel.RZ => (Vector3.Zero, new(0, 0, value)),
                _ => (Vector3.Zero, Vector3.Zero),
            };
            posed.Nodes[bent].At += moved;
            posed.Nodes[bent].Turn += turned;
        }
        return posed;
    }

    private static byte[] Paint(Rig rig, Vector3 centre, float size, float tall, Vector3 turn, Vector3 at, int side)
    {
        int full = side * Fine;
        Matrix4x4 turned = Turn(0, turn.X, 0) * Turn(turn.Y, 0, 0) * Turn(0, 0, turn.Z);
        if (size <= 0) (size, at) = (Fit(rig, turned, out centre), default);
        else if (tall > 1)
        {
            float more = Math.Clamp(HeadTop(rig, Matrix4x4.CreateTranslation(-centre) * turned) + size * Rim - at.Y - size / 2, 0, size * (tall - 1));
            (size, at.Y) = (size + more, at.Y + more / 2);
            (float left, float right) = Sides(rig, Matrix4x4.CreateTranslation(-centre) * turned, at.Y - size / 2, at.Y + size / 2);
            (left, right) = (left - size * Rim, right + size * Rim);
            if (right - left <= size * Broad)
            {
                more = Math.Max(0, right - left - size);
                (size, at.Y) = (size + more, at.Y + more / 2);
                at.X = Math.Clamp(at.X, right - size / 2, Math.Max(right - size / 2, left + size / 2));
            }
        }
        float scale = full / size;
        // Photos are many and large: new arrays for each would keep the collector busy.
        float[] depth = ArrayPool<float>.Shared.Rent(full * full);
        Vector3[] colors = ArrayPool<Vector3>.Shared.Rent(full * full);
        depth.AsSpan(0, full * full).Fill(float.MaxValue);
        ModelMesh mesh = rig.Mesh(scale);
        Matrix4x4 view = Matrix4x4.CreateTranslation(-centre) * turned * Matrix4x4.CreateTranslation(-at.X, -at.Y, 0);
        Matrix4x4[] nodes = [.. Enumerable.Range(0, rig.Nodes.Count).Select(i => rig.Rest(i) * view)];
        for (int node = 0; node < nodes.Length; node++)
        {
            if (rig.Nodes[node].IsOff) continue;
            (ModelCorner[] corners, ushort[] triangles) = mesh.Nodes[node];
            for (int t = 0; t < triangles.Length; t += 3) Fill(corners[triangles[t]], corners[triangles[t + 1]], corners[triangles[t + 2]], nodes[node]);
        }
        byte[] png = Finish(depth, colors, side);
        ArrayPool<float>.Shared.Return(depth);
        ArrayPool<Vector3>.Shared.Return(colors);
        return png;

        void Fill(ModelCorner a, ModelCorner b, ModelCorner c, in Matrix4x4 m)
        {
            Vector3 pa = Vector3.Transform(a.Point, m), pb = Vector3.Transform(b.Point, m), pc = Vector3.Transform(c.Point, m);
            Vector2 sa = Place(pa), sb = Place(pb), sc = Place(pc);
            float area = Cross(sb - sa, sc - sa);
            if (MathF.Abs(area) < 1e-4f) return;
            Vector3 na = Vector3.TransformNormal(a.Normal, m), nb = Vector3.TransformNormal(b.Normal, m), nc = Vector3.TransformNormal(c.Normal, m);
            Vector2 min = Vector2.Min(sa, Vector2.Min(sb, sc)), max = Vector2.Max(sa, Vector2.Max(sb, sc));
            for (int y = Math.Max(0, (int)min.Y); y <= Math.Min(full - 1, (int)max.Y); y++)
                for (int x = Math.Max(0, (int)min.X); x <= Math.Min(full - 1, (int)max.X); x++)
                {
                    var p = new Vector2(x + 0.5f, y + 0.5f);
                    float u = Cross(sb - p, sc - p) / area;
                    if (u < 0) continue;
                    float v = Cross(sc - p, sa - p) / area, w = 1 - u - v;
                    if (v < 0 || w < 0) continue;
                    float z = u * pa.Z + v * pb.Z + w * pc.Z;
                    if (z >= depth[y * full + x]) continue;
                    depth[y * full + x] = z;
                    colors[y * full + x] = Light(rig.Colors[a.Color], Vector3.Normalize(u * na + v * nb + w * nc));
                }
        }

        Vector2 Place(Vector3 p) => new(full / 2f + p.X * scale, full / 2f - p.Y * scale);
    }

    private static Matrix4x4 Turn(float x, float y, float z) => Matrix4x4.CreateFromQuaternion(Rotations.Euler(new(x, y, z)));

    /// <summary>The side of the square that holds the whole model, and its middle in the model's own space.</summary>
    private static float Fit(Rig rig, in Matrix4x4 turned, out Vector3 centre)
    {
        const float Margin = 1.16f;
        ModelMesh mesh = rig.Mesh(0);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (int node = 0; node < rig.Nodes.Count; node++)
        {
            if (rig.Nodes[node].IsOff) continue;
            foreach (ModelCorner c in mesh.Nodes[node].Corners)
            {
                Vector3 p = Vector3.Transform(c.Point, rig.Rest(node) * turned);
                (min, max) = (Vector3.Min(min, p), Vector3.Max(max, p));
            }
        }
        Matrix4x4.Invert(turned, out Matrix4x4 back);
        centre = Vector3.Transform((min + max) / 2, back);
        return MathF.Max(max.X - min.X, max.Y - min.Y) * Margin;
    }

    /// <summary>How far to both sides a model reaches between two heights.</summary>
    private static (float Left, float Right) Sides(Rig rig, in Matrix4x4 view, float bottom, float top)
    {
        (float left, float right) = (float.MaxValue, float.MinValue);
        for (int node = 0; node < rig.Nodes.Count; node++)
        {
            if (rig.Nodes[node].IsOff) continue;
            Matrix4x4 at = rig.Rest(node) * view;
            foreach (ModelCorner c in rig.Mesh(0).Nodes[node].Corners)
                if (Vector3.Transform(c.Point, at) is var p && p.Y > bottom && p.Y < top) (left, right) = (MathF.Min(left, p.X), MathF.Max(right, p.X));
        }
        return (left, right);
    }

    /// <summary>How far up the head and what it wears reach.</summary>
    private static float HeadTop(Rig rig, in Matrix4x4 view)
    {
        int head = rig.Find("Head");
        float top = float.MinValue;
        for (int node = 0; node < rig.Nodes.Count; node++)
        {
            if (rig.Nodes[node].IsOff || !IsPartOf(node, head)) continue;
            Matrix4x4 at = rig.Rest(node) * view;
            foreach (ModelCorner c in rig.Mesh(0).Nodes[node].Corners) top = MathF.Max(top, Vector3.Transform(c.Point, at).Y);
        }
        return top;

        bool IsPartOf(int node, int whole)
        {
            while (node >= 0 && node != whole) node = rig.Nodes[node].Parent;
            return node >= 0;
        }
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>One hard step of shade and a light from behind, as on the stage.</summary>
    private static Vector3 Light(Vector4 color, Vector3 n)
    {
        var full = new Vector3(color.X, color.Y, color.Z);
        if (color.W > 0) return full;
        float d = Vector3.Dot(n, KeyLight);
        Vector3 c = Vector3.Lerp(full * Shade, full, Math.Clamp((d - 0.10f) * 14, 0, 1)) + new Vector3(Math.Clamp((d - 0.80f) * 14, 0, 1) * 0.10f);
        return c + BackLight * (Math.Clamp((0.42f + n.Z) * 7, 0, 1) * Math.Clamp(n.X * 2 + n.Y + 0.1f, 0, 1));
    }

    /// <summary>The least depth in each block of fine pixels and the eight around it.</summary>
    private static float[] Nearest(float[] depth, int full, int blocks)
    {
        var around = new float[blocks * blocks];
        Array.Fill(around, float.MaxValue);
        for (int y = 0; y < full; y++)
            for (int x = 0; x < full; x += Block)
            {
                float least = float.MaxValue;
                foreach (float d in depth.AsSpan(y * full + x, Math.Min(Block, full - x))) least = MathF.Min(least, d);
                if (least == float.MaxValue) continue;
                for (int by = Math.Max(0, y / Block - 1); by <= Math.Min(blocks - 1, y / Block + 1); by++)
                    for (int bx = Math.Max(0, x / Block - 1); bx <= Math.Min(blocks - 1, x / Block + 1); bx++)
                        around[by * blocks + bx] = MathF.Min(around[by * blocks + bx], least);
            }
        return around;
    }

    /// <summary>Draws the ink and brings the fine pixels together.</summary>
    private static byte[] Finish(float[] depth, Vector3[] colors, int side)
    {
        int full = side * Fine;
        (int X, int Y)[] ring = [.. from r in new[] { Around, Between, Between / 2 } from i in Enumerable.Range(0, 24) select ((int)MathF.Round(r * MathF.Cos(i * MathF.Tau / 24)), (int)MathF.Round(r * MathF.Sin(i * MathF.Tau / 24)))];
        int blocks = (full + Block - 1) / Block;
        float[] around = Nearest(depth, full, blocks);
        using var bitmap = new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        Span<byte> pixels = bitmap.GetPixelSpan();
        pixels.Clear();
        for (int y = 0; y < side; y++)
            for (int x = 0; x < side; x++)
            {
                Vector3 sum = default;
                int covered = 0;
                for (int i = 0; i < Fine * Fine; i++)
                {
                    int fx = x * Fine + i % Fine, fy = y * Fine + i / Fine;
                    float here = depth[fy * full + fx];
                    // Most of a picture is empty, or a surface without an edge nearby.
                    float nearest = around[fy / Block * blocks + fx / Block];
                    if (nearest == float.MaxValue) continue;
                    if (here != float.MaxValue && here - nearest <= StandsOut)
                    {
                        covered++;
                        sum += colors[fy * full + fx];
                        continue;
                    }
                    // The widest ring is for what surrounds the model.
                    bool isInk = false;
                    for (int k = here == float.MaxValue ? 0 : 24; k < ring.Length && !isInk; k++)
                    {
                        int nx = fx + ring[k].X, ny = fy + ring[k].Y;
                        isInk = nx >= 0 && nx < full && ny >= 0 && ny < full && here - depth[ny * full + nx] > StandsOut;
                    }
                    if (!isInk && here == float.MaxValue) continue;
                    covered++;
                    sum += isInk ? Ink : colors[fy * full + fx];
                }
                if (covered == 0) continue;
                sum = Vector3.Clamp(sum / covered, default, Vector3.One) * 255;
                ReadOnlySpan<byte> pixel = [(byte)sum.X, (byte)sum.Y, (byte)sum.Z, (byte)(covered * 255 / (Fine * Fine))];
                pixel.CopyTo(pixels[((y * side + x) * 4)..]);
            }
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
