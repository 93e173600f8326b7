using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>Which tick here was one of the host's. Games begin to count at different times, and one of them may stand still; a line that becomes slower or quicker changes nothing in that.</summary>
public sealed class HostClock
{
    private string _host = "";
    /// <summary>So many ticks more this game has counted in the same moment: what is taken for true, and what the host has measured last.</summary>
    private int? _ahead, _measured;

    /// <summary>The tick here in which all was as the host has told it in a tick of his. None for what has waited somewhere: newer news come right after it.</summary>
    public int? Here(int told)
    {
        // Each counts for himself.
        string host = VarnoBattleServerManager.Instance.sHostPlayerID;
        if (host != _host) (_host, _ahead) = (host, null);
        int way = GameFrame - told;
        // Nobody hears anything before it is told: this game has stood still.
        bool hasStood = way < _ahead;
        if (hasStood || _ahead is null) (_ahead, _measured) = (way - (int)MathF.Round(StageSyncManager.Instance.HostAvgDelayTime / m_fFrameLen), null);
        return hasStood ? null : told + _ahead;
    }

    /// <summary>The host has measured it. Once he may be wrong, when only the way there or back was slow: what lies between two measures stays.</summary>
    public void Hear(int ahead)
    {
        _ahead = _ahead is { } now && _measured is { } last ? Math.Clamp(now, Math.Min(ahead, last), Math.Max(ahead, last)) : ahead;
        _measured = ahead;
    }
}
