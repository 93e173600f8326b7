using System.Security.Cryptography;

namespace Varno.Engine;

/// <summary>An account that this profile knows: its key, and by what the player recognises it.</summary>
/// <param name="Key">Empty for nobody: then everybody has left that server's list.</param>
/// <param name="Id">The player's id at the servers, once he has been there.</param>
/// <param name="Type">"guest", or the kind of name that leads to it; empty as long as nobody has said.</param>
/// <param name="Server">Where the key counts. The first guests had one for all servers.</param>
/// <param name="Town">Where he was last; 0 as long as nobody has said.</param>
public sealed record KnownAccount(string Key, string Name = "", int Level = 0, string Id = "", string Type = "guest", string Server = "", int Town = 0);

/// <summary>The publisher's accounts. Here a list of this profile stands in for them: whoever plays is the first. Every answer comes in a later frame than the question.</summary>
public static class Publisher
{
    /// <summary>Codes of the answers.</summary>
    public const int Started = 1001, LoggedIn = 1101, LoginFailed = 1102, Switched = 1201, Cancelled = 1401, LoggedOut = 1404, Bound = 1407;

    private const string AccountsKey = "PublisherAccounts", FirstGuestKey = "PublisherGuest";
    private const int KeyLength = 24;

    private static readonly Queue<Action> Answers = [];
    private static Action<int, string>? _user;
    private static List<KnownAccount>? _accounts;
    private static string _last = "";

    static Publisher() => Statics.OnReset(() =>
    {
        Answers.Clear();
        (_user, _accounts, _last, IsOut, ChannelId, ContentAddress) = (null, null, "", false, "", "");
        Server = "";
    });

    /// <summary>The shop that the game came from; empty on a desktop.</summary>
    public static string ChannelId { get; set; } = "";
    /// <summary>The content server of that shop, if it has one.</summary>
    public static string ContentAddress { get; set; } = "";

    /// <summary>Whoever played has logged out, and nobody has come in yet.</summary>
    public static bool IsOut { get; private set; }

    /// <summary>Which servers the game has found. Each has players of its own.</summary>
    public static string Server
    {
        get;
        set
        {
            field = value;
            // A guest without a server has played at all of them.
            if (value.Length > 0 && !All.Exists(known => known.Server == value) && All.Find(known => known.Server.Length == 0) is { } guest) Keep([.. All, new(guest.Key, Server: value)]);
        }
    } = "";

    /// <summary>Those who play at these servers, the last one first.</summary>
    public static IReadOnlyList<KnownAccount> Accounts => All.FindAll(known => known.Server == Server && known.Key.Length > 0);

    private static List<KnownAccount> All => _accounts ??= Prefs.Safe<List<KnownAccount>>(AccountsKey) ?? (Prefs.GetOnce(FirstGuestKey) is { Length: > 0 } guest ? [new(guest)] : []);

    /// <summary>Starts the service; every later answer about the player goes to this receiver, with a code and a JSON text.</summary>
    public static void Start(Action<int, string> answer)
    {
        _user = answer;
        Answer(Started);
    }

    /// <summary>Logs in whoever was here last, or a new guest if nobody was: "sdkUserId", "platformUserId" and "type".</summary>
    public static void Login()
    {
        if (IsOut)
        {
            Answer(Cancelled);
            return;
        }
        // A guest whose key can't be kept would be lost with the next start.
        if (Accounts.Count == 0 && !AppFiles.CanWrite())
        {
            Answer(LoginFailed);
            return;
        }
        if (Accounts.Count == 0) AddGuest();
        KnownAccount now = Accounts[0];
        int code = _last.Length > 0 && _last != now.Key ? Switched : LoggedIn;
        _last = now.Key;
        Answer(code, $$"""{"sdkUserId":"{{now.Key}}","platformUserId":"{{now.Type}}","type":"{{now.Type}}"}""");
    }

    /// <summary>The next login is that of somebody who has yet to be chosen.</summary>
    public static void Logout()
    {
        IsOut = true;
        Answer(LoggedOut);
    }

    /// <summary>Somebody who has never played.</summary>
    public static void AddGuest() => Choose(new(RandomNumberGenerator.GetHexString(KeyLength, lowercase: true)));

    /// <summary>This one plays from now on. Others stay known.</summary>
    public static void Choose(KnownAccount account)
    {
        IsOut = false;
        Keep([account with { Server = Server }, .. Without(account.Key)]);
    }

    /// <summary>Whoever plays has other features now. Somebody who has come back by another way is on the list once.</summary>
    public static void Describe(Func<KnownAccount, KnownAccount> change)
    {
        if (!IsOut && Accounts is [var old, ..] && change(old) is var now && now != old) Keep([now, .. Without(old.Key).Where(known => known.Server != Server || known.Id.Length == 0 || known.Id != now.Id)]);
    }

    /// <summary>An account leaves the list; if it was the one that plays, nobody does.</summary>
    public static void Forget(KnownAccount account)
    {
        IsOut |= Accounts is [var first, ..] && first.Key == account.Key;
        List<KnownAccount> others = [.. Without(account.Key)];
        Keep(others.Exists(known => known.Server == Server) ? others : [.. others, new("", Server: Server)]);
    }

    /// <summary>At other servers the same key may still be somebody's only one.</summary>
    private static IEnumerable<KnownAccount> Without(string key) => All.Where(known => known.Key != key || known.Server != Server);

    private static void Keep(List<KnownAccount> accounts) => Prefs.SetSafe(AccountsKey, _accounts = accounts);

    /// <summary>The account that plays has got a name at the servers: "openId" and "oauth_type".</summary>
    public static void Bind(string name, string type)
    {
        Describe(account => account with { Type = type });
        Answer(Bound, $$"""{"openId":{{System.Text.Json.JsonSerializer.Serialize(name)}},"oauth_type":"{{type}}"}""");
    }

    private static void Answer(int code, string json = "{}") => Answers.Enqueue(() => _user?.Invoke(code, json));

    /// <summary>Asks for "country", "device" or "contentAddress"; an unknown question has an empty answer.</summary>
    public static void Query(string what, Action<string> answer) => Answers.Enqueue(() => answer(what switch
    {
        "country" => """{"countryCode":"TW"}""",
        "device" => $$"""{"deviceId":"","os":"Linux","osVersion":"","appVersion":"1.0","deviceType":"Desktop","deviceModel":"Desktop"}""",
        "contentAddress" => ContentAddress,
        _ => "",
    }));

    internal static void Step()
    {
        for (int count = Answers.Count; count > 0; count--)
            try { Answers.Dequeue()(); }
            catch (Exception e) { Log.Error("an answer of the publisher", e); }
    }
}
