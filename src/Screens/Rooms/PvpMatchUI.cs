namespace Varno.Screens.Rooms;

/// <summary>Looks for somebody to spar with.</summary>
public class PvpMatchUI : VarnoUIBase
{
    public void Init() => Later.Call();
}
