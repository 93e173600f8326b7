using System.Runtime.CompilerServices;

namespace Varno.Battle;

/// <summary>What becomes of a way on which slopes, walls, floors and ledges lie.</summary>
public sealed partial class Controller2D
{
    private const int TooHigh = int.MaxValue;

    private Hit2D _insideJumpThroughBlock, _insideJumpThroughBlockOld;

    private Hit2D Cast(Vector2 origin, Vector2 direction, float length, int mask) => Physics2D.Ray(origin, direction, length, mask, UseIgnoreSelf ? Transform : null);

    private static float AngleOf(in Hit2D hit) => MathF.Abs(FloatMath.SignedAngle(Vector2.UnitY, hit.Normal));
    private static (float Sin, float Cos) SinCos(float degrees) => SteadyMath.SinCos(degrees * 0.017453292f);
    private static int Whole(float thousandths) => (int)MathF.Round(thousandths);
    private static int SignOf(float value) => value < 0 ? -1 : 1;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool IsOn(int layer, int mask) => (1 << layer & mask) != 0;

    private static StageBlockWall? OneSided(in Hit2D hit) =>
        hit.Collider!.SceneObject is { } o && o.Layer == VarnoLayerManager.Instance.BlockPlayerLayer && o.Get<StageBlockWall>() is { SemiBlockMode: not 0 } wall ? wall : null;

    /// <summary>Keeps the feet on the ground where it falls away.</summary>
    private void DescendSlope(ref VInt3 velocity)
    {
        int side = Math.Sign(velocity.x);
        Hit2D hit = Cast(new(side < 0 ? _max.X : _min.X, _min.Y), -Vector2.UnitY, float.PositiveInfinity, collisionMask);
        if (!hit.Found) return;
        float angle = AngleOf(hit), way = Math.Abs(velocity.x);
        if (angle == 0 || angle > Steepest || SignOf(hit.Normal.X) != side) return;
        (float sin, float cos) = SinCos(angle);
        if (hit.Distance - SkinWidth > sin / cos * way * 0.001f) return;
        velocity.y -= Whole(sin * way);
        velocity.x = Whole(cos * velocity.x);
        Collisions.descendingSlope = Collisions.below = true;
        Collisions.slopeAngle = angle;
    }

    private void HorizontalCollisions(ref VInt3 velocity)
    {
        int side = Math.Sign(velocity.x), step = TooHigh;
        float length = MathF.Abs(velocity.x * 0.001f + SkinWidth * side);
        // Ledges are walls only for those who walk.
        int mask = !JumpThrough && BelowInBypassRange.Found ? collisionMask | collisionMaskThrough : collisionMask;
        for (int i = 0; i < HorizontalRayCount; i++)
        {
            var origin = new Vector2(side < 0 ? _min.X : _max.X, _min.Y + _rowGap * i);
            Hit2D hit = Cast(origin, new(side, 0), length, mask);
            if (!hit.Found || LetsPass(hit, origin, side)) continue;
            float angle = AngleOf(hit);
            if (angle > Steepest) step = StepHeight(velocity, mask);
            bool climbs = angle <= Steepest || step <= MaxBypassHeight;
            if (i == 0 && climbs)
            {
                if (Collisions.descendingSlope) (Collisions.descendingSlope, velocity) = (false, Collisions.velocityOld);
                // First to the foot of the slope, then up.
                int foot = angle != Collisions.slopeAngleOld ? Whole((hit.Distance - SkinWidth) * 1000 * side) : 0;
                velocity.x -= foot;
                Climb(ref velocity, angle, step);
                velocity.x += foot;
            }
            if (Collisions.climbingSlope && climbs) continue;
            velocity.x = Whole((hit.Distance - SkinWidth) * 1000 * side);
            length = hit.Distance;
            if (Collisions.climbingSlope)
            {
                (float sin, float cos) = SinCos(Collisions.slopeAngle);
                velocity.y = Whole(sin / cos * Math.Abs(velocity.x));
            }
            (Collisions.left, Collisions.right) = (side < 0, side > 0);
        }
    }

    /// <summary>Whether a wall would stop it on such a way to one side, in thousandths. It stays where it is.</summary>
    public bool MeetsWall(int way)
    {
        (CollisionInfo now, var ahead) = (Collisions, new VInt3(way, 0, 0));
        UpdateRaycastOrigins();
        Collisions.Reset();
        Collisions.velocityOld = ahead;
        HorizontalCollisions(ref ahead);
        bool meets = Collisions.left || Collisions.right;
        Collisions = now;
        return meets;
    }

    private bool LetsPass(in Hit2D hit, Vector2 origin, int side)
    {
        // Where a hero walks below a ledge, whoever is higher does, too.
        if (IsOn(hit.Collider!.SceneObject.Layer, collisionMaskThrough)) return origin.Y - _min.Y > HeroMovement.Height || Cast(origin - new Vector2(SkinWidth * side, 0), new(-side, 0), 0.01f, collisionMaskThrough).Found;
        if (OneSided(hit) is { } wall) return side < 0 && wall.isBlockLeft() || side > 0 && wall.isBlockRight() || hit.Distance == 0;
        return false;
    }

    /// <summary>Up a slope, or onto a step at once.</summary>
    private void Climb(ref VInt3 velocity, float angle, int step)
    {
        bool steps = step <= MaxBypassHeight;
        (float sin, float cos) = SinCos(angle);
        int up = steps ? step : Whole(sin * Math.Abs(velocity.x));
        if (velocity.y > up) return;
        velocity.y = up;
        if (!steps) velocity.x = Whole(cos * velocity.x);
        // Higher at once than it is tall, its head would be in the slope, which would hold it.
        int most = Whole((_max.Y - _min.Y) * 1000);
        if (up > most) (velocity.x, velocity.y) = (velocity.x * most / up, most);
        Collisions.climbingSlope = Collisions.below = true;
        Collisions.slopeAngle = angle;
    }

    /// <summary>How high the obstacle ahead is, from the soles on.</summary>
    private int StepHeight(VInt3 velocity, int mask)
    {
        float ahead = velocity.x * 0.001f, height = _max.Y - _min.Y;
        int side = SignOf(ahead);
        var top = new Vector2(side < 0 ? _min.X : _max.X, _max.Y);
        if (Cast(top, new(side, 0), MathF.Abs(ahead), collisionMask).Found) return TooHigh;
        Hit2D hit = Cast(top + new Vector2(ahead, 0), -Vector2.UnitY, height, mask);
        return hit.Found ? Whole((height - hit.Distance + SkinWidth) * 1000) : TooHigh;
    }

    private void VerticalCollisions(ref VInt3 velocity)
    {
        int side = Math.Sign(velocity.y);
        float length = MathF.Abs(velocity.y * 0.001f + SkinWidth * side);
        int mask = side < 0 && !JumpThrough ? collisionMask | collisionMaskThrough : collisionMask;
        bool firstInside = false;
        if (JumpThrough) _insideJumpThroughBlock = default;
        for (int i = 0; i < VerticalRayCount; i++)
        {
            var origin = new Vector2(_min.X + _columnGap * i + velocity.x * 0.001f, side < 0 ? _min.Y : _max.Y);
            Hit2D hit = Cast(origin, new(0, side), length, mask);
            if (hit.Found)
            {
                if (IsOn(hit.Collider!.SceneObject.Layer, collisionMaskThrough))
                {
                    if (Cast(origin - new Vector2(0, SkinWidth * side), new(0, -side), 0.01f, collisionMaskThrough).Found)
                    {
                        firstInside |= i == 0;
                        // A ledge that has fallen with him hides the floor on which it lies.
                        hit = Cast(origin, new(0, side), length, collisionMask);
                        if (!hit.Found || OneSided(hit) is not null) continue;
                    }
                }
                else if (OneSided(hit) is not null)
                {
                    // Such a wall has no top; a ledge inside it has one.
                    if (!JumpThrough)
                    {
                        if (side > 0) continue;
                        hit = Cast(origin + new Vector2(0, SkinWidth * side), new(0, side), length, collisionMaskThrough);
                        if (!hit.Found) continue;
                    }
                    else hit = default;
                }
            }
            if (hit.Found)
            {
                velocity.y = Whole((hit.Distance - SkinWidth) * 1000 * side);
                length = hit.Distance;
                if (Collisions.climbingSlope)
                {
                    (float sin, float cos) = SinCos(Collisions.slopeAngle);
                    if (sin != 0) velocity.x = Whole(velocity.y * cos / sin * SignOf(velocity.x));
                }
                Collisions.JSB_below = side < 0 && IsOn(hit.Collider!.SceneObject.Layer, collisionMaskThrough);
                (Collisions.below, Collisions.above) = (side < 0, side > 0);
            }
            if (JumpThrough && !_insideJumpThroughBlock.Found) _insideJumpThroughBlock = Cast(origin, new(0, side), length, collisionMaskThrough);
        }
        if (JumpThrough)
        {
            if (Collisions.below || !_insideJumpThroughBlock.Found && _insideJumpThroughBlockOld.Found) JumpThrough = false;
            _insideJumpThroughBlockOld = _insideJumpThroughBlock;
        }
        if (Collisions.climbingSlope) MeetNextSlope(ref velocity, mask);
        if (Collisions.JSB_below && velocity.y >= 1) RiseFromLedge(ref velocity, firstInside);
    }

    private void MeetNextSlope(ref VInt3 velocity, int mask)
    {
        int side = Math.Sign(velocity.x);
        float length = MathF.Abs(velocity.x * 0.001f + SkinWidth * side);
        Hit2D hit = Cast(new(side < 0 ? _min.X : _max.X, _min.Y + velocity.y * 0.001f), new(side, 0), length, mask);
        if (!hit.Found || AngleOf(hit) is var angle && angle == Collisions.slopeAngle) return;
        velocity.x = Whole((hit.Distance - SkinWidth) * side * 1000);
        Collisions.slopeAngle = angle;
    }

    /// <summary>Lifts feet that had sunk into a ledge onto it.</summary>
    private void RiseFromLedge(ref VInt3 velocity, bool fromLeft)
    {
        float height = _max.Y - _min.Y;
        Hit2D hit = Cast(new(fromLeft ? _min.X : _max.X, _max.Y), -Vector2.UnitY, height, collisionMaskThrough);
        if (!hit.Found || hit.Distance >= height) return;
        velocity.y = Whole((height - hit.Distance + 3 * SkinWidth) * 1000);
        Collisions.left = Collisions.right = false;
    }

    /// <summary>The nearest or flattest ground within a step below the box.</summary>
    private Hit2D CheckBypassBelowRange()
    {
        Hit2D best = default;
        float bestAngle = 0;
        for (int i = 0; i < VerticalRayCount; i++)
        {
            Hit2D hit = Cast(new(_min.X + _columnGap * i, _min.Y), -Vector2.UnitY, MaxBypassHeight * 0.001f, collisionMask | collisionMaskThrough);
            if (!hit.Found) continue;
            float angle = AngleOf(hit);
            if (!best.Found || bestAngle > angle || best.Distance > hit.Distance) (best, bestAngle) = (hit, angle);
        }
        return best;
    }
}
