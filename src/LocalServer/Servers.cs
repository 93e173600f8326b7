using System.Net;
using System.Net.NetworkInformation;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;

namespace Varno.LocalServer;

/// <summary>All servers of the game on this machine: content, global and game server by HTTP, and the community server.</summary>
public sealed class Servers : IAsyncDisposable
{
    // The records carry ports as signed 16-bit numbers.
    private const int FirstPort = 20000, LastPort = 32767;

    private readonly WebApplication _web;
    private readonly CommunityServer _community;
    private readonly PlayerStore _store;

    private Servers(WebApplication web, CommunityServer community, PlayerStore store, string address) => (_web, _community, _store, Address) = (web, community, store, address);

    /// <summary>Where clients find the server list: the address of the content server.</summary>
    public string Address { get; }

    /// <summary>
    /// Starts them all. <paramref name="content"/> holds the built assets, <paramref name="state"/> what players have.
    /// The game's days go by <paramref name="clock"/>, or else by the machine's.
    /// </summary>
    public static async Task<Servers> Start(string content, string state, TimeProvider? clock = null)
    {
        var store = new PlayerStore(Path.Combine(state, "players.db"));
        var sessions = new Sessions();
        var community = new CommunityServer(sessions.IsLoggedIn);
        int port = FreePort(FirstPort);
        community.Start(FreePort(port + 1));
        string address = $"http://127.0.0.1:{port}";
        var tables = new ServerTables(content) { Pages = address + "/pages/" };

        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.ConfigureKestrel(k =>
        {
            k.Listen(IPAddress.Loopback, port);
            k.Limits.MaxRequestBodySize = 4 << 20;
        });
        WebApplication web = builder.Build();
        var files = new ContentFiles(content, address, community.Port, tables.PatchVersion);
        var answers = new AnswerDesk(store, tables, sessions, clock ?? TimeProvider.System);
        web.Run(context => context.Request.Method == "POST" ? answers.Serve(context) : files.Serve(context));
        await web.StartAsync();
        return new(web, community, store, address + "/cdn");
    }

    private static int FreePort(int from)
    {
        HashSet<int> taken = [.. IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(e => e.Port)];
        for (int port = from; port <= LastPort; port++)
            if (!taken.Contains(port)) return port;
        throw new InvalidOperationException("there is no free port for the local server");
    }

    /// <inheritdoc/>
    public async ValueTask DisposeAsync()
    {
        _community.Dispose();
        await _web.StopAsync();
        await _web.DisposeAsync();
        _store.Dispose();
    }
}
