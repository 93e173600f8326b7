using System.Security.Cryptography;

namespace Varno.Engine;

/// <summary>The publisher's accounts. Here a guest account of this machine stands in for them. Every answer comes in a later frame than the question.</summary>
public static class Publisher
{
    /// <summary>Codes of the answers.</summary>
    public const int Started = 1001, LoggedIn = 1101;
    private const string GuestKey = "PublisherGuest";

    private static readonly Queue<Action> Answers = [];
    private static Action<int, string>? _user;

    static Publisher() => Statics.OnReset(() => { Answers.Clear(); (_user, ChannelId, ContentAddress) = (null, "", ""); });

    /// <summary>The shop that the game came from; empty on a desktop.</summary>
    public static string ChannelId { get; set; } = "";
    /// <summary>The content server of that shop, if it has one.</summary>
    public static string ContentAddress { get; set; } = "";

    /// <summary>The guest's id: random, and the same for this profile.</summary>
    public static string GuestId => Prefs.Once(GuestKey, () => RandomNumberGenerator.GetHexString(24, lowercase: true));

    /// <summary>Starts the service; every later answer about the player goes to this receiver, with a code and a JSON text.</summary>
    public static void Start(Action<int, string> answer)
    {
        _user = answer;
        Answer(Started, "{}");
    }

    /// <summary>Logs the player in: "sdkUserId", "platformUserId" and "type".</summary>
    public static void Login() => Answer(LoggedIn, $$"""{"sdkUserId":"{{GuestId}}","platformUserId":"guest-{{GuestId}}","type":"guest"}""");

    private static void Answer(int code, string json) => Answers.Enqueue(() => _user?.Invoke(code, json));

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
