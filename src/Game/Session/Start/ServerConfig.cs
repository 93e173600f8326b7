using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Varno.Game.Account;

namespace Varno.Game;

/// <summary>Where the game's servers and pages are: the list that the content server gives at the start, and the addresses made from it.</summary>
public sealed class ServerConfig : ManagedSingleton<ServerConfig>
{
    /// <summary>A zone in this state takes nobody in.</summary>
    private const int ClosedZone = 3;
    private const string SupportGame = "VRN", SupportSalt = "VarnoWorkshopSupport", FeedSalt = "VarnoWorkshopFeeds";
    public const string App_Version = "13.1";
    /// <summary>Where the content server keeps the list.</summary>
    private const string ListFolder = "kr";

    static ServerConfig() => Statics.OnReset(() => (ContentAddress, AddressService, CountryService, Opening, IsContentHere) = ("", "", "", null, false));

    /// <summary>The content server to ask when the publisher names none; the program sets it.</summary>
    public static string ContentAddress { get; set; } = "";

    /// <summary>The content server belongs to this program: its files lie on the same disk, and fetching them is worth no question.</summary>
    public static bool IsContentHere { get; set; }

    /// <summary>Brings that address once the servers on this machine stand. They get ready while the splash is shown.</summary>
    public static Task<string>? Opening { get; set; }

    /// <summary>Tells a caller its public address; the content server does when no other service is named.</summary>
    public static string AddressService { get => field.Length > 0 ? field : $"{ContentAddress}/caller/address"; set; } = "";
    /// <summary>Tells a caller's country as the second of several parts with ";" between them.</summary>
    public static string CountryService { get => field.Length > 0 ? field : $"{ContentAddress}/caller/country"; set; } = "";

    /// <summary>The list of servers; none until it has been fetched.</summary>
    public GameServerInfo? ServerSetting { get; set; }
    /// <summary>The version of tables and bundles.</summary>
    public int PatchVer { get; set; }
    public string LoginNoticeUrl { get; set; } = "";
    public string GameNoticeUrl { get; set; } = "";

    public string PatchUrl => $"{ServerSetting?.Patch}/{PatchVer}/";

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>The address of the server list.</summary>
    public string GetBinPath()
    {
        string root = VesaPROManager.Instance.voultCdnUrl;
        if (root.Length == 0)
        {
            root = ContentAddress;
            if (Publisher.ChannelId.Length > 0) Log.Error("the publisher named no content server; the usual one serves");
        }
        return $"{root.TrimEnd('/')}/{ListFolder}/{ListFolder}.{App_Version}.and.bin";
    }

    /// <summary>The game server of the zone chosen last, or an empty text.</summary>
    public string GetPreviousSelectedServerUrl()
    {
        int last = Save.LastChoseServiceZoneID;
        return ServerSetting?.Game.SelectMany(g => g.Zone).FirstOrDefault(z => z.ID == last && z.Status != ClosedZone)?.Host ?? "";
    }

    public string GetCustomerUrl()
    {
        string format = ServerSetting?.Customer ?? "";
        if (Save.DisplayPlayerId().Length == 0) return format;
        string time = SupportTime(), zone = Save.LastChoseServiceZoneID.ToString(CultureInfo.InvariantCulture);
        return Fill(format, Texts.GetUrlLanSupport(), SupportGame, zone, Save.CurrentPlayerID, "Desktop", time,
            GetPlatformChkCode(SupportSalt + SupportGame + Save.CurrentPlayerID + time + zone));
    }

    public string GetEventUrl() => Fill(ServerSetting?.Platform.Event ?? "", Texts.GetPlatformLan(), VarnoGameManager.Instance.WebToken);

    public string GetEventReddotUrl()
    {
        string[] values = [Texts.GetPlatformLan(), Save.LastChoseServiceZoneID.ToString(CultureInfo.InvariantCulture), Save.CurrentPlayerID, "Desktop", SupportTime()];
        return Fill(ServerSetting?.Platform.Notification ?? "", [.. values, GetPlatformChkCode(FeedSalt + string.Concat(values))]);
    }

    /// <summary>Lets the pages check that an address was made here.</summary>
    public static string GetPlatformChkCode(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    private static string SupportTime() => WallClock.UtcNow.AddHours(8).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>An address of the server list with its values in place; empty when they don't fit.</summary>
    public static string Fill(string format, params object[] values)
    {
        try { return string.Format(CultureInfo.InvariantCulture, format, values).Replace(" ", "%20"); }
        catch (FormatException)
        {
            Log.Error($"the server list holds an address that can't be filled: {format}");
            return "";
        }
    }
}
