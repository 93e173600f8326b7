namespace Varno.Screens.Heroes;

/// <summary>The moonstrikes.</summary>
public class FinalStrikeMain : VarnoUIBase
{
    public void Setup() => Later.Call();
}
