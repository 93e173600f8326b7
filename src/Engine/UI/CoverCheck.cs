using System.Numerics;

namespace Varno.Engine;

/// <summary>Finds what a player can't read or press because something else lies over it.</summary>
public static class CoverCheck
{
    private const float MostHidden = 0.15f, MostShared = 0.15f, LeastInView = 0.6f;
    /// <summary>Summed brightness of letters below which there is nothing to read, and what is larger than any button, in points.</summary>
    private const int LeastInk = 4000, Inked = 60, LargestButton = 200_000;
    /// <summary>The part of a canvas that the ground of a pop-up takes at least.</summary>
    private const float LeastGround = 0.25f;
    /// <summary>Pixels around letters that stay empty.</summary>
    private const float Air = 3;

    [OutlivesReset("what the window and its drawing hold")]
    private static RenderTexture? _sheet;

    /// <summary>Looks through everything on a screen, and says what is wrong with it.</summary>
    public static IEnumerable<string> Find(Transform screen)
    {
        List<Component> inPlay = InPlay(screen);
        List<string> blocked = [.. Blocked(inPlay.OfType<Selectable>(), screen)];
        if (!GameWindow.IsOpen) return blocked;
        List<(Text Text, Rect Box)> texts = [.. inPlay.OfType<Text>().Where(t => t.IsWorking && t.Value.Length > 0).Select(t => (t, InView(t.RectTransform, Letters(t)))).Where(t => t.Item2.Width > 0 && t.Item2.Height > 0)];
        byte[] seen = Ink(UiPass.Lettering, null), written = Ink(UiPass.BareLettering, [.. texts.Select(t => t.Text)]);
        texts.RemoveAll(t => Sum(written, t.Box) < LeastInk);
        return [.. Hidden(texts, seen, written), .. Touching([.. texts.Select(t => (t.Text, MiddleLine(written, t.Box)))]), .. blocked];
    }

    /// <summary>Texts and controls. What a pop-up lies over waits until it is gone: it begins with a button that fills it, and closes it wherever else the player clicks.</summary>
    private static List<Component> InPlay(Transform screen)
    {
        List<Component> found = [];
        foreach (Component c in screen.SceneObject.GetAllBelow<Component>().Where(c => c is Text or Selectable))
        {
            if (c is Button { SceneObject.Rect: { } r } && IsGround(r))
            {
                Rect ground = UiSystem.ScreenBox(r);
                found.RemoveAll(f => !r.IsBelow(f.Transform) && ground.Contains(UiSystem.ScreenBox(f.SceneObject.Rect!).Center));
            }
            found.Add(c);
        }
        return found;
    }

    private static bool IsGround(RectTransform r) =>
        r.Parent is RectTransform { ChildCount: > 1 } box && box.Child(0) == r && r.Rect.Size == box.Rect.Size && r.Rect.Width * r.Rect.Height >= LeastGround * UiSpace.Reference.X * UiSpace.Reference.Y;

    private static IEnumerable<string> Hidden(List<(Text Text, Rect Box)> texts, byte[] seen, byte[] written)
    {
        foreach ((Text text, Rect box) in texts)
            if (Lost(seen, written, box) is var part && part > MostHidden) yield return $"{Name(text)} is hidden by {part:P0}";
    }

    /// <summary>The part of the letters' pixels of which hardly anything can be seen. What only lies in a shadow is there.</summary>
    private static float Lost(byte[] seen, byte[] written, Rect box)
    {
        (int lost, int all) = (0, 0);
        for (int y = (int)box.Y; y < (int)box.Top; y++)
            for (int x = (int)box.X; x < (int)box.Right; x++)
            {
                int at = y * Screen.Width + x;
                if (written[at] < Inked) continue;
                all++;
                if (seen[at] * 4 < written[at]) lost++;
            }
        return all == 0 ? 0 : lost / (float)all;
    }

    private static IEnumerable<string> Touching(List<(Text Text, Rect Box)> texts)
    {
        for (int i = 0; i < texts.Count; i++)
            for (int k = i + 1; k < texts.Count; k++)
            {
                (Rect a, Rect b) = (texts[i].Box, texts[k].Box);
                Rect both = a.Cut(b);
                if (both.Width * both.Height > MostShared * Math.Min(a.Width * a.Height, b.Width * b.Height)) yield return $"{Name(texts[i].Text)} lies over {Name(texts[k].Text)}";
            }
    }

    /// <summary>Buttons of which a pointer hits something else in the middle, or in two other places.</summary>
    private static IEnumerable<string> Blocked(IEnumerable<Selectable> controls, Transform screen)
    {
        foreach (Selectable control in controls)
        {
            // Icons may only show something, and what turns a hero lies behind everything.
            if (!control.IsInteractable || control.SceneObject.Rect is not { } r || r.Rect.Width * r.Rect.Height > LargestButton
                || !control.SceneObject.GetAllBelow<Graphic>().Any(g => g is { IsWorking: true, RaycastTarget: true })) continue;
            Rect whole = UiSystem.ScreenBox(r), box = InView(r, whole);
            if (box.Width * box.Height < LeastInView * whole.Width * whole.Height || box.Width < 1) continue;
            Transform[] over = [.. new Vector2[] { new(0.5f), new(0.5f), new(0.2f, 0.5f), new(0.8f, 0.5f), new(0.5f, 0.2f), new(0.5f, 0.8f) }
                .Select(part => UiInput.HitTest(box.Min + box.Size * part)?.Transform).OfType<Transform>().Where(hit => !hit.IsBelow(r) && !r.IsBelow(hit) && hit.IsBelow(screen) && Listens(hit))];
            if (over.Length > 1) yield return $"the button {r.Parent?.SceneObject.Name}/{r.SceneObject.Name} lies below {over[0].Parent?.SceneObject.Name}/{over[0].SceneObject.Name}";
        }
    }

    /// <summary>What fills the screen behind everything takes what nobody else wants.</summary>
    private static bool Listens(Transform hit) => hit is RectTransform r && r.Rect.Width < UiSpace.CanvasSize.X * 0.9f;

    private static string Name(Text t) => $"{t.Transform.Parent?.SceneObject.Name}/{t.SceneObject.Name} \"{t.Value.ReplaceLineEndings(" ")}\"";

    /// <summary>Where the letters stand, in pixels.</summary>
    private static Rect Letters(Text text)
    {
        Rect all = UiSystem.ScreenBox(text.Shape, text.RectTransform);
        return new(all.X + Air, all.Y + Air, all.Width - 2 * Air, all.Height - 2 * Air);
    }

    /// <summary>What the masks above leave of a box, and the screen.</summary>
    private static Rect InView(RectTransform r, Rect box)
    {
        for (Transform? t = r; t is not null; t = t.Parent)
            if (t is RectTransform { Mask.ComponentEnabled: true } mask) box = box.Cut(UiSystem.ScreenBox(mask));
            else if (t is RectTransform { Canvas.ComponentEnabled: false } or RectTransform { CanvasGroup: { ComponentEnabled: true, Alpha: < 0.5f } }) return default;
        return box.Cut(new(0, 0, Screen.Width, Screen.Height));
    }

    private static byte[] Ink(UiPass pass, HashSet<Text>? only)
    {
        if (_sheet is null || _sheet.Width != Screen.Width || _sheet.Height != Screen.Height)
        {
            _sheet?.Dispose();
            _sheet = new(Screen.Width, Screen.Height, depth: false, colors: ColorDepth.Red);
        }
        Targets.Use(_sheet);
        Raylib_cs.Raylib.ClearBackground(Raylib_cs.Color.Black);
        UiSystem.Draw(pass, only);
        Targets.Use(null);
        return Gpu.ReadRed(_sheet);
    }

    /// <summary>The rows around the middle of a text up to the next empty ones: what belongs to its letters is often taller than they are.</summary>
    private static Rect MiddleLine(byte[] written, Rect box)
    {
        bool IsEmpty(float y) => Sum(written, new(box.X, y, box.Width, 1)) == 0;
        float middle = box.Center.Y, low = middle, high = middle;
        while (low > box.Y && !IsEmpty(low)) low--;
        while (high < box.Top && !IsEmpty(high)) high++;
        return new(box.X, low, box.Width, high - low);
    }

    private static int Sum(byte[] ink, Rect box)
    {
        int sum = 0;
        for (int y = (int)box.Y; y < (int)box.Top; y++)
            for (int x = (int)box.X; x < (int)box.Right; x++) sum += ink[y * Screen.Width + x];
        return sum;
    }
}
