using Varno.Game.Weapons;

namespace Varno.Screens.Gear;

/// <summary>Pieces of gear on their icon.</summary>
internal static class GearIcons
{
    /// <summary>What is rare glows.</summary>
    public const int Rare = 5;

    public static string Name(EQUIP_TABLE row) => VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.EQUIPTEXT_TABLE_DICT, row.w_NAME);

    /// <summary>How far a part of the body has been hammered.</summary>
    public static int Hammered(EquipPartType part) => Net.dicEquipEnhance.GetValueOrDefault(part)?.netPlayerEquipInfo?.EnhanceLv ?? 0;

    /// <summary>A piece that the player has; an empty place without one.</summary>
    public static void Show(EquipIcon icon, NetEquipmentInfo? piece, int index = 0, CallbackIdx? clicked = null, int hammered = 0)
    {
        icon.Clear();
        if (piece is null || !Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)) return;
        Show(icon, row, index, clicked);
        icon.SetStarAndLv(EquipHelper.Instance.GetEquipRank(piece)[3], row.n_LV, hammered);
    }

    /// <summary>A piece that could be made.</summary>
    public static void Show(EquipIcon icon, EQUIP_TABLE row, int index, CallbackIdx? clicked)
    {
        icon.Setup(index, AssetBundleScriptableObject.Instance.m_iconEquip, row.s_ICON, clicked);
        icon.SetRare(row.n_RARE);
        icon.SetStarAndLv(0, row.n_LV);
        icon.SetRareEquipEffect(row.n_RARE >= Rare);
    }
}
