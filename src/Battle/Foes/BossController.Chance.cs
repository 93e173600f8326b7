using System.Globalization;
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

    /// <summary>Whoever stands so far above him is on a ledge.</summary>
    protected const float OnLedge = 1.5f;

    /// <summary>By move: how far it reaches along the floor, and how far up.</summary>
    private readonly Dictionary<int, (float Far, float Up)> _reaches = [];

    /// <summary>These moves reach no farther along the floor, and no higher. For whoever stands beyond that he takes another one, if he has any.</summary>
    protected void Reaches<S>(S[] moves, float far = float.MaxValue, float up = float.MaxValue) where S : struct, Enum
    {
        foreach (S move in moves) _reaches[Number(move)] = (far, up);
    }

    private int NextThatReaches()
    {
        int move = Next();
        for (int draws = 1; draws < MostDraws && Misses(move); draws++) move = Next();
        return move;

        int Next() => Convert.ToInt32(NextMove(), CultureInfo.InvariantCulture);
    }

    /// <summary>Whoever only jumps will be down again.</summary>
    private bool Misses(int move)
    {
        if (!_reaches.TryGetValue(move, out (float Far, float Up) reach)) return false;
        Vector3 way = Target!.Transform.Position - NowPos;
        return MathF.Abs(way.X) > reach.Far || way.Y > reach.Up && Target.Motion.Stands;
    }
}
