using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Draws posed models: one hard step of shade, a light from behind, a dark contour. All plain models of a camera go together, the others one by one after them.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class ModelPainter
{
    private static readonly int
        Tint = Shaders.Id("_Color"), Alpha = Shaders.Id("_AlphaValue"), RimColor = Shaders.Id("_RimColor"), RimMin = Shaders.Id("_RimMin"), RimMax = Shaders.Id("_RimMax"),
        DissolveEdge = Shaders.Id("_DissolveEdge"), DissolveHeight = Shaders.Id("_DissolveModelHeight"),
        Emission = Shaders.Id("_EmissionColor"), Intensity = Shaders.Id("_Intensity"), Mask = Shaders.Id("_Mask2"), OutlineColor = Shaders.Id("_OutlineColor"), OutlineWidth = Shaders.Id("_Outline"),
        BodyColor = Shaders.Id("_BodyColor"), EyeColor = Shaders.Id("_EyeColor"), Refraction = Shaders.Id("_BumpAmt"), Reflection = Shaders.Id("_R0");

    /// <summary>The "_Color" that leaves a model as it is, so that it can be lighted as well as darkened.</summary>
    private static readonly Vector4 Plain = new(0.6f);
    /// <summary>The "_OutlineColor" that stands for ink.</summary>
    private static readonly Vector4 PlainOutline = new(0.142f, 0.168f, 0.227f, 1);
    private static readonly Vector3 Ink = new(0.09f, 0.06f, 0.17f);
    /// <summary>Up to this "_Outline" lines are as wide as the rig has them, above it they grow; 0 takes them away.</summary>
    private const float UsualOutline = 0.8f;
    /// <summary>What has shrunk to so little of its size is gone.</summary>
    private const float Speck = 0.02f;

    private static readonly long[] Stamps = new long[Rig.MostNodes];
    private static readonly uint[] Colors = new uint[Rig.MostColors], Inks = new uint[Rig.MostColors];
    /// <summary>Parts that wait for a turn of their own, by the first of them; see-through ones last, so that they show what stands behind them.</summary>
    private static readonly List<(Figure Figure, int First)> Dressed = [];
    private static readonly Action PlainInk = ModelShader.UseInk, DressedInk = static () => _dressing!.Set("worn", 0f);
    /// <summary>Where so many fight, nobody counts the corners of a wheel.</summary>
    private const int Crowd = 24;
    private const float CrowdDetail = 0.6f;

    private static float _detail;
    private static GpuProgram? _dressing;
    private static int _solid;
    private static Camera _camera = null!;
    private static Matrix4x4 _toClip;

    /// <summary>Makes ready for the models of one camera.</summary>
    public static void Begin(Camera camera, in Matrix4x4 toClip, int figures)
    {
        _detail = figures > Crowd ? CrowdDetail : 1;
        (_camera, _toClip, _solid) = (camera, toClip, 0);
        Dressed.Clear();
        _dressing = null;
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
    }

    /// <summary>Draws the parts of a figure that the camera sees.</summary>
    public static void Draw(Figure figure)
    {
        SkinnedRenderer?[] parts = figure.Parts;
        Mark(figure);
        for (int i = 0; i < parts.Length; i++)
        {
            long stamp = Stamps[i];
            if (stamp < 0) continue;
            SkinnedRenderer look = parts[i]!;
            if (look.IsPlain) Add(figure, look, stamp);
            else if (look.Gone < 1) Dressed.Insert(Cover(look) < 1 ? Dressed.Count : _solid++, (figure, i));
            for (int k = i; k < parts.Length; k++)
                if (Stamps[k] == stamp) Stamps[k] = -1;
        }
    }

    /// <summary>Draws what is still waiting.</summary>
    public static void End()
    {
        Flush();
        if (Dressed.Count > 0)
        {
            _dressing = ModelShader.Use(_camera, _toClip, dressed: true);
            foreach ((Figure figure, int first) in Dressed)
            {
                Mark(figure);
                DrawDressed(_dressing, figure, figure.Parts[first]!, Stamps[first]);
            }
        }
        Rlgl.EnableColorBlend();
        Rlgl.DisableShader();
    }

    private static void Flush()
    {
        if (_dressing is null) ModelShader.Use(_camera, _toClip, dressed: false);
        else _dressing.Set("worn", 1f);
        ModelCorners.Flush(_dressing is null ? PlainInk : DressedInk);
    }

    /// <summary>Parts that look alike get the same stamp, unseen ones -1.</summary>
    private static void Mark(Figure figure)
    {
        SkinnedRenderer?[] parts = figure.Parts;
        for (int i = 0; i < parts.Length; i++)
            Stamps[i] = parts[i] is { IsWorking: true } p && (1 << p.SceneObject.Layer & _camera.CullingMask) != 0 ? p.Look : -1;
    }

    internal static bool IsPlain(SkinnedRenderer look) =>
        Cover(look) >= 1 && look.Gone <= 0 && look.Value(RimColor, default).W <= 0 && Glow(look) <= 0 && look.Veil.W <= 0 && look.Value(Tint, Plain) == Plain && !IsGlass(look);

    /// <summary>From 0, which can't be seen, to 1.</summary>
    public static float Cover(SkinnedRenderer look) => Math.Clamp(look.Value(Alpha, Vector4.One).X, 0, 1);

    /// <summary>Glass shows what stands behind it, bent.</summary>
    public static bool IsGlass(SkinnedRenderer look) => look.Block.Has(Refraction) || look.Worn.Has(Refraction);

    private static float Glow(SkinnedRenderer look) => look.Block.Has(Mask) || look.Block.Has(Emission) ? look.Value(Intensity, default).X : 0;

    /// <summary>Adds all parts with a stamp to what is drawn next.</summary>
    private static void Add(Figure figure, SkinnedRenderer look, long stamp)
    {
        Rig rig = figure.Shape.Rig!;
        float depth = Vector3.Dot(figure.Transform.Position - _camera.Transform.Position, _camera.Transform.Forward);
        float perUnit = Targets.Height / 2f / _camera.HalfView(depth).Y, screen = Targets.Height / 720f;
        // Who stands close has a bolder line: in battle 2.1 pixels, on a page 3.
        float wanted = look.Value(OutlineWidth, new(UsualOutline)).X;
        float width = MathF.Max(1, wanted / UsualOutline) * (rig.Outline * (1 + 0.43f * Math.Clamp((perUnit / screen - 120) / 140, 0, 1)) + 0.4f) * screen;
        Vector4 behind = Vector4.Transform(new Vector4(_camera.Transform.Forward * (0.93f / MathF.Sqrt(perUnit)), 0), _toClip);
        ModelCorners.Outline line = rig.Outline > 0 && wanted > 0 && !IsGlass(look) ? new(new Vector2(2 * width / Targets.Width, 2 * width / Targets.Height), behind) : default;
        Vector3 ink = look.Block.TryGet(OutlineColor, out Vector4 own) && own.W > 0 && own != PlainOutline ? Xyz(own) : Ink;
        Vector4[] colors = figure.ColorsOf(look);
        Vector4 body = look.Value(BodyColor, default), eyes = look.Value(EyeColor, default);
        for (int i = 0; i < colors.Length; i++)
        {
            // The first colour is the body's; what glows are the eyes.
            Vector4 color = colors[i].W > 0 ? eyes.W > 0 ? eyes : colors[i] : i == 0 && body.W > 0 ? body with { W = 0 } : colors[i];
            Colors[i] = Pack(Xyz(color), color.W);
            Inks[i] = Pack(Vector3.Lerp(ink, Xyz(color) * 0.25f, 0.3f), 1);
        }
        ModelMesh mesh = rig.Mesh(perUnit * MathF.Abs(figure.Transform.WorldScale.Y) * _detail, ref figure.Detail);
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < mesh.Nodes.Length; i++)
        {
            if (Stamps[i] != stamp || mesh.Nodes[i].Corners.Length == 0) continue;
            ref readonly Matrix4x4 world = ref figure.Nodes[i].World;
            // Of what has shrunk to nothing only its outline would stay.
            if (new Vector3(world.M21, world.M22, world.M23).LengthSquared() < Speck * Speck) continue;
            if (!ModelCorners.HasRoom(mesh.Nodes[i])) Flush();
            ModelCorners.Add(mesh.Nodes[i], world, _toClip, Colors, Inks, line);
            Bounds box = MeshRenderer.Around(rig.NodeBounds(i), world);
            Vector3 middle = _camera.WorldToViewport(box.Center);
            var at = new Vector2(middle.X * Targets.Width, middle.Y * Targets.Height);
            Vector2 reach = new Vector2(box.Extents.X, box.Extents.Y) * perUnit + new Vector2(width + 2);
            (min, max) = (Vector2.Min(min, at - reach), Vector2.Max(max, at + reach));
        }
        SmoothEdges.Add(min, max);
    }

    private static void DrawDressed(GpuProgram program, Figure figure, SkinnedRenderer look, long stamp)
    {
        float cover = Cover(look), rimMin = look.Value(RimMin, default).X;
        program.Set("tint", look.Value(Tint, Plain) / Plain);
        // Counted like the tint, so that a middle grey is a pale light and not a dull coat. As its range closes the light goes out.
        Vector4 rim = look.Value(RimColor, default);
        float rimMax = look.Value(RimMax, Vector4.One).X;
        program.Set("rim", Vector4.Min(rim / Plain, Vector4.One) with { W = rim.W * Math.Clamp((rimMax - rimMin) * 4, 0, 1) });
        program.Set("rimRange", new Vector2(rimMin, MathF.Max(rimMin + 0.01f, rimMax)));
        program.Set("dissolve", new Vector4(look.Gone, figure.Transform.Position.Y,
            MathF.Max(0.1f, MathF.Min(look.Value(DissolveHeight, new(2.5f)).X, figure.Shape.Rig!.Reach * 1.5f)), 1));
        program.Set("dissolveEdge", Xyz(look.Value(DissolveEdge, Vector4.One)));
        program.Set("emission", look.Value(Emission, Vector4.One) with { W = Glow(look) * 0.12f });
        program.Set("veil", look.Veil);
        program.Set("glass", 0f);
        if (IsGlass(look) && ScreenCopy.Take() is { } seen)
        {
            program.Use();
            program.Set("glass", 1f);
            program.Set("bend", look.Value(Refraction, default).X);
            program.Set("shine", look.Value(Reflection, default).X);
            program.Set("behind", 0);
            program.Set("pixel", new Vector2(1f / seen.Width, 1f / seen.Height));
            Rlgl.ActiveTextureSlot(0);
            Rlgl.EnableTexture(seen.Id);
        }
        if (cover < 1)
        {
            // First only its depths, or its insides would show, too.
            Rlgl.EnableColorBlend();
            Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
            program.Set("presence", 0f);
            Add(figure, look, stamp);
            Flush();
        }
        program.Set("presence", cover);
        Add(figure, look, stamp);
        Flush();
        if (cover < 1) Rlgl.DisableColorBlend();
    }

    private static Vector3 Xyz(Vector4 v) => new(v.X, v.Y, v.Z);

    private static uint Pack(Vector3 color, float alpha)
    {
        Vector4 v = Vector4.Clamp(new(color, alpha), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)v.X | (uint)v.Y << 8 | (uint)v.Z << 16 | (uint)v.W << 24;
    }
}
