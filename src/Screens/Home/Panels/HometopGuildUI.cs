using Varno.Game.Guild;

namespace Varno.Screens.Home;

/// <summary>For players without a guild: find one, found one, or see who has invited them.</summary>
public sealed class HometopGuildUI : Component
{
    private Canvas _ownCanvas = null!;
    private HometopUI _homeTopUI = null!;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled()
    {
        (_ownCanvas, _homeTopUI) = (SceneObject.Get<Canvas>()!, SceneObject.GetAbove<HometopUI>(includeOff: true)!);
        this.Hear(Guild.OnJoinGuildEvent, OnMember);
        this.Hear(Guild.OnCreateGuildEvent, OnMember);
        this.Hear(Guild.OnAgreeGuildInviteEvent, OnMember);
        this.Hear(Guild.OnConfirmChangeSceneEvent, CloseUI);
    }

    public void OnClickGuildJoinBtn() => Open(GuildScreens.Join);
    public void OnClickGuildCreateBtn() => Open(GuildScreens.Found);
    public void OnClickGuildInviteBtn() => Open(GuildScreens.Invitations);

    /// <summary>A guild may have taken the player in meanwhile; then its house opens instead.</summary>
    private void Open(ScreenId screen) => _homeTopUI.AskForGuild(() => UI.Open(screen));

    /// <summary>The player is a member now. Only from this board does that lead to the guild's house.</summary>
    private void OnMember(Code code)
    {
        if (code is not (Code.GUILD_JOIN_FREE_ADD_SUCCESS or Code.GUILD_JOIN_APPLY_SUCCESS or Code.GUILD_CREATE_SUCCESS or Code.GUILD_AGREE_INVITE_SUCCESS)) return;
        if (Guild.GuildInfoCache is null || !_ownCanvas.ComponentEnabled) return;
        Guild.OpenGuildLobbyScene(null);
        CloseUI();
    }

    public void CloseUI() => _homeTopUI.UpdateBoard(HometopUI.Board.MAIN);
}
