namespace Varno.Battle;

/// <summary>Comes off each wall at another angle. Whoever knows its seed knows its way.</summary>
public class RandomReflectBullet : BasicBullet
{
    private int _seed = 1;

    /// <summary>By its numbers all players know its way.</summary>
    protected override void OnStart()
    {
        _seed = nRecordID + nNetID + 1;
        base.OnStart();
    }

    /// <summary>From 0 to 179.</summary>
    public static int NextAngle(int seed, int last) => Math.Abs(unchecked(seed * (last * 369 + 54243) + 258) % 180);

    private protected override Rebound MakeRebound() => new Scatter(this);

    /// <summary>Walls on both sides send it up and down alike.</summary>
    private static Vector2 Off(Vector2 normal, int angle)
    {
        Vector3 way = Vector3.Transform(new(normal, 0), Rotations.Euler(0, 0, normal.X > 0 ? 90 - angle : angle - 90));
        return new(way.X, way.Y);
    }

    private sealed class Scatter(RandomReflectBullet shot) : Rebound
    {
        private int _angle;

        public override void Begin(Vector3 from, int times)
        {
            _angle = 0;
            base.Begin(from, times);
        }

        protected override Vector2 Leave(Vector2 way, Vector2 normal) => Off(normal, _angle = NextAngle(shot._seed, _angle));
    }
}
