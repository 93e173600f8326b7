namespace Varno.Screens;

/// <summary>The choice of the town, that is of the game server.</summary>
public sealed class ServerSelectMainUI : VarnoUIBase
{
    /// <summary>The callback gets the town before and the one chosen.</summary>
    public void Setup(GameServerInfo? serverList, Callback<int, int> confirmed) => Later.Call();
}
