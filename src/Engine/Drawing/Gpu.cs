using System.Numerics;
using System.Text;
using Raylib_cs;
using SDL;
using SkiaSharp;

namespace Varno.Engine;

/// <summary>The few things that the engine asks of the graphics card.</summary>
internal static unsafe class Gpu
{
    private const int TextureMagFilter = 0x2800, TextureMinFilter = 0x2801, Linear = 0x2601, WrapS = 0x2802, WrapT = 0x2803, Clamp = 0x812F;

    /// <summary>How many times more than once each shape is drawn: what a frame then takes longer is the bare cost of its pictures.</summary>
    [OutlivesReset("a measurement sets it for itself")]
    public static int Repeats { get; set; }

    /// <summary>Draws triangles from the buffers that are set, by their list of corners.</summary>
    public static void DrawTriangles(int corners)
    {
        if (GameWindow.IsUnseen) return;
        for (int i = 0; i <= Repeats; i++) Rlgl.DrawVertexArrayElements(0, corners, null);
    }

    /// <summary>How red each pixel is, from the lowest row up.</summary>
    public static byte[] ReadRed(RenderTexture texture)
    {
        void* pixels = Rlgl.ReadTexturePixels(texture.Id, texture.Width, texture.Height, PixelFormat.UncompressedGrayscale);
        byte[] red = new ReadOnlySpan<byte>(pixels, texture.Width * texture.Height).ToArray();
        Raylib.MemFree(pixels);
        return red;
    }

    /// <summary>Writes what a camera has drawn into a file; its rows run from the bottom up.</summary>
    public static void SavePicture(RenderTexture texture, string path)
    {
        byte* pixels = (byte*)Rlgl.ReadTexturePixels(texture.Id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8);
        using var bitmap = new SKBitmap(new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        int row = texture.Width * 4;
        for (int y = 0; y < texture.Height; y++) new ReadOnlySpan<byte>(pixels + (texture.Height - 1 - y) * row, row).CopyTo(new Span<byte>((byte*)bitmap.GetPixels() + y * row, row));
        Raylib.MemFree(pixels);
        Save(bitmap, path);
    }

    /// <summary>Writes a PNG, hardly larger than the smallest and done in a fifth of the time, or a JPEG if the file is called so.</summary>
    public static void Save(SKBitmap picture, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using FileStream file = File.Create(path);
        using SKPixmap pixels = picture.PeekPixels()!;
        if (path.EndsWith(".jpg", StringComparison.Ordinal)) pixels.Encode(file, new SKJpegEncoderOptions(90, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore));
        else pixels.Encode(file, new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 1));
    }

    public static uint LoadTexture(int width, int height, ReadOnlySpan<byte> rgba, ColorDepth colors = ColorDepth.Bytes)
    {
        fixed (byte* p = rgba)
        {
            uint id = Rlgl.LoadTexture(rgba.IsEmpty ? null : p, width, height, colors switch { ColorDepth.Red => PixelFormat.UncompressedGrayscale, ColorDepth.Bytes => PixelFormat.UncompressedR8G8B8A8, _ => PixelFormat.UncompressedR16G16B16A16 }, 1);
            Rlgl.TextureParameters(id, TextureMagFilter, Linear);
            Rlgl.TextureParameters(id, TextureMinFilter, Linear);
            Rlgl.TextureParameters(id, WrapS, Clamp);
            Rlgl.TextureParameters(id, WrapT, Clamp);
            return id;
        }
    }

    public static void UpdateTexture(uint id, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        fixed (byte* p = rgba) Rlgl.UpdateTexture(id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, p);
    }

    public static void FreeTexture(uint id) => Rlgl.UnloadTexture(id);

    public static void MakeTarget(RenderTexture target, bool depth, ColorDepth colors)
    {
        target.Frame = Rlgl.LoadFramebuffer();
        target.Id = LoadTexture(target.Width, target.Height, default, colors);
        Rlgl.EnableFramebuffer(target.Frame);
        Rlgl.FramebufferAttach(target.Frame, target.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (depth)
        {
            target.Depth = Rlgl.LoadTextureDepth(target.Width, target.Height, true);
            Rlgl.FramebufferAttach(target.Frame, target.Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        }
        Rlgl.DisableFramebuffer();
    }

    // What the library lacks: it copies nothing within the card.
    private static readonly delegate* unmanaged<uint, int, int, int, int, int, int, int, void> GlCopy =
        (delegate* unmanaged<uint, int, int, int, int, int, int, int, void>)SDL3.SDL_GL_GetProcAddress("glCopyTexSubImage2D");

    public static bool CanCopy => GlCopy != null;

    /// <summary>There is a graphics card; without one the processor draws, and each pixel costs it time.</summary>
    public static bool IsCard => _isCard ??= !Array.Exists(Emulators, DriverName().Contains);

    private static readonly string[] Emulators = ["llvmpipe", "softpipe", "Software", "GDI Generic"];
    [OutlivesReset("the machine stays the same")]
    private static bool? _isCard;

    private static string DriverName()
    {
        const int Renderer = 0x1F01;
        var ask = (delegate* unmanaged<int, byte*>)SDL3.SDL_GL_GetProcAddress("glGetString");
        return ask == null ? "" : System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)ask(Renderer)) ?? "";
    }

    /// <summary>Copies a part of what is drawn to into the same place of a texture.</summary>
    public static void CopyScreen(uint texture, int x, int y, int width, int height)
    {
        if (GameWindow.IsUnseen) return;
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(texture);
        GlCopy(0x0DE1, 0, x, y, x, y, width, height);
    }

    /// <summary>Fills what is drawn to with one colour.</summary>
    public static void Clear(Raylib_cs.Color colour)
    {
        if (!GameWindow.IsUnseen) Raylib.ClearBackground(colour);
    }

    /// <summary>Lets what comes next cover what is drawn already, whatever their distances.</summary>
    public static void ClearDepth()
    {
        if (GameWindow.IsUnseen) return;
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    public static void FreeTarget(RenderTexture target)
    {
        Rlgl.UnloadFramebuffer(target.Frame);
        Rlgl.UnloadTexture(target.Id);
    }
}

/// <summary>A compiled shader; its values are found by name once.</summary>
internal sealed unsafe class GpuProgram
{
    /// <summary>Soft random numbers across a surface. Fragment shaders write "#noise" where they want it.</summary>
    private const string Noise = """
        float noise(vec2 p)
        {
            vec2 c = floor(p), f = fract(p);
            f = f * f * (3.0 - 2.0 * f);
            vec4 h = fract(sin(vec4(dot(c, vec2(12.9, 78.2)), dot(c + vec2(1, 0), vec2(12.9, 78.2)), dot(c + vec2(0, 1), vec2(12.9, 78.2)), dot(c + vec2(1, 1), vec2(12.9, 78.2)))) * 4375.5);
            return mix(mix(h.x, h.y, f.x), mix(h.z, h.w, f.x), f.y);
        }
        """;

    private readonly Dictionary<string, int> _places = [];
    private readonly uint _id;

    public GpuProgram(string vertex, string fragment)
    {
        fixed (byte* v = Encoding.ASCII.GetBytes(vertex + '\0'))
        fixed (byte* f = Encoding.ASCII.GetBytes(fragment.Replace("#noise", Noise, StringComparison.Ordinal) + '\0'))
            _id = Rlgl.LoadShaderCode((sbyte*)v, (sbyte*)f);
    }

    public void Use() => Rlgl.EnableShader(_id);

    private int Place(string name)
    {
        if (_places.TryGetValue(name, out int place)) return place;
        fixed (byte* n = Encoding.ASCII.GetBytes(name + '\0')) return _places[name] = Rlgl.GetLocationUniform(_id, (sbyte*)n);
    }

    public void Set(string name, float value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Float, 1);
    public void Set(string name, Vector2 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(string name, Vector3 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec3, 1);
    public void Set(string name, Vector4 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec4, 1);
    public void Set(string name, int value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Int, 1);

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* v = values) Rlgl.SetUniform(Place(name), v, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>A matrix as its four columns, for shaders that take dot products with a row vector.</summary>
    public void SetColumns(string name, in Matrix4x4 m)
    {
        Span<Vector4> columns = [new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43), new(m.M14, m.M24, m.M34, m.M44)];
        Set(name, columns);
    }
}
