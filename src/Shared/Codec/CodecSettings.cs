namespace Varno.Shared;

/// <summary>The secrets that client and servers share. They come with the settings of a build or a server; these are the local server's.</summary>
public static class CodecSettings
{
    /// <summary>32 ASCII characters.</summary>
    public static string EncryptKey { get; set; } = Environment.GetEnvironmentVariable("VARNO_KEY") ?? "ClayRemembersWhatTheMoonForgets.";
    /// <summary>16 ASCII characters.</summary>
    public static string Iv { get; set; } = Environment.GetEnvironmentVariable("VARNO_IV") ?? "GoldInEveryCrack";
    /// <summary>One byte for each digit 0 to 9, from which the keys of bundle files are made.</summary>
    public static byte[] DigitKeys { get; set; } = [0x5A, 0x17, 0xC3, 0x8E, 0x29, 0xF4, 0x61, 0xB8, 0x3D, 0x96];
}
