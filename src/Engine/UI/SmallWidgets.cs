namespace Varno.Engine;

/// <summary>A bar that fills up. Changes run smoothly.</summary>
public sealed class Gauge : Component
{
    private float _from, _to = 1, _part = 1, _shown = 1;

    /// <summary>What fills up.</summary>
    [TemplateField] public Image? Bar { get; set; }
    /// <summary>Seconds that a change takes; 0 shows it at once.</summary>
    [TemplateField] public float Duration { get; set; } = 0.3f;

    /// <summary>How full it is, from 0 to 1.</summary>
    [TemplateField]
    public float Amount
    {
        get => _to;
        set
        {
            value = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : 0;
            if (value == _to) return;
            (_from, _to, _part) = (_shown, value, 0);
        }
    }

    /// <summary>Shows an amount without running to it.</summary>
    public void Jump(float amount)
    {
        Amount = amount;
        _part = 1;
        Show(_to);
    }

    /// <summary>The bar grows as a whole, so that its end keeps leaning.</summary>
    private void Show(float amount)
    {
        _shown = amount;
        if (Bar is not { } bar) return;
        bar.SceneObject.IsOn = amount > 0;
        RectTransform r = bar.RectTransform;
        Rect space = ((RectTransform)r.Parent!).Rect;
        r.AnchorMax = new(Math.Max(amount, space.Width > 0 ? space.Height * 1.4f / space.Width : 0), 1);
    }

    /// <summary>Whatever it was told before anybody saw it is no change.</summary>
    protected override void OnStarted() => Jump(_to);

    protected override void OnFrame()
    {
        if (_part >= 1) return;
        _part = Duration <= 0 ? 1 : Math.Min(1, _part + GameTime.RealDelta / Duration);
        float rest = 1 - _part;
        Show(_from + (_to - _from) * (1 - rest * rest * rest));
    }
}

/// <summary>The red mark at a corner: empty for something new, or a count up to "99+".</summary>
public sealed class RedMark : Component
{
    private System.Numerics.Vector3 _full;

    /// <summary>Shows the count.</summary>
    [TemplateField] public Text? Label { get; set; }

    /// <summary>It pops up.</summary>
    protected override void OnEnabled()
    {
        (float seconds, Ease ease) = Theme.Motion("mark");
        _full = Transform.LocalScale;
        Tweens.Value(this, 0.4f, 1, seconds, part => Transform.LocalScale = _full * part).With(ease).IgnoreTimeScale();
    }

    protected override void OnDisabled()
    {
        Tweens.CancelOwner(this);
        Transform.LocalScale = _full;
    }

    /// <summary>0 hides it, -1 shows it without a number.</summary>
    public void Show(int count)
    {
        SceneObject.IsOn = count != 0;
        string text = count < 0 ? "" : count > 99 ? "99+" : count.ToString();
        if (Label is { } label) label.Value = text;
        if (SceneObject.Rect is { } r) r.SizeDelta = SizeFor(text);
    }

    /// <summary>Round for one figure, longer for more.</summary>
    internal static System.Numerics.Vector2 SizeFor(string text) => new(text.Length < 2 ? 36 : 30 + 12 * text.Length, 36);
}

/// <summary>Lets the name of a tab or an answer follow its choice.</summary>
public sealed class TabLabel : Component
{
    [TemplateField] public Text? Label { get; set; }
    /// <summary>Takes the label's colours.</summary>
    [TemplateField] public Image? Icon { get; set; }
    /// <summary>Colours of the theme.</summary>
    [TemplateField] public string On { get; set; } = "text";
    [TemplateField] public string Off { get; set; } = "quiet-bright-text";
    /// <summary>What the label leaves free at its left while it is on, for the ornament there.</summary>
    [TemplateField] public float Room { get; set; }

    internal void Show(bool on, bool blend)
    {
        if (Label is not { } label) return;
        (float seconds, Ease ease) = Theme.Motion("state");
        foreach (Graphic? part in new Graphic?[] { label, Icon })
        {
            if (part is null) continue;
            Tweens.CancelOwner(part.SceneObject);
            if (blend && seconds > 0) part.TweenColor(Theme.Color(on ? On : Off), seconds).With(ease).IgnoreTimeScale();
            else part.Color = Theme.Color(on ? On : Off);
        }
        if (Room <= 0) return;
        // Its name keeps its size, whether it is on or not.
        float left = on ? Room : -label.RectTransform.OffsetMax.X;
        (label.RectTransform.OffsetMin, label.Spare) = (label.RectTransform.OffsetMin with { X = left }, Room - left);
    }
}
