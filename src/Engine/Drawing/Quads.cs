using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>A corner of a flat shape: place, place in the texture, and a premultiplied colour (alpha 0 adds light).</summary>
[StructLayout(LayoutKind.Sequential)]
public struct QuadVertex(Vector3 position, Vector2 uv, uint rgba)
{
    /// <summary>In the space of whoever draws.</summary>
    public Vector3 Position = position;
    /// <summary>From 0 to 1, y down.</summary>
    public Vector2 Uv = uv;
    /// <summary>Red in the lowest byte.</summary>
    public uint Rgba = rgba;

    /// <summary>Premultiplies a colour; <paramref name="light"/> from 0 (covers) to 1 (adds).</summary>
    public static uint Pack(Color c, float light = 0)
    {
        float a = Math.Clamp(c.A, 0, 1);
        return B(c.R * a) | B(c.G * a) << 8 | B(c.B * a) << 16 | B(a * (1 - light)) << 24;
        static uint B(float v) => (uint)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
    }

    /// <summary>A packed colour <paramref name="by"/> 256ths as strong.</summary>
    internal static uint Scale(uint rgba, uint by) => ((rgba & 0xFF00FF) * by >> 8 & 0xFF00FF) | ((rgba >> 8 & 0xFF00FF) * by & 0xFF00FF00);
}

/// <summary>Draws flat shapes of the UI and of effects, four corners each, joined into as few draw calls as the order allows. Without a window it only counts.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static unsafe class Quads
{
    private const int Most = 8192;

    private const string Vertex = """
        #version 330
        in vec3 vertexPosition;
        in vec2 vertexTexCoord;
        in vec4 vertexColor;
        uniform vec4 toClip[4];
        out vec2 uv;
        out vec2 place;
        out vec4 color;
        void main()
        {
            vec4 p = vec4(vertexPosition, 1.0);
            gl_Position = vec4(dot(toClip[0], p), dot(toClip[1], p), dot(toClip[2], p), dot(toClip[3], p));
            uv = vertexTexCoord;
            place = vertexPosition.xy;
            color = vertexColor;
        }
        """;

    // Without a graphics card every line counts for each pixel, even one behind an "if" that is never true.
    private const string Plain = """
        #version 330
        in vec2 uv;
        in vec4 color;
        uniform sampler2D picture;
        out vec4 result;
        void main() { result = texture(picture, uv) * color; }
        """;

    private const string Dressed = """
        #version 330
        in vec2 uv;
        in vec4 color;
        uniform sampler2D picture;
        uniform float clay;
        uniform vec4 soft;
        uniform float fade;
        out vec4 result;
        void main()
        {
            vec4 c = texture(picture, uv) * color;
            if (fade > 0.0)
            {
                vec2 inside = min(gl_FragCoord.xy - soft.xy, soft.zw - gl_FragCoord.xy);
                c *= clamp(min(inside.x, inside.y) / fade, 0.0, 1.0);
            }
            // From dust in its darkest lines to pale clay, as the theme has them.
            result = clay > 0.0 ? vec4(vec3(0.337, 0.298, 0.447) * c.a + vec3(0.565, 0.557, 0.392) * dot(c.rgb, vec3(0.30, 0.59, 0.11)), c.a) : c;
        }
        """;

    private const string Filled = """
        #version 330
        in vec2 uv;
        in vec4 color;
        uniform sampler2D picture;
        out vec4 result;
        void main() { result = texture(picture, uv).a * color; }
        """;

    private static readonly QuadVertex[] Corners = new QuadVertex[Most * 4];
    private static GpuProgram? _plain, _dressed, _scenery, _filled, _using;
    private static Matrix4x4 _toClip;
    private static uint _array, _buffer, _picture, _white;
    private static int _count;
    private static Rect? _clip;
    private static bool _isClay;

    /// <summary>Cuts what is drawn without a clip of its own, such as sparks inside a list.</summary>
    public static Rect? Bounds { get; set; }

    /// <summary>How strongly it is drawn, such as sparks on a page that fades.</summary>
    public static float Strength { get; set; } = 1;

    /// <summary>Lets everything fade out toward the edges of a box, in pixels; a width of 0 ends that.</summary>
    public static (Rect Box, float Width) Softness
    {
        get;
        set
        {
            if (field == value) return;
            Flush();
            field = value;
        }
    }

    /// <summary>What the flat things of the world that come next show besides their picture.</summary>
    public static SceneryLook? Look
    {
        get;
        set
        {
            if (field == value) return;
            Flush();
            field = value;
        }
    }

    /// <summary>Whether pictures only give their shape, filled with the colour of the corners.</summary>
    public static bool IsFilled { get; set; }

    /// <summary>How many draw calls the last frame needed.</summary>
    public static int Calls { get; set; }

    /// <summary>Everything until <see cref="End"/> goes through this matrix.</summary>
    public static void Begin(in Matrix4x4 toClip)
    {
        if (!GameWindow.IsOpen) return;
        if (_plain is null) Start();
        (_toClip, _using, _isClay) = (toClip, null, false);
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
        (_picture, _clip, _count) = (0, null, 0);
    }

    private static void Start()
    {
        (_plain, _dressed, _scenery) = (new(Vertex, Plain), new(Vertex, Dressed), new(Vertex, SceneryLook.Fragment));
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _buffer = Rlgl.LoadVertexBuffer(null, Corners.Length * sizeof(QuadVertex), true);
        Rlgl.SetVertexAttribute(0, 3, 0x1406, false, sizeof(QuadVertex), 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.SetVertexAttribute(1, 2, 0x1406, false, sizeof(QuadVertex), 12);
        Rlgl.EnableVertexAttribute(1);
        Rlgl.SetVertexAttribute(3, 4, 0x1401, true, sizeof(QuadVertex), 20);
        Rlgl.EnableVertexAttribute(3);
        var order = new ushort[Most * 6];
        for (int i = 0; i < Most; i++)
            (order[i * 6], order[i * 6 + 1], order[i * 6 + 2], order[i * 6 + 3], order[i * 6 + 4], order[i * 6 + 5])
                = ((ushort)(i * 4), (ushort)(i * 4 + 1), (ushort)(i * 4 + 2), (ushort)(i * 4), (ushort)(i * 4 + 2), (ushort)(i * 4 + 3));
        fixed (ushort* p = order) Rlgl.LoadVertexBufferElement(p, order.Length * 2, false);
        Rlgl.DisableVertexArray();
        _white = Gpu.LoadTexture(1, 1, [255, 255, 255, 255]);
    }

    /// <summary>Draws quads. <paramref name="clip"/> is in pixels of the target, y up; <paramref name="isClay"/> shows them without their glaze.</summary>
    public static void Draw(Texture? texture, ReadOnlySpan<QuadVertex> corners, Rect? clip = null, bool isClay = false)
    {
        if (!GameWindow.IsOpen || corners.IsEmpty) return;
        clip ??= Bounds;
        uint picture = texture is null || texture.Id == 0 ? _white : texture.Id;
        if (picture != _picture || clip != _clip || isClay != _isClay)
        {
            Flush();
            (_picture, _clip, _isClay) = (picture, clip, isClay);
        }
        while (!corners.IsEmpty)
        {
            if (_count == Corners.Length) Flush();
            int take = Math.Min(corners.Length, Corners.Length - _count);
            corners[..take].CopyTo(Corners.AsSpan(_count));
            if (Strength < 1)
                foreach (ref QuadVertex v in Corners.AsSpan(_count, take)) v.Rgba = QuadVertex.Scale(v.Rgba, (uint)(Strength * 256));
            _count += take;
            corners = corners[take..];
        }
    }

    /// <summary>Draws what is still waiting.</summary>
    public static void End()
    {
        if (!GameWindow.IsOpen) return;
        Flush();
        Rlgl.DisableScissorTest();
        Rlgl.DisableShader();
    }

    /// <summary>Draws what has come so far, before what it shows changes.</summary>
    public static void Flush()
    {
        if (_count == 0) return;
        Dress();
        if (_clip is { } c)
        {
            Rlgl.EnableScissorTest();
            int x = (int)MathF.Floor(c.X), y = (int)MathF.Floor(c.Y);
            Rlgl.Scissor(x, y, Math.Max(0, (int)MathF.Ceiling(c.Right) - x), Math.Max(0, (int)MathF.Ceiling(c.Top) - y));
        }
        else Rlgl.DisableScissorTest();
        fixed (QuadVertex* p = Corners) Rlgl.UpdateVertexBuffer(_buffer, p, _count * sizeof(QuadVertex), 0);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(_picture);
        Rlgl.EnableVertexArray(_array);
        Gpu.DrawTriangles(_count / 4 * 6);
        Rlgl.DisableVertexArray();
        _count = 0;
        Calls++;
    }

    private static void Dress()
    {
        bool dressed = !IsFilled && (_isClay || Softness.Width > 0);
        GpuProgram wanted = IsFilled ? _filled ??= new(Vertex, Filled) : Look is not null ? _scenery! : dressed ? _dressed! : _plain!;
        if (_using != wanted)
        {
            (_using = wanted).Use();
            wanted.SetColumns("toClip", _toClip);
        }
        Look?.Fill(wanted);
        if (!dressed || Look is not null) return;
        Rect box = Softness.Box;
        wanted.Set("clay", _isClay ? 1f : 0f);
        wanted.Set("soft", new Vector4(box.X, box.Y, box.Right, box.Top));
        wanted.Set("fade", Softness.Width);
    }
}
