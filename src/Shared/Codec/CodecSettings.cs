namespace Varno.Shared;

/// <summary>The secrets that client and servers share. They come with the settings of a build or a server; these are the local server's.</summary>
public static class CodecSettings
{
    /// <summary>32 ASCII characters.</summary>
    public static string EncryptKey { get; set; } = Environment.GetEnvironmentVariable("VARNO_KEY") ?? "ClayRemembersWhatTheMoonForgets.";
    /// <summary>16 ASCII characters.</summary>
    public static string Iv { get; set; } = Environment.GetEnvironmentVariable("VARNO_IV") ?? "GoldInEveryCrack";
}
