namespace Varno.Game;

/// <summary>The player's friends.</summary>
public sealed class FriendHelper : Singleton<FriendHelper>
{
    public bool IsFriend(string playerId) => Later.Call<bool>();
}
