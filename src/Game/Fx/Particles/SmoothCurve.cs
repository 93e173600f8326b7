namespace Varno.Game;

/// <summary>A value that changes softly from key to key and rests at its ends. Keys are pairs of place and value.</summary>
[TemplateData]
public sealed class SmoothCurve
{
    public Vector2[] Keys { get; set; } = [];

    public static SmoothCurve Of(params Vector2[] keys) => new() { Keys = keys };

    public float At(float t)
    {
        if (Keys.Length == 0) return 0;
        if (t <= Keys[0].X) return Keys[0].Y;
        for (int i = 1; i < Keys.Length; i++)
        {
            if (t >= Keys[i].X) continue;
            float part = (t - Keys[i - 1].X) / (Keys[i].X - Keys[i - 1].X);
            return float.Lerp(Keys[i - 1].Y, Keys[i].Y, part * part * (3 - 2 * part));
        }
        return Keys[^1].Y;
    }
}
