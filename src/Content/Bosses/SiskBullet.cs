namespace Varno.Content.Bosses;

/// <summary>Slides into a lane beside its way, and flies on there.</summary>
public sealed class SiskBullet : BasicBullet
{
    private const float Quickly = 8;

    /// <summary>How much of the way into its lane it has behind it.</summary>
    private float _slid;

    /// <summary>Units to the left of its way.</summary>
    public float Amplitude { get; set; }

    protected override void OnStart()
    {
        _slid = Amplitude = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        float before = _slid;
        _slid = MathF.Min(1, _slid + GameTime.Delta * Quickly);
        Transform.Position += new Vector3(-Direction.Y, Direction.X, 0) * ((_slid - before) * Amplitude);
        base.Move();
    }
}
