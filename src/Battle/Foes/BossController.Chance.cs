using System.Runtime.CompilerServices;

namespace Varno.Battle;

// What a boss leaves to chance. Nobody wants to see the same move three times in a row.
public abstract partial class BossController
{
    private const int None = -1, MostDraws = 20;

    /// <summary>His last two moves, as players see them: also those that followed by themselves.</summary>
    private (int Before, int Last) _done = (None, None);
    /// <summary>The last two that he has decided on, whatever followed them.</summary>
    private (int Before, int Last) _chosen = (None, None);
    private readonly Dictionary<(int First, int End), Deck<int>> _dealt = [];
    /// <summary>Where he rests beside his idle: in the air, on a wall.</summary>
    private readonly HashSet<int> _restsIn = [0];

    private protected override void Changes(int status)
    {
        if (!_restsIn.Contains(status) && status != _debut && status != _death) _done = (_done.Last, status);
    }

    /// <summary>One of these moves, but none for the third time in a row if there is another.</summary>
    protected S Vary<S>(Weights<S> moves) where S : struct, Enum => Vary(moves.Draw);

    /// <summary>The same for all moves from the first one up to the last, which doesn't count any more. Each comes twice before any comes a third time, so that no fight misses one.</summary>
    protected S AnyFrom<S>(S first, S end) where S : struct, Enum
    {
        (int First, int End) range = (Number(first), Number(end));
        if (!_dealt.TryGetValue(range, out Deck<int>? moves)) _dealt[range] = moves = new([.. Enumerable.Range(range.First, range.End - range.First).SelectMany(static move => (int[])[move, move])]);
        return Vary(() =>
        {
            int move = moves.Draw();
            return Unsafe.As<int, S>(ref move);
        });
    }

    /// <summary>He has done it twice in a row.</summary>
    protected bool IsStale<S>(S move) where S : struct, Enum => (Number(move), Number(move)) is var twice && (_done == twice || _chosen == twice);

    /// <summary>The same for whatever else he draws from.</summary>
    protected S Vary<S>(Func<S> draw) where S : struct, Enum
    {
        S move = draw();
        for (int draws = 1; draws < MostDraws && IsStale(move); draws++) move = draw();
        return move;
    }
}
