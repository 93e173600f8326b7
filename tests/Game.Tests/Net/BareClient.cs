using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Varno.Game.Tests;

/// <summary>A login of its own at the game server, which speaks the bare protocol: the game itself sends one request at a time, and each once.</summary>
internal sealed class BareClient : IDisposable
{
    private readonly HttpClient _http = new();
    private readonly string _game, _global;
    private string _code = "";

    private BareClient(string game, string global) => (_game, _global) = (game, global);

    public string Token { get; private set; } = "";
    public string PlayerId { get; private set; } = "";
    public string Birth { get; private set; } = "";

    /// <summary>The key that stands for an account which tests call by a name.</summary>
    public static string Key(string account) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(account)));

    /// <summary>Logs in to the account of that name; there, a login before ends.</summary>
    /// <param name="town">Its place in the server list.</param>
    public static Task<BareClient> LogIn(string account, int town = 0) => LogInWith(Key(account), town);

    public static async Task<BareClient> LogInWith(string key, int town = 0)
    {
        GameServerInfo servers = ServerConfig.Instance.ServerSetting!;
        using var client = new BareClient(servers.Game[0].Zone[town].Host, servers.Global);
        SdkLoginCallBackRes code = (await client.AskGlobal<SdkLoginCallBackRes>(new SdkLoginCallBackReq { GameData = $$"""{"sdkUserId":"{{key}}"}""" })).Answer!;
        client._code = code.RetCode;
        return await client.UseCode(key);
    }

    /// <summary>With the code that this login has used.</summary>
    public Task<BareClient> LogInAgain(string account) => UseCode(Key(account));

    private async Task<BareClient> UseCode(string key)
    {
        var client = new BareClient(_game, _global) { _code = _code };
        LoginToServerRes login = (await Send<LoginToServerRes>(_game, new LoginToServerReq { Account = key, Password = _code, AppVersion = ApiCommon.Fingerprint })).Answer ?? new();
        client._http.DefaultRequestHeaders.TryAddWithoutValidation("authorization", login.Token);
        (client.Token, client.PlayerId, client.Birth) = (login.Token, login.PlayerID, login.BirthTime);
        return client;
    }

    /// <summary>Sends a request with that number. Tells the answer, or why there is none.</summary>
    public Task<(T? Answer, Code Refusal)> Ask<T>(int number, IRequest request) where T : class
    {
        request.SeqID = number;
        return Send<T>(_game, request);
    }

    /// <summary>The same at the server that answers also those who haven't logged in.</summary>
    public Task<(T? Answer, Code Refusal)> AskGlobal<T>(IRequest request) where T : class => Send<T>(_global, request);

    private async Task<(T? Answer, Code Refusal)> Send<T>(string server, IRequest request) where T : class
    {
        using HttpResponseMessage answer = await _http.PostAsync($"{server}/{request.GetType().Name}", new StringContent(AesCrypto.Encode(JsonHelper.Serialize(request))));
        byte[] body = await answer.Content.ReadAsByteArrayAsync();
        return answer.IsSuccessStatusCode
            ? (JsonHelper.Deserialize<T>(AesCrypto.Decode(Encoding.ASCII.GetString(LZ4Helper.DecodeWithoutHeader(body)))), Code.SYSTEM_NONE)
            : (null, (Code)(int)JsonNode.Parse(body)!["_b"]!);
    }

    public void Dispose() => _http.Dispose();
}
