namespace Varno.Screens.Items;

/// <summary>Tells where an item can be had, and how many the player is after.</summary>
public class ItemHowToGetUI : VarnoUIBase
{
    public sealed record TargetItem(int ItemId, int RequestCount)
    {
        public bool IsExist => ItemId != -1 && RequestCount > 0;
        public string ToDisplayString => $"{PlayerHelper.Instance.GetItemValue(ItemId)}/{RequestCount}";
    }

    public TargetItem Target { get; protected set; } = new(-1, 0);
}
