namespace Varno.Battle;

/// <summary>The middle of a ring: nobody sees it or is hit by it. It lets the ring gather, then flies, and the ring turns round it and widens.</summary>
public class IceRingCenter : BasicBullet
{
    private const float PopupTime = 0.5f, GathersIn = 0.35f, RollingSpeed = 480, Narrow = 0.3f, Widest = 3;
    private const int FlatLine = 9;

    private readonly List<IceRingBullet> _ring = [];

    public override bool KeepsLink => true;
    internal bool Flies => Age > PopupTime;

    protected override void Spread()
    {
        SKILL_TABLE? row = Linked;
        for (int i = 0; i < GetBulletData.n_NUM_SHOOT; i++)
        {
            if (Load(row) is not IceRingBullet next) return;
            (next.isSubBullet, next.isMuteSE, next.Center, next.Number) = (true, true, this, i);
            _ring.Add(next);
            next.Active(Transform.Position, Direction, TargetMask);
        }
    }

    protected override void Move()
    {
        if (Flies) base.Move();
        else Rest();
    }

    /// <summary>Where one of them is now, and whether it is there already.</summary>
    internal (Vector3 At, bool IsThere) PlaceOf(int number)
    {
        int all = Math.Max(1, GetBulletData.n_NUM_SHOOT);
        float grown = MathF.Max(0, (Age - PopupTime) / PopupTime), high = Math.Min(GetBulletData.n_SHOTLINE == FlatLine ? 1 : Widest, 1 + grown), wide = high * Math.Min(1, Narrow + grown);
        (float sin, float cos) = SteadyMath.SinCos((360f / all * number - MathF.CopySign(RollingSpeed, Direction.X) * Age) * (MathF.PI / 180));
        return (Transform.Position + new Vector3(wide * cos, high * sin, 0), Age >= GathersIn * (number + 1) / all);
    }

    public override void Hit(Collider2D col) { }

    public override void BackToPool()
    {
        if (!bIsEnd)
        {
            foreach (IceRingBullet one in _ring)
                if (one.Center == this && !one.HasStruck) one.BackToPool();
            _ring.Clear();
        }
        base.BackToPool();
    }
}

/// <summary>One of a ring.</summary>
public class IceRingBullet : BasicBullet
{
    internal IceRingCenter? Center;
    internal int Number;

    /// <summary>It has met somebody, and bursts by itself, whatever becomes of the ring.</summary>
    internal bool HasStruck => IsBursting;
    protected override bool IsOver => false;
    protected override void Spread() { }
    protected override void Follow() { }

    protected override void Move()
    {
        if (Center is null || GameTime.Delta <= 0) return;
        (Vector3 at, bool isThere) = Center.PlaceOf(Number);
        Transform.LocalScale = new(isThere ? 1 : 0.01f);
        Vector3 way = at - Transform.Position;
        float length = way.Length();
        if (!Center.Flies || length <= 0)
        {
            Transform.Position = at;
            Rest();
            return;
        }
        Turn(way / length);
        Speed = length / GameTime.Delta;
        base.Move();
    }

    public override void Hit(Collider2D col)
    {
        if (Center is { Flies: true } && !IsWall(col)) base.Hit(col);
    }

    public override void BackToPool()
    {
        Center = null;
        base.BackToPool();
    }
}
