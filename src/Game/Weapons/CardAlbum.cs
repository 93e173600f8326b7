namespace Varno.Game.Weapons;

/// <summary>The room that the player has for cards.</summary>
public static class CardAlbum
{
    private static readonly ScreenId Full = new("UI_CardMsg");

    public static int Limit => Math.Min(VarnoConst.CARD_INITIAL_SLOT + Player.GetCardExpansion(), VarnoConst.CARD_MAX_SLOT);

    /// <summary>Whether more pages can be had.</summary>
    public static bool MayGrow => Limit < VarnoConst.CARD_MAX_SLOT;

    /// <summary>What a page says that shows no card: where they come from, or that others are hidden.</summary>
    public static string NoneKey => Net.dicCard.Count == 0 ? "NO_CARDS" : "EMPTY_CARD";

    /// <summary>Tells the player when there are more cards than room. Whoever asked gives up what they were about to do.</summary>
    public static bool IsOverfull()
    {
        if (Net.dicCard.Count <= Limit) return false;
        UI.Open(Full);
        return true;
    }
}
