namespace Varno.Screens;

/// <summary>The presents of a festival, day by day.</summary>
public class LoginBonusSpecialUI : VarnoUIBase
{
    public void Setup(int day, EVENT_TABLE row, List<MISSION_TABLE> days) => Later.Call();
}
