namespace Varno.Game.Controls;

/// <summary>The parts of a button's face, found by their names; a part that the layout leaves out is never missed.</summary>
public sealed partial class VirtualButton
{
    private static readonly Color PressedShade = new(0.72f, 0.72f, 0.72f);
    /// <summary>Grey would turn gold to mud.</summary>
    private static Color Pressed(Color face) => face == Theme.Color("gold") ? Theme.Color("edge") : face * PressedShade;

    /// <summary>The picture that it has from the start.</summary>
    [TemplateField] public Sprite? Picture;

    private Text? _bulletText, _maskText;
    private Image? _icon, _reloadProgress, _maskProgress, _face;
    private RectTransform? _banMask;
    private SceneObject? _step;
    private KeyHint? ButtonIcon;
    private Color _bulletTextColor, _maskTextColor, _faceColor, _iconColor;
    private int _pictures;

    /// <summary>Off, the button shows what its present owner tells it, such as a ride.</summary>
    public bool AllowUpdate = true;
    /// <summary>What the gauge has written, so that it writes only what changes; -1 after any other text.</summary>
    public int ShownTenths = -1, ShownUses = -1;

    public string BulletText => _bulletText?.Value ?? "";
    internal Sprite? FacePicture => _face?.Sprite;

    private void FindParts()
    {
        (_icon, _reloadProgress, _maskProgress, _face) = (Part<Image>("Icon"), Part<Image>("Progress"), Part<Image>("Mask"), Part<Image>("Face"));
        (_bulletText, _maskText, ButtonIcon) = (Part<Text>("BulletText"), Part<Text>("MaskText"), Part<KeyHint>("KeyHint"));
        (_bulletTextColor, _maskTextColor) = (_bulletText?.Color ?? Color.White, _maskText?.Color ?? Color.White);
        (_faceColor, _iconColor) = (_face?.Color ?? Color.White, _icon?.Color ?? Color.White);
        _banMask = Transform.FindDeep("BanMask") as RectTransform;
        _step = Transform.FindDeep("Step")?.SceneObject;
        SetBulletText("");
        SetMaskText("");
        SetBanMask(false);
        if (Picture is not null) SetIcon(Picture);
        ButtonIcon?.Init(KeyMapping);
    }

    /// <summary>It gives way under the finger, and under the key that does the same.</summary>
    protected override void OnFrame()
    {
        if (_face is not { } face) return;
        bool down = GetButtonStatus() || InputStorage.Instance.IsHeld(GameServerService.Instance.PlayerIdentify, KeyMapping);
        face.Color = down ? Pressed(_faceColor) : _faceColor;
    }

    public void UpdateIconByBundlePath(string bundle, string asset)
    {
        SceneObject.IsOn = false;
        Load(bundle, asset, () => SetBulletText(""));
    }

    /// <summary>Shows the button again with its new picture. A picture that nobody has drawn must not take the control away.</summary>
    private void Load(string bundle, string asset, Action? loaded)
    {
        int wanted = ++_pictures;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(bundle, asset, sprite =>
        {
            if (!Exists(this) || wanted != _pictures) return;
            if (sprite is not null) SetIcon(sprite);
            SceneObject.IsOn = true;
            loaded?.Invoke();
        });
    }

    /// <summary>The sign that it has from the start is tinted; whatever takes its place has colours of its own.</summary>
    public void SetIcon(Sprite? sprite)
    {
        if (_icon is { } icon) (icon.Sprite, icon.Color) = (sprite, sprite == Picture ? _iconColor : Color.White);
    }

    public Sprite? GetIcon() => _icon?.Sprite;

    public void SetBulletText(string text) => SetBulletText(text, _bulletTextColor);

    public void SetBulletText(string text, Color colour)
    {
        ShownUses = -1;
        if (_bulletText is { } label) (label.Value, label.Color) = (text, colour);
    }

    /// <summary>The seconds take the place of the picture.</summary>
    public void SetMaskText(string text)
    {
        ShownTenths = -1;
        if (_maskText is { } label) (label.Value, label.Color) = (text, _maskTextColor);
        if (_icon is { } icon && _maskText is not null) icon.ComponentEnabled = text.Length == 0;
    }

    public void SetProgress(float fraction)
    {
        if (_reloadProgress is { } gauge) gauge.FillAmount = fraction;
    }

    /// <summary>A frame tells that the next press does something else than the last one.</summary>
    public void SetStep(bool isOpen)
    {
        if (_step is { } frame) frame.IsOn = isOpen;
    }

    public void SetMaskProgress(float fraction)
    {
        if (_maskProgress is { } mask) mask.FillAmount = 1 - fraction;
    }

    public void SetBanMask(bool on)
    {
        if (_banMask is { } ban) ban.SceneObject.IsOn = on;
    }

    /// <summary>Whether it tells the key that does the same.</summary>
    public void EnableButtonTipIcon(bool enable)
    {
        if (ButtonIcon is { } hint) hint.SceneObject.IsOn = enable;
    }
}
