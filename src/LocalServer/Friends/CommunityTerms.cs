namespace Varno.LocalServer.Friends;

/// <summary>What the community server goes by and others lay down.</summary>
/// <param name="IsLoggedIn">Whether the game server gave this player (first) this service token (second).</param>
/// <param name="HasPaid">Whether this player has paid for a line to all zones and got this token for it. A token counts once.</param>
/// <param name="Constant">A constant of the game's design by its name.</param>
/// <param name="Clock">The clock that the game's days go by.</param>
public sealed record CommunityTerms(Func<string, string, bool> IsLoggedIn, Func<string, string, bool> HasPaid, Func<string, int> Constant, TimeProvider Clock);
