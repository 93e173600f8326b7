namespace Varno.Screens;

/// <summary>The rooms for friendly fights.</summary>
public class PvpRoomSelectUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
