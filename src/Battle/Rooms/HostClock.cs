using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>How old news of the host are: some come later than others, and games begin to count at different times.</summary>
public sealed class HostClock
{
    /// <summary>Ticks. By more than that his game has stood still.</summary>
    private const int Latest = 40;

    private string _host = "";
    private int? _quickest;

    /// <summary>The tick here in which all was as the host has told it in a tick of his.</summary>
    public int Here(int told)
    {
        string host = VarnoBattleServerManager.Instance.sHostPlayerID;
        if (host != _host) (_host, _quickest) = (host, null);
        int way = GameFrame - told;
        // After a pause of his all news seem later: bit by bit that becomes usual.
        _quickest = _quickest is { } known && way - known < Latest ? Math.Min(way, known + 1) : way;
        return told + _quickest.Value - (int)MathF.Round(StageSyncManager.Instance.HostAvgDelayTime / m_fFrameLen);
    }
}
