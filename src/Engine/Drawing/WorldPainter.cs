using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>Draws what each camera sees: pictures behind everything, the ground, shadows on it, models row by row, then pictures and light before them.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class WorldPainter
{
    /// <summary>Pictures this far behind the fighters are background.</summary>
    private const float Behind = 1.5f;
    /// <summary>The lowest sorting order of what belongs to the ground; skies are below it.</summary>
    private const int GroundOrder = -20;

    private static readonly List<(long Key, Renderer Renderer)> Flat = [];
    private static readonly List<Figure> Seen = [];
    /// <summary>Models on these layers are what others stand on and pass.</summary>
    private static readonly int Ground = Layers.Mask("Block", "SemiBlock", "BlockPlayer", "BlockEnemy", "NoWallKick", "Background");

    public static void Draw(RenderTexture? screen)
    {
        for (int i = 0; i < Camera.All.Count; i++)
        {
            Camera camera = Camera.All[i];
            if (camera.Target is { Frame: 0 }) continue;        // its page has closed and given the picture back
            Targets.Use(camera.Target ?? screen);
            Draw(camera, IsFirstOnTarget(i));
            if (camera.SceneObject.Get<Bloom>() is { IsWorking: true } bloom) bloom.Draw(camera.Target ?? screen);
            if (camera.SceneObject.Get<CoarsePicture>() is { IsWorking: true } coarse) coarse.Draw();
        }
        Rlgl.DisableDepthTest();
    }

    /// <summary>A picture still holds the last frame; several cameras may draw into it one after the other.</summary>
    private static bool IsFirstOnTarget(int camera)
    {
        if (Camera.All[camera].Target is not { } target) return false;
        for (int i = 0; i < camera; i++)
            if (Camera.All[i].Target == target) return false;
        return true;
    }

    private static void Draw(Camera camera, bool anew)
    {
        Color b = camera.Background;
        if (b.A > 0 || anew)
            Gpu.Clear(new((byte)(b.R * b.A * 255), (byte)(b.G * b.A * 255), (byte)(b.B * b.A * 255), (byte)(b.A * 255)));
        else Gpu.ClearDepth();
        Matrix4x4 toClip = camera.ToClip;
        Collect(camera);
        Seen.Clear();
        int covered = 0, ground = 0, back = 0, middle = 0, second = 0;
        for (int f = 0; f < Figure.All.End; f++)
            if (Figure.All[f] is { Shape.Rig: not null } figure && Sees(camera, figure))
                Seen.Insert(figure.IsBehindGround ? covered++ : (1 << figure.SceneObject.Layer & Ground) != 0 ? covered + ground++ : figure.Row switch
                {
                    FigureRow.Back => covered + ground + back++,
                    FigureRow.Middle => covered + ground + back + middle++,
                    FigureRow.Second => covered + ground + back + middle + second++,
                    _ => Seen.Count,
                }, figure);

        Quads.Begin(toClip);
        Rlgl.DisableDepthTest();
        int i = 0;
        for (; i < Flat.Count && Flat[i].Key < int.MinValue; i++)
        {
            if (covered > 0 && Flat[i].Renderer.SortingOrder >= GroundOrder)
            {
                Quads.Look = null;
                Quads.End();
                Models(camera, toClip, 0, covered);
                Gpu.ClearDepth();
                Quads.Begin(toClip);
                Seen.RemoveRange(0, covered);
                covered = 0;
            }
            Draw(Flat[i].Renderer, camera);
        }
        Quads.Look = null;
        SmoothEdges.Begin();
        if (ground > 0)
        {
            // It reaches as far to the front as the fighters, and yet hides neither them nor their shadows.
            Quads.End();
            Models(camera, toClip, 0, ground);
            Gpu.ClearDepth();
            Quads.Begin(toClip);
        }
        Shadows(camera);
        Quads.End();
        int front = ground + back + middle + second;
        DrawRow(camera, toClip, ground, ground + back);
        DrawRow(camera, toClip, ground + back, front - second);
        DrawRow(camera, toClip, front - second, front);
        Models(camera, toClip, front, Seen.Count);
        SmoothEdges.End();

        Quads.Begin(toClip);
        Glows(camera, 0, ground);
        Glows(camera, front, Seen.Count);
        for (; i < Flat.Count; i++) Draw(Flat[i].Renderer, camera);
        Quads.Look = null;
        Quads.End();
        if (camera.Target is not null) UiSystem.DrawWorld(camera);
    }

    /// <summary>The names, bars and numbers that stand in the world: over all of it, and as sharp as any page.</summary>
    public static void DrawSigns()
    {
        foreach (Camera camera in Camera.Working)
            if (camera.Target is null) UiSystem.DrawWorld(camera);
    }

    /// <summary>Models that hide none of those in the rows before them.</summary>
    private static void DrawRow(Camera camera, in Matrix4x4 toClip, int from, int to)
    {
        if (from == to) return;
        Models(camera, toClip, from, to);
        Quads.Begin(toClip);
        Glows(camera, from, to);
        Quads.End();
        Gpu.ClearDepth();
    }

    private static void Models(Camera camera, in Matrix4x4 toClip, int from, int to)
    {
        ModelPainter.Begin(camera, toClip, to - from);
        for (int i = from; i < to; i++) ModelPainter.Draw(Seen[i]);
        ModelPainter.End();
        Rlgl.DisableDepthTest();
    }

    private static void Draw(Renderer renderer, Camera camera)
    {
        Quads.Look = SceneryLook.Of(renderer, camera);
        renderer.Draw(camera);
    }

    private static bool Sees(Camera camera, Figure figure)
    {
        Vector3 at = figure.Transform.Position;
        // A ray of light is long in one direction only.
        Vector3 size = Vector3.Abs(figure.Transform.WorldScale);
        return MathF.Abs(at.X) < Scenes.Parked && camera.Sees(at, figure.Shape.Rig!.Reach * MathF.Max(size.X, MathF.Max(size.Y, size.Z)));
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
            if (MathF.Abs(at.X) >= Scenes.Parked || IsOnPage(r.Transform)) continue;
            Bounds b = r.Bounds;
            if (!camera.Sees(b.Center, b.Size.Length() / 2)) continue;
            float depth = Vector3.Dot(at - eye, ahead);
            // What stands behind the models is sorted far below zero; the depth of all others never goes there.
            bool behind = r.SortingOrder < 0 || r.SortingOrder == 0 && at.Z > Behind;
            Flat.Add(((behind ? long.MinValue / 2 : 0) + ((long)r.SortingOrder << 32) - (int)(depth * 1000), r));
        }
        Flat.Sort(static (a, b) => a.Key != b.Key ? a.Key.CompareTo(b.Key) : a.Renderer.InstanceId.CompareTo(b.Renderer.InstanceId));
    }

    /// <summary>Pages draw what hangs below them, in their own order.</summary>
    private static bool IsOnPage(Transform? t)
    {
        for (; t is not null; t = t.Parent)
            if (t is RectTransform) return true;
        return false;
    }

    /// <summary>A soft dark ellipse under every figure that asks for one.</summary>
    private static void Shadows(Camera camera)
    {
        if (!Figure.HaveShadows) return;
        (Texture atlas, Rect uv) = Sparks.Picture(Spark.Disc);
        foreach (Figure figure in Seen)
        {
            if (figure.ShadowWidth <= 0 || (1 << figure.SceneObject.Layer & camera.CullingMask) == 0) continue;
            Vector3 at = figure.Transform.Position, along = Vector3.Normalize(new(1, figure.ShadowRise, 0));
            if (figure.ShadowPlace is { } ground) at = new(ground, at.Z);
            float width = figure.ShadowWidth * 0.75f, height = figure.ShadowWidth * 0.13f;
            Sparks.Draw(atlas, uv, at, along * width, new Vector3(-along.Y, along.X, 0) * height, QuadVertex.Pack(new(0, 0, 0, 0.75f * Presence(figure))));
        }
    }

    /// <summary>How much there is to see of a figure, from 0 to 1: whoever has vanished throws no shadow.</summary>
    private static float Presence(Figure figure)
    {
        float most = -1;
        foreach (SkinnedRenderer? part in figure.Parts)
        {
            if (part is null) continue;
            most = MathF.Max(most, part.IsWorking ? part.Presence : 0);
            if (most >= 1) break;
        }
        return most < 0 ? 1 : most;
    }

    /// <summary>The soft light around glowing parts, unless they are on the far side of a body: it is drawn half its size before them, on the way to the eye.</summary>
    private static void Glows(Camera camera, int from, int to)
    {
        if (from == to) return;
        (Texture atlas, Rect uv) = Sparks.Picture(Spark.Disc);
        Vector3 right = camera.Transform.Right, up = camera.Transform.Up, eye = camera.Transform.Position;
        Quads.Flush();
        Rlgl.EnableDepthTest();
        Rlgl.DisableDepthMask();
        for (int f = from; f < to; f++)
        {
            Figure figure = Seen[f];
            Rig rig = figure.Shape.Rig!;
            for (int i = 0; i < rig.Nodes.Count; i++)
            {
                if (rig.Nodes[i].Glows.Count == 0 || !figure.Nodes[i].SceneObject.IsOnInHierarchy || (1 << figure.Nodes[i].SceneObject.Layer & camera.CullingMask) == 0) continue;
                SkinnedRenderer? part = figure.Parts[i];
                if (part is not null && (!part.IsWorking || part.Gone > 0.3f || ModelPainter.IsGlass(part))) continue;
                // A part that shrinks to nothing takes its light along.
                float scale = MathF.Abs(figure.Nodes[i].WorldScale.Y), strength = 0.4f * (part?.Presence ?? 1);
                foreach (RigGlow g in rig.Nodes[i].Glows)
                {
                    Vector4 c = figure.ColorsOf(part)[g.Color];
                    float reach = g.Size * scale / 2;
                    Vector3 at = figure.Nodes[i].ToWorld(g.At);
                    Vector3 nearer = camera.Orthographic ? -camera.Transform.Forward : Vector3.Normalize(eye - at);
                    Sparks.Draw(atlas, uv, at + nearer * reach, right * reach, up * reach, QuadVertex.Pack(new(c.X * strength, c.Y * strength, c.Z * strength), light: 1));
                }
            }
        }
        Quads.Flush();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }
}
