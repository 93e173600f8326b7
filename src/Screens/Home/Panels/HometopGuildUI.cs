using Varno.Game.Guild;
using Varno.Screens.Guild;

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
        Guild.OnJoinGuildEvent += OnMember;
        Guild.OnCreateGuildEvent += OnMember;
        Guild.OnAgreeGuildInviteEvent += OnMember;
        Guild.OnConfirmChangeSceneEvent += CloseUI;
    }

    protected override void OnDisabled()
    {
        Guild.OnJoinGuildEvent -= OnMember;
        Guild.OnCreateGuildEvent -= OnMember;
        Guild.OnAgreeGuildInviteEvent -= OnMember;
        Guild.OnConfirmChangeSceneEvent -= CloseUI;
    }

    public void OnClickGuildJoinBtn() => Open<GuildJoinUI>("UI_GuildJoin", ui => ui.Setup());
    public void OnClickGuildInviteBtn() => Open<GuildInviteGuildListUI>("UI_GuildInviteGuildList", ui => ui.Setup());

    public void OnClickGuildCreateBtn()
    {
        if (PlayerHelper.Instance.GetLV() >= VarnoConst.GUILD_FOUND_LEVEL) Open<GuildCreateUI>("UI_GuildCreate", ui => ui.Setup());
        else CommonUIHelper.ShowCommonTipUI(LocalizationManager.Instance.GetStr("RESTRICT_PLAYER_RANK", VarnoConst.GUILD_FOUND_LEVEL), false);
    }

    /// <summary>A guild may have taken the player in meanwhile; then its house opens instead.</summary>
    private void Open<T>(string name, Action<T> setup) where T : VarnoUIBase => _homeTopUI.AskForGuild(() => UIManager.Instance.LoadUI<T>(name, ui =>
    {
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_OPEN);
        ui.CloseSE = SystemSE.WINDOW_CLOSE;
        setup(ui);
    }));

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
