namespace Varno.Screens.Profile;

/// <summary>What a player tells others, unpacked. It comes from other people's machines: whatever can't be read counts as nothing.</summary>
internal sealed class PlayerProfile(SocketPlayerInfoTmp told)
{
    public SocketPlayerHUD Hud { get; } = JsonHelper.TryDeserialize(told.PlayerHUD, out SocketPlayerHUD? hud) ? hud : new();
    public SocketPlayerInfo Strength { get; } = JsonHelper.TryDeserialize(told.InfoJSON, out SocketPlayerInfo? info) ? info : new();
    public List<CharacterInfo> Heroes { get; } = Records<CharacterInfo>(told.CharJSON, hero => hero.netInfo is { } own && Data.CHARACTER_TABLE_DICT.ContainsKey(own.CharacterID));
    public List<WeaponInfo> Weapons { get; } = Records<WeaponInfo>(told.WeaponJSON, weapon => weapon.netInfo is { } own && Data.WEAPON_TABLE_DICT.ContainsKey(own.WeaponID));
    public List<ChipInfo> Chips { get; } = Records<ChipInfo>(told.ChipJSON, chip => chip.netChipInfo is { } own && Data.DISC_TABLE_DICT.ContainsKey(own.ChipID));
    public List<EquipInfo> Gear { get; } = Records<EquipInfo>(told.EquipJSON, piece => piece.netEquipmentInfo is { } own && Data.EQUIP_TABLE_DICT.ContainsKey(own.EquipItemID));
    public List<int> Titles { get; } = JsonHelper.TryDeserialize(PackedText.Read(told.TitleJSON), out List<int>? titles) ? titles : [];

    private static List<T> Records<T>(string? packed, Predicate<T> isKnown) where T : class => [.. PackedText.Read<T>(packed).Values.OfType<T>().Where(record => isKnown(record))];
}
