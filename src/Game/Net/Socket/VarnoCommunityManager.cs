namespace Varno.Game;

/// <summary>The session with the community server: chat, friends and rankings.</summary>
public sealed class VarnoCommunityManager : Singleton<VarnoCommunityManager>
{
    /// <summary>Raised when the server has taken the player in.</summary>
    public event Action? OnConnectedEvent;

    public bool bApplicationQuit { get; set; }

    public void RegistConnectedCall() => Later.Call();
    public void CommunityServerLogout() => Later.Call();

    public void CommunityServerLogin()
    {
        Later.Call();
        OnConnectedEvent?.Invoke();
    }
}
