using Google.FlatBuffers;

namespace Varno.LocalServer.Rooms;

/// <summary>By which rules players gather before a battle.</summary>
/// <param name="battles">Opens a room as soon as those who have gathered are ready.</param>
/// <param name="seals">Tells what players bring.</param>
/// <param name="isLoggedIn">Whether the game server gave this player (first) this service token (second).</param>
internal sealed partial class Gathering(BattleRooms battles, Seals seals, ServerTables tables, Func<string, string, bool> isLoggedIn)
{
    public BattleRooms Battles => battles;
    /// <summary>Who is in by which link.</summary>
    public Dictionary<string, MatchLink> Players { get; } = [];

    /// <summary>Where clients reach both servers.</summary>
    public string Host { get; init; } = "127.0.0.1";
    public int Port { get; set; }
    public int BattlePort { get; set; }

    public bool IsLoggedIn(string player, string token) => isLoggedIn(player, token);

    /// <summary>Opens a battle's room; who comes first leads it. Against each other every second one is in the other team.</summary>
    public (string Room, int Port) Open(bool isPvp, int stage, IReadOnlyList<(string Player, string Name, string Sealed)> members)
    {
        lock (battles)
            return (battles.Open(isPvp, stage, [.. members.Select((m, i) => new Seat(m.Player, m.Name, (sbyte)(isPvp ? i % 2 : 0), seals.Open(m.Player, m.Sealed) ?? throw new Refusal(Code.BATTLE_LOCKEDROOM_UNSEAL_BATTLESETTING_FAIL)))]), BattlePort);
    }

    public void Answer(MatchLink link, IFlatbufferObject request)
    {
    }

    /// <summary>The client has hung up, or speaks for somebody else now.</summary>
    public void Leave(MatchLink link)
    {
    }
}
