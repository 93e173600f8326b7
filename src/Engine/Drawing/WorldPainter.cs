using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Draws what each camera sees: pictures behind everything, models, then pictures and light before them.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class WorldPainter
{
    /// <summary>Parked objects stand here or farther; nothing of them is drawn.</summary>
    private const float Parked = 10000;
    /// <summary>Pictures this far behind the fighters are background.</summary>
    private const float Behind = 1.5f;

    private static readonly List<(long Key, Renderer Renderer)> Flat = [];
    private static readonly List<Figure> Seen = [];

    public static void Draw(RenderTexture? screen)
    {
        for (int i = 0; i < Camera.All.Count; i++)
        {
            Camera camera = Camera.All[i];
            Targets.Use(camera.Target ?? screen);
            Draw(camera);
            if (camera.SceneObject.Get<Bloom>() is { IsWorking: true } bloom) bloom.Draw(camera.Target ?? screen);
            camera.TellRendered();
        }
        Rlgl.DisableDepthTest();
    }

    private static void Draw(Camera camera)
    {
        Color b = camera.Background;
        if (b.A > 0 || camera.Target is not null)
            Raylib.ClearBackground(new((byte)(b.R * b.A * 255), (byte)(b.G * b.A * 255), (byte)(b.B * b.A * 255), (byte)(b.A * 255)));
        else Gpu.ClearDepth();
        Matrix4x4 toClip = camera.ToClip;
        Collect(camera);

        Quads.Begin(toClip);
        Rlgl.DisableDepthTest();
        int i = 0;
        for (; i < Flat.Count && Flat[i].Key < int.MinValue; i++) Draw(Flat[i].Renderer, camera);
        Quads.Look = null;
        Shadows(camera);
        Quads.End();

        Seen.Clear();
        for (int f = 0; f < Figure.All.End; f++)
            if (Figure.All[f] is { Shape.Rig: not null } figure && Sees(camera, figure)) Seen.Add(figure);
        SmoothEdges.Begin();
        ModelPainter.Begin(camera, toClip, Seen.Count);
        foreach (Figure figure in Seen) ModelPainter.Draw(figure);
        ModelPainter.End();
        SmoothEdges.End();

        Rlgl.DisableDepthTest();
        Quads.Begin(toClip);
        if (Seen.Count > 0) Glows(camera);
        for (; i < Flat.Count; i++) Draw(Flat[i].Renderer, camera);
        Quads.Look = null;
        Quads.End();
        UiSystem.DrawWorld(camera);
    }

    private static void Draw(Renderer renderer, Camera camera)
    {
        Quads.Look = SceneryLook.Of(renderer);
        renderer.Draw(camera);
    }

    private static bool Sees(Camera camera, Figure figure)
    {
        Vector3 at = figure.Transform.Position;
        return MathF.Abs(at.X) < Parked && camera.Sees(at, figure.Shape.Rig!.Reach * MathF.Abs(figure.Transform.WorldScale.Y));
    }

    /// <summary>Flat things in painter's order: by sorting order, then the farther first.</summary>
    private static void Collect(Camera camera)
    {
        Flat.Clear();
        Vector3 eye = camera.Transform.Position, ahead = camera.Transform.Forward;
        for (int i = 0; i < Renderer.All.End; i++)
        {
            if (Renderer.All[i] is not { } r || r is SkinnedRenderer || (1 << r.SceneObject.Layer & camera.CullingMask) == 0) continue;
            Vector3 at = r.Transform.Position;
            if (MathF.Abs(at.X) >= Parked) continue;
            Bounds b = r.Bounds;
            if (!camera.Sees(b.Center, b.Size.Length() / 2)) continue;
            float depth = Vector3.Dot(at - eye, ahead);
            // What stands behind the models is sorted far below zero; the depth of all others never goes there.
            bool behind = r.SortingOrder < 0 || r.SortingOrder == 0 && at.Z > Behind;
            Flat.Add(((behind ? long.MinValue / 2 : 0) + ((long)r.SortingOrder << 32) - (int)(depth * 1000), r));
        }
        Flat.Sort(static (a, b) => a.Key != b.Key ? a.Key.CompareTo(b.Key) : a.Renderer.InstanceId.CompareTo(b.Renderer.InstanceId));
    }

    /// <summary>A soft dark ellipse under every figure that asks for one.</summary>
    private static void Shadows(Camera camera)
    {
        (Texture atlas, Rect uv) = Sparks.Picture(Spark.Disc);
        for (int f = 0; f < Figure.All.End; f++)
        {
            if (Figure.All[f] is not { ShadowWidth: > 0 } figure || (1 << figure.SceneObject.Layer & camera.CullingMask) == 0 || !Sees(camera, figure)) continue;
            Vector3 at = figure.Transform.Position with { Y = figure.ShadowY ?? figure.Transform.Position.Y };
            float width = figure.ShadowWidth * 0.75f, height = figure.ShadowWidth * 0.13f;
            float gone = Array.Find(figure.Parts, static p => p is not null) is { } part ? part.Gone : 0;
            Sparks.Draw(atlas, uv, at, Vector3.UnitX * width, Vector3.UnitY * height, QuadVertex.Pack(new(0, 0, 0, 0.75f * (1 - gone))));
        }
    }

    /// <summary>The soft light around glowing parts.</summary>
    private static void Glows(Camera camera)
    {
        (Texture atlas, Rect uv) = Sparks.Picture(Spark.Disc);
        Vector3 right = camera.Transform.Right, up = camera.Transform.Up;
        for (int f = 0; f < Figure.All.End; f++)
        {
            if (Figure.All[f] is not { Shape.Rig: { } rig } figure || !Sees(camera, figure)) continue;
            float scale = MathF.Abs(figure.Transform.WorldScale.Y);
            for (int i = 0; i < rig.Nodes.Count; i++)
            {
                if (rig.Nodes[i].Glows.Count == 0 || !figure.Nodes[i].SceneObject.IsOnInHierarchy || (1 << figure.Nodes[i].SceneObject.Layer & camera.CullingMask) == 0) continue;
                if (figure.Parts[i] is { } part && (!part.IsWorking || part.Gone > 0.3f || ModelPainter.IsGlass(part))) continue;
                foreach (RigGlow g in rig.Nodes[i].Glows)
                {
                    Vector4 c = figure.ColorsOf(figure.Parts[i])[g.Color];
                    Sparks.Draw(atlas, uv, figure.Nodes[i].ToWorld(g.At), right * (g.Size * scale / 2), up * (g.Size * scale / 2), QuadVertex.Pack(new(c.X * 0.4f, c.Y * 0.4f, c.Z * 0.4f), light: 1));
                }
            }
        }
    }
}
