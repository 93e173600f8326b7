using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Varno.LocalServer;

/// <summary>One login: whose it is, and its last request with the answer, in case that got lost.</summary>
internal sealed class Session(string playerId, string account, SemaphoreSlim turn)
{
    /// <summary>One for each player, whichever login asks.</summary>
    public SemaphoreSlim Turn => turn;
    public string PlayerId => playerId;
    public string Account => account;
    /// <summary>Its name and its text, which holds its number.</summary>
    public (string Name, string Json) LastRequest;
    public byte[] LastAnswer = [];
}

/// <summary>Who is logged in. A player's second login ends the first.</summary>
internal sealed class Sessions
{
    private readonly ConcurrentDictionary<string, Session> _byToken = [];
    private readonly ConcurrentDictionary<string, SemaphoreSlim> _turns = [];
    private readonly ConcurrentDictionary<string, string> _tokenOf = [], _codes = [], _chatTokens = [];

    /// <summary>The one-time code with which an account may log in to the game server.</summary>
    public string GiveCode(string publisherData)
    {
        string code = RandomNumberGenerator.GetHexString(32, lowercase: true);
        _codes[code] = AccountOf(publisherData);
        return code;
    }

    private static string AccountOf(string data)
    {
        try
        {
            JsonNode? node = JsonNode.Parse(data);
            if (node is JsonObject wrapped && (string?)wrapped["resData"] is { } inner) node = JsonNode.Parse(inner);
            return node is JsonObject ? (string?)node["sdkUserId"] ?? "" : "";
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) { return ""; }
    }

    /// <summary>Whether the code was given to this account; it counts once.</summary>
    public bool TakeCode(string code, string account) => account.Length > 0 && _codes.TryRemove(code, out string? owner) && owner == account;

    public string Open(string playerId, string account)
    {
        string token = RandomNumberGenerator.GetHexString(48, lowercase: true);
        _byToken[token] = new(playerId, account, _turns.GetOrAdd(playerId, _ => new(1, 1)));
        if (_tokenOf.TryGetValue(playerId, out string? old)) _byToken.TryRemove(old, out _);
        _tokenOf[playerId] = token;
        return token;
    }

    /// <summary>The proof that a line to all zones has been paid for. Only the player's newest one counts.</summary>
    public string GiveChatToken(string playerId) => _chatTokens[playerId] = RandomNumberGenerator.GetHexString(32, lowercase: true);

    public bool TakeChatToken(string playerId, string token) => _chatTokens.TryRemove(KeyValuePair.Create(playerId, token));

    public Session? Find(string token) => _byToken.GetValueOrDefault(token);

    public bool IsLoggedIn(string playerId, string token) => Find(token)?.PlayerId == playerId;
}
