namespace Varno.Screens.Home;

/// <summary>A menu of what heroes carry. Its entries lead nowhere: the home screen has the ways.</summary>
public class MenuEquipUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_MenuEquip");

    public void OnClickWeaponBtn() { }
    public void OnClickEquipmentBtn() { }
    public void OnClickChipBtn() { }
}
