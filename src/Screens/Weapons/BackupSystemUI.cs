namespace Varno.Screens.Weapons;

/// <summary>The Weapon Rack.</summary>
public class BackupSystemUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
