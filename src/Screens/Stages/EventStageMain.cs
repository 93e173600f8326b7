namespace Varno.Screens.Stages;

/// <summary>The stages of a festival.</summary>
public class EventStageMain : VarnoUIBase, IFestivalScreen
{
    public void Setup(int mainEventId) => Later.Call();
}
