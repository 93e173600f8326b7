namespace Varno.Game;

/// <summary>The session with the battle server.</summary>
public sealed class VarnoBattleServerManager : Singleton<VarnoBattleServerManager>
{
    public void BattleServerLogout() => Later.Call();
}
