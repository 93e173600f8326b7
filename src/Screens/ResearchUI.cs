/*
 * Casts the interface's page number straight to the enum, so a number without a name passes
 * unchecked.
 */
namespace Varno.Screens;

/// <summary>The Lab.</summary>
public class ResearchUI : VarnoUIBase, ILabScreen
{
    public enum ResearchPageType { FREE_RESEARCH }

    public void Setup(ResearchPageType page, int parameter) => Later.Call();
    void ILabScreen.Setup(int page, int parameter) => Setup((ResearchPageType)page, parameter);
}
