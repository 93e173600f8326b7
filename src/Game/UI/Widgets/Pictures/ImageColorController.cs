namespace Varno.Game;

/// <summary>Colours an image by hue or by its parts, and remembers both.</summary>
public sealed class ImageColorController : Component
{
    [TemplateField] public float ColorH, ColorS, ColorV, ColorR, ColorG, ColorB, ColorA;

    private void Paint(float alpha)
    {
        if (SceneObject.Get<Graphic>() is { } image) image.Color = new(ColorR, ColorG, ColorB, alpha);
    }
}
