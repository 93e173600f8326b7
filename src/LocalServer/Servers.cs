using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Varno.LocalServer.Account;
using Varno.LocalServer.Friends;
using Varno.LocalServer.Rooms;

namespace Varno.LocalServer;

/// <summary>All servers of the game on this machine: content, global and game server by HTTP, and the community, match and battle servers.</summary>
public sealed class Servers : IAsyncDisposable
{
    // The records carry ports as signed 16-bit numbers.
    private const int FirstPort = 20000, LastPort = 32767;
    private const string Content = "/cdn";
    /// <summary>What operators say while the servers run; it lies beside the players.</summary>
    public const string OperatorsFile = "operators.json";

    private readonly WebApplication _web;
    private readonly SocketServer[] _sockets;
    private readonly PlayerStore _store;
    private readonly AnswerDesk _answers;
    private readonly ServerTables _tables;
    private readonly Gathering _gathering;

    private Servers(WebApplication web, SocketServer[] sockets, PlayerStore store, AnswerDesk answers, ServerTables tables, Gathering gathering, string address) =>
        (_web, _sockets, _store, _answers, _tables, _gathering, Address) = (web, sockets, store, answers, tables, gathering, address);

    /// <summary>Where clients find the server list: the address of the content server.</summary>
    public string Address { get; }
    /// <summary>Where clients on other machines in its network find it; null if this machine is in none. The network that leads on to others comes first.</summary>
    public string? AddressForVisitors => (from way in NetworkInterface.GetAllNetworkInterfaces()
        where way is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback }
        let known = way.GetIPProperties()
        orderby known.GatewayAddresses.Count == 0
        from own in known.UnicastAddresses
        where own.Address.AddressFamily == AddressFamily.InterNetwork
        select Address.Replace($"{IPAddress.Loopback}", $"{own.Address}")).FirstOrDefault();
    /// <summary>Nobody else held the usual port.</summary>
    public bool IsWhereExpected => Address == AddressAt(FirstPort) + Content;

    /// <summary>
    /// Starts them all. <paramref name="content"/> holds the built assets, <paramref name="state"/> what players have.
    /// Only this machine is let in, unless others <paramref name="mayVisit"/>. The game's days go by <paramref name="clock"/>, or else by the machine's. Only tests say how many <paramref name="rounds"/> a password is reckoned: players' passwords have as many as they need.
    /// </summary>
    public static async Task<Servers> Start(string content, string state, TimeProvider? clock = null, int rounds = Passwords.Rounds, bool mayVisit = false)
    {
        clock ??= TimeProvider.System;
        string database = Path.Combine(state, "players.db");
        IPAddress from = mayVisit ? IPAddress.Any : IPAddress.Loopback;
        var visitors = new Visitors(clock);
        TcpListener door = null!;
        int port = TakePort(FirstPort, p => (door = new(from, p)).Start());
        string address = AddressAt(port);
        // These three know nothing of the players, whose database is readied meanwhile. Whoever asks before all is ready waits.
        var ready = new TaskCompletionSource<RequestDelegate>();
        Task<WebApplication> opening = Task.Run(() => Open(door, visitors, async context => await (await ready.Task)(context)));
        Task<ServerTables> reading = Task.Run(() => new ServerTables(content));
        Task<Pages> writing = Task.Run(() => new Pages(content));
        try
        {
            SpareCopy.Ready(database);
            var store = new PlayerStore(database, clock);
            ServerTables tables = await reading;
            Call.SetZone(store, tables, clock.GetUtcNow().ToUnixTimeSeconds());
            var rooms = new BattleRooms(clock);
            var sessions = new Sessions(rooms, store.Accounts.OwnerOf, new(clock, rounds));
            AnswerDesk? answers = null;
            Gathering? gathering = null;
            var community = new CommunityServer(new(sessions.IsLoggedIn, sessions.TakeChatToken, name => tables[name], clock)
            {
                StandingOf = player => answers?.StandingOf(player), Invited = (owner, room, player) => gathering?.Invite(owner, room, player),
            }, database);
            answers = new(store, tables, sessions, community, new(Path.Combine(state, OperatorsFile), tables), visitors, clock);
            var battle = new BattleServer(sessions.IsLoggedIn, rooms);
            gathering = new Gathering(rooms, sessions.Seals, tables, sessions.IsLoggedIn, answers.Enter);
            var match = new MatchServer(gathering);
            sessions.HangUp = player => Array.ForEach<SocketServer>([community, match, battle], server => server.HangUp(player));
            Pages pages = await writing;
            (pages.Calendar, pages.Read) = (answers.Calendar, sessions.Readers.Read);
            community.Settle(new(tables), (player, key) => pages.Text(key, sessions.LanguageOf(player)), pages.InAll);
            community.Follow(store.Guilds, tables);
            community.Visitors = battle.Visitors = match.Visitors = visitors;
            int next = TakePort(port + 1, p => community.Start(p, from));
            gathering.BattlePort = TakePort(next + 1, p => battle.Start(p, from));
            gathering.Port = TakePort(gathering.BattlePort + 1, p => match.Start(p, from));
            var files = new ContentFiles(content, pages, community.Port, match.Port, tables.PatchVersion, store.Accounts.ServerId, answers.HasPresent);
            ready.SetResult(context => context.Request.Method == "POST" ? visitors.Answer(context.Connection.RemoteIpAddress, () => answers.Serve(context)) : files.Serve(context));
            WebApplication web = await opening;
            _ = AnswerOnce(address);
            return new(web, [community, match, battle], store, answers, tables, gathering, address + Content);
        }
        catch
        {
            await (await opening).DisposeAsync();
            throw;
        }
    }

    /// <summary>The first answer takes much longer than all others; here nobody waits for it.</summary>
    private static async Task AnswerOnce(string address)
    {
        try
        {
            using var web = new HttpClient();
            await web.GetByteArrayAsync(address + "/cdn/list");
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException) { }
    }

    private static async Task<WebApplication> Open(TcpListener door, Visitors visitors, RequestDelegate serve)
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.ConfigureKestrel(k =>
        {
            k.Listen((IPEndPoint)door.LocalEndpoint, listen => listen.Use(next => line => visitors.Serve(line.RemoteEndPoint, () => next(line))));
            k.Limits.MaxRequestBodySize = 4 << 20;
        });
        builder.WebHost.UseSockets(s => s.CreateBoundListenSocket = _ => door.Server);
        WebApplication web = builder.Build();
        web.Run(serve);
        await web.StartAsync();
        return web;
    }

    /// <summary>Where players are sent to fight. Tests put worse lines before it.</summary>
    public int BattlePort { get => _gathering.BattlePort; set => _gathering.BattlePort = value; }

    /// <summary>Whether new players have the story's beginning behind them. No request leads here: it is for tours and tests, which want to get home.</summary>
    public bool StartsAtHome { set => _tables.StartsAtHome = value; }

    /// <summary>Gives something to whoever is logged in with a token, as a reward would. No request leads here: it is for tours, which need things to show.</summary>
    public (NetRewardsEntity Rewards, NetPlayerInfo Player) Give(string token, RewardType type, int id, int amount) => _answers.Give(token, type, id, amount);

    /// <summary>Clears all stages that must be cleared before one, and tells which. No request leads here: it is for tours and tests, which begin anywhere.</summary>
    public List<NetStageInfo> LeadTo(string token, int stage) => _answers.LeadTo(token, stage);

    /// <summary>Adds to what the player's guild has. No request leads here: it is for tours and tests.</summary>
    public void Enrich(string token, int money, int score) => _answers.Enrich(token, money, score);

    private static string AddressAt(int port) => $"http://127.0.0.1:{port}";

    /// <summary>Finds the first free port by taking it: other servers may be starting at the same moment.</summary>
    private static int TakePort(int from, Action<int> listen)
    {
        // Windows lets two programs have one port, if only one of them has it for all networks. Whoever plays would then meet either.
        HashSet<int> taken = OperatingSystem.IsWindows() ? [.. IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(other => other.Port)] : [];
        for (int port = from; port <= LastPort; port++)
            try
            {
                if (taken.Contains(port)) continue;
                listen(port);
                return port;
            }
            catch (SocketException) { }
        throw new InvalidOperationException("there is no free port for the local server");
    }

    /// <inheritdoc/>
    public async ValueTask DisposeAsync()
    {
        foreach (SocketServer server in _sockets) server.Dispose();
        await _web.StopAsync();
        await _web.DisposeAsync();
        _store.Dispose();
    }
}
