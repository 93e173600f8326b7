using System.Security.Cryptography;
using System.Text;

namespace Varno.LocalServer.Rooms;

/// <summary>
/// Signs what a player brings into a battle with others, so that the other servers can trust it although the client carries it there.
/// A seal is good for one player, and for as long as the servers run.
/// </summary>
internal sealed class Seals
{
    private const int Length = 2 * HMACSHA256.HashSizeInBytes;

    private readonly byte[] _key = RandomNumberGenerator.GetBytes(32);

    public string Seal(string player, string setting) => Sign(player, setting) + setting;

    /// <summary>What was sealed for this player; null when it wasn't.</summary>
    public string? Open(string player, string? text)
    {
        if (text is null || text.Length < Length) return null;
        string setting = text[Length..];
        return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Sign(player, setting)), Encoding.UTF8.GetBytes(text[..Length])) ? setting : null;
    }

    /// <summary>The name of the player whose setting it is.</summary>
    public static string NameIn(string setting) => JsonHelper.TryDeserialize(setting, out NetSealBattleSettingInfo? sealedSetting) ? sealedSetting.PlayerInfo.Nickname : "";

    private string Sign(string player, string setting) => Convert.ToHexString(HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes($"{player}\n{setting}")));
}
