namespace Varno.LocalServer;

/// <summary>The stage that a player has been let into and hasn't ended yet. It outlives a restart of the game.</summary>
public sealed class OpenRun
{
    public int Stage;
    /// <summary>How many times its energy was paid.</summary>
    public int Ratio = 1;
    public string Room = "";
    /// <summary>How many play together, and whether by harder rules.</summary>
    public int Members = 1;
    public bool IsChallenge;
    /// <summary>In seconds since 1970.</summary>
    public long Since;
    public int Hero, MainWeapon, SubWeapon;
    /// <summary>All three who fight for the season, one after the other; nobody elsewhere.</summary>
    public List<int> Team = [];
}
