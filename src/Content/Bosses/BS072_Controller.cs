using static Varno.Content.Bosses.BS015_Controller.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Mott off duty: when he has had enough he sits for a moment and goes home, without a word and without a blast.</summary>
public sealed class BS072_Controller : BS015_Controller
{
    protected override void Statuses()
    {
        base.Statuses();
        Dies(Dead).Then(1);
        On(Dead, 1).For(3.2f).Then(() =>
        {
            DeadPlayCompleted = true;
            SetActive(false);
        });
    }
}
