using Varno.Game;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Every weapon, chip, card and piece of gear as lists show them. It needs the game's tables and pictures: the line "game" brings them.</summary>
internal sealed class ShowroomGoods : Component
{
    [Bound] private RectTransform _grid = null!;

    protected override void OnStarted()
    {
        AssetBundleScriptableObject paths = AssetBundleScriptableObject.Instance;
        Net.playerInfo.netPlayerInfo ??= new();
        foreach (WEAPON_TABLE row in Data.WEAPON_TABLE_DICT.Values)
            Add(paths.m_iconWeapon, row.s_ICON, icon => icon.SetOtherInfo(new NetWeaponInfo { WeaponID = row.n_ID }, CommonIconBase.WeaponEquipType.UnEquip));
        foreach (DISC_TABLE row in Data.DISC_TABLE_DICT.Values)
        {
            Net.dicChip[row.n_ID] = new() { netChipInfo = new() { ChipID = row.n_ID } };
            Add(paths.m_iconChip, row.s_ICON, icon => icon.SetOtherInfo(new NetChipInfo { ChipID = row.n_ID }));
        }
        foreach (CARD_TABLE row in Data.CARD_TABLE_DICT.Values)
            Add(paths.GetIconCard(paths.m_icon_card_s_format, row.n_PATCH), row.s_ICON, icon => icon.SetCardInfo(new() { CardID = row.n_ID }));
        foreach (EQUIP_TABLE row in Data.EQUIP_TABLE_DICT.Values)
            ShowroomIcons.Load<EquipIcon>("EquipIcon", ShowroomIcons.Cell(_grid), icon =>
            {
                icon.Setup(0, paths.m_iconEquip, row.s_ICON);
                icon.SetRare(row.n_RARE);
            });
    }

    private void Add(string bundle, string picture, Action<CommonIconBase> dress) => ShowroomIcons.Load<CommonIconBase>("CommonIconBaseSmall", ShowroomIcons.Cell(_grid), icon =>
    {
        icon.Setup(0, bundle, picture);
        dress(icon);
    });
}
