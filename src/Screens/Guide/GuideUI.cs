namespace Varno.Screens;

/// <summary>Tells what would make the player stronger.</summary>
public class GuideUI : VarnoUIBase
{
    public enum GuideType { POWER }

    public void Setup(GuideType type) => Later.Call();
}
