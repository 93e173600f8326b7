namespace Varno.Game;

/// <summary>Shows one picture out of a set.</summary>
public sealed class ImageSpriteSwitcher : Component
{
    [TemplateField] internal Sprite[] _sprites = [];

    private Image? _image;

    public int Count => _sprites.Length;
    public int CurrentIndex { get; private set; }

    public void ChangeImage(int index)
    {
        CurrentIndex = index;
        if (index >= 0 && index < _sprites.Length && (_image ??= SceneObject.Get<Image>()) is { } image) image.Sprite = _sprites[index];
    }
}
