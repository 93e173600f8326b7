namespace Varno.Battle;

public sealed partial class Phase
{
    /// <summary>How many of its rounds are over, and for how many ticks it has lasted: whoever comes back sees only the rest.</summary>
    internal (int Done, int Passed) Rounds;

    /// <summary>So many times, each so many seconds after the one before; then it is over. The action hears how often it has been done before.</summary>
    public Phase Repeats(int times, float every, Action<int> action) => Repeats(() => (times, every), action);

    /// <summary>The same for what is only known when it begins.</summary>
    public Phase Repeats(Func<(int Times, float Every)> rounds, Action<int> action)
    {
        // It counts the ticks in which the foe acts: a talk between two rounds takes none.
        int times = 0, ticks = 0;
        return Enter(() =>
        {
            (times, float every) = rounds();
            (Rounds, ticks) = (default, (int)(every * GameLogicUpdateManager.TicksASecond));
        }).Each(() =>
        {
            Rounds.Passed++;
            if (Rounds.Done < times && IsTime()) action(Rounds.Done++);
        }).Until(() => Rounds.Done >= times && IsTime());

        bool IsTime() => Rounds.Passed >= Rounds.Done * ticks;
    }
}
