namespace Varno.Content.Mobs;

/// <summary>A thrown ant with a wick: runs to and fro around a hero, and goes off when it touches him, after 50 seconds, or when its thrower has fallen.</summary>
public class FuseAnt : BobbinAnt
{
    private const int Wick = 50 * 20;
    private const float Beyond = 0.6f;

    [Tick] private int _burnt;
    private float _goal;

    public FuseAnt() => (Fuse, Breaks) = (0.9f, false);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        (_burnt, _goal) = (GameLogicUpdateManager.GameFrame + Wick, NowPos.X);
    }

    /// <summary>A little past him, then back again.</summary>
    protected override void Proceed(int speed)
    {
        if (GameLogicUpdateManager.GameFrame > _burnt || Parent is { Hp: < 1 }) Go(MainStatus.Explosion);
        else if ((NowPos.X - _goal) * Side >= 0 || AtWall || EndsAhead(speed))
        {
            StopX();
            if (!Seek()) return;
            UpdateDirection();
            _goal = Target!.Transform.Position.X + Side * Beyond;
        }
        else Advance(speed);
    }
}
