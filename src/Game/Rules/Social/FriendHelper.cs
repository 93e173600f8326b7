namespace Varno.Game;

/// <summary>The player's friends, and whom they don't want to hear.</summary>
public sealed partial class FriendHelper : Singleton<FriendHelper>
{
    public bool IsBlack(string PlayerID) => Later.Call<bool>();
}
