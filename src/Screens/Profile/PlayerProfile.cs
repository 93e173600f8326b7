using System.Text;

namespace Varno.Screens.Profile;

/// <summary>What a player tells others, unpacked. It comes from other people's machines: whatever can't be read counts as nothing.</summary>
internal sealed class PlayerProfile(SocketPlayerInfoTmp told)
{
    private const int LongestList = 1 << 20;

    public SocketPlayerHUD Hud { get; } = JsonHelper.TryDeserialize(told.PlayerHUD, out SocketPlayerHUD? hud) ? hud : new();
    public SocketPlayerInfo Strength { get; } = JsonHelper.TryDeserialize(told.InfoJSON, out SocketPlayerInfo? info) ? info : new();
    public List<CharacterInfo> Heroes { get; } = Records<CharacterInfo>(told.CharJSON, hero => hero.netInfo is { } own && Data.CHARACTER_TABLE_DICT.ContainsKey(own.CharacterID));
    public List<WeaponInfo> Weapons { get; } = Records<WeaponInfo>(told.WeaponJSON, weapon => weapon.netInfo is { } own && Data.WEAPON_TABLE_DICT.ContainsKey(own.WeaponID));
    public List<ChipInfo> Chips { get; } = Records<ChipInfo>(told.ChipJSON, chip => chip.netChipInfo is { } own && Data.DISC_TABLE_DICT.ContainsKey(own.ChipID));
    public List<EquipInfo> Gear { get; } = Records<EquipInfo>(told.EquipJSON, piece => piece.netEquipmentInfo is { } own && Data.EQUIP_TABLE_DICT.ContainsKey(own.EquipItemID));
    public List<int> Titles { get; } = JsonHelper.TryDeserialize(Unpack(told.TitleJSON), out List<int>? titles) ? titles : [];

    private static List<T> Records<T>(string? packed, Predicate<T> isKnown) where T : class =>
        JsonHelper.TryDeserialize(Unpack(packed), out Dictionary<string, T?>? all) ? [.. all.Values.OfType<T>().Where(record => isKnown(record))] : [];

    private static string Unpack(string? packed)
    {
        try { return string.IsNullOrEmpty(packed) ? "" : Encoding.UTF8.GetString(LZ4Helper.DecodeWithHeader(Convert.FromBase64String(packed), LongestList)); }
        catch (Exception e) when (e is FormatException or InvalidDataException) { return ""; }
    }
}
