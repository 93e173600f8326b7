namespace Varno.Screens.Shop;

/// <summary>The prize draws.</summary>
public class PrizeTopUI : VarnoUIBase
{
    public void Setup() => Later.Call();
}
