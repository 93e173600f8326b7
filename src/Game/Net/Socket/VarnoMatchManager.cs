namespace Varno.Game;

/// <summary>The session with the match server.</summary>
public sealed class VarnoMatchManager : Singleton<VarnoMatchManager>
{
    public void MatchServerLogout() => Later.Call();
}
