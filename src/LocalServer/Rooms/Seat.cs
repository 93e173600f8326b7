namespace Varno.LocalServer.Rooms;

/// <summary>Who is to fight in a room, in which team (0 or 1) and with what.</summary>
/// <param name="Setting">JSON of NetSealBattleSettingInfo, as the game server has sealed it.</param>
internal sealed record Seat(string Player, string Name, sbyte Team, string Setting)
{
    /// <summary>Null while the player is away.</summary>
    public BattleLink? Link { get; set; }
    /// <summary>When he was last there; 0 if he has never been.</summary>
    public long Left { get; set; }
    /// <summary>He has been here, and the game server has let him into the battle.</summary>
    public bool HasCome, HasBegun;
    /// <summary>He has said that he goes for good: nobody waits for him to come back.</summary>
    public bool HasGivenUp { get; set; }
    /// <summary>How he stands in a duel, in his own words.</summary>
    public string Stands { get; set; } = "";
}
