using Varno.Game.Weapons;

namespace Varno.Screens.Gear;

/// <summary>Four ways to what heroes carry.</summary>
public sealed class EquipMainUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_EquipMain");

    public void OnOpenWeaponUI() => UI.Open(WeaponScreens.Weapons);
    public void OnOpenArmorUI() => UI.Open(ItemScreens.Box, box => box.Setup(ItemType.Consumption));
    public void OnOpenChipUI() => UI.Open(WeaponScreens.Chips);
    public void OnClickPetBtn() => UIManager.Instance.NotOpenMsgUI();
}
