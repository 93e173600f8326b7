namespace Varno.Game.Guild;

/// <summary>What the screens in the guild's house share.</summary>
public static class GuildUIHelper
{
    /// <summary>Whether a screen may go home now. The first time it only covers the house, and presses the button again by itself.</summary>
    public static bool BackToHometop(VarnoUIBase ui) => Later.Call<bool>();
}
