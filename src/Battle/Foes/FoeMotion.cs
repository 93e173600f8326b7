using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>How a foe moves. All speeds are thousandths of a unit a second.</summary>
public sealed class FoeMotion(EnemyControllerBase foe)
{
    /// <summary>Whatever has no floor so far down is a pit.</summary>
    private const float Deep = 20, Skin = 0.01f;
    /// <summary>Ground that lies no deeper is no pit's.</summary>
    private const float Drop = 1;

    private VInt3 _extra, _drift;
    private bool _falls;
    /// <summary>Where a belt has carried it against its way, and until when it doesn't try again.</summary>
    private int _carriedTo, _carriedUntil;
    private const int Stays = 15;
    /// <summary>The part that is left of their way back after each tick.</summary>
    private const float Sinking = 0.7f;

    public VInt3 Velocity;
    /// <summary>It never moves faster upward or downward.</summary>
    public VInt MaxGravity = VarnoBattleUtility.FP_MaxGravity;
    /// <summary>Ground may lie so much below its next step.</summary>
    public float StepDown = 0.3f;
    /// <summary>A pit is a wall to it: neither its own way nor a belt leads into one.</summary>
    public bool AvoidsPits;
    /// <summary>Such a pit ends its way, or a belt that is faster than it.</summary>
    public bool AtPit { get; private set; }
    /// <summary>How fast what it stands on has carried it along the street in its last tick.</summary>
    public int Carried { get; private set; }
    /// <summary>Its last tick has left it where it was.</summary>
    public bool Stands { get; private set; }
    /// <summary>The stage's wind doesn't move it.</summary>
    public bool IgnoreGlobalVelocity;
    /// <summary>It sits or hangs where it was put: it doesn't fall, and neither blows nor wind move it.</summary>
    public bool IsFixed
    {
        get;
        set
        {
            field = value;
            if (value) IgnoreGravity = true;
        }
    }

    /// <summary>Small foes who fly come back between these heights, wherever they want to go.</summary>
    public (float Lowest, float Highest)? Sky;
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
    public void AddForce(VInt3 v)
    {
        if (!IsFixed) _extra += v;
    }

    /// <summary>What it stands on carries it along, for one tick.</summary>
    public void Carry(VInt3 v) => _drift += v;

    /// <summary>A new life. Whoever flies says so when it comes.</summary>
    internal void Begin()
    {
        (IsFixed, IgnoreGravity, AtPit, Stands, Sky) = (false, false, false, false, null);
        (Velocity, _extra, _drift, _falls) = (VInt3.zero, VInt3.zero, VInt3.zero, false);
        _carriedUntil = Carried = 0;
        Body.Reset();
    }

    /// <summary>One tick's way. Buffs, wind and whatever holds somebody count for mobs alone.</summary>
    internal void Move(bool isWholeWay)
    {
        VInt3 wind = IgnoreGlobalVelocity || IsFixed ? VInt3.zero : VarnoBattleUtility.GlobalVelocityExtra;
        Carried = _drift.x;
        if (!IgnoreGravity) Fall();
        float time = isWholeWay ? 1 : m_fFrameLen;
        StopAtPit(time, ref wind);
        _extra += _drift;
        VInt3 before = Body.LogicPosition;
        if (!IsMob) Body.Move((Velocity + _extra) * time);
        else if (foe.IsStun || foe.IsRooted) Body.Move(_extra * time);
        else Body.Move((Buffed(Velocity) + _extra + wind) * time);
        (_extra, _drift) = (VInt3.zero, VInt3.zero);
        if (IgnoreGravity && IsMob && Sky is { } sky) StayWithin(sky.Lowest, sky.Highest);
        Stands = Body.LogicPosition == before;
        foe.MoveSolids();
        Land();
    }

    /// <summary>Also in the middle of a leap.</summary>
    private void StopAtPit(float time, ref VInt3 wind)
    {
        AtPit = false;
        // Where it would only walk up to such a belt and be carried back, it stands still for a moment.
        if (_drift.x * (long)Velocity.x < 0 && Math.Abs(_drift.x) > Math.Abs(Velocity.x)) (_carriedTo, _carriedUntil) = (Math.Sign(_drift.x), GameFrame + Stays);
        else if (_drift.x == 0 && GameFrame < _carriedUntil && Velocity.x * _carriedTo < 0) (AtPit, Velocity.x) = (true, 0);
        int way = Velocity.x + _drift.x + wind.x;
        if (!AvoidsPits || IgnoreGravity || way == 0 || !IsPit(way * time * 0.001f)) return;
        AtPit = Math.Sign(Velocity.x) == Math.Sign(way);
        // Whoever runs away from the pit keeps the speed that he has gathered, until he is faster than the belt.
        if (AtPit || Velocity.x == 0) Velocity.x = _drift.x = 0;
        else _drift.x = -(IsMob ? Buffed(Velocity) : Velocity).x;
        wind.x = 0;
    }

    /// <summary>Whoever lets go here may be lost: there is a pit, or something that moves on before he is down.</summary>
    public bool IsOverPit => IsPit(-Skin) || IsPit(Skin) || Below(Skin, Deep, StepDown, out _) is { Found: true } ground && ground.Collider!.SceneObject.GetAbove<EventPointBase>() is not null;

    private void StayWithin(float lowest, float highest)
    {
        float feet = Body.LogicPosition.vec3.Y, away = MathF.Max(0, feet + Body.Collider2D.Bounds.Size.Y - highest) + MathF.Min(0, feet - lowest);
        if (away != 0) Body.TakeAlong(new(new Vector3(0, (Sinking - 1) * away, 0)));
    }

    private VInt3 Buffed(VInt3 speed) => MoveSpeedMultiplier == 1 ? speed : speed * MoveSpeedMultiplier;

    private void Fall()
    {
        if (Velocity.y < 0 && Body.Collisions.below || Velocity.y > 0 && Body.Collisions.above) Velocity.y = 0;
        Velocity.y = Pulled(Velocity.y);
    }

    private int Pulled(int speed)
    {
        int most = Math.Abs(MaxGravity.i);
        return Math.Clamp(speed + (int)((long)VarnoBattleUtility.FP_Gravity.i * g_fixFrameLenFP.i / 1000), -most, most);
    }

    /// <summary>How far down it gets in so many ticks, or up, and how fast it is then.</summary>
    internal int Fall(ref int speed, int ticks)
    {
        float way = 0;
        for (; ticks > 0; ticks--) way += (speed = Pulled(speed)) * m_fFrameLen;
        return (int)way;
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

    /// <summary>Whether a tick at that speed would lead into a pit, or over any edge where the stage wants this foe to stay up.</summary>
    public bool CheckMoveFall(VInt3 velocity)
    {
        float way = velocity.x * m_fFrameLen * 0.001f;
        return foe.DisableMoveFall && !HasGround(way, Body.GetBounds().Size.Y + StepDown) || AvoidsPits && !IgnoreGravity && IsPit(way);
    }

    /// <summary>Whether a wall would stop it in a tick at that speed.</summary>
    public bool MeetsWall(int speed) => Body.MeetsWall((int)(speed * m_fFrameLen));

    /// <summary>Whether something stands in that way, or there is a floor at its end, no deeper than that below its head.</summary>
    private bool HasGround(float way, float deep) => Below(way, deep, Body.GetBounds().Size.Y, out _) is null or { Found: true };

    /// <summary>Whether that way ends over a pit. There may be ground below it, where nobody gets, or a lift that only passes there. A cart has a street below it.</summary>
    private bool IsPit(float way)
    {
        if (Below(way, Deep, StepDown, out Vector2 foot) is not { } ground) return false;
        if (!ground.Found) return true;
        if (ground.Collider!.SceneObject.GetAbove<MapObjEvent>() is { Thing: not Cart } lift) return ground.Distance > 2 * StepDown || !Body.Collisions.below && !IsOver(lift, -way);
        if (ground.Distance < Drop) return false;
        foreach (EventPointBase point in Fight.Now.Events)
            if (point is DeadAreaEvent pit && pit.LiesBetween(foot, ground.Point.Y)) return true;
        return false;
    }

    /// <summary>Whoever comes down on a lift beside him may find it gone; whoever leaps on it comes down with it.</summary>
    private bool IsOver(MapObjEvent lift, float back) => Below(MathF.CopySign(Skin, back), Deep, StepDown, out _) is { Found: true } ground && ground.Collider!.SceneObject.GetAbove<MapObjEvent>() == lift;

    /// <summary>What lies below the end of that way, seen from so high above its feet; null when something stands in it.</summary>
    private Hit2D? Below(float way, float deep, float height, out Vector2 end)
    {
        Body.UpdateRaycastOrigins();
        (_, _, Vector2 left, Vector2 right) = Body.GetRaycastOrigins();
        int mask = Body.collisionMask | Body.collisionMaskThrough;
        Vector2 from = (way < 0 ? left : right) + new Vector2(0, height), ahead = new(MathF.Sign(way), 0);
        end = from + ahead * MathF.Abs(way);
        return VarnoBattleUtility.RaycastIgnoreSelf(from, ahead, MathF.Abs(way), mask, foe.Transform).Found ? null : VarnoBattleUtility.RaycastIgnoreSelf(end, -Vector2.UnitY, deep, mask, foe.Transform);
    }

    /// <summary>A jump over so many thousandths of a unit, never slower upward than given.</summary>
    public VInt3 CalculateJumpVelocity(int logicX, int logicY, int minJumpSpeed)
    {
        int gravity = Math.Abs(VarnoBattleUtility.FP_Gravity.i);
        float rise = Math.Max(logicY * 100 / gravity, minJumpSpeed / 1000f);
        return new((int)foe.direction * (int)(gravity * (long)logicX / (rise * 2000)), (int)MathF.Round(rise * 1000), 0);
    }
}
