namespace Varno.Battle;

/// <summary>Flies in a zigzag round a straight line.</summary>
public class WaveBullet : BasicBullet
{
    private Vector3 _middle, _ahead;
    private float _along;

    /// <summary>Units along the line from one wave to the next, and how far it strays to each side.</summary>
    [TemplateField] public float Cycle = 2, Amplitude = 0.6f;
    /// <summary>It needs longer than its row's speed would have it.</summary>
    [TemplateField] public float SpeedMulti = 0.4f;

    protected override void OnStart()
    {
        (_middle, _ahead, _along) = (Transform.Position, Direction, 0);
        base.OnStart();
    }

    protected override void Move()
    {
        if (GameTime.Delta <= 0) return;
        float step = GetBulletData.n_SPEED * SpeedMulti * GameTime.Delta;
        _along += step;
        _middle += _ahead * step;
        float part = _along / Cycle % 1 * 4, off = part < 1 ? part : part < 3 ? 2 - part : part - 4;
        Vector3 way = _middle + off * Amplitude * new Vector3(-_ahead.Y, _ahead.X, 0) - Transform.Position;
        float length = way.Length();
        if (length <= 0) return;
        Turn(way / length);
        Speed = length / GameTime.Delta;
        base.Move();
    }

    protected override void Follow() { }
}
