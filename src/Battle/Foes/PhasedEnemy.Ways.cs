namespace Varno.Battle;

public abstract partial class PhasedEnemy
{
    /// <summary>Takes everybody's key for a jump away, or gives it back to those who have lost it. Keys that do something else stay as they are.</summary>
    internal static void LetJump(bool on)
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (on && hero.Hooks.IsBarred(ButtonId.JUMP)) hero.Hooks.ResetPressJump();
            else if (!on && hero.Hp > 0 && hero.Hooks.IsStandJumpCB()) hero.Hooks.RemoveSelfJumpCB();
    }

    internal void LeanAlong(Vector3 way)
    {
        if (way.X != 0 || way.Y != 0) Lean(SteadyMath.Atan2(way.Y, MathF.Abs(way.X)) * Side);
    }

    internal void PointAlong(Vector3 way)
    {
        if (MathF.Abs(way.X) > Same) UpdateDirection(MathF.Sign(way.X));
        LeanAlong(way);
    }

    /// <summary>Its model turns about its middle.</summary>
    private void Lean(float angle)
    {
        if (ModelTransform is not { } model) return;
        Face(Side);
        Quaternion turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
        model.LocalRotation = turn * model.LocalRotation;
        Vector3 middle = AimPoint with { Z = 0 };
        model.LocalPosition = (middle + Vector3.Transform(ModelPlace - middle, turn)) with { Z = model.LocalPosition.Z };
    }

    private const string Announces = "fxuseTarget";
    private const int Lines = 10;
    private static readonly Color Line = new(1, 0.43f, 0.18f, 0.45f), Arrows = new(1, 0.69f, 0.29f);

    private Vector3 _goal, _way;
    private int _late, _walls, _ledges;

    /// <summary>It flies: nothing pulls it down, neither walls nor floors stop it, and no pit has it.</summary>
    protected bool IsFlying
    {
        get;
        set
        {
            if (field == value) return;
            (field, Motion.IgnoreGravity) = (value, value);
            if (value) (_walls, _ledges) = (Controller.collisionMask, Controller.collisionMaskThrough);
            (Controller.collisionMask, Controller.collisionMaskThrough) = value ? (0, 0) : (_walls, _ledges);
        }
    }

    public override bool IsImmunityDeadArea() => IsFlying;

    /// <summary>It holds on to walls and ceilings.</summary>
    protected internal virtual bool ClingsOn => false;

    /// <summary>No wall stops it, and nothing that moves pushes it.</summary>
    protected void PassesWalls() => Controller.collisionMask = Controller.collisionMaskThrough = 0;

    /// <summary>Along a way at so many units a second, but not past its end.</summary>
    protected void FlyAlong(Vector3 way, float speed)
    {
        float length = way.Length(), step = speed * GameLogicUpdateManager.m_fFrameLen;
        Motion.Velocity = new(length > step ? way * (speed / length) : way / GameLogicUpdateManager.m_fFrameLen);
    }

    /// <summary>A wall on its way to somebody leads it up, at so many thousandths a second, and over its end it goes on. Below a ceiling it waits. Along what only hangs there it comes down.</summary>
    protected void RiseAtWall(Vector3 somebody, int up)
    {
        if (Motion.Velocity.x == 0 || Controller.Collisions is { left: false, right: false } || Motion.Velocity.y < 0 && IsOpenAt(somebody)) return;
        Motion.Velocity = Motion.Velocity.y == up && Motion.Stands ? VInt3.zero : Motion.Velocity with { y = up };
    }

    private const float Waist = 0.7f;

    /// <summary>Nothing is between them at his height.</summary>
    private bool IsOpenAt(Vector3 somebody)
    {
        float way = somebody.X - NowPos.X;
        return !Physics2D.Ray(new(NowPos.X, somebody.Y + Waist), new(MathF.Sign(way), 0), MathF.Abs(way), Layers.Mask("Block")).Found;
    }

    /// <summary>Straight to a place, at so many thousandths a second. It is there as soon as <see cref="Arrived"/> says so.</summary>
    protected void MoveTo(Vector3 goal, int speed)
    {
        _way = (goal - NowPos) with { Z = 0 };
        _goal = goal;
        float length = _way.Length();
        Motion.Velocity = length > 0 ? new VInt3(_way / length * (speed * 0.001f)) : VInt3.zero;
        _late = Frame + 2 + (int)(2 * length * 1000 / speed / GameLogicUpdateManager.m_fFrameLen);
    }

    /// <summary>Whether it has come to where it was sent, or has needed twice the time and gives up. It stops there.</summary>
    protected bool Arrived()
    {
        bool isThere = Vector3.Dot(_goal - NowPos, _way) <= 0;
        if (isThere) Controller.SetLogicPosition(new VInt3(_goal));
        if (!isThere && Frame < _late) return false;
        Stop();
        return true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        FxManager.Instance.PreloadFx(Announces, Lines);
    }

    /// <summary>A line of light with arrows on it: something of its own comes along there, as long as it is there itself.</summary>
    protected void Warn(Vector3 from, Vector3 to, float seconds)
    {
        Vector3 way = to - from;
        FxManager.Instance.PlayReturn<psSwingTarget>(Announces, from, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, SteadyMath.Atan2(way.Y, way.X)), new StageFXParam { By = this })?.SetEffect(way.Length(), Arrows, Line, seconds, 1);
    }

    private (Vector2 Offset, Vector2 Size)? _usual;

    /// <summary>So many times as tall as usual. His feet stay where they are.</summary>
    internal void Stretch(float tall)
    {
        if (tall == 1 && _usual is null) return;
        (Vector2 offset, Vector2 size) = _usual ?? (Controller.Collider2D.Offset, Controller.Collider2D.Size);
        _usual = tall == 1 ? null : (offset, size);
        float more = size.Y * (tall - 1);
        Controller.SetColliderBox(offset + new Vector2(0, more / 2), size + new Vector2(0, more));
    }
}
