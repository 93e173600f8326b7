namespace Varno.Battle;

/// <summary>Goes along with its muzzle and hits everybody in a cone before it, as far as the next wall, each of them once, the nearest first.</summary>
public class SprayBullet : BulletBase
{
    /// <summary>Degrees where the row tells none, and the reach for which its look is made.</summary>
    private const float UsualAngle = 20, Drawn = 5;
    /// <summary>The last drops are still seen for so long.</summary>
    private const float Dries = 0.3f;
    private const float Nearest = 0.4f, Overlap = 0.5f, Arm = 0.75f;
    /// <summary>So far it gets into a wall: what breaks is hit. And from so upright a normal on it is a floor.</summary>
    private const float Into = 0.3f, Level = 0.7f;
    private const float Steps = 2;

    private static readonly Collider2D[] Found = Physics2D.Room<Collider2D>(16);

    private readonly List<Transform> _met = [];
    private readonly List<Collider2D> _inside = [];
    private float[] _lives = [];
    private CharacterDirection? _facing;

    private CharacterDirection? Facing => refPBMShooter?.SOB?.direction;

    protected override void OnCreated()
    {
        base.OnCreated();
        _lives = Array.ConvertAll(_looks, look => look.StartLifetime);
    }

    protected override void OnStart()
    {
        base.OnStart();
        _met.Clear();
        _facing = Facing;
        Flows = true;
        if (Shooter is { } hero) hero.Aim.Jet = this;
        ShowUse();
    }

    public override IEnumerator<Wait?>? OnStartMove()
    {
        // In a talk or a scene nobody holds his weapon up.
        for (float left = GetBulletData.n_FIRE_SPEED / 1000f; left > 0 && !IsPutAway && StageHelper.Instance.bEnemyActive;)
        {
            if (!VarnoGameManager.Instance.IsGamePause)
            {
                if (MasterTransform is { } muzzle && Exists(muzzle)) Transform.Position = muzzle.Position;
                TurnAlong();
                Spray();
                left -= GameTime.Delta;
            }
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        Flows = false;
        Looks(false);
        yield return Wait.Seconds(Dries);
        BackToPool();
    }

    public override void BackToPool()
    {
        Flows = false;
        base.BackToPool();
    }

    /// <summary>Its hero has taken his other weapon in hand.</summary>
    private bool IsPutAway => Shooter is { } hero && MasterTransform is { } muzzle && hero.PlayerWeapons.AsSpan() is [var first, var second] && (hero.Slots.Weapon == first ? second : first).Muzzle == muzzle;

    /// <summary>Whoever turns around meanwhile doesn't spray through himself.</summary>
    private void TurnAlong()
    {
        if (_facing == Facing) return;
        _facing = Facing;
        if (Direction.X * (int?)_facing < 0) Turn(Direction with { X = -Direction.X });
    }

    private void Spray()
    {
        float angle = GetBulletData.f_ANGLE > 0 ? GetBulletData.f_ANGLE : UsualAngle, wide = SteadyMath.Tan(angle * (MathF.PI / 360)), reach = Reach(out float seen);
        for (int i = 0; i < _looks.Length; i++) _looks[i].StartLifetime = _lives[i] * seen / Drawn;
        _inside.Clear();
        // Circles that grow with their distance fill the cone from its end to the muzzle.
        for (float end = reach; end > Nearest;)
        {
            float radius = end * wide / (1 + wide), middle = end - radius;
            Vector3 at = Transform.Position + Direction * middle;
            Collect(Physics2D.OverlapCircle(new(at.X, at.Y), radius, UseMask, Found));
            end = middle - Overlap * radius;
        }
        // A hero also hits who stands between him and his muzzle.
        if (Shooter is not null)
        {
            Vector3 behind = Transform.Position - Direction * (Arm / 2);
            Collect(Physics2D.OverlapBox(new(behind.X, behind.Y), new(Arm, Nearest), Transform.Euler.Z, UseMask, Found));
        }
        if (_inside.Count > 1) _inside.Sort((a, b) => Far(a).CompareTo(Far(b)));
        foreach (Collider2D col in _inside)
        {
            if (bIsEnd || _met.Contains(col.Transform)) continue;
            _met.Add(col.Transform);
            Vector3 middle = col.Bounds.Center;
            CalcDmg(GetBulletData, col.Transform);
            if (!HasGlanced()) FxManager.Instance.Play(GetBulletData.s_HIT_FX, middle, Transform.Rotation);
        }
    }

    /// <summary>To the first wall or ceiling, also where the muzzle is in it already. What points down at somebody runs on along the floor, and is seen as far as there.</summary>
    private float Reach(out float seen)
    {
        float whole = GetBulletData.f_DISTANCE;
        Vector3 from = Transform.Position - Direction * Arm;
        Hit2D wall = Has(BulletFlag.ThroughWall) ? default : Physics2D.Ray(new(from.X, from.Y), new(Direction.X, Direction.Y), Arm + whole, BlockMask);
        seen = wall.Found ? MathF.Min(whole, MathF.Max(Arm, wall.Distance - Arm + Into)) : whole;
        return wall.Found && wall.Normal.Y >= Level && Direction.Y < 0 ? whole : seen;
    }

    /// <summary>What draws somebody near leaves him a few steps before the muzzle.</summary>
    internal override Vector3 PushOn(StageObjBase target) =>
        GetBulletData.n_HITBACK < 0 ? Direction * Math.Clamp(MathF.Abs(target.AimPosition.X - Transform.Position.X) - Steps, 0.01f, 1) : base.PushOn(target);

    private void Collect(int found)
    {
        foreach (Collider2D col in Found.AsSpan(0, found))
            if (!col.IsTrigger && !_inside.Contains(col) && !_met.Contains(col.Transform) && CanHurt(col)) _inside.Add(col);
    }

    private float Far(Collider2D col) => Vector3.DistanceSquared(col.Transform.Position, Transform.Position);

    /// <summary>Touching it does nothing.</summary>
    public override void Hit(Collider2D col) { }
}
