using static Varno.Content.Bosses.Mott.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Mott off duty: when he has had enough he sits for a moment and goes home, without a word and without a blast.</summary>
public sealed class MottOffDuty : Mott
{
    protected override void Statuses()
    {
        base.Statuses();
        Dies(Dead).Then(1);
        On(Dead, 1).For(3.2f).Then(Depart);
    }
}
