namespace Varno.Game;

/// <summary>A player's portrait.</summary>
public sealed class PlayerIconBase : Component
{
    /// <summary>The own portrait follows the player's choice.</summary>
    public void Setup(int id, bool bOwn, Callback? cb = null) => Later.Call();
}
