namespace Varno.Screens.Weapons;

/// <summary>Tells about a weapon and improves it.</summary>
public class WeaponInfoUI : VarnoUIBase
{
    /// <summary>The list beside the weapon isn't there yet.</summary>
    public bool bNeedInitList { get; set; }
    public int nTargetWeaponID { get; set; }

    public void initalization_data() => Later.Call();
    /// <summary>Turns to a page.</summary>
    public void OnInfoBtnCB(int page) => Later.Call();
}
