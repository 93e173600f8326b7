namespace Varno.LocalServer.Friends;

/// <summary>What the community server goes by and others lay down.</summary>
/// <param name="IsLoggedIn">Whether the game server gave this player (first) this service token (second).</param>
/// <param name="HasPaid">Whether this player has paid for a line to all zones and got this token for it. A token counts once.</param>
/// <param name="Constant">A constant of the game's design by its name.</param>
/// <param name="Clock">The clock that the game's days go by.</param>
public sealed record CommunityTerms(Func<string, string, bool> IsLoggedIn, Func<string, string, bool> HasPaid, Func<string, int> Constant, TimeProvider Clock)
{
    /// <summary>By what the game server ranks a player, whatever his game tells of it; none for somebody whom it doesn't know.</summary>
    public Func<string, Standing?> StandingOf { get; init; } = _ => null;

    /// <summary>Hears of each player (first) who asks somebody (third) into a room (second).</summary>
    public Action<string, string, string> Invited { get; init; } = (_, _, _) => { };
}

/// <summary>By what a player is ranked.</summary>
/// <param name="Trophies">The points of his achievements.</param>
/// <param name="Wins">Those of three against three.</param>
public sealed record Standing(int Level, int Power, int Trophies, int Wins, int BestWeapon, int WeaponPower);
