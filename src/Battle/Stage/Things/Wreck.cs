namespace Varno.Battle;

/// <summary>Shows what is done to a piece of scenery: it darkens when it is hit, cracks, falls apart, and comes back out of nothing.</summary>
internal sealed class Wreck : Component
{
    private const float Largest = 0.5f, Pull = 19, Lasts = 1, Shrinks = 0.4f, Returns = 1, FlashTime = 0.12f, Struck = 0.3f, Loose = 0.05f, Slope = 1, Hangs = -84;
    /// <summary>Seconds until one that tips over hangs down.</summary>
    public const float TipTime = 0.6f;
    private static readonly int TintColor = Shaders.Id("_Color");

    private readonly PropertyBlock _tint = new();
    private Tile[] _shards = [];
    private Tile[]? _whole;
    private Vector2[] _sizes = [], _ways = [];
    private float _flash, _left, _there = 1;
    /// <summary>Seconds since its right end has given way.</summary>
    private float? _tips;

    /// <summary>Whoever comes back hears what has been hit before any of it is seen here.</summary>
    private TileRenderer Look => field ??= SceneObject.Get<TileRenderer>()!;

    public void Flash()
    {
        _flash = FlashTime;
        Darken();
    }

    /// <summary>A little, and back by and by: bright glass would flicker under a volley.</summary>
    private void Darken()
    {
        float light = 1 - Struck * _flash / FlashTime;
        Tint(new(light, light, light, 1));
    }

    public void Fade(float left) => Tint(new(1, 1, 1, left));

    public void Tint(Vector4 color)
    {
        Look.GetProperties(_tint);
        _tint.Set(TintColor, color);
        Look.SetProperties(_tint);
    }

    /// <summary>It breaks along stairs, as masonry does: every other slope stands out a little. The whole picture below fills the gaps.</summary>
    public void Crack()
    {
        Tile[] shards = Cut();
        for (int i = 0; i < shards.Length; i++)
            if (((int)MathF.Floor((shards[i].At.X + shards[i].At.Y) / Slope) & 1) != 0) shards[i] = shards[i] with { At = shards[i].At + new Vector2(0, Loose) };
        Look.Tiles = [.. _whole!, .. shards];
    }

    public void Break()
    {
        if (_there < 1) Fade(_there = 1);
        _shards = Cut();
        (_sizes, _ways, _left) = ([.. _shards.Select(s => s.Size)], new Vector2[_shards.Length], Lasts);
        Vector3 middle = Transform.ToLocal(Look.Bounds.Center);
        for (int i = 0; i < _shards.Length; i++)
        {
            Vector2 away = _shards[i].At + _sizes[i] / 2 - new Vector2(middle.X, middle.Y);
            _ways[i] = away * LooseRandom.Range(3f, 8f) + new Vector2(LooseRandom.Range(-1f, 1f), LooseRandom.Range(2f, 6f));
        }
    }

    /// <summary>Its right end gives way. When it hangs down, it falls whole.</summary>
    public void Tip()
    {
        if (_there < 1) Fade(_there = 1);
        _tips = 0;
    }

    private void Sink(float passed)
    {
        float part = MathF.Min(1, passed / TipTime), falls = MathF.Max(0, passed - TipTime);
        (Transform.LocalEuler, Transform.LocalPosition) = (new(0, 0, Hangs * part * part * part), new(0, -Pull / 2 * falls * falls, 0));
        if (falls > 0) Fade(MathF.Max(0, 1 - falls / Lasts));
        if (falls >= Lasts) SceneObject.IsOn = false;
    }

    /// <summary>It is whole again, and is soon seen to be.</summary>
    public void Mend()
    {
        if (_tips is not null) (_tips, Transform.LocalEuler, Transform.LocalPosition) = (null, Vector3.Zero, Vector3.Zero);
        (SceneObject.IsOn, _left, _there) = (true, 0, 0);
        if (_whole is { } tiles) Look.Tiles = tiles;
        Fade(0);
    }

    /// <summary>The same picture in small pieces.</summary>
    private Tile[] Cut()
    {
        _whole ??= Look.Tiles;
        var all = new List<Tile>();
        foreach (Tile t in _whole)
        {
            int columns = Math.Max(1, (int)MathF.Ceiling(t.Size.X / Largest)), rows = Math.Max(1, (int)MathF.Ceiling(t.Size.Y / Largest));
            Vector2 size = t.Size / new Vector2(columns, rows);
            (float width, float height) = (t.Part.Width / columns, t.Part.Height / rows);
            for (int x = 0; x < columns; x++)
                for (int y = 0; y < rows; y++)
                    all.Add(new(t.At + size * new Vector2(x, y) + new Vector2(0, t.Rise * x / columns), size, new(t.Part.X + width * x, t.Part.Y + height * (rows - 1 - y), width, height), t.Rise / columns));
        }
        return [.. all];
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        float time = GameTime.Delta;
        if (_flash > 0)
        {
            _flash = MathF.Max(0, _flash - time);
            Darken();
        }
        if (_there < 1) Fade(_there = MathF.Min(1, _there + time / Returns));
        if (_tips is { } before) Sink((_tips = before + time).Value);
        if (_left <= 0) return;
        _left -= time;
        float size = Math.Clamp(_left / Shrinks, 0, 1);
        for (int i = 0; i < _shards.Length; i++)
        {
            Vector2 middle = _shards[i].At + _shards[i].Size / 2 + _ways[i] * time;
            _ways[i].Y -= Pull * time;
            _shards[i] = _shards[i] with { Size = _sizes[i] * size, At = middle - _sizes[i] * size / 2 };
        }
        Look.Tiles = _shards;
        if (_left <= 0) SceneObject.IsOn = false;
    }
}
