using System.Text.Json;
using System.Text.Json.Nodes;

namespace Varno.Screens.Title;

/// <summary>Stands behind the start-up: the moon, the name, and the title's music before anything is downloaded.</summary>
public sealed class TitleUI : VarnoUIBase
{
    private const string BEM_AUDIO = "bgm_title_moonrise";
    private static readonly string[] us_Countries = ["US", "CA", "GB", "IE"];

    [Bound] private Text textVersion = null!;

    private readonly CuePlayer player = new();

    protected override void OnStarted()
    {
        _EscapeEvent = EscapeEvent.CLOSE_GAME;
        textVersion.Value = VarnoGameManager.AppVersion_TitleUI;
        player.SetFile(Path.Combine(AppFiles.StreamingDir, "hca", BEM_AUDIO + ".hca"));
        player.Volume = Save.Setting.BgmVol;
        player.Start();
        ParseData();
    }

    protected override void OnRemoved() => player.Dispose();

    /// <summary>Recommends a world by the country that the publisher names.</summary>
    private static void ParseData()
    {
        ServerConfig config = ServerConfig.Instance;
        try
        {
            string? country = string.IsNullOrEmpty(Save.CountryInfo) ? null : (string?)JsonNode.Parse(Save.CountryInfo)?["countryCode"];
            config.recommendRegion = country is null || us_Countries.Contains(country) ? ServerConfig.RegionServer.North_America : ServerConfig.RegionServer.Europe;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) { Log.Warn("the saved country can't be read"); }
    }
}
