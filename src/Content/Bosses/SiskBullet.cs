namespace Varno.Content.Bosses;

/// <summary>BS105Skill0Bullet. Slides into a lane beside its way, and flies on there.</summary>
public sealed class SiskBullet : BasicBullet
{
    private const float Quickly = 8;

    private float _aside;

    /// <summary>Units to the left of its way.</summary>
    public float Amplitude { get; set; }

    protected override void OnStart()
    {
        _aside = Amplitude = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        float before = _aside;
        _aside = MathF.Abs(_aside) < MathF.Abs(Amplitude) ? _aside + GameTime.Delta * Amplitude * Quickly : Amplitude;
        if (MathF.Abs(_aside) > MathF.Abs(Amplitude)) _aside = Amplitude;
        Transform.Position += new Vector3(-Direction.Y, Direction.X, 0) * (_aside - before);
        base.Move();
    }
}
