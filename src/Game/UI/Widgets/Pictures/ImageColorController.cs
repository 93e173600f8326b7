namespace Varno.Game;

/// <summary>Colours an image by hue or by its parts, and remembers both.</summary>
public sealed class ImageColorController : Component
{
    [TemplateField] public float ColorH, ColorS, ColorV, ColorR, ColorG, ColorB, ColorA;

    public void SetHSVColor(float h, float s, float v)
    {
        (ColorH, ColorS, ColorV, ColorA) = (h, s, v, 1);
        (ColorR, ColorG, ColorB) = (Part(5), Part(3), Part(1));
        Paint(1);

        float Part(int turn)
        {
            float k = (turn + h * 6) % 6;
            return v - v * s * Math.Clamp(Math.Min(k, 4 - k), 0, 1);
        }
    }

    public void SetRGBColor(float r, float g, float b, float a)
    {
        (ColorR, ColorG, ColorB) = (r, g, b);
        float most = Math.Max(r, Math.Max(g, b)), span = most - Math.Min(r, Math.Min(g, b));
        ColorH = span == 0 ? 0 : (most == r ? (g - b) / span + (g < b ? 6 : 0) : most == g ? (b - r) / span + 2 : (r - g) / span + 4) / 6;
        (ColorS, ColorV) = (most == 0 ? 0 : span / most, most);
        Paint(a);
    }

    private void Paint(float alpha)
    {
        if (SceneObject.Get<Graphic>() is { } image) image.Color = new(ColorR, ColorG, ColorB, alpha);
    }
}
