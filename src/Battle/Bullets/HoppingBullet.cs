namespace Varno.Battle;

/// <summary>Falls, and hops on as soon as it meets the ground. A wall ends it, or sends it back.</summary>
public class HoppingBullet : BasicBullet
{
    /// <summary>It turns so far above the ground, before it touches it.</summary>
    private const float Above = 0.36f, Gravity = 32, Near = 0.6f, Slanting = 0.1f;
    /// <summary>Squeezed between two walls it turns so often in a row, and then it ends.</summary>
    private const int MostTurns = 6;

    private static readonly Hit2D[] Met = Physics2D.Room<Hit2D>(4);

    private float _rise;
    private int _turns;

    /// <summary>Units a second along the street.</summary>
    protected float Pace { get; set; }
    /// <summary>How fast it leaves the ground.</summary>
    protected virtual float Spring => SpringValue;
    /// <summary>The same for those without a class of their own; 0 rolls.</summary>
    [TemplateField] public float SpringValue = 8;
    /// <summary>It turns back at walls, and may hit everybody again.</summary>
    [TemplateField] public bool AllowRollingBack;
    /// <summary>Heard with each hop, and whenever a wall sends it back.</summary>
    [TemplateField] public string HopSheet = "", HopCue = "";

    protected override void OnStart()
    {
        (Pace, _rise, _turns) = (MathF.CopySign(GetBulletData.n_SPEED, Direction.X), 0, 0);
        base.OnStart();
    }

    protected virtual bool TurnsAtWalls => AllowRollingBack;

    /// <summary>It has met the ground. One that doesn't hop on ends there.</summary>
    protected virtual bool HopsOn(Vector3 ground) => true;

    private bool HopIsHeard()
    {
        if (HopCue.Length > 0) SoundSource.PlaySE(HopSheet, HopCue);
        return HopCue.Length > 0;
    }

    /// <summary>A slope is no wall, and what breaks isn't either.</summary>
    private bool MeetsWall()
    {
        Vector3 at = Transform.Position;
        Hit2D wall = Physics2D.Ray(new(at.X, at.Y), new(MathF.Sign(Pace), 0), Near + MathF.Abs(Pace) * GameTime.Delta, Layers.Mask("Block"));
        return wall.Found && MathF.Abs(wall.Normal.Y) < 0.5f && wall.Collider!.SceneObject.Get<StageHurtObj>() is null;
    }

    /// <summary>The next floor or ceiling. It goes through what breaks and comes up through ledges: while it is in one, that doesn't carry it.</summary>
    private static Hit2D Next(Vector3 at, Vector2 way, float length, int mask)
    {
        foreach (ref readonly Hit2D hit in Met.AsSpan(0, Physics2D.RayAll(new(at.X, at.Y), way, length, mask, Met)))
            if (hit.Distance > 0 || hit.Collider!.SceneObject is var one && one.Layer != Layers.Number("SemiBlock") && one.Get<StageHurtObj>() is null) return hit;
        return default;
    }

    public override void Hit(Collider2D col)
    {
        if (IsBursting || !IsWall(col) || MeetsWall()) base.Hit(col);
    }

    protected override void Move()
    {
        Vector3 at = Transform.Position;
        if (!TurnsAtWalls || !MeetsWall()) _turns = 0;
        else if (++_turns > MostTurns)
        {
            Stop();
            return;
        }
        else
        {
            Pace = -Pace;
            if (!HopIsHeard()) Sounds.Blocked();
            Forget();
        }
        _rise -= Gravity * GameTime.Delta;
        if (_rise > 0 && Next(at, Vector2.UnitY, Above + _rise * GameTime.Delta, Layers.Mask("Block")).Found) _rise = 0;
        if (Next(at, -Vector2.UnitY, Above - Math.Min(0, _rise) * GameTime.Delta, Layers.Mask("Block", "SemiBlock")) is { Found: true } ground && (_rise < 0 || MathF.Abs(ground.Normal.X) > Slanting && ground.Distance < Above - 0.01f))
        {
            if (HopsOn(new(ground.Point, 0)))
            {
                Transform.Position = at with { Y = ground.Point.Y + Above };
                _rise = Spring;
                HopIsHeard();
            }
            else Stop();
        }
        var way = new Vector3(Pace, _rise, 0);
        Speed = way.Length();
        Turn(way / Speed);
        // Only the way along the street counts.
        float flown = Flown + MathF.Abs(Pace) * GameTime.Delta;
        base.Move();
        Flown = flown;
        Climb();
    }

    /// <summary>A slope may rise past it between two steps.</summary>
    private void Climb()
    {
        Vector3 at = Transform.Position;
        float up = MathF.Abs(Pace) * GameTime.Delta;
        if (_rise <= 0 && Street.Below(at, up, up) is { Found: true } slope && MathF.Abs(slope.Normal.X) > Slanting) Transform.Position = at with { Y = slope.Point.Y + Above };
    }
}
