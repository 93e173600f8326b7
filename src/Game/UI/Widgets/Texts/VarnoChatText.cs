using System.Globalization;
using System.Text.RegularExpressions;

namespace Varno.Game;

/// <summary>A text that players or the server have written: parts for one language only, links, and small pictures between the words.</summary>
public sealed partial class VarnoChatText : Component
{
    /// <summary>Stands in the text where a picture goes: a blank as wide as it is high, which nobody types.</summary>
    private const char Gap = '\u2001';
    private const int LargestPicture = 200;

    private readonly List<Image> m_ImagesPool = [];
    private readonly List<(string Name, float Size)> _pictures = [];
    private readonly List<SceneObject> _links = [];
    private string _text = "";
    /// <summary>The text as it was set, as it is shown, and its box: another picture changes only the first.</summary>
    private (string, string, Rect) _placed;
    private Text? _shown;

    /// <summary>Raised with the name of a link that was pressed.</summary>
    public event Action<string>? onHrefClick;

    private Text Shown => _shown ??= SceneObject.GetOrAdd<Text>();

    public string Text
    {
        get => _text;
        set
        {
            _text = value;
            _pictures.Clear();
            Shown.Value = TakePictures(ProgLanguage(value));
        }
    }

    /// <summary>Keeps what is meant for the player's language, and all that is meant for everybody.</summary>
    public static string ProgLanguage(string inText)
    {
        int now = (int)LocalizationScriptableObject.Instance.m_Language;
        return LanguageMark().Replace(inText, m => int.Parse(m.Groups[1].ValueSpan, CultureInfo.InvariantCulture) == now ? m.Groups[2].Value : "");
    }

    private string TakePictures(string text) => PictureMark().Replace(text.Replace(Gap, ' '), m =>
    {
        float size = float.TryParse(m.Groups[2].ValueSpan.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out float n) ? Math.Clamp(n, 1, LargestPicture) : Shown.Style.Size;
        _pictures.Add((m.Groups[1].Value, size));
        return string.Create(CultureInfo.InvariantCulture, $"<size={size}>{Gap}</size>");
    });

    protected override void OnLateFrame()
    {
        (string, string, Rect) now = (_text, Shown.Value, Shown.RectTransform.Rect);
        if (_placed == now) return;
        _placed = now;
        PlacePictures();
        PlaceLinks();
    }

    private void PlacePictures()
    {
        string plain = _pictures.Count > 0 ? Shown.Plain : "";
        for (int i = 0, at = -1; i < Math.Max(_pictures.Count, m_ImagesPool.Count); i++)
        {
            if (i < _pictures.Count) at = plain.IndexOf(Gap, at + 1);
            bool shows = i < _pictures.Count && at >= 0 && Shown.RangeBoxes(at, 1).Count > 0;
            if (i == m_ImagesPool.Count) m_ImagesPool.Add(NewPicture());
            m_ImagesPool[i].Show(shows);
            if (!shows) continue;
            (string name, float size) = _pictures[i];
            Rect gap = Shown.RangeBoxes(at, 1)[0];
            Image image = m_ImagesPool[i];
            if (image.Sprite?.Name != name) image.Sprite = Theme.Picture(name);
            image.RectTransform.SizeDelta = new(size);
            image.RectTransform.LocalPosition = new(gap.Center, 0);
        }
    }

    private Image NewPicture()
    {
        var o = new SceneObject("Picture", new RectTransform()) { Layer = SceneObject.Layer };
        o.Transform.SetParent(Transform, false);
        Image image = o.Add<Image>();
        (image.RaycastTarget, image.KeepShape) = (false, true);
        return image;
    }

    /// <summary>Each line of a link is a button, so that arrows lead there, too.</summary>
    private void PlaceLinks()
    {
        foreach (SceneObject old in _links) Remove(old);
        _links.Clear();
        foreach ((string link, Rect box) in Shown.Links)
        {
            var o = new SceneObject("Link", new RectTransform()) { Layer = SceneObject.Layer };
            o.Transform.SetParent(Transform, false);
            o.Add<HitArea>();
            Button button = o.Add<Button>();
            (o.Rect!.SizeDelta, o.Rect.LocalPosition, button.Body, button.Sound) = (box.Size, new(box.Center, 0), o.Rect, "choice");
            button.Clicked.Add(() => onHrefClick?.Invoke(link));
            _links.Add(o);
        }
    }

    [GeneratedRegex(@"<lang ([0-9]{1,2})>(.*?)</lang>", RegexOptions.Singleline)]
    private static partial Regex LanguageMark();
    [GeneratedRegex(@"<quad name=(.+?) size=(\d*\.?\d+%?) width=(\d*\.?\d+%?) />", RegexOptions.Singleline)]
    private static partial Regex PictureMark();
}
