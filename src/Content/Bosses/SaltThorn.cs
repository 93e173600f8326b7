using static Varno.Content.Bosses.SaltThorn.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A thorn on the nearest surface. It hurts whoever touches it, and breaks after a while; one on a ceiling trembles and falls first, along a line that shows where.</summary>
public class SaltThorn : PhasedEnemy
{
    public enum MainStatus { Idle, Fall }

    private const float LifeTime = 3, TrembleTime = 0.5f, FallTime = 0.75f, Near = 3, Deep = 30;

    [Part("CollideBullet")] private readonly CollideBullet _thorn = null!;

    private WallSide _side;

    protected override void OnSpawned()
    {
        (bDeadShock, AllowAutoAim, Motion.IgnoreGravity, Motion.IgnoreGlobalVelocity) = (false, false, true, true);
        Grow();
        Go(Idle);
    }

    /// <summary>Nobody on the floor sees a high ceiling.</summary>
    private void WarnBelow()
    {
        Hit2D ground = Street.Below(NowPos, Deep, -0.5f);
        if (ground.Found) Warn(NowPos, new(ground.Point, 0), TrembleTime + FallTime);
    }

    private void Grow()
    {
        float nearest = Near;
        Vector3 place = NowPos;
        for (WallSide side = WallSide.Up; side < WallSide.None; side++)
        {
            Hit2D hit = Physics2D.Ray(new(NowPos.X, NowPos.Y), Way(side), nearest, Layers.Mask("Block", "SemiBlock"));
            if (hit.Found) (_side, nearest, place) = (side, hit.Distance, new(hit.Point, 0));
        }
        Controller.SetLogicPosition(new VInt3(place));
        Vector2 way = Way(_side);
        if (ModelTransform is { } model) model.LocalEuler = new(0, 0, SteadyMath.Atan2(way.X, -way.Y) * (180 / MathF.PI));
    }

    private static Vector2 Way(WallSide side) => side switch { WallSide.Up => Vector2.UnitY, WallSide.Left => -Vector2.UnitX, WallSide.Right => Vector2.UnitX, _ => -Vector2.UnitY };

    protected override void Statuses()
    {
        On(Idle, "debut").Strikes(0, _thorn).For(LifeTime).Then(() => { if (_side == WallSide.Up) Go(Fall); else Kill(); });
        On(Fall, "hurt_loop").Strikes(0, _thorn).Enter(() => { ActiveShake(TrembleTime); WarnBelow(); }).For(TrembleTime).Then(1);
        On(Fall, 1, "idle_loop").Strikes(0, _thorn).Enter(() => Motion.IgnoreGravity = false).Until(() => Grounded).Then(Kill);
    }
}
