using static Varno.Content.Bosses.Ysa.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Ysa with coarse salt: no guests, but a wave rolls ahead of the wind.</summary>
public sealed class YsaCoarse : Ysa
{
    private const int Wave = 5;
    private static readonly Weights<MainStatus> Moves = new((Jump, 175), (Blizzard, 175), (Shoot, 325), (Slide, 325)), Others = new((Jump, 1), (Blizzard, 1), (Slide, 1));

    /// <summary>Whoever gets behind her is safe from the rest.</summary>
    protected override bool TurnsToSpit => false;

    protected override void Statuses()
    {
        base.Statuses();
        Omits(Guests);
    }

    /// <summary>Never four handfuls twice.</summary>
    protected override Enum NextMove()
    {
        MainStatus next = Vary(Moves);
        return next == Shoot && Last == Shoot ? Vary(Others) : next;
    }

    protected override void Snow()
    {
        base.Snow();
        Fire(Wave, new Vector3(NowPos.X, Room.Min.Y + 1, 0), Ahead);
    }
}
