namespace Varno.Screens.Profile;

/// <summary>What a player tells others, unpacked. It comes from other people's machines: whatever can't be read counts as nothing.</summary>
internal sealed class PlayerProfile(SocketPlayerInfoTmp told)
{
    /// <summary>Pieces of gear that are shown. The same one can be owned often; of everything else there is one.</summary>
    private const int MostGear = 300;

    public SocketPlayerHUD Hud { get; } = JsonHelper.TryDeserialize(told.PlayerHUD, out SocketPlayerHUD? hud) ? hud : new();
    public SocketPlayerInfo Strength { get; } = JsonHelper.TryDeserialize(told.InfoJSON, out SocketPlayerInfo? info) ? info : new();
    public List<CharacterInfo> Heroes { get; } = Records<CharacterInfo>(told.CharJSON, hero => hero.netInfo is { } own && Data.CHARACTER_TABLE_DICT.ContainsKey(own.CharacterID), hero => hero.netInfo!.CharacterID);
    public List<WeaponInfo> Weapons { get; } = Records<WeaponInfo>(told.WeaponJSON, weapon => weapon.netInfo is { } own && Data.WEAPON_TABLE_DICT.ContainsKey(own.WeaponID), weapon => weapon.netInfo!.WeaponID);
    public List<ChipInfo> Chips { get; } = Records<ChipInfo>(told.ChipJSON, chip => chip.netChipInfo is { } own && Data.DISC_TABLE_DICT.ContainsKey(own.ChipID), chip => chip.netChipInfo!.ChipID);
    public List<EquipInfo> Gear { get; } = Records<EquipInfo>(told.EquipJSON, piece => piece.netEquipmentInfo is { } own && Data.EQUIP_TABLE_DICT.ContainsKey(own.EquipItemID), piece => piece.netEquipmentInfo!.EquipmentID, MostGear);
    public List<int> Titles { get; } = JsonHelper.TryDeserialize(PackedText.Read(told.TitleJSON), out List<int>? titles) ? [.. titles.Distinct().Where(Data.CUSTOMIZE_TABLE_DICT.ContainsKey)] : [];

    private static List<T> Records<T>(string? packed, Func<T, bool> isKnown, Func<T, int> id, int most = int.MaxValue) where T : class =>
        [.. PackedText.Read<T>(packed).Values.OfType<T>().Where(isKnown).DistinctBy(id).Take(most)];
}
