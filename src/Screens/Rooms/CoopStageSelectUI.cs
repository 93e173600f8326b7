namespace Varno.Screens.Rooms;

/// <summary>The stages that Menders share.</summary>
public class CoopStageSelectUI : VarnoUIBase, ICoopScreen
{
    public int LinkSelectStageMainId { get; set; }
    public int LinkSelectStageSubId { get; set; }

    public void Setup() => Later.Call();
}
