namespace Varno.Screens;

/// <summary>The daily presents, seven in a round.</summary>
public class LoginBonusLoopUI : VarnoUIBase
{
    public void Setup(int day, List<MISSION_TABLE> days) => Later.Call();
}
