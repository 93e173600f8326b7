namespace Varno.Game;

/// <summary>The player's guild.</summary>
public sealed class GuildSystem : Singleton<GuildSystem>
{
    /// <summary>Raised once when the server has said whether the player is in a guild.</summary>
    public event Action? OnGetCheckGuildStateOnceEvent;

    public int GuildId { get; private set; }
    public bool HasGuild => GuildId > 0;

    public void ReqCheckGuildState() => PlayerNetManager.Instance.GuildCheckGuildStateReq(res =>
    {
        GuildId = res.GuildId;
        Action? told = OnGetCheckGuildStateOnceEvent;
        OnGetCheckGuildStateOnceEvent = null;
        told?.Invoke();
    });
}
