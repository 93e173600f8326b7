namespace Varno.Screens.Items;

/// <summary>The player's things.</summary>
public class ItemBoxUI : VarnoUIBase
{
    public void Setup(ItemType first) => Later.Call();
}
