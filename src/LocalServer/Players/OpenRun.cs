namespace Varno.LocalServer;

/// <summary>The stage that a player has been let into and hasn't ended yet. It outlives a restart of the game.</summary>
public sealed class OpenRun
{
    public int Stage;
    /// <summary>How many times its energy was paid.</summary>
    public int Ratio = 1;
    public string Room = "";
    /// <summary>All who came to play together, the player among them; nobody if he is alone.</summary>
    public List<Partner> Party = [];
    /// <summary>They play by harder rules.</summary>
    public bool IsChallenge;
    /// <summary>In seconds since 1970.</summary>
    public long Since;
    public int Hero, MainWeapon, SubWeapon;
    /// <summary>All three who fight for the season, one after the other; nobody elsewhere.</summary>
    public List<int> Team = [];
}

/// <summary>Somebody who came to a shared stage, and what he brought, as the server had sealed it.</summary>
public sealed class Partner
{
    public string Id = "";
    public int Level;
    public List<int> Heroes = [], Weapons = [];
}
