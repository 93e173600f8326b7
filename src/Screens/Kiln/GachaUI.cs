namespace Varno.Screens;

/// <summary>The kiln openings.</summary>
public class GachaUI : VarnoUIBase
{
    /// <summary>Fetches what there is to open, and calls back.</summary>
    public void Setup(Callback? loaded) => Later.Call();
}
