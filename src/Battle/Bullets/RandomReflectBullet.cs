namespace Varno.Battle;

/// <summary>Comes off each wall at another angle. Whoever knows its seed knows its way, and everybody sees it: it lies there in light as soon as the shot is fired.</summary>
public class RandomReflectBullet : BasicBullet
{
    private const string Line = "fxuseTarget";
    private const int MostTurns = 4;
    private const float Width = 0.5f;
    /// <summary>Ours are pale and cool, theirs hot.</summary>
    private static readonly (Color Arrows, Color Line) Ours = (new(0.95f, 1, 1, 0.6f), new(0.56f, 0.86f, 1, 0.35f)), Theirs = (new(1, 0.69f, 0.29f), new(1, 0.43f, 0.18f, 0.45f));

    private int _seed = 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        FxManager.Instance.PreloadFx(Line, MostTurns);
    }

    /// <summary>By its numbers all players know its way.</summary>
    protected override void OnStart()
    {
        _seed = nRecordID + nNetID + 1;
        base.OnStart();
        ShowWay();
    }

    /// <summary>As it will fly, if the walls stay where they are.</summary>
    private void ShowWay()
    {
        Vector2 from = new(Transform.Position.X, Transform.Position.Y), way = new(Direction.X, Direction.Y);
        float left = MayFly;
        (Color arrows, Color line) = Shooter is null ? Theirs : Ours;
        for (int turn = 0, angle = 0; turn <= Rebounds && left > 0; turn++)
        {
            Hit2D wall = Rebound.NextWall(from, way);
            float length = wall.Found ? Math.Min(left, Vector2.Distance(from, wall.Point)) : left;
            FxManager.Instance.PlayReturn<psSwingTarget>(Line, new Vector3(from, 0), Rotations.Euler(0, 0, FloatMath.SignedAngle(Vector2.UnitX, way)))?.SetEffect(length, arrows, line, MayFly / Speed, Width);
            left -= length;
            if (!wall.Found) return;
            (from, way) = (wall.Point + wall.Normal * DefaultRadiusX, Off(wall.Normal, angle = NextAngle(_seed, angle)));
        }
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
