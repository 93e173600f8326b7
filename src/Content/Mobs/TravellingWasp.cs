using static Varno.Content.Mobs.TravellingWasp.Leg;

namespace Varno.Content.Mobs;

/// <summary>A Pepper Wasp on tour: it flies from stop to stop, and seasons each of them.</summary>
public class TravellingWasp : PepperWasp
{
    /// <summary>What it does between the shots of all Pepper Wasps.</summary>
    internal enum Leg { Waits = 5, Flies, Hovers }

    private const int UsualSpeed = 1500;

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => Round.Set(loop, speed > 0 ? speed : UsualSpeed, points);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Waits);
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Waits, "idle_loop").Enter(Stop).Until(() => AiTimer.GetMillisecond() > EnemyData!.n_AI_TIMER).Then(Flies);
        // At each stop it stands still for a moment.
        On(Flies, "run_loop").Each(FlyOn).Until(() => Motion.Velocity == VInt3.zero).Then(MainStatus.Shake);
        On(MainStatus.Hover).Enter(() => Go(Hovers));
        On(Hovers, "idle_loop").Enter(HangHere).Each(Bob).Until(() => AiTimer.GetMillisecond() > EnemyWeapons[0].BulletData!.n_RELOAD).Then(Flies);
    }

    protected override void FlyOn()
    {
        if (Round.Speed == 0 && Seek()) UpdateDirection();
        else UpdateDirection(Round.Side(Controller, Side));
        Motion.Velocity = Round.Velocity(Controller);
    }
}
