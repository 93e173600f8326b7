namespace Varno.Desktop;

/// <summary>Hands that do for a while what they were told, and then for a while jump late, hold keys too long, or walk back.</summary>
internal sealed class ClumsyHands(int seed)
{
    private enum Habit { None, JumpsLate, HoldsOn, WalksBack }

    private const int Spells = 6, Shortest = 20, Longest = 80, Late = 3, TooLong = 5, Never = int.MaxValue;

    private readonly Random _random = new(seed);
    private Habit _habit;
    private int _until, _way, _held, _jumpsAt = Never;

    /// <summary>What becomes of a way to walk and of a jump.</summary>
    public (int Way, bool Jumps) Press(int tick, int way, bool jumps)
    {
        if (tick >= _until) (_habit, _until, _jumpsAt) = (_random.Next(Spells) is var spell and <= (int)Habit.WalksBack ? (Habit)spell : Habit.None, tick + _random.Next(Shortest, Longest), Never);
        if (_habit == Habit.JumpsLate)
        {
            if (jumps && _jumpsAt == Never) _jumpsAt = tick + Late;
            jumps = tick >= _jumpsAt;
            if (jumps) _jumpsAt = Never;
        }
        if (_habit == Habit.WalksBack) way = -way;
        if (way == _way || _habit != Habit.HoldsOn || ++_held > TooLong) (_way, _held) = (way, 0);
        return (_way, jumps);
    }
}
