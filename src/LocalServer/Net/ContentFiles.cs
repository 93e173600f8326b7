using System.Net;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Varno.LocalServer.Operators;

namespace Varno.LocalServer;

/// <summary>Hands out the built assets, and the list in which clients find all servers.</summary>
internal sealed class ContentFiles(string folder, Pages pages, int communityPort, int matchPort, short version, string serverId, Func<string, bool> hasPresent)
{
    private readonly string _root = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
    /// <summary>Tells whether something waits for the player whose id follows.</summary>
    private const string Presents = "/cdn/caller/presents/";

    /// <summary>By which address a caller has found these servers: whatever he is told of lies there, too.</summary>
    public static string AddressOf(HttpContext context) => $"http://{new IPEndPoint(context.Connection.LocalIpAddress!, context.Connection.LocalPort)}";

    private byte[] Servers(string address, string host) => Encoding.UTF8.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(new GameServerInfo
    {
        Id = serverId, Patch = address + "/patch", Global = address + "/global", Notice = address + "/pages", Policy = address + "/pages/policy", Customer = address + "/pages/account",
        Community = new() { Host = host, Port = (short)communityPort }, Match = new() { Host = host, Port = (short)matchPort },
        Platform = new()
        {
            Event = address + "/pages/events/{1}", Popup = address + "/pages/board", Service = address + "/pages/rules/{0}", Policy = address + "/pages/privacy/{0}",
            Homepage = address + "/pages/home", Copyright = address + "/pages/rights", Notification = address + Presents + "{2}",
        },
        Game = [new() { Name = Named(language => pages.Text("GAME_TITLE", language)), Zone = [.. Towns.All.Select(town => new GameServerZoneInfo
        {
            ID = town.Id, Name = Named(language => pages.Text(town.Name, language)), Host = $"{address}/{Towns.AddressOf(town.Id)}", Best = (sbyte)(town.Id == Towns.First ? 1 : 0),
        })] }],
    })));

    private static GameServerNameInfo Named(Func<Language, string> name) => new()
    {
        ChineseTraditional = name(Language.ChineseTraditional), ChineseSimplified = name(Language.ChineseSimplified), Japanese = name(Language.Japanese), English = name(Language.English),
        Thai = name(Language.Thai), POR = name(Language.POR), SPA = name(Language.SPA), KOR = name(Language.KOR),
        French = name(Language.French), GER = name(Language.GER), RUS = name(Language.RUS),
    };

    public async Task Serve(HttpContext context)
    {
        // Names of bundles hold escaped slashes, and their files are named the same way: the address counts as it was sent.
        string path = (context.Features.Get<IHttpRequestFeature>()?.RawTarget ?? "/").Split('?')[0];
        if (path.StartsWith("/cdn/", StringComparison.Ordinal))
        {
            await context.Response.BodyWriter.WriteAsync(path switch
            {
                "/cdn/caller/address" => Encoding.ASCII.GetBytes($"{context.Connection.RemoteIpAddress}"),
                // Nobody can tell the country of a caller on the same machine.
                "/cdn/caller/country" => "2;;;"u8.ToArray(),
                _ when path.StartsWith(Presents, StringComparison.Ordinal) => hasPresent(path[Presents.Length..]) ? """{"result":"1"}"""u8.ToArray() : """{"result":"0"}"""u8.ToArray(),
                _ => Servers(AddressOf(context), $"{context.Connection.LocalIpAddress}"),
            });
            return;
        }
        if (pages.Find(path, context.Request.Headers.AcceptLanguage.ToString()) is { } page)
        {
            context.Response.ContentType = page[0] == '{' ? "application/json" : "text/html; charset=utf-8";
            await context.Response.BodyWriter.WriteAsync(page);
            return;
        }
        const string Patch = "/patch/";
        string versioned = $"{Patch}{version}/";
        string? name = path.StartsWith(versioned, StringComparison.Ordinal) ? path[versioned.Length..] : path.StartsWith(Patch, StringComparison.Ordinal) ? path[Patch.Length..] : null;
        string file = name is null ? "" : Path.GetFullPath(Path.Combine(_root, name));
        if (!file.StartsWith(_root, StringComparison.Ordinal) || !File.Exists(file))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        context.Response.ContentLength = new FileInfo(file).Length;
        await context.Response.SendFileAsync(file, context.RequestAborted);
    }
}
