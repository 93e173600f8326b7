namespace Varno.Screens.Stages;

/// <summary>A way on the map, made of straight pieces, of which only a part may be gone yet: gold runs along it as it opens.</summary>
public sealed class MapPathUI : Component
{
    /// <summary>A straight piece: where it leads, in degrees (0 down, 90 right, 180 up), and how far.</summary>
    public readonly record struct ControlPoint(float Rotation, float Length);

    private const float BedWidth = 32, LaneWidth = 24, GoldWidth = 12;

    /// <summary>The bed, the lane in it and the gold on top; copied for every piece.</summary>
    [Bound] private Image bed = null!, lane = null!, gold = null!;

    private readonly List<(Image Bed, Image Lane, Image Gold)> _pieces = [];
    private ControlPoint[] pointArray = [];

    /// <summary>How much of the whole way is gone, from 0 to 1.</summary>
    public float Part
    {
        get;
        set
        {
            field = value;
            Draw();
        }
    } = 1;

    public void Setup(ControlPoint[] points)
    {
        pointArray = points;
        while (_pieces.Count < points.Length) _pieces.Add((Copy(bed), Copy(lane), Copy(gold)));
        for (int i = 0; i < _pieces.Count; i++)
        {
            _pieces[i].Bed.Show(i < points.Length);
            _pieces[i].Lane.Show(i < points.Length);
            _pieces[i].Gold.Show(i < points.Length);
        }
        Draw();
    }

    private static Image Copy(Image piece) => piece.SceneObject.Copy(piece.Transform.Parent).Get<Image>()!;

    /// <summary>How much of each piece is gone when a part of the whole is.</summary>
    public static float[] Gone(ReadOnlySpan<ControlPoint> points, float part)
    {
        var gone = new float[points.Length];
        float left = 0;
        foreach (ControlPoint point in points) left += point.Length * part;
        for (int i = 0; i < points.Length; i++)
        {
            gone[i] = Math.Clamp(left, 0, points[i].Length);
            left -= points[i].Length;
        }
        return gone;
    }

    private void Draw()
    {
        float[] gone = Gone(pointArray, Part);
        Vector2 at = default;
        for (int i = 0; i < pointArray.Length; i++)
        {
            (float turn, float length) = pointArray[i];
            Place(_pieces[i].Bed, at, turn, length, BedWidth);
            Place(_pieces[i].Lane, at, turn, length, LaneWidth);
            Place(_pieces[i].Gold, at, turn, gone[i], GoldWidth);
            _pieces[i].Gold.Show(gone[i] > 0);
            (float sin, float cos) = MathF.SinCos(turn * MathF.PI / 180);
            at += new Vector2(sin, -cos) * length;
        }
    }

    /// <summary>A piece reaches over its ends by half its width, so that corners close.</summary>
    private static void Place(Image piece, Vector2 from, float turn, float length, float width)
    {
        RectTransform rect = piece.RectTransform;
        (rect.SizeDelta, rect.AnchoredPosition, rect.LocalEuler) = (new(width, length + width), from, new(0, 0, turn));
        rect.Pivot = new(0.5f, 1 - width / 2 / (length + width));
    }
}
