namespace Varno.Battle;

/// <summary>An area that stands still for a part of its time, and then goes ahead as far as its row says: up and down with the street, also a step, and no farther than the next wall.</summary>
public class TornadoBullet : CollideBullet
{
    /// <summary>So near it comes to a wall, unless that ends so little above its middle: then it gets up there. It rises and sinks so many times as fast as it goes ahead.</summary>
    private const float Near = 0.6f, Low = 0.6f, Steep = 2;
    /// <summary>Over a deeper hole it goes on level.</summary>
    private const float Deep = 4.5f, Sole = 0.1f;

    private float _gone;

    /// <summary>The part of its time in which it stands.</summary>
    [TemplateField] public float MoveTrigger = 0.5f;

    protected override void Place(Vector3 at, Vector3 direction)
    {
        base.Place(at, direction);
        _gone = 0;
    }

    protected override void Act()
    {
        if (Lasts < 0 || Age < MoveTrigger * Lasts || _gone >= GetBulletData.f_DISTANCE || VarnoGameManager.Instance.IsGamePause) return;
        float step = GetBulletData.n_SPEED * GameTime.Delta, side = MathF.CopySign(1, Direction.X);
        Vector3 at = Transform.Position;
        if (Rebound.NextWall(new(at.X, at.Y + Low), new(side, 0)) is { Found: true } wall && wall.Distance < Near && MathF.Abs(wall.Normal.Y) < 0.5f) return;
        _gone += step;
        at.X += side * step;
        if (Height > 0 && Street.Below(at, Deep, Sole) is { Found: true, Point.Y: var street })
            at.Y += Math.Clamp(street + Height - at.Y, -Steep * step, Steep * step);
        Transform.Position = at;
    }
}
