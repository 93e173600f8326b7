namespace Varno.Battle;

/// <summary>Where it meets a wall it becomes two of the row that hangs on its own. They run along the wall, one each way.</summary>
public class SplitBullet : BasicBullet
{
    private const float Off = 0.25f, Back = 1;

    public override bool KeepsLink => true;

    public override void Hit(Collider2D col)
    {
        if (IsBursting || !IsWall(col)) base.Hit(col);
        else if (Linked is { } row) Split(row);
        else base.Hit(col);
    }

    private void Split(SKILL_TABLE row)
    {
        Vector3 from = Transform.Position - Direction * Back;
        Hit2D wall = Physics2D.Ray(new(from.X, from.Y), new(Direction.X, Direction.Y), 2 * Back, BlockMask);
        Vector3 normal = wall.Found ? new(wall.Normal, 0) : -Direction, along = new(-normal.Y, normal.X, 0), at = wall.Found ? new(wall.Point, 0) : Transform.Position;
        foreach (int side in (ReadOnlySpan<int>)[1, -1]) Load(row)?.Active(at + normal * Off, along * side, TargetMask);
        BackToPool();
    }
}
