namespace Varno.Screens.Rooms;

/// <summary>The rooms for friendly fights.</summary>
public class PvpRoomSelectUI : VarnoUIBase, ISparringScreen
{
    public void Setup() => Later.Call();
    public void OnCickRewardBtn() => Later.Call();
}
