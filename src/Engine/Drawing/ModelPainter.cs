using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Draws posed models in porcelain and ink: one hard step of shade, a light from behind, a dark contour. A model takes one call, its contour another.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static unsafe class ModelPainter
{
    private const string Vertex = """
        #version 330
        in vec3 vertexPosition;
        in vec3 vertexNormal;
        in vec2 vertexTexCoord;            // x = node, y = colour; half a colour more means no contour
        uniform vec4 bones[192];           // three rows for each node
        uniform vec4 colors[12];
        uniform vec4 view[4];
        uniform vec4 contour;              // colour, width in pixels (0 = the model itself)
        uniform vec2 pixel;                // size of a pixel in clip space
        uniform vec3 away;                 // from the viewer
        out vec3 normal;
        out vec3 place;
        flat out vec4 color;
        void main()
        {
            int b = int(vertexTexCoord.x) * 3;
            vec4 p = vec4(vertexPosition, 1.0);
            vec4 w = vec4(dot(bones[b], p), dot(bones[b + 1], p), dot(bones[b + 2], p), 1.0);
            normal = vec3(dot(bones[b].xyz, vertexNormal), dot(bones[b + 1].xyz, vertexNormal), dot(bones[b + 2].xyz, vertexNormal));
            place = w.xyz;
            color = colors[int(vertexTexCoord.y)];
            gl_Position = vec4(dot(view[0], w), dot(view[1], w), dot(view[2], w), dot(view[3], w));
            if (contour.a > 0.0)
            {
                vec2 n = vec2(dot(view[0].xyz, normal), dot(view[1].xyz, normal));
                gl_Position.xy += n / max(length(n), 0.4 * length(vec3(n, dot(view[3].xyz, normal)))) * contour.a * pixel * gl_Position.w;
                vec4 behind = w + vec4(away, 0.0);                       // no lines where parts merely touch
                gl_Position.z = dot(view[2], behind) / dot(view[3], behind) * gl_Position.w;
                color = vec4(mix(contour.rgb, color.rgb * 0.25, 0.3), 1.0);
                if (fract(vertexTexCoord.y) > 0.2) gl_Position = vec4(0.0, 0.0, 2.0, 1.0);
            }
        }
        """;

    private const string Fragment = """
        #version 330
        in vec3 normal;
        in vec3 place;
        flat in vec4 color;
        uniform vec3 light;                // toward the key light
        uniform vec3 back;                 // colour of the light from behind
        uniform vec3 toViewer;
        uniform vec4 tint;
        uniform vec4 rim;                  // a coloured edge: hurt, invincible
        uniform vec2 rimRange;
        uniform vec4 dissolve;             // how much is gone, foot, height, edge brightness
        uniform vec3 dissolveEdge;
        uniform vec4 emission;
        uniform vec4 veil;                 // light laid over the whole, strongest at the edges
        uniform float cover;               // below 1 for see-through models
        out vec4 result;
        float noise(vec2 p)
        {
            vec2 c = floor(p), f = fract(p);
            f = f * f * (3.0 - 2.0 * f);
            vec4 h = fract(sin(vec4(dot(c, vec2(12.9, 78.2)), dot(c + vec2(1, 0), vec2(12.9, 78.2)), dot(c + vec2(0, 1), vec2(12.9, 78.2)), dot(c + vec2(1, 1), vec2(12.9, 78.2)))) * 4375.5);
            return mix(mix(h.x, h.y, f.x), mix(h.z, h.w, f.x), f.y);
        }
        void main()
        {
            vec3 edge = vec3(0.0);
            if (dissolve.x > 0.0)
            {
                float left = clamp((place.y - dissolve.y) / dissolve.z, 0.0, 1.0) * 0.55 + noise(place.xy * 9.0) * 0.45 - dissolve.x * 1.06 + 0.03;
                if (left < 0.0) discard;
                edge = dissolveEdge * clamp(1.0 - left * 14.0, 0.0, 1.0);
            }
            vec3 n = normalize(normal);
            float d = dot(n, light);
            float lit = clamp((d - 0.10) * 14.0, 0.0, 1.0);                 // one hard step, a pixel or two soft
            float high = clamp((d - 0.80) * 14.0, 0.0, 1.0);
            vec3 base = color.rgb * tint.rgb;
            vec3 c = mix(base * vec3(0.50, 0.44, 0.68), base, lit) + high * 0.10;   // shadows turn violet, never grey
            float facing = dot(n, toViewer);
            float away = clamp((0.42 - facing) * 7.0, 0.0, 1.0);
            c += back * away * clamp(n.x * 2.0 + n.y + 0.1, 0.0, 1.0);
            c = mix(c, base, color.a);
            c = mix(c, rim.rgb, rim.a * smoothstep(rimRange.x, rimRange.y, 1.0 - max(facing, 0.0)));
            c += veil.rgb * veil.a * (0.18 + 0.9 * pow(1.0 - max(facing, 0.0), 2.0));
            result = vec4(c + emission.rgb * emission.a + edge, 1.0) * cover;
        }
        """;

    private static readonly int
        Tint = Shaders.Id("_Color"), Alpha = Shaders.Id("_AlphaValue"), RimColor = Shaders.Id("_RimColor"), RimMin = Shaders.Id("_RimMin"), RimMax = Shaders.Id("_RimMax"),
        Dissolve = Shaders.Id("_DissolveValue"), DissolveEdge = Shaders.Id("_DissolveEdge"), DissolveHeight = Shaders.Id("_DissolveModelHeight"),
        Emission = Shaders.Id("_EmissionColor"), Intensity = Shaders.Id("_Intensity"), Mask = Shaders.Id("_Mask2"), OutlineColor = Shaders.Id("_OutlineColor");

    /// <summary>The "_Color" that leaves a model as it is, so that it can be lighted as well as darkened.</summary>
    private const float Plain = 0.6f;

    private static readonly Vector3 KeyLight = Vector3.Normalize(new(-0.12f, 0.72f, -0.68f)), BackLight = new(0.30f, 0.42f, 0.44f);
    private static readonly Vector4 Ink = new(0.09f, 0.06f, 0.17f, 0);
    private static readonly Vector4[] Rows = new Vector4[Rig.MostNodes * 3];
    private static readonly long[] Stamps = new long[Rig.MostNodes];
    private static GpuProgram? _program;
    private static float _pixelsPerUnit, _line, _width;
    private static Vector3 _eye;

    private sealed class Uploaded
    {
        public uint Array;
        public int Count;
    }

    /// <summary>Makes ready for the models of one camera.</summary>
    public static void Begin(Camera camera, in Matrix4x4 toClip)
    {
        _program ??= new(Vertex, Fragment);
        _program.Use();
        _program.SetColumns("view", toClip);
        _program.Set("pixel", new Vector2(2f / Targets.Width, 2f / Targets.Height));
        _program.Set("light", KeyLight);
        _program.Set("back", BackLight);
        _program.Set("toViewer", -camera.Transform.Forward);
        _eye = camera.Transform.Position;
        _line = Targets.Height / 720f;
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
    }

    public static void End()
    {
        Rlgl.SetCullFace(1);
        Rlgl.EnableColorBlend();
        Rlgl.DisableShader();
    }

    /// <summary>Draws the parts of a figure that the camera sees. Parts with other shader values take a call of their own.</summary>
    public static void Draw(Figure figure, Camera camera)
    {
        Rig rig = figure.Shape.Rig!;
        float depth = Vector3.Dot(figure.Transform.Position - _eye, camera.Transform.Forward);
        float perUnit = Targets.Height / 2f / camera.HalfView(depth).Y;
        _pixelsPerUnit = perUnit * MathF.Abs(figure.Transform.WorldScale.Y);
        _program!.Set("away", camera.Transform.Forward * (9 / perUnit));
        // Who stands close has a bolder line: a hero in battle 2.1 pixels, on a page 3.
        _width = (rig.Outline * (1 + 0.43f * Math.Clamp((perUnit / _line - 120) / 140, 0, 1)) + 0.4f) * _line;
        SkinnedRenderer?[] parts = figure.Parts;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        int waiting = 0;
        for (int i = 0; i < parts.Length; i++)
        {
            bool seen = parts[i] is { IsWorking: true } p && (1 << p.SceneObject.Layer & camera.CullingMask) != 0;
            Stamps[i] = seen ? parts[i]!.Block.Stamp << 1 | (parts[i]!.Veil.W > 0 ? 1L : 0) : -1;
            if (seen) waiting++;
        }
        while (waiting > 0)
        {
            int first = 0;
            while (Stamps[first] < 0) first++;
            long stamp = Stamps[first];
            for (int i = 0; i < parts.Length; i++)
            {
                if (Stamps[i] != stamp)
                {
                    Rows[3 * i] = Rows[3 * i + 1] = Rows[3 * i + 2] = default;
                    continue;
                }
                Stamps[i] = -1;
                waiting--;
                ref readonly Matrix4x4 m = ref figure.Nodes[i].World;
                Rows[3 * i] = new(m.M11, m.M21, m.M31, m.M41);
                Rows[3 * i + 1] = new(m.M12, m.M22, m.M32, m.M42);
                Rows[3 * i + 2] = new(m.M13, m.M23, m.M33, m.M43);
                Bounds box = MeshRenderer.Around(rig.NodeBounds(i), m);
                Vector3 middle = camera.WorldToViewport(box.Center);
                var at = new Vector2(middle.X * Targets.Width, middle.Y * Targets.Height);
                Vector2 reach = new Vector2(box.Extents.X, box.Extents.Y) * perUnit + new Vector2(_width + 2);
                (min, max) = (Vector2.Min(min, at - reach), Vector2.Max(max, at + reach));
            }
            DrawGroup(figure, rig, parts[first]!);
        }
        SmoothEdges.Add(min, max);
    }

    private static void DrawGroup(Figure figure, Rig rig, SkinnedRenderer look)
    {
        float gone = look.Value(Dissolve, default).X;
        if (gone >= 1) return;
        Uploaded mesh = Upload(rig.Mesh(_pixelsPerUnit));
        float alpha = look.Value(Alpha, Vector4.One).X;
        Vector4 tint = look.Value(Tint, new(Plain)) / Plain;
        _program!.Set("bones", Rows.AsSpan(0, rig.Nodes.Count * 3));
        _program.Set("colors", figure.ColorsOf(look));
        _program.Set("tint", tint);
        _program.Set("rim", look.Value(RimColor, default));
        _program.Set("rimRange", new Vector2(look.Value(RimMin, default).X, MathF.Max(look.Value(RimMin, default).X + 0.01f, look.Value(RimMax, Vector4.One).X)));
        _program.Set("dissolve", new Vector4(gone, figure.Transform.Position.Y, MathF.Max(0.1f, MathF.Min(look.Value(DissolveHeight, new(2.5f)).X, rig.Reach * 1.5f)), 1));
        _program.Set("dissolveEdge", Xyz(look.Value(DissolveEdge, Vector4.One)));
        float glow = look.Block.Has(Mask) || look.Block.Has(Emission) ? look.Value(Intensity, default).X : 0;
        _program.Set("emission", look.Value(Emission, Vector4.One) with { W = glow * 0.12f });
        _program.Set("veil", look.Veil);
        _program.Set("contour", default(Vector4));
        _program.Set("cover", alpha);
        // A model that is mirrored is inside out; a motion may do it too.
        Vector3 scale = figure.Nodes[0].WorldScale;
        int front = scale.X * scale.Y * scale.Z < 0 ? 0 : 1;
        bool through = alpha < 1;
        if (through)
        {
            Rlgl.EnableColorBlend();
            Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        }
        Rlgl.SetCullFace(front);
        Rlgl.EnableVertexArray(mesh.Array);
        Rlgl.DrawVertexArrayElements(0, mesh.Count, null);

        if (rig.Outline > 0)
        {
            Vector4 ink = Ink;
            if (look.Block.TryGet(OutlineColor, out Vector4 own) && own.W > 1) ink = own;
            _program.Set("rim", default(Vector4));                                     // ink stays ink
            _program.Set("contour", ink with { W = _width });                         // the same shape, swollen and inside out
            Rlgl.SetCullFace(1 - front);
            Rlgl.DrawVertexArrayElements(0, mesh.Count, null);
        }
        if (through) Rlgl.DisableColorBlend();
        Rlgl.DisableVertexArray();
    }

    private static Vector3 Xyz(Vector4 v) => new(v.X, v.Y, v.Z);

    private static Uploaded Upload(ModelMesh mesh)
    {
        if (mesh.Uploaded is Uploaded known) return known;
        var up = new Uploaded { Array = Rlgl.LoadVertexArray(), Count = mesh.Triangles.Count };
        Rlgl.EnableVertexArray(up.Array);
        ModelCorner[] corners = [.. mesh.Corners];
        int stride = sizeof(ModelCorner);
        fixed (ModelCorner* p = corners) Rlgl.LoadVertexBuffer(p, corners.Length * stride, false);
        Rlgl.SetVertexAttribute(0, 3, 0x1406, false, stride, 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.SetVertexAttribute(2, 3, 0x1406, false, stride, 12);
        Rlgl.EnableVertexAttribute(2);
        Rlgl.SetVertexAttribute(1, 2, 0x1406, false, stride, 24);
        Rlgl.EnableVertexAttribute(1);
        ushort[] triangles = [.. mesh.Triangles];
        fixed (ushort* p = triangles) Rlgl.LoadVertexBufferElement(p, triangles.Length * 2, false);
        Rlgl.DisableVertexArray();
        mesh.Uploaded = up;
        return up;
    }
}
