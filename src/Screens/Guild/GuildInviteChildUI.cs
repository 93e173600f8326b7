using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Invites players, and shows who hasn't answered yet.</summary>
public sealed class GuildInviteChildUI : VarnoChildUIBase, IGuildPeople
{
    [Bound] private Text _textMemberCount = null!, _textInviteCount = null!;
    [Bound] private InputField _inputSearchId = null!;
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildMemberCell _scrollCell = null!;
    [Bound] private SceneObject _emptyHint = null!, _forAll = null!;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled()
    {
        this.Hear(Guild.OnCancelInvitePlayerEvent, OnInvitationsChanged);
        this.Hear(Guild.OnInvitePlayerEvent, OnInvitationsChanged);
        this.Hear(Guild.OnMembersChangedEvent, Setup);
    }

    public override void Setup()
    {
        _textMemberCount.Value = Texts.GetStr("GUILD_MEMBERS", $"{Guild.MemberInfoListCache.Count}/{Guild.GuildSetting?.MemberLimit ?? 0}");
        RefreshList();
    }

    private void OnInvitationsChanged(Code code)
    {
        if (code is Code.GUILD_REFUSE_INVITE_SUCCESS or Code.GUILD_INVITE_SUCCESS) RefreshList();
        if (code is Code.GUILD_INVITE_SUCCESS) _inputSearchId.Value = "";     // room for the next one's number
    }

    private void RefreshList()
    {
        int count = Guild.InvitePlayerListCache.Count;
        (_emptyHint.IsOn, _forAll.IsOn) = (count == 0, count > 0);
        _textInviteCount.Value = $"{count}/{VarnoConst.GUILD_HALLINVITE_MAX}";
        _scrollRect.Renew(_scrollCell.SceneObject, count);
    }

    void IGuildPeople.Show(GuildPerson row, int index)
    {
        if (Guild.InvitePlayerListCache.ElementAtOrDefault(index) is not { } invited) return;
        row.Setup(invited.PlayerID);
        row.ShowMessage(invited.Message);
        row.SetButton(1, "GUILD_TAKE_BACK", () => Guild.ReqCancelInvitePlayer(invited.PlayerID));
    }

    public void OnClickCancelAllInvitePlayerBtn()
    {
        if (Guild.InvitePlayerListCache.Count > 0) Guild.ReqCancelInvitePlayer();
    }

    /// <summary>Looks a player up by the number that stands on the player's page.</summary>
    public void OnClickInviteSearchBtn()
    {
        string id = _inputSearchId.Value.Trim().ToUpperInvariant();
        string? obstacle = Guild.InvitePlayerListCache.Exists(i => i.PlayerID == id) ? "GUILD_HALL_INVITEING"
            : Guild.InvitePlayerListCache.Count >= VarnoConst.GUILD_HALLINVITE_MAX ? "GUILD_HALL_INVITEOVER"
            : id.Length == 0 ? "INPUT_TEXT" : null;
        if (obstacle is not null)
        {
            CommonUIHelper.ShowCommonTipUI(obstacle);
            return;
        }
        Guild.RefreshBusyStatusAndSearchHUD([id], () =>
        {
            // Guilds are common to all towns.
            if (VarnoCommunityManager.Instance.dicHUD.ContainsKey(id)) UI.Open(GuildInviteConfirmUI.Id, letter => letter.Setup(id));
            else CommonUIHelper.ShowCommonTipUI("GUILD_ID_UNKNOWN");
        });
    }
}

/// <summary>Shows whom the guild is about to invite, and takes a few words for the invitation.</summary>
public sealed class GuildInviteConfirmUI : VarnoUIBase
{
    public static readonly ScreenId<GuildInviteConfirmUI> Id = new("UI_GuildInviteConfirm");

    [Bound] private PlayerRow _player = null!;
    [Bound] private InputField _inputInviteMsg = null!;

    private string _targetPlayerId = "";

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled() => this.Hear(Guild.OnInvitePlayerEvent, OnInvitePlayerEvent);

    public void Setup(string playerId)
    {
        _targetPlayerId = playerId;
        SocketPlayerHUD player = VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(playerId) ?? new() { m_Name = "---" };
        _player.Setup(player, Guild.PlayerBusyStatusCache.GetValueOrDefault(playerId));
        _inputInviteMsg.Value = Texts.GetStr("GUILD_INVITE_PRESET");
    }

    public void OnClickConfirmBtn()
    {
        if (VarnoCommunityManager.Instance.dicHUD.TryGetValue(_targetPlayerId, out SocketPlayerHUD? player) && player.m_Level < VarnoConst.OPENRANK_GUILD)
            CommonUIHelper.ShowCommonTipUI("GUILD_HALL_WARN6", callback: OnClickCloseBtn);
        else
        {
            CloseSE = SystemSE.NONE;
            Guild.ReqInvitePlayer(_targetPlayerId, _inputInviteMsg.Value);
        }
    }

    private void OnInvitePlayerEvent(Code code)
    {
        if (code == Code.GUILD_MEMBER_MAX) CommonUIHelper.ShowCommonTipUI("GUILD_SETUP_WARN4");
        if (code == Code.GUILD_LEAVE_COOLING_FAIL) CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_SETUP_WARN2", VarnoConst.GUILD_INVITE_TIME), false);
        OnClickCloseBtn();
    }
}
