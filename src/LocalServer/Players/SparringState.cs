namespace Varno.LocalServer;

/// <summary>What a player has done in fights against others.</summary>
public sealed class SparringState
{
    /// <summary>The last seasons in which the player took part, the present one at the end.</summary>
    public List<NetSeasonInfo> Seasons = [];
    /// <summary>The present season has begun since the player last looked.</summary>
    public bool HasNewSeason;
    /// <summary>The last season matches, the newest first.</summary>
    public List<NetPVPRecord> Records = [];
    public int Matches, Wins;
    /// <summary>The season match that runs; null when there is none.</summary>
    public NetPVPRecord? Match;
    /// <summary>What is gone from the boxes of prizes.</summary>
    public List<NetMultiPlayerGachaInfo> Draws = [];
}
