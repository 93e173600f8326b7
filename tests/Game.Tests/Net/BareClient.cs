using System.Text;
using System.Text.Json.Nodes;

namespace Varno.Game.Tests;

/// <summary>A login of its own at the game server, which speaks the bare protocol: the game itself sends one request at a time, and each once.</summary>
internal sealed class BareClient : IDisposable
{
    private readonly HttpClient _http = new();
    private readonly string _game;
    private string _code = "";

    private BareClient(string game) => _game = game;

    public string Token { get; private set; } = "";
    public string PlayerId { get; private set; } = "";

    /// <summary>Logs in to the account of that name; there, a login before ends.</summary>
    public static async Task<BareClient> LogIn(string account)
    {
        GameServerInfo servers = ServerConfig.Instance.ServerSetting!;
        using var client = new BareClient(servers.Game[0].Zone[0].Host);
        SdkLoginCallBackRes code = (await client.Send<SdkLoginCallBackRes>(servers.Global, new SdkLoginCallBackReq { GameData = $$"""{"sdkUserId":"{{account}}"}""" })).Answer!;
        client._code = code.RetCode;
        return await client.LogInAgain(account);
    }

    /// <summary>With the code that this login has used.</summary>
    public async Task<BareClient> LogInAgain(string account)
    {
        var client = new BareClient(_game) { _code = _code };
        LoginToServerRes login = (await Send<LoginToServerRes>(_game, new LoginToServerReq { Account = account, Password = _code })).Answer!;
        client._http.DefaultRequestHeaders.TryAddWithoutValidation("authorization", login.Token);
        (client.Token, client.PlayerId) = (login.Token, login.PlayerID);
        return client;
    }

    /// <summary>Sends a request with that number. Tells the answer, or why there is none.</summary>
    public Task<(T? Answer, Code Refusal)> Ask<T>(int number, IRequest request) where T : class
    {
        request.SeqID = number;
        return Send<T>(_game, request);
    }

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
