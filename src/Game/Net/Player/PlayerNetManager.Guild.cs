namespace Varno.Game;

/// <summary>The calls of guilds.</summary>
public sealed partial class PlayerNetManager
{
    public void GuildCheckGuildStateReq(Action<GuildCheckGuildStateRes>? p_cb, Action<bool>? completed = null) => Ask<GuildCheckGuildStateRes>(new GuildCheckGuildStateReq(), res => p_cb?.Invoke(res), completed);
}
