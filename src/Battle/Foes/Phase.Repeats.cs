namespace Varno.Battle;

public sealed partial class Phase
{
    /// <summary>So many times, each so many seconds after the one before; then it is over. The action hears how often it has been done before.</summary>
    public Phase Repeats(int times, float every, Action<int> action) => Repeats(() => (times, every), action);

    /// <summary>The same for what is only known when it begins.</summary>
    public Phase Repeats(Func<(int Times, float Every)> rounds, Action<int> action)
    {
        // It counts the ticks in which the foe acts: a talk between two rounds takes none.
        int done = 0, next = 0, times = 0, ticks = 0, passed = 0;
        return Enter(() =>
        {
            (times, float every) = rounds();
            (done, next, passed, ticks) = (0, 0, 0, (int)(every * GameLogicUpdateManager.TicksASecond));
        }).Each(() =>
        {
            passed++;
            if (done >= times || passed < next) return;
            next += ticks;
            action(done++);
        }).Until(() => done >= times && passed >= next);
    }
}
