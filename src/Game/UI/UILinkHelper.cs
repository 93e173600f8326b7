namespace Varno.Game;

/// <summary>Jumps to the screen that a link names.</summary>
public static class UILinkHelper
{
    /// <summary>Follows a row of the table of ways.</summary>
    public static void LoadUI(int howToGetId, Callback? callback = null) => Later.Call();
}
