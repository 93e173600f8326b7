namespace Varno.Battle;

// What a boss knows of the room in which he fights, and of his own width.
public abstract partial class BossController
{
    private const float Deep = 200;
    private const int Sinks = 8000;

    /// <summary>From now on whoever runs into him feels the row of that slot.</summary>
    protected void Body(int slot)
    {
        _bodyHurts = slot;
        if (slot == NoBody) Harmless();
        else Arm(_body, slot);
    }

    /// <summary>From now on nobody is hurt by running into him.</summary>
    protected void Harmless() => _body.BackToPool();

    /// <summary>For one who never stands on the ground: he comes down to that height above it, and stays there. Then he is seen, or shows something first.</summary>
    protected Phase Floats<S>(S debut, float height, int then = 2) where S : struct, Enum
    {
        Phase sinks = On(debut, "fall_loop").Enter(() => { Motion.IgnoreGravity = true; MoveTo(NowPos with { Y = Room.Min.Y + height }, Sinks); }).Until(Arrived);
        sinks.Then(then);
        return sinks;
    }

    /// <summary>The hero whom a box has just touched.</summary>
    protected static VarnoCharacter? Met(CollideBullet box) => VarnoBattleUtility.GetHitTargetVarnoCharacter(box.HitTarget);

    /// <summary>Nobody jumps off walls for so many milliseconds, or until he falls.</summary>
    protected void LockWalls(int milliseconds) => WallJumpLock.Instance.Begin(milliseconds, this);

    /// <summary>Everybody who lives is drawn toward a place, at so many thousandths a second.</summary>
    protected static void Pull(Vector3 toward, int across, int upward = 0)
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 way = toward - hero.AimPosition;
            if (hero.Hp > 0 && way.Length() > 0.3f) hero.AddForce(new VInt3((int)(Vector3.Normalize(way).X * across), (int)(Vector3.Normalize(way).Y * upward), 0));
        }
    }

    /// <summary>The ground below a place, or the first ledge on the way there.</summary>
    protected Vector3 GroundBelow(Vector3 place, bool ledges = false)
    {
        Hit2D ground = Physics2D.Ray(new(place.X, place.Y), -Vector2.UnitY, Deep, ledges ? Layers.Mask("Block", "SemiBlock") : Layers.Mask("Block"));
        return place with { Y = ground.Found ? ground.Point.Y : Room.Min.Y };
    }

    /// <summary>A shot falls from there, along a line that shows where it ends.</summary>
    protected void Drop(int slot, Vector3 from, float seconds = 1)
    {
        Warn(from, GroundBelow(from), seconds);
        Fire(slot, from, -Vector3.UnitY);
    }

    /// <summary>Whether a wall is so near at that side.</summary>
    protected bool WallWithin(float distance, int side) =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y + Chest), new(side, 0), distance, Controller.collisionMask, Transform).Found;

    /// <summary>The same room for one of his helpers. A boss knows his own, also while he flies and no wall stops him.</summary>
    public static Arena RoomAround(EnemyControllerBase foe) => foe is BossController { Room: var known } && known != default ? known : Arena.Around(foe, default);

    /// <summary>He looks into his room, away from the nearer wall.</summary>
    protected void FaceMiddle() => UpdateDirection(NowPos.X < Room.Center.X ? 1 : -1);

    /// <summary>So far from his walls that he has room to stand there.</summary>
    protected float Inside(float x, float girth = Girth) => Math.Clamp(x, Room.Min.X + girth, Room.Max.X - girth);
}
