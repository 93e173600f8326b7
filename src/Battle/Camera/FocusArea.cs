namespace Varno.Battle;

/// <summary>A frame around the hero in which he can move without the camera. He pushes it along, and the lock range pulls it in.</summary>
internal struct FocusArea
{
    private const float Bias = 0.001f;
    /// <summary>The camera looks so far above its lower edge: whoever stands there has a little ground below him, and room above.</summary>
    public const float Eye = 1.75f;

    private float _halfX, _halfY;
    public float Left, Right, Bottom, Top;

    /// <summary>Stands on the lower edge of a box, and within the range.</summary>
    public FocusArea(Vector2 middle, Vector2 body, Vector2 size, in LockRange range)
    {
        (Left, Right) = (middle.X - size.X / 2, middle.X + size.X / 2);
        Bottom = middle.Y - body.Y / 2;
        Top = Bottom + size.Y;
        _halfX = body.X < size.X ? body.X / 2 : size.X / 2 - Bias;
        _halfY = Math.Min(body.Y, size.Y) / 2 - Bias;
        Fit(range);
    }

    public readonly Vector2 Center => new((Left + Right) / 2, Bottom + Eye);

    /// <summary>Moves it into a range at once. The range is for its middle, so the picture reaches the ends of the stage and never shows more.</summary>
    public void Fit(in LockRange range)
    {
        float x = (Right - Left) / 2;
        Fit(ref Left, ref Right, range.MinX - x, range.MaxX + x);
        FitHeight(range);
    }

    private void FitHeight(in LockRange range) => Fit(ref Bottom, ref Top, range.MinY - Eye, range.MaxY + Top - Bottom - Eye);

    private static void Fit(ref float low, ref float high, float min, float max)
    {
        float way = low < min && high > max ? (min + max - low - high) / 2 : low < min ? min - low : high > max ? max - high : 0;
        (low, high) = (low + way, high + way);
    }

    /// <summary>Follows a body for a frame, at most so far.</summary>
    public void Update(Vector2 middle, in LockRange range, float step)
    {
        float x = (Right - Left) / 2;
        Follow(ref Left, ref Right, middle.X, _halfX, range.MinX - x, range.MaxX + x, step);
        Follow(ref Bottom, ref Top, middle.Y, _halfY, range.MinY - Eye, range.MaxY + Top - Bottom - Eye, step);
    }

    /// <summary>Comes down, or up, to the floor on which somebody stands, as far as the range goes.</summary>
    public void Settle(float floor, in LockRange range, float step)
    {
        float way = Math.Clamp(floor - Bottom, -step, step);
        (Bottom, Top) = (Bottom + way, Top + way);
        FitHeight(range);
    }

    private static void Follow(ref float low, ref float high, float body, float half, float min, float max, float step)
    {
        float way;
        if (low >= min - Bias && high <= max + Bias)
        {
            way = Math.Clamp(body - half < low ? body - half - low : body + half > high ? body + half - high : 0, -step, step);
            if (low + way < min || high + way > max) way = Math.Clamp(way > 0 ? max - high : min - low, -step, step);
        }
        // A new range draws it in, whatever the body does.
        else way = Math.Clamp(high - low > max - min ? (min + max - low - high) / 2 : low < min ? min - low : max - high, -step, step);
        (low, high) = (low + way, high + way);
    }
}
