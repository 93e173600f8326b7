namespace Varno.Game.Friends;

/// <summary>Keeps the summaries of other players that come with messages of the community server.</summary>
public class SocketHelper : ManagedSingleton<SocketHelper>
{
    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>Keeps a summary that came as JSON. Without one, or with one that can't be read, the player is known by id alone.</summary>
    public void UpdateHUD(string playerId, string? hud) =>
        UpdateHUD(playerId, JsonHelper.TryDeserialize(hud, out SocketPlayerHUD? known) ? known : new SocketPlayerHUD { m_PlayerId = playerId });

    /// <summary>Keeps a summary, unless it is another player's.</summary>
    public void UpdateHUD(string playerId, SocketPlayerHUD playerHUD)
    {
        if (playerId == playerHUD.m_PlayerId) VarnoCommunityManager.Instance.dicHUD[playerId] = playerHUD;
    }
}
