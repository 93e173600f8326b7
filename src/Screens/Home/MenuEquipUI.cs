namespace Varno.Screens.Home;

/// <summary>A menu of what heroes carry. Its entries don't lead anywhere yet; the home screen's do.</summary>
public class MenuEquipUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_MenuEquip");

    public void OnClickWeaponBtn() { }
    public void OnClickEquipmentBtn() { }
    public void OnClickChipBtn() { }
}
