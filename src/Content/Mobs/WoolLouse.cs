using static Varno.Content.Mobs.YarnLouse.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Yarn Louse of a coarser wool: as a ball, too, it turns round at walls, and after each fall it rolls anew.</summary>
public class WoolLouse : YarnLouse
{
    protected override void Statuses()
    {
        base.Statuses();
        On(Roll, "roll_loop").Enter(Curl).Each(Fall).Each(() => TurnsAtWall()).Until(() => HasGround).Then(1);
        On(Roll, 1, "roll_loop").Sounds("louse_roll").Enter(() => Advance(RollSpeed)).Each(() => TurnsAtWall()).Until(() => !HasGround || Played >= Rounds).Then(() => Go(HasGround ? Open : Roll));
    }
}
