using static Varno.Battle.WallSide;

namespace Varno.Battle;

/// <summary>
/// A foe that clings to floor, ceiling or wall, whichever its stage names or is nearest when it comes, and moves along it.
/// On walls it looks up (1) or down (-1), everywhere else to the right or to the left.
/// </summary>
public abstract class ClingingEnemy : PhasedEnemy
{
    private const float HoldAhead = 3, Core = 0.8f, Skin = 0.03f;
    /// <summary>Thousandths a second that press it to walls and ceilings.</summary>
    private const int Grip = 1500;

    private static readonly Collider2D[] Touched = Physics2D.Room<Collider2D>(1);

    private bool _isNew;

    /// <summary>How far the surface that it takes may be.</summary>
    protected virtual float HoldWithin => 3;
    protected internal override bool ClingsOn => true;
    private bool IsOnWall => Surface is Left or Right;
    private Vector2 Forward => IsOnWall ? new(0, Side) : new(Side, 0);

    protected override void OnSpawned() => _isNew = Motion.IgnoreGravity = true;

    /// <summary>Its first tick is for taking hold: the stage may still have shifted it after it came, and it hasn't looked around yet.</summary>
    public override void LogicUpdate()
    {
        if (_isNew && Activate) Cling();
        else base.LogicUpdate();
    }

    /// <summary>Takes hold of the nearest surface, the one above it first, unless its stage has put it on one. Far from all it falls.</summary>
    private void Cling()
    {
        _isNew = false;
        if (Surface == Down) TakeSurface(StickWall.None, HoldWithin);
    }

    /// <summary>Falls down; from then on it is a foe of the floor.</summary>
    protected void LetGo() => TakeHold(Down);

    protected override void UpdateDirection(int force = 0)
    {
        if (force == 0 && IsOnWall && Target is { } prey && Exists(prey)) force = prey.Transform.Position.Y > NowPos.Y ? 1 : -1;
        base.UpdateDirection(force);
    }

    /// <summary>The wall before it can be climbed.</summary>
    protected bool HasHold => Physics2D.Ray(new(AimPosition.X, AimPosition.Y), new(Side, 0), HoldAhead, Holds, Transform) is { Found: true } wall && wall.Distance < Controller.Collider2D.Size.X;

    /// <summary>Ahead along its surface, at so many thousandths a second.</summary>
    protected void Creep(int speed)
    {
        int way = Side * speed;
        Motion.Velocity = Surface switch
        {
            Up => new(way, Grip, 0),
            Left => new(-Grip, way, 0),
            Right => new(Grip, way, 0),
            _ => Motion.Velocity with { x = way },
        };
    }

    /// <summary>Whether its surface goes on at that speed, and nothing stands on it.</summary>
    protected bool GoesOn(int speed)
    {
        if (Surface == Down) return GetsOn(speed);
        Bounds box = Controller.GetNewNowBounds();
        float reach = Vector2.Dot(new(box.Size.X, box.Size.Y), Vector2.Abs(Forward)) / 2 + speed * 0.001f * GameLogicUpdateManager.m_fFrameLen + Skin;
        // On its way down a wall a ledge is a floor, too.
        int solid = Controller.collisionMask | (Forward.Y < 0 ? Controller.collisionMaskThrough : 0);
        return !EndsAhead(speed) && !Physics2D.Ray(new(box.Center.X, box.Center.Y), Forward, reach, solid, Transform).Found;
    }

    protected override bool IsAt(VarnoCharacter who, int speed) =>
        IsOnWall ? MathF.Abs(who.Transform.Position.Y - NowPos.Y) * 1000 <= speed * GameLogicUpdateManager.m_fFrameLen : base.IsAt(who, speed);

    /// <summary>Whether the next step would lead over the end of its surface. Only on floors may it go on; anywhere else it would fall upward or sideways.</summary>
    protected bool EndsAhead(int speed)
    {
        if (Surface == Down && !DisableMoveFall) return false;
        Bounds box = Controller.GetNewNowBounds();
        Vector2 half = new(box.Size.X / 2, box.Size.Y / 2), middle = new(box.Center.X, box.Center.Y);
        Vector2 corner = middle + (Forward + Footward) * half + Forward * (speed * 0.001f * GameLogicUpdateManager.m_fFrameLen);
        return !Physics2D.Ray(corner, Footward, Toe, Controller.collisionMask | (Surface == Down ? Controller.collisionMaskThrough : 0), Transform).Found;
    }

    protected bool TouchesHero()
    {
        Bounds box = Controller.GetNewNowBounds();
        return Physics2D.OverlapBox(new(box.Center.X, box.Center.Y), new Vector2(box.Size.X, box.Size.Y) * Core, 0, Layers.Mask("Player"), Touched) > 0;
    }
}
