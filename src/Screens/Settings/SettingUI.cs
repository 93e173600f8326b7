namespace Varno.Screens;

/// <summary>The settings.</summary>
public class SettingUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
