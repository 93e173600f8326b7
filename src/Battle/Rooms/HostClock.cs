using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>How old news of the host are: some come later than others, and games begin to count at different times.</summary>
public sealed class HostClock
{
    /// <summary>Ticks. By more than that he has stood still, and by so many less this game, or the line.</summary>
    private const int Latest = 40, Burst = 4;

    private string _host = "";
    private int? _quickest;

    /// <summary>The tick here in which all was as the host has told it in a tick of his. None for what has waited somewhere: newer news come right after it.</summary>
    public int? Here(int told)
    {
        // Each counts for himself.
        string host = VarnoBattleServerManager.Instance.sHostPlayerID;
        if (host != _host) (_host, _quickest) = (host, null);
        int way = GameFrame - told;
        bool isBurst = way < _quickest - Burst;
        // After a pause of his all news seem later: bit by bit that becomes usual.
        _quickest = _quickest is { } known && way - known < Latest ? Math.Min(way, known + 1) : way;
        return isBurst ? null : told + _quickest.Value - (int)MathF.Round(StageSyncManager.Instance.HostAvgDelayTime / m_fFrameLen);
    }
}
