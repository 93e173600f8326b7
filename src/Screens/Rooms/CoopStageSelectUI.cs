namespace Varno.Screens;

/// <summary>The stages that Menders share.</summary>
public class CoopStageSelectUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
