namespace Varno.Battle;

/// <summary>Health as a bar. What is lost turns pale, waits a moment and drains; what is healed rises.</summary>
public sealed class HealthBar : Component
{
    /// <summary>How long lost health stays to be seen, how much of a change passes in a second, and the slowest pace in points.</summary>
    private const float Hold = 0.3f, Pace = 6, Slowest = 60;
    /// <summary>The same of a boss: under steady fire, too, one sees what the last second has done. So much of the bar passes in a second.</summary>
    private const float LongHold = 1, Drain = 0.6f;
    /// <summary>The shortest rest that is still seen, in heights of the bar.</summary>
    private const float Least = 0.5f;

    /// <summary>It is a boss's.</summary>
    [TemplateField] public bool IsBoss;

    [Bound] private readonly Image front = null!, trail = null!;

    private float _hp, _max = 1, _front, _trail, _speed, _holds;

    public Color Color { set => front.Color = value; }
    /// <summary>What both bars show, from 0 to 1.</summary>
    public (float Front, float Trail) Shown => (_front / _max, _trail / _max);

    /// <summary>Shows a value at once.</summary>
    public void Jump(int hp, int max)
    {
        (_max, _speed) = (Math.Max(1, max), 0);
        _hp = _front = _trail = Math.Clamp(hp, 0, _max);
        Draw();
    }

    public void Show(int hp, int max)
    {
        float before = _hp;
        (_max, _hp) = (Math.Max(1, max), Math.Clamp(hp, 0, Math.Max(1, max)));
        if (_hp < before)
        {
            if (!IsBoss) _holds = Hold;
            else if (_trail <= before) _holds = LongHold;
            _front = Math.Min(_front, _hp);
            _speed = IsBoss ? Drain * _max : Math.Max(Slowest, (_trail - _hp) * Pace);
        }
        else if (_hp > before) (_holds, _speed) = (0, Math.Max(Slowest, (_hp - _front) * Pace));
        Draw();
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause || _front == _hp && _trail == _hp || (_holds -= GameTime.RealDelta) > 0) return;
        float step = _speed * GameTime.RealDelta;
        _front = Math.Min(_hp, _front + step);
        _trail = _trail > _hp ? Math.Max(_hp, _trail - step) : Math.Max(_trail, _front);
        Draw();
    }

    private void Draw()
    {
        Fill(front, _front / _max);
        Fill(trail, _trail / _max);
    }

    /// <summary>The bar grows as a whole, so that its end keeps leaning. Only a short rest stands straighter: each hit is to be seen, the last ones most of all.</summary>
    private static void Fill(Image bar, float part)
    {
        bar.SceneObject.IsOn = part > 0;
        Rect bed = ((RectTransform)bar.RectTransform.Parent!).Rect;
        bar.RectTransform.AnchorMax = new(Math.Min(1, Math.Max(part, bed.Width > 0 ? bed.Height * Least / bed.Width : 0)), 1);
    }
}
