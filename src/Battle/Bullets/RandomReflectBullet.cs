namespace Varno.Battle;

/// <summary>Comes off each wall at another angle. Whoever knows its seed knows its way, and so does whoever sees the line that shows it beforehand.</summary>
public class RandomReflectBullet : BasicBullet
{
    private const string PreTargetFx = "fxuseTarget";
    private const float Warns = 0.6f;
    private static readonly Color Line = new(0.6f, 0, 0.5f, 0.7f), Arrows = new(0.6f, 0, 0.5f, 1);

    private int _seed = 1;

    /// <summary>Shows its way when it starts.</summary>
    [TemplateField] public bool NeedPreDict = true;

    /// <summary>By its numbers all players know its way.</summary>
    protected override void OnStart()
    {
        _seed = nRecordID + nNetID + 1;
        base.OnStart();
    }

    /// <summary>From 0 to 179.</summary>
    public static int NextAngle(int seed, int last) => Math.Abs(unchecked(seed * (last * 369 + 54243) + 258) % 180);

    private protected override Rebound MakeRebound() => new Scatter(this);

    protected override void Move()
    {
        if (Flown == 0 && NeedPreDict) ShowWay();
        base.Move();
    }

    private void ShowWay()
    {
        Vector3 from = Transform.Position, way = Direction;
        float left = MayFly;
        for (int i = 0, angle = 0; i <= Rebounds && left > 0; i++)
        {
            Hit2D wall = Physics2D.Ray(new(from.X, from.Y), new(way.X, way.Y), left, 1 << VarnoLayerManager.Instance.BlockLayer);
            float length = wall.Found ? wall.Distance : left;
            FxManager.Instance.PlayReturn<psSwingTarget>(PreTargetFx, from, Rotations.Euler(0, 0, FloatMath.SignedAngle(Vector2.UnitX, new(way.X, way.Y))))?.SetEffect(length, Arrows, Line, Warns, 0.5f);
            if (!wall.Found) return;
            left -= length;
            angle = NextAngle(_seed, angle);
            (from, way) = (new(wall.Point + wall.Normal * DefaultRadiusX, 0), new(Off(wall.Normal, angle), 0));
        }
    }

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
