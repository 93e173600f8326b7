namespace Varno.Screens;

/// <summary>The Lab.</summary>
public class ResearchUI : VarnoUIBase
{
    public enum ResearchPageType { FREE_RESEARCH }

    public void Setup(ResearchPageType page, int parameter) => Later.Call();
}
