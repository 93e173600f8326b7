using System.Numerics;

namespace Varno.Engine;

/// <summary>A picture on the graphics card, or only its size where there is no window.</summary>
public class Texture
{
    public string Name { get; set; } = "";
    public int Width { get; protected set; }
    public int Height { get; protected set; }
}

/// <summary>A part of a texture, with the borders that stay as they are when it is stretched.</summary>
public sealed class Sprite
{
    public string Name { get; set; } = "";
    public Texture? Texture { get; set; }
    public Rect Uv { get; set; } = new(0, 0, 1, 1);
    public Vector2 Size { get; set; }
    public Insets Border { get; set; }
    public float PixelsPerUnit { get; set; } = 100;
}

/// <summary>A texture that cameras draw into.</summary>
public sealed class RenderTexture : Texture, IDisposable
{
    public RenderTexture(int width, int height, bool depth = true) => (Width, Height) = (width, height);
    public void Dispose() { }
}

/// <summary>Looks at some layers of the world. Switched by <see cref="Component.ComponentEnabled"/>.</summary>
public sealed class Camera : Component
{
    public static IReadOnlyList<Camera> All => [];
    [TemplateField] public int Order { get; set; }
    [TemplateField] public int CullingMask { get; set; } = -1;
    [TemplateField] public float FieldOfView { get; set; } = 31.5f;
    [TemplateField] public bool Orthographic { get; set; }
    [TemplateField] public float OrthographicSize { get; set; } = 5;
    [TemplateField] public Color Background { get; set; } = Color.Clear;
    public float Aspect { get; set; }
    public RenderTexture? Target { get; set; }
    public event Action<RenderTexture>? Rendered { add { } remove { } }
    public Vector3 WorldToScreen(Vector3 point) => default;
    public Vector3 WorldToViewport(Vector3 point) => default;
    public Vector3 ScreenToWorld(Vector3 point) => default;
    public Ray ScreenRay(Vector2 point) => default;
}

public enum ShadowMode { On, Off }

/// <summary>Whatever a camera can see.</summary>
public abstract class Renderer : Component
{
    public bool IsVisible => false;
    public virtual Bounds Bounds => default;
    public event Action<bool>? VisibleChanged { add { } remove { } }
    public Material Material { get; set; } = null!;
    public Material SharedMaterial { get; set; } = null!;
    public Material[] SharedMaterials { get; set; } = [];
    public void SetProperties(PropertyBlock? block, int slot = -1) { }
    public void GetProperties(PropertyBlock into, int slot = -1) { }
    public int LightMapIndex { get; set; } = -1;
    public Vector4 LightMapScaleOffset { get; set; }
    public ShadowMode Shadows { get; set; }
}

/// <summary>Corners and triangles.</summary>
public sealed class Mesh
{
    public string Name { get; set; } = "";
    public Vector3[] Vertices { get; set; } = [];
    public Vector2[] Uv { get; set; } = [];
    public Color[] Colors { get; set; } = [];
    public int[] Triangles { get; set; } = [];
    public Bounds Bounds => default;
}

public sealed class MeshRenderer : Renderer { public Mesh? Mesh { get; set; } }

/// <summary>A part of a model that can be switched on and off by itself. Parts of one model are drawn together.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public Mesh? Mesh { get; set; }
    public Transform[] Bones { get; set; } = [];
    public Transform? RootBone { get; set; }
    public int Sample(Span<Vector3> points) => 0;
}

public sealed class SpriteRenderer : Renderer
{
    [TemplateField] public Sprite? Sprite { get; set; }
    /// <summary>The picture's name, for those that are loaded when they are first seen.</summary>
    [TemplateField] public string SpriteName { get; set; } = "";
    /// <summary>In units; 0 takes the picture's own.</summary>
    [TemplateField] public Vector2 Size { get; set; }
    [TemplateField] public Color Color { get; set; } = Color.White;
}

public sealed class LineRenderer : Renderer
{
    public int Count { get; set; }
    public Vector3 this[int index] { get => default; set { } }
    [TemplateField] public float StartWidth { get; set; } = 0.1f;
    [TemplateField] public float EndWidth { get; set; } = 0.1f;
    [TemplateField] public Color StartColor { get; set; } = Color.White;
    [TemplateField] public Color EndColor { get; set; } = Color.White;
    [TemplateField] public bool WorldSpace { get; set; } = true;
}

public sealed class TrailRenderer : Renderer
{
    [TemplateField] public bool Emitting { get; set; } = true;
    [TemplateField] public float Time { get; set; } = 0.3f;
    [TemplateField] public float Width { get; set; } = 0.2f;
    public void Clear() { }
}

public sealed class ParticleRenderer : Renderer { public Vector3 Pivot { get; set; } }
public sealed class Light : Component { [TemplateField] public int CullingMask { get; set; } = -1; }

/// <summary>Values for the shader, by the number of their name. Unknown names are kept and read back.</summary>
public class PropertyBlock
{
    public void Set(int id, float value) { }
    public void Set(int id, Color value) { }
    public void Set(int id, Vector4 value) { }
    public void Set(int id, Texture? value) { }
    public void Set(int id, float[] value) { }
    public float GetFloat(int id) => 0;
    public Color GetColor(int id) => default;
    public Vector4 GetVector(int id) => default;
    public Texture? GetTexture(int id) => null;
    public void Clear() { }
}

/// <summary>A shader with its values; shared until a renderer asks for its own.</summary>
public sealed class Material : PropertyBlock
{
    public string Name { get; set; } = "";
    public string ShaderName { get; init; } = "";
    public Material Copy() => this;
}

public static class Shaders
{
    public static int Id(string name) => NameHash.Of(name);
    public static void SetGlobal(int id, float value) { }
    public static Material Create(string shaderName) => new() { ShaderName = shaderName };
}

/// <summary>The screen in pixels, at the reduced size that a battle may draw in.</summary>
public static class Screen
{
    public static int Width => 1280;
    public static int Height => 720;
    public static float Rate => 1;
    public static void SetRate(float rate) { }
    public static void SetSize(int width, int height, bool fullScreen = false) { }
    public static void Copy(Texture from, RenderTexture? to, Material? through = null) { }
    /// <summary>Saves what the window shows after the next frame as a PNG.</summary>
    public static void Save(string path) { }
}

public sealed class Bloom : Component
{
    [TemplateField] public float Threshold { get; set; } = 0.9f;
    [TemplateField] public float Knee { get; set; } = 0.5f;
    [TemplateField] public float Intensity { get; set; } = 0.8f;
    [TemplateField] public float Radius { get; set; } = 4;
    [TemplateField] public Color Tint { get; set; } = Color.White;
}

/// <summary>Tells when a sphere comes into a camera's view and leaves it.</summary>
public sealed class VisibilityGroup(Camera camera, Vector3 centre, float radius) : IDisposable
{
    public Camera Camera => camera;
    public Vector3 Centre => centre;
    public float Radius => radius;
    public event Action<bool>? Changed { add { } remove { } }
    public void Dispose() { }
}

public sealed record LightMap(Texture? Color, Texture? Direction);
public static class LightMaps { public static IList<LightMap> Table { get; } = []; }
