using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>How a foe moves. All speeds are thousandths of a unit a second.</summary>
public sealed class FoeMotion(EnemyControllerBase foe)
{
    /// <summary>Whatever has no floor so far down is a pit.</summary>
    private const float Deep = 20;

    private VInt3 _extra, _shift;
    private bool _falls;
    /// <summary>The part that is left of their way down after each tick.</summary>
    private const float Sinking = 0.7f;

    public VInt3 Velocity;
    /// <summary>It never moves faster upward or downward.</summary>
    public VInt MaxGravity = VarnoBattleUtility.FP_MaxGravity;
    /// <summary>Ground may lie so much below its next step.</summary>
    public float StepDown = 0.3f;
    /// <summary>It has come to a fight, and walks into no pit there.</summary>
    public bool AvoidsPits;
    /// <summary>A pit is before it: like a wall, it ends its way.</summary>
    public bool AtPit { get; private set; }
    /// <summary>The stage's wind doesn't move it.</summary>
    public bool IgnoreGlobalVelocity;
    /// <summary>Small foes who fly come down to it, wherever they want to go.</summary>
    public float? Ceiling;
    /// <summary>What buffs make of its speed.</summary>
    public float MoveSpeedMultiplier { get; internal set; } = 1;

    /// <summary>It neither falls nor keeps the fall that it had.</summary>
    public bool IgnoreGravity
    {
        get;
        set
        {
            if (value && !field) Velocity.y = 0;
            field = value;
        }
    }

    private Controller2D Body => foe.Controller;
    private bool IsMob => foe.EnemyData is { n_TYPE: 0 };

    /// <summary>For one tick.</summary>
    public void AddForce(VInt3 v) => _extra += v;
    /// <summary>A way, not a speed, for one tick. Only great foes can be shifted.</summary>
    public void AddShift(VInt3 v) => _shift += v;

    /// <summary>A new life. Whoever flies says so when it comes.</summary>
    internal void Begin()
    {
        (IgnoreGravity, AvoidsPits, AtPit, Ceiling) = (false, false, false, null);
        (Velocity, _extra, _shift, _falls) = (VInt3.zero, VInt3.zero, VInt3.zero, false);
        Body.Reset();
    }

    /// <summary>One tick's way. Buffs, wind and whatever holds somebody count for mobs alone.</summary>
    internal void Move(bool isWholeWay)
    {
        VInt3 wind = IgnoreGlobalVelocity ? VInt3.zero : VarnoBattleUtility.GlobalVelocityExtra;
        if (!IgnoreGravity) Fall();
        float time = isWholeWay ? 1 : m_fFrameLen;
        AtPit = AvoidsPits && !IgnoreGravity && Body.Collisions.below && Velocity.x != 0 && !HasGround(Velocity.x * time * 0.001f, Deep);
        if (AtPit) Velocity.x = 0;
        if (!IsMob) Body.Move((Velocity + _extra) * time + _shift);
        else if (foe.IsStun || foe.IsRooted) Body.Move(_extra * time);
        else Body.Move((Buffed(Velocity) + _extra + wind) * time);
        (_extra, _shift) = (VInt3.zero, VInt3.zero);
        if (IgnoreGravity && IsMob && Ceiling is { } ceiling) StayBelow(ceiling);
        Land();
    }

    private void StayBelow(float ceiling)
    {
        float above = Body.LogicPosition.vec3.Y + Body.Collider2D.Bounds.Size.Y - ceiling;
        if (above > 0) Body.AddLogicPosition(new(new Vector3(0, (Sinking - 1) * above, 0)));
    }

    private VInt3 Buffed(VInt3 speed) => MoveSpeedMultiplier == 1 ? speed : speed * MoveSpeedMultiplier;

    private void Fall()
    {
        int speed = Velocity.y;
        if (speed < 0 && Body.Collisions.below || speed > 0 && Body.Collisions.above) speed = 0;
        speed += (int)((long)VarnoBattleUtility.FP_Gravity.i * g_fixFrameLenFP.i / 1000);
        int most = Math.Abs(MaxGravity.i);
        Velocity.y = Math.Clamp(speed, -most, most);
    }

    private void Land()
    {
        if (!_falls) _falls = !Body.Collisions.below;
        else if (Body.Collisions.below)
        {
            _falls = false;
            if (foe.FallDownSE is [var sheet, var cue, ..]) foe.PlaySE(sheet, cue);
        }
    }

    /// <summary>Whether a tick at that speed would lead over the edge. Never, unless the stage wants this foe to stay up.</summary>
    public bool CheckMoveFall(VInt3 velocity) => foe.DisableMoveFall && !HasGround(velocity.x * m_fFrameLen * 0.001f, Body.GetBounds().Size.Y + StepDown);

    /// <summary>Whether something stands in that way, or there is a floor at its end, no deeper than that.</summary>
    private bool HasGround(float way, float deep)
    {
        Body.UpdateRaycastOrigins();
        (Vector2 left, Vector2 right, _, _) = Body.GetRaycastOrigins();
        int mask = Body.collisionMask | Body.collisionMaskThrough;
        Vector2 from = way < 0 ? left : right, ahead = new(MathF.Sign(way), 0);
        if (VarnoBattleUtility.RaycastIgnoreSelf(from, ahead, MathF.Abs(way), mask, foe.Transform).Found) return true;
        return VarnoBattleUtility.RaycastIgnoreSelf(from + ahead * MathF.Abs(way), -Vector2.UnitY, deep, mask, foe.Transform).Found;
    }

    /// <summary>A jump over so many thousandths of a unit, never slower upward than given.</summary>
    public VInt3 CalculateJumpVelocity(int logicX, int logicY, int minJumpSpeed)
    {
        int gravity = Math.Abs(VarnoBattleUtility.FP_Gravity.i);
        float rise = Math.Max(logicY * 100 / gravity, minJumpSpeed / 1000f);
        return new((int)foe.direction * (int)(gravity * (long)logicX / (rise * 2000)), (int)MathF.Round(rise * 1000), 0);
    }
}
