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
    /// <summary>Duels that have ended for the player, as long as the other one hasn't said how.</summary>
    public List<ReportedDuel> Reported = [];
    /// <summary>What is gone from the boxes of prizes.</summary>
    public List<NetMultiPlayerGachaInfo> Draws = [];
}

/// <summary>What hangs on how a duel has ended.</summary>
public sealed class ReportedDuel
{
    public string Room = "";
    /// <summary>The player's own word. It counts alone if the servers were started anew meanwhile.</summary>
    public DuelEnd Says;
    /// <summary>He has left before the end.</summary>
    public bool HasLeft;
    /// <summary>The fight that is paid if it was won.</summary>
    public OpenRun? Run;
    /// <summary>The season's match.</summary>
    public NetPVPRecord? Match;
}
