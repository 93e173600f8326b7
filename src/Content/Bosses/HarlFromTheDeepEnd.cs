using static Varno.Content.Bosses.Harl.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Harl from the deep end: just a well until somebody wants to see him, and between two buckets he only leaps.</summary>
public sealed class HarlFromTheDeepEnd : Harl
{
    protected override void Statuses()
    {
        base.Statuses();
        EntersWaiting(Debut, "waits_loop");
        Omits(PushAttack);
    }

    /// <summary>He also throws from a wall, into the room.</summary>
    protected override bool HasRoom => true;

    protected override Enum NextMove()
    {
        Enum next = base.NextMove();
        return next is not PushAttack ? next : IsStale(Jump) ? ShootClaw : Jump;
    }
}
