namespace Varno.Screens;

/// <summary>The terms of the region in which the player lives.</summary>
public sealed class TermsOfUseUI : VarnoUIBase
{
    public void Setup(AREA_TABLE? p_area) => Later.Call();
}
