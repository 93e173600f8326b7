namespace Varno.Game;

/// <summary>The session with the community server: chat, friends and rankings.</summary>
public sealed class VarnoCommunityManager : Singleton<VarnoCommunityManager>
{
    /// <summary>Raised when the server has taken the player in.</summary>
    public event Action? OnConnectedEvent;

    /// <summary>What is known of other players, by their id.</summary>
    public Dictionary<string, SocketPlayerHUD> dicHUD { get; } = [];

    public bool bApplicationQuit { get; set; }

    /// <summary>The rankings have come; before, their screen stays shut.</summary>
    public bool RankingUIFlag { get; set; }

    /// <summary>Whether the server can be asked; tells the player when it can't.</summary>
    public bool OnCheckCommunityServerConnected() => Later.Call<bool>();
    public void OnSetBusy(UserStatus status) => Later.Call();
    public void RegistConnectedCall() => Later.Call();
    public void CommunityServerLogout() => Later.Call();

    public void CommunityServerLogin()
    {
        Later.Call();
        OnConnectedEvent?.Invoke();
    }
}
