namespace Varno.Game;

/// <summary>Five values as a pentagon in a pentagon.</summary>
public sealed class AttGraphRender : Graphic
{
    private const int Axes = 5;
    private static readonly float[] Usual = [10, 10, 10, 10, 10];

    [TemplateField] public Color DrawBgColor = Color.White, DrawFgColor = Color.White;
    /// <summary>The value that reaches the edge.</summary>
    [TemplateField] public float fMaxAttr = 100;
    [TemplateField] public float fRadiusSize = 10;
    /// <summary>The first points up, the others follow to the left.</summary>
    [TemplateField] public float[] fAttributes = [.. Usual];

    /// <summary>Lets the values grow out of the middle, all equally fast.</summary>
    public void Grow(float[] values)
    {
        Tweens.CancelOwner(this);
        Draw(0);
        Tweens.Value(this, 0f, 1f, 1, Draw).IgnoreTimeScale();

        void Draw(float part)
        {
            fAttributes = [.. values.Select(value => Math.Min(value, part * fMaxAttr))];
            MarkDirty();
        }
    }

    /// <summary>The end of an axis, or of a value on it.</summary>
    public Vector2 Point(int axis, float part)
    {
        (float sin, float cos) = SteadyMath.SinCos(axis * MathF.Tau / Axes);
        return new Vector2(-sin, cos) * fRadiusSize * part;
    }

    protected override void Build(QuadBuffer quads)
    {
        Vector2 middle = RectTransform.Rect.Center;
        for (int i = 0; i < Axes; i++) quads.Triangle(middle, middle + Point(i, 1), middle + Point((i + 1) % Axes, 1), DrawBgColor);
        if (fMaxAttr <= 0) return;
        float[] values = fAttributes.Length == Axes ? fAttributes : Usual;
        for (int i = 0; i < Axes; i++) quads.Triangle(middle, middle + Point(i, values[i] / fMaxAttr), middle + Point((i + 1) % Axes, values[(i + 1) % Axes] / fMaxAttr), DrawFgColor);
    }
}
