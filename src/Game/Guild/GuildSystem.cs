namespace Varno.Game.Guild;

/// <summary>The player's guild.</summary>
public sealed class GuildSystem : Singleton<GuildSystem>
{
    /// <summary>Joined by request or freely, founded, or joined by invitation.</summary>
    public event Action<Code>? OnJoinGuildEvent, OnCreateGuildEvent, OnAgreeGuildInviteEvent;
    /// <summary>The player goes over to the guild's house.</summary>
    public event Action? OnConfirmChangeSceneEvent;

    public int GuildId { get; private set; }
    public bool HasGuild => GuildId > 0;
    /// <summary>None until it has come, and without a guild.</summary>
    public NetGuildInfo? GuildInfoCache { get; private set; }

    /// <summary>Asks whether the player is in a guild.</summary>
    public void ReqCheckGuildState(Action answered, Action? failed = null) => Net.Send(new GuildCheckGuildStateReq(), res =>
    {
        GuildId = res.GuildId;
        answered();
    }, completed: isAnswered => { if (!isAnswered) failed?.Invoke(); });

    /// <summary>Asks for the guild's data, and goes to the guild's house with it if wanted.</summary>
    public void ReqGetGuildInfo(bool enterScene, Action? answered = null, Action? failed = null)
    {
        Later.Call();
        failed?.Invoke();
    }

    /// <summary>Only while the player is in the guild's house.</summary>
    public GuildMainSceneController? MainSceneController { get; set; }

    public void OpenGuildLobbyScene(Callback? callback) => Later.Call();

    /// <summary>What the guild's own calls tell.</summary>
    internal void Tell(Code code)
    {
        switch (code)
        {
            case Code.GUILD_JOIN_FREE_ADD_SUCCESS or Code.GUILD_JOIN_APPLY_SUCCESS: OnJoinGuildEvent?.Invoke(code); break;
            case Code.GUILD_CREATE_SUCCESS: OnCreateGuildEvent?.Invoke(code); break;
            case Code.GUILD_AGREE_INVITE_SUCCESS: OnAgreeGuildInviteEvent?.Invoke(code); break;
        }
    }

    internal void ConfirmChangeScene() => OnConfirmChangeSceneEvent?.Invoke();
}
