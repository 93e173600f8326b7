using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>The guild's hall: its members, who would like to join, and what the leader lays down. Everybody sees the pages that their post allows.</summary>
public sealed class GuildLobbyUI : VarnoUIBase
{
    public enum TabIndex { None, MemberList, ApplyList, InviteList, Setup, Log }

    /// <summary>Seconds.</summary>
    private const float LookAgain = 10;

    [Bound] private GuildMemberListChildUI _uiGuildMemberList = null!;
    [Bound] private GuildApplyPlayerListChildUI _uiGuildApplyList = null!;
    [Bound] private GuildInviteChildUI _uiGuildInvite = null!;
    [Bound] private GuildSetupChildUI _uiGuildSetup = null!;
    [Bound(Optional = true)] private VarnoChildUIBase? _uiGuildLog;
    [Bound] private Transform _storageRoot = null!;

    private StorageComponent? _storage;
    private TabIndex _currentTabIndex;
    private bool _isInitializing = true, _looksAgain;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.BACK_TO_HOMETOP, OnClickCloseBtn);
        this.Hear<bool>(EventManager.ID.UPDATE_GUILD_HINT, _ => _storage?.UpdateHint());
        this.Hear(Guild.OnLeaveGuildEvent, OnLeft);
        this.Hear(Guild.OnRemoveGuildEvent, OnLeft);
        this.Hear(Guild.OnGetMemberInfoListEvent, OnGetMemberInfoListEvent);
        this.Hear(Guild.OnGetApplyPlayerListEvent, OnGetApplyPlayerListEvent);
        this.Hear(Guild.OnGetInvitePlayerListEvent, OnGetInvitePlayerListEvent);
        this.Hear(Guild.OnGetGuildLogEvent, OnGetGuildLogEvent);
        this.Hear(Guild.OnSocketMemberPrivilegeChangedEvent, OnSocketMemberPrivilegeChangedEvent);
        this.Hear(Guild.OnSocketHeaderPowerChangedEvent, OnSocketHeaderPowerChangedEvent);
        this.Hear(Guild.OnChangeMemberPrivilegeEvent, OnChangeMemberPrivilegeEvent);
        this.Hear(Guild.OnKickMemberEvent, OnKickMemberEvent);
        StartRoutine(Watch());
    }

    /// <summary>Nobody tells a guild that somebody has applied, or has declined.</summary>
    private IEnumerator<Wait?> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(LookAgain);
            if (!IsVisible) continue;
            _looksAgain = true;
            if (_currentTabIndex == TabIndex.InviteList) Guild.ReqGetInvitePlayerList();
            else if (Guild.HasPower(GuildHeaderPower.Apply)) Guild.ReqGetApplyPlayerList();
        }
    }

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        VarnoCommunityManager.Instance.UpdatePlayerHUD();
        _uiGuildSetup.CloseUI();
        _uiGuildLog?.CloseUI();
        RegenStorageTab(TabIndex.MemberList);
    }

    private void RegenStorageTab(TabIndex selected)
    {
        if (_storage is { } old) Remove(old.Transform.Parent!.SceneObject);
        _storage = null;
        Guild.CheckGuildPrivilege(out bool isLeader, out _, out _);
        List<StorageInfo> entries = [Entry("GUILD_HALL_LIST", "hero", TabIndex.MemberList)];
        if (Guild.HasPower(GuildHeaderPower.Apply)) entries.Add(Entry("GUILD_HALL_APPLY", "plus", TabIndex.ApplyList, _ => Guild.HasApplyPlayer));
        if (Guild.HasPower(GuildHeaderPower.Invite)) entries.Add(Entry("GUILD_HALL_INVITE", "mail", TabIndex.InviteList));
        if (isLeader) entries.Add(Entry("GUILD_HALL_SETUP", "settings", TabIndex.Setup));
        if (_uiGuildLog is not null) entries.Add(Entry("GUILD_HALL_LOG", "story", TabIndex.Log));
        // A page that the player may no longer see gives way to the members.
        int first = Math.Max(0, entries.FindIndex(e => e.Param is [TabIndex tab] && tab == selected));
        StorageGenerator.Load("StorageComp00", entries, first, 0, _storageRoot, menu => _storage = ((SceneObject)menu!).GetBelow<StorageComponent>());

        StorageInfo Entry(string key, string icon, TabIndex tab, Func<object?[], bool>? isNew = null) => new(key, ClickCb: _ => SelectTab(tab), isNewChecker: isNew) { Param = [tab], Icon = icon };
    }

    private void SelectTab(TabIndex tab)
    {
        if (tab == _currentTabIndex) return;
        _currentTabIndex = tab;
        switch (tab)
        {
            case TabIndex.MemberList when _isInitializing:
                _isInitializing = false;
                Guild.MeetMembers(() => Answered(true, TabIndex.MemberList, _uiGuildMemberList));
                break;
            case TabIndex.MemberList: Guild.ReqGetMemberInfoList(); break;
            case TabIndex.ApplyList: Guild.ReqGetApplyPlayerList(); break;
            case TabIndex.InviteList: Guild.ReqGetInvitePlayerList(); break;
            case TabIndex.Setup: Open(_uiGuildSetup); break;
            case TabIndex.Log: Guild.ReqGetGuildLog(); break;
        }
    }

    private void Open(VarnoChildUIBase? panel)
    {
        if (panel is null) return;
        foreach (VarnoChildUIBase? other in (VarnoChildUIBase?[])[_uiGuildMemberList, _uiGuildApplyList, _uiGuildInvite, _uiGuildSetup, _uiGuildLog])
            if (other != panel) other?.CloseUI();
        panel.OpenUI();
        panel.Setup();
    }

    // An answer may come for another screen, or when the player has gone on to the next page.
    private void OnGetMemberInfoListEvent(Code code) => Answered(code == Code.GUILD_GET_GUILD_MEMBER_LIST_SUCCESS, TabIndex.MemberList, _uiGuildMemberList);
    private void OnGetApplyPlayerListEvent(Code code) => Answered(code == Code.GUILD_GET_JOIN_APPLY_LIST_SUCCESS, TabIndex.ApplyList, _uiGuildApplyList);
    private void OnGetInvitePlayerListEvent(Code code) => Answered(code == Code.GUILD_GET_INVITE_LIST_SUCCESS, TabIndex.InviteList, _uiGuildInvite);
    private void OnGetGuildLogEvent(Code code, List<NetGuildLog>? _) => Answered(code == Code.GUILD_GET_LOG_SUCCESS, TabIndex.Log, _uiGuildLog);

    private void Answered(bool isThere, TabIndex tab, VarnoChildUIBase? panel)
    {
        // The player hasn't asked for that, and presses on.
        if (_looksAgain) UIManager.Instance.HearAgain();
        _looksAgain = false;
        if (isThere && Exists(this) && tab == _currentTabIndex) Open(panel);
    }

    private void OnLeft(Code code)
    {
        if (!Guild.HasGuild && !Codes.IsRefusal((int)code)) OnClickCloseBtn();
    }

    private void OnSocketMemberPrivilegeChangedEvent(bool isSelf)
    {
        if (!isSelf) return;
        VarnoGameManager.ShowTipDialogByKey("GUILD_HALL_RANKALTER");
        RegenStorageTab(_currentTabIndex);
    }

    private void OnSocketHeaderPowerChangedEvent()
    {
        Guild.CheckGuildPrivilege(out bool isLeader, out bool isHeader, out _);
        if (!isLeader && isHeader) RegenStorageTab(_currentTabIndex);
    }

    /// <summary>Whoever has just given away the leader's post sees less from now on.</summary>
    private void OnChangeMemberPrivilegeEvent(Code code)
    {
        Guild.CheckGuildPrivilege(out bool isLeader, out _, out _);
        if (code != Code.GUILD_CHANGE_PRIVILEGE_SUCCESS) CommonUIHelper.ShowCommonTipUI("GUILD_HALL_RANKALTER", callback: () => Guild.ReqGetMemberInfoList());
        else if (!isLeader && _currentTabIndex == TabIndex.Setup) RegenStorageTab(TabIndex.MemberList);
    }

    /// <summary>The member has left a moment ago, and the news of it are still on their way.</summary>
    private static void OnKickMemberEvent(Code code, string playerId)
    {
        if (code == Code.GUILD_MEMBER_NOT_FOUND_DATA)
            CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_LOG_LEAVE", GuildTexts.NameOf(playerId)), false, () => Guild.ReqGetMemberInfoList());
    }

    public void OnClickSearchGuildBtn() => UI.Open(GuildSearchUI.Id);

    public void OnClickLeaveGuildBtn()
    {
        if (CrusadeSystem.Instance.CheckInEventTime()) VarnoGameManager.ShowTipDialogByKey("GUILD_WARN_LEAVE");
        // With the last one who goes the guild ends, and whatever it has saved.
        else if (Guild.MemberInfoListCache.Count == 1) CommonUIHelper.ConfirmForGood("GUILD_SETUP_DISBANDCONFIRM", Guild.ReqLeaveGuild, VarnoConst.GUILD_INVITE_TIME);
        else
        {
            Guild.CheckGuildPrivilege(out bool isLeader, out _, out _);
            CommonUIHelper.ConfirmForGood("GUILD_HALL_OUTDEFINE", Guild.ReqLeaveGuild, VarnoConst.GUILD_INVITE_TIME, Texts.GetStr(isLeader ? "GUILD_OUT_LEADER" : "GUILD_OUT_MEMBER"));
        }
    }
}
