using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Varno.LocalServer;

/// <summary>Tells pages who reads them. Addresses end up in the history of browsers: what stands in them opens nothing else.</summary>
internal sealed class Readers
{
    private readonly ConcurrentDictionary<string, (string Token, bool HasRead)> _all = [];

    /// <summary>What the player's game puts into the address of the festivals' page.</summary>
    public string Invite(string player) => _all.AddOrUpdate(player, _ => (New(), false), (_, old) => old).Token;

    private static string New() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>Somebody has opened the page.</summary>
    public void Read(string token)
    {
        foreach ((string player, (string known, _)) in _all)
            if (known == token) _all[player] = (known, true);
    }

    public bool HasRead(string player) => _all.GetValueOrDefault(player).HasRead;
}
