namespace Varno.Screens.Shop;

/// <summary>The kiln openings.</summary>
public class GachaUI : VarnoUIBase, IKilnScreen
{
    /// <summary>Fetches what there is to open, and calls back.</summary>
    public void Setup(Callback? loaded) => Later.Call();
    public void SetupByGachaGroupId(int groupId) => Later.Call();
}
