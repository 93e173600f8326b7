using System.Numerics;
using Raylib_cs;

namespace Varno.Engine;

/// <summary>What a walk over the canvases draws.</summary>
internal enum UiPass
{
    /// <summary>Everything as it is.</summary>
    Picture,
    /// <summary>Letters in white, and in black whatever may lie over them.</summary>
    Lettering,
    /// <summary>Letters in white and nothing else.</summary>
    BareLettering,
}

/// <summary>Draws all canvases, lowest first, each in the order of its tree.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class UiSystem
{
    private const float Invisible = 0.002f;
    private static QuadVertex[] _corners = new QuadVertex[256];
    private static Camera? _camera, _eye;
    private static bool _onScreen;
    private static PixelGrid _grid;
    private static UiPass _pass;
    private static HashSet<Text>? _only;
    /// <summary>Where letters stand so far, in pixels.</summary>
    private static readonly List<Rect> Letters = [];

    /// <summary>The screen's canvases; the window calls it after the cameras.</summary>
    /// <param name="pass">What it draws of them.</param>
    /// <param name="only">The texts to draw; all without it.</param>
    public static void Draw(UiPass pass = UiPass.Picture, HashSet<Text>? only = null)
    {
        if (!GameWindow.IsOpen) return;
        (_pass, _only, Quads.IsFilled) = (pass, only, pass != UiPass.Picture);
        Rlgl.DisableDepthTest();
        Quads.Begin(UiSpace.ToClip);
        Walk();
        Quads.End();
        (_pass, _only, Quads.IsFilled) = (UiPass.Picture, null, false);
        Letters.Clear();
    }

    /// <summary>All of the work but the graphics card's.</summary>
    internal static void Walk()
    {
        (_camera, _onScreen) = (_eye ??= InFront(), true);
        for (int i = 0; i < Canvas.Roots.Count; i++)
            if (Canvas.Roots[i] is { Space: CanvasSpace.Screen } c) Draw(c.SceneObject.Rect!, 1, null);
    }

    /// <summary>Where sparkles on a page are seen from, whatever the cameras of the world look at.</summary>
    private static Camera InFront()
    {
        var eye = new SceneObject("eye") { IsOn = false };
        Scenes.MoveTo(eye, Scenes.Templates);
        eye.Transform.Position = new(0, 0, -10000);
        var camera = eye.Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize) = (true, UiSpace.Reference.Y * UiSpace.UnitsPerPoint / 2);
        return camera;
    }

    /// <summary>The canvases that stand in the world, for one camera.</summary>
    public static void DrawWorld(Camera camera)
    {
        bool begun = false;
        for (int i = 0; i < Canvas.Roots.Count; i++)
        {
            if (Canvas.Roots[i] is not { Space: CanvasSpace.World } c || (1 << c.SceneObject.Layer & camera.CullingMask) == 0) continue;
            if (!begun) Quads.Begin(camera.ToClip);
            (begun, _camera, _onScreen) = (true, camera, false);
            Draw(c.SceneObject.Rect!, 1, null);
        }
        if (begun) Quads.End();
    }

    private static void Draw(RectTransform r, float alpha, Rect? clip)
    {
        if (r.Canvas is { ComponentEnabled: false }) return;
        if (r.CanvasGroup is { ComponentEnabled: true } g) alpha = g.IgnoreParents ? g.Alpha : alpha * g.Alpha;
        // What is invisible may hold a group that ignores those above it.
        bool visible = alpha > Invisible;
        if (visible && r.Graphic is { IsWorking: true } graphic) Draw(graphic, r, alpha, clip);
        (Rect, float) softness = Quads.Softness;
        if (r.Mask is { ComponentEnabled: true } mask && _onScreen)
        {
            Rect own = ScreenBox(r);
            if (mask.Soft) Quads.Softness = (own, mask.Fade * UiSpace.PixelsPerPoint);
            clip = clip is { } c ? c.Cut(own) : own;
            if (clip.Value.Width <= 0 || clip.Value.Height <= 0)
            {
                Quads.Softness = softness;
                return;
            }
        }
        for (int i = 0; i < r.ChildCount; i++)
        {
            SceneObject o = r.Child(i).SceneObject;
            if (!o.IsOn || o.IsRemoved) continue;
            if (r.Child(i) is RectTransform child) Draw(child, alpha, clip);
            else if (visible && _pass == UiPass.Picture)
            {
                (Quads.Bounds, Quads.Strength) = (clip, alpha);
                DrawWorldThings(o);
                (Quads.Bounds, Quads.Strength) = (null, 1);
            }
        }
        Quads.Softness = softness;
    }

    private static void Draw(Graphic graphic, RectTransform r, float alpha, Rect? clip)
    {
        if (graphic is Text words)
        {
            if (_onScreen && _pass == UiPass.Picture) words.Sharpen(r);
            if (words.IsOutdated) words.MarkDirty();
            if (_onScreen) words.See(r, clip ?? new(0, 0, Screen.Width, Screen.Height));
        }
        QuadBuffer shape = graphic.Shape;
        if (shape.Count == 0) return;
        if (_pass != UiPass.Picture)
        {
            if (graphic is Text text ? _only?.Contains(text) != false : _pass == UiPass.Lettering) Letter(graphic is Text, shape, r, alpha, clip);
            return;
        }
        if (_onScreen) _grid = new(r, shape.Frame);
        for (GraphicEffect? e = r.Effect; e is not null; e = e.Next)
            if (e.IsWorking) shape = e.Dye(shape);
        for (GraphicEffect? e = r.Effect; e is not null; e = e.Next)
            if (e.IsWorking) e.DrawBelow(shape, r, alpha, clip);
        Emit(shape, r.World, alpha, graphic.IsUnfired, clip, default, null);
        for (GraphicEffect? e = r.Effect; e is not null; e = e.Next)
            if (e.IsWorking) e.DrawAbove(shape, r, alpha, clip);
        _grid = default;
    }

    /// <summary>Where no letters stand yet, black would fall on black: most of what fills a page comes before its words.</summary>
    private static void Letter(bool isText, QuadBuffer shape, RectTransform r, float alpha, Rect? clip)
    {
        Rect place = ScreenBox(shape, r);
        if (isText) Letters.Add(place);
        else if (!Letters.Exists(place.Meets)) return;
        Emit(shape, r.World, alpha, false, clip, default, isText ? Color.White : Color.Black);
    }

    /// <summary>Sparkles and other flat things of the world may stand inside a page.</summary>
    private static void DrawWorldThings(SceneObject o)
    {
        if (!o.IsOnInHierarchy) return;
        foreach (Component c in o.Components)
            if (c is Renderer { IsWorking: true } renderer) renderer.Draw(_camera!);
        for (int i = 0; i < o.Transform.ChildCount; i++) DrawWorldThings(o.Transform.Child(i).SceneObject);
    }

    /// <summary>Brings a shape to its place. An effect may move it and dye it in one colour.</summary>
    internal static void Emit(QuadBuffer shape, in Matrix4x4 world, float alpha, bool isClay, Rect? clip, Vector2 shift, Color? dye)
    {
        if (shape.Count == 0) return;
        if (_corners.Length < shape.Count) _corners = new QuadVertex[shape.Count * 2];
        uint fade = (uint)(alpha * 256 + 0.5f);
        uint dyed = dye is { } d ? QuadVertex.Pack(d) : 0;
        PixelGrid grid = _grid;
        for (int i = 0; i < shape.Count; i++)
        {
            ref readonly QuadVertex v = ref shape.Corners[i];
            uint rgba = dyed != 0 ? QuadVertex.Scale(dyed, (v.Rgba >> 24) * fade / 255) : fade == 256 ? v.Rgba : QuadVertex.Scale(v.Rgba, fade);
            Vector3 place = v.Position + new Vector3(shift, 0);
            _corners[i] = new(grid.Counts ? grid.Move(place, world) : Vector3.Transform(place, world), v.Uv, rgba);
        }
        foreach (QuadBuffer.Run run in shape.Runs) Quads.Draw(run.Texture, _corners.AsSpan(run.Start, run.End - run.Start), clip, isClay);
    }

    /// <summary>The box around a rectangle in pixels; a turned one is cut by the box around it.</summary>
    internal static Rect ScreenBox(RectTransform r)
    {
        Rect at = r.Rect;
        Vector2 a = UiSpace.ToScreen(r.ToWorld(new(at.Min, 0))), b = UiSpace.ToScreen(r.ToWorld(new(at.Max, 0)));
        Vector2 c = UiSpace.ToScreen(r.ToWorld(new(at.X, at.Top, 0))), d = UiSpace.ToScreen(r.ToWorld(new(at.Right, at.Y, 0)));
        return Rect.Between(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    /// <summary>The box around a shape in pixels.</summary>
    internal static Rect ScreenBox(QuadBuffer shape, RectTransform r)
    {
        (Vector2 min, Vector2 max) = (new(float.MaxValue), new(float.MinValue));
        for (int i = 0; i < shape.Count; i++)
        {
            Vector2 at = UiSpace.ToScreen(r.ToWorld(shape.Corners[i].Position));
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
        }
        return shape.Count == 0 ? default : Rect.Between(min, max);
    }
}
