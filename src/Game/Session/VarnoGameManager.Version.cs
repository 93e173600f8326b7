using System.Globalization;

namespace Varno.Game;

/// <summary>Which version of the game this is, as the title says it.</summary>
public sealed partial class VarnoGameManager
{
    /// <summary>What servers are told: they turn away a copy that speaks otherwise than they do.</summary>
    public static string Spoken => $"{ServerConfig.App_Version}.{ApiCommon.Fingerprint}";

    public static string AppVersion_TitleUI => ServerConfig.App_Version;

    /// <summary>Also tells the versions of content, protocols and tables, for whoever reads a picture that a player sends.</summary>
    public static string AppVersion
    {
        get
        {
            string patch = ServerConfig.Instance.PatchVer.ToString(CultureInfo.InvariantCulture).PadRight(3, '0');
            return $"{AppVersion_TitleUI} · {patch}{ApiCommon.ProtocolVersionAndroid:00}{SocketCommon.ProtocolVersion:00}{TableVersion()}";
        }
    }

    private static string TableVersion()
    {
        int version = VarnoDataReader.Instance["CONST_CONVERT_VERSION_KEY"];
        if (version == 0) return "";
        string text = version.ToString(CultureInfo.InvariantCulture);
        text = text.Insert(Math.Max(0, text.Length - 4), ".");
        return text.Insert(Math.Max(0, text.Length - 7), ".");
    }
}
