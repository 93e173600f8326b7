using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Varno.LocalServer.Account;
using Varno.LocalServer.Rooms;

namespace Varno.LocalServer;

/// <summary>One login: whose it is, and the answers to its newest requests, in case they got lost.</summary>
internal sealed class Session(string playerId, int town, Language language, SemaphoreSlim turn)
{
    private const int MostAnswers = 8;

    /// <summary>Each request tells it anew: players choose another one while they are in.</summary>
    public Language Language { get; set; } = language;
    /// <summary>One for each account, whichever login asks, and in whichever town.</summary>
    public SemaphoreSlim Turn => turn;
    public string PlayerId => playerId;
    public int Town => town;

    /// <summary>The newest last, each with what stands for its request: that one may be long.</summary>
    private readonly List<(string Request, byte[] Answer)> _answers = [];
    private int _number;

    /// <summary>
    /// What the same request was answered before; null for a new one. A game that has given a request up takes its number for another,
    /// so several may share the newest. Older numbers were left behind: they must not count once more.
    /// </summary>
    public byte[]? Recall(int number, string name, string json)
    {
        if (number < _number) throw new Refusal(Code.SYSTEM_SEQID_NOT_CONTINUOUS);
        if (number != _number) _answers.Clear();
        _number = number;
        string request = Short(name, json);
        return _answers.Find(known => known.Request == request).Answer;
    }

    public byte[] Remember(string name, string json, byte[] answer)
    {
        if (_answers.Count == MostAnswers) _answers.RemoveAt(0);
        _answers.Add((Short(name, json), answer));
        return answer;
    }

    private static string Short(string name, string json) => name + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(json)));
}

/// <summary>Who is logged in. A player's second login ends the first.</summary>
/// <param name="ownerOf">Whose account a player belongs to.</param>
internal sealed class Sessions(BattleRooms battles, Func<string, string> ownerOf, Passwords passwords)
{
    private readonly ConcurrentDictionary<string, Session> _byToken = [];
    private readonly ConcurrentDictionary<string, SemaphoreSlim> _turns = [];
    private readonly ConcurrentDictionary<string, (string Code, LoginToServerRes Answer)> _logins = [];
    private readonly ConcurrentDictionary<string, string> _tokenOf = [], _chatTokens = [];

    // Anybody may ask for a code, so nobody may fill the memory with them.
    private const int LongestAccount = 200, LongestData = 1 << 14, MostCodes = 1000;
    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(10);
    private readonly ConcurrentDictionary<string, (string Account, long Since)> _codes = [];

    /// <summary>Proves what players bring into battles with others.</summary>
    public Seals Seals { get; } = new();

    /// <summary>Who reads the festivals' page.</summary>
    public Readers Readers { get; } = new();

    /// <summary>What leads to accounts beside their keys.</summary>
    public Passwords Passwords => passwords;

    /// <summary>Hangs up on a player, wherever he has a line.</summary>
    public Action<string> HangUp { get; set; } = _ => { };

    /// <summary>Where players fight together.</summary>
    public BattleRooms Battles => battles;

    /// <summary>The one-time code with which an account may log in to the game server.</summary>
    public string GiveCode(string publisherData)
    {
        string code = RandomNumberGenerator.GetHexString(32, lowercase: true), account = AccountOf(publisherData);
        foreach ((string old, (_, long since)) in _codes)
            if (battles.Is(LongestWait, since)) _codes.TryRemove(old, out _);
        if (_codes.Count >= MostCodes) _codes.TryRemove(_codes.MinBy(known => known.Value.Since).Key, out _);
        if (account.Length is > 0 and <= LongestAccount) _codes[code] = (account, battles.Now);
        return code;
    }

    private static string AccountOf(string data)
    {
        if (data.Length > LongestData) return "";
        try
        {
            JsonNode? node = JsonNode.Parse(data);
            if (node is JsonObject wrapped && (string?)wrapped["resData"] is { } inner) node = JsonNode.Parse(inner);
            return node is JsonObject ? (string?)node["sdkUserId"] ?? "" : "";
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) { return ""; }
    }

    /// <summary>Whether the code was given to this account; it counts once.</summary>
    public bool TakeCode(string code, string account) => _codes.TryRemove(code, out var known) && known.Account == account && !battles.Is(LongestWait, known.Since);

    /// <summary>Notes an account's newest login, in case its answer gets lost and it is sent again.</summary>
    public LoginToServerRes Remember(string account, string code, LoginToServerRes answer) => (_logins[account] = (code, answer)).Answer;

    public LoginToServerRes? Recall(string account, string code) => _logins.TryGetValue(account, out var last) && last.Code == code ? last.Answer : null;

    public string Open(string playerId, int town, Language language)
    {
        string token = RandomNumberGenerator.GetHexString(48, lowercase: true);
        _byToken[token] = new(playerId, town, language, TurnOf(playerId));
        _tokenOf.AddOrUpdate(playerId, token, (_, old) =>
        {
            _byToken.TryRemove(old, out Session? _);
            return token;
        });
        return token;
    }

    private SemaphoreSlim TurnOf(string playerId) => _turns.GetOrAdd(ownerOf(playerId), _ => new(1, 1));

    /// <summary>Does something while none of the account's requests is answered.</summary>
    public async Task<T> Alone<T>(string playerId, Func<T> act)
    {
        SemaphoreSlim turn = TurnOf(playerId);
        await turn.WaitAsync();
        try { return act(); }
        finally { turn.Release(); }
    }

    /// <summary>Whoever plays there has to stop at once: the account is somebody else's, or nobody's.</summary>
    public void End(string playerId)
    {
        if (_tokenOf.TryRemove(playerId, out string? token)) _byToken.TryRemove(token, out Session? _);
        foreach ((string key, (_, LoginToServerRes answer)) in _logins)
            if (answer.PlayerID == playerId) _logins.TryRemove(key, out _);
        HangUp(playerId);
    }

    public bool IsOpen(Session session) => Of(session.PlayerId) == session;

    /// <summary>The proof that a line to all zones has been paid for. Only the player's newest one counts.</summary>
    public string GiveChatToken(string playerId) => _chatTokens[playerId] = RandomNumberGenerator.GetHexString(32, lowercase: true);

    public bool TakeChatToken(string playerId, string token) => _chatTokens.TryRemove(KeyValuePair.Create(playerId, token));

    public Session? Find(string token) => _byToken.GetValueOrDefault(token);

    public Session? Of(string playerId) => _tokenOf.TryGetValue(playerId, out string? token) ? Find(token) : null;

    /// <summary>The language in which a player plays.</summary>
    public Language LanguageOf(string playerId) => Of(playerId)?.Language ?? Language.English;

    public bool IsLoggedIn(string playerId, string token) => Find(token)?.PlayerId == playerId;
}
