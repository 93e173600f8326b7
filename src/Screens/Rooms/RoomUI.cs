using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Friends;

namespace Varno.Screens.Rooms;

/// <summary>A room in which players gather before a battle: who is there, with what, and who is ready. Whoever owns it begins.</summary>
public abstract class RoomUI : VarnoUIBase
{
    /// <summary>Seconds for which one start request counts, and the greeting in every hero's voice.</summary>
    private const float StartLock = 10;
    private const int StartLine = 2;

    [Bound] private RoomMember[] members = [];
    [Bound] protected Button MasterBtn = null!, MemberBtn = null!, settingBtn = null!;
    [Bound] private Text MemberReadyText = null!;
    [Bound] protected RoomInvites invites = null!;

    private (NetCBData Slot, CallbackObj Handler)[] _handlers = [];
    private float _asked = -StartLock;
    // The battle's server has taken the player in.
    private bool _wasIn;
    private bool _hums;

    protected static VarnoMatchManager Match => VarnoMatchManager.Instance;
    protected static CMSocketClient Client => CMSocketClient.Instance;
    protected static string Me => GameServerService.Instance.PlayerIdentify;

    /// <summary>The player is on the way out, or into the battle.</summary>
    protected bool IsLeaving { get; private set; }
    public STAGE_TABLE StageTable { get; protected set; } = null!;
    public string RoomId { get; private set; } = "";
    public bool IsRoomMaster { get; private set; }
    public override bool TakesEnter => true;
    public override bool IsSerious => true;
    public bool IsPrepare { get; private set; }

    protected abstract bool IsDuel { get; }
    /// <summary>What else the room has to say.</summary>
    protected abstract (NetCBData Slot, CallbackObj Handler)[] MoreHandlers { get; }
    protected abstract void SendStart();

    /// <param name="own">What the player brings, if he has just opened the room. Whoever joins hears of everybody.</param>
    protected void Enter(STAGE_TABLE stage, bool isMaster, string roomId, NetSealBattleSettingInfo? own)
    {
        (StageTable, RoomId, _EscapeEvent) = (stage, roomId, EscapeEvent.CLOSE_UI);
        Match.ListMemberInfo.Clear();
        if (own is not null) Match.ListMemberInfo.Add(new(Me, own.PlayerInfo.Nickname, 0, own));
        invites.Ask = player => VarnoCommunityManager.Instance.OnSendBattleInvite(player, RoomId, StageTable.n_ID, IsDuel);
        _handlers =
        [
            (Match.OnNTJoinPrepareRoomCB, OnJoin), (Match.OnNTLeavePrepareRoomCB, OnLeave), (Match.OnNTPrepareRoomOwnerChangeCB, OnOwnerChange), (Match.OnRSChangePreparedSettingCB, OnSettingChange),
            .. MoreHandlers,
            // What nobody takes would hold back the rest.
            .. new[] { Match.OnNTPVEPrepareRoomStartCB, Match.OnNTChangeRoomSettingCB, Match.OnNTPVPFriendRoomStartCB, Match.OnNTInviteCodeChangeCB, Match.OnNTPVPPrepareRoomStartMatchingCB }
                .Select(slot => (slot, (CallbackObj)(_ => { }))),
        ];
        foreach ((NetCBData slot, CallbackObj handler) in _handlers) slot.tCB += handler;
        Match.OnDisconnectEvent += OnLost;
        Match.OnPreparedEvent += OnPrepared;
        backToHometopCB += Leave;
        this.Hear(EventManager.ID.BACK_TO_HOMETOP, Quit);
        SetMaster(isMaster);
        ShowMembers();
        // The line has broken while this page was on its way.
        if (Match.Disconnect) OnLost();
    }

    protected virtual void SetMaster(bool isMaster)
    {
        IsRoomMaster = isMaster;
        MasterBtn.Show(isMaster);
        MemberBtn.Show(!isMaster);
        SetReady(isMaster);
    }

    private void SetReady(bool isReady)
    {
        ShowReady(isReady);
        Client.SendProtocol(FlatBufferCMHelper.CreateRQSetPreparedOrNot(isReady));
    }

    /// <summary>The room may take it back: nobody is ready for a stage that has been changed, or that he can't enter.</summary>
    private void OnPrepared(string player, bool isReady)
    {
        if (player == Me && !IsRoomMaster) ShowReady(isReady);
    }

    protected virtual void ShowReady(bool isReady)
    {
        IsPrepare = isReady;
        MemberReadyText.Key = isReady ? "UI_ROOM_SELECT_CANCEL_READY" : "UI_ROOM_SELECT_READY";
        // Who is ready stays as he is. The owner is ready whatever he does.
        settingBtn.Interactable = IsRoomMaster || !isReady;
    }

    protected virtual void ShowMembers()
    {
        for (int i = 0; i < members.Length; i++)
        {
            members[i].SceneObject.IsOn = i < Match.Capacity;
            members[i].Setup(Match.ListMemberInfo.ElementAtOrDefault(i));
        }
        invites.ShowWhoIsIn();
    }

    // What the others do

    private void OnJoin(object? message)
    {
        if (message is not NTJoinPrepareRoom room) return;
        Dictionary<string, bool> ready = Match.ListMemberInfo.ToDictionary(m => m.PlayerId, m => m.bPrepared);
        Match.ListMemberInfo.Clear();
        for (int i = 0; i < room.PlayeridLength; i++)
        {
            string id = room.Playerid(i);
            if (!PlayerHelper.Instance.ParserUnsealedBattleSetting(room.Unsealedbattlesetting(i), out NetSealBattleSettingInfo? setting))
            {
                OnClickCloseBtn();
                return;
            }
            // The first one owns the room.
            Match.ListMemberInfo.Add(new(id, room.NickName(i), 0, setting) { bPrepared = i == 0 || ready.GetValueOrDefault(id) });
            if (id != Me && !ready.ContainsKey(id)) Greet(setting);
        }
        ShowMembers();
        // Whoever has just come doesn't know who is ready.
        SetReady(IsPrepare);
    }

    private void OnLeave(object? message)
    {
        if (message is not NTLeavePrepareRoom { Playerid: { } id } || IsLeaving) return;
        if (id == Me)
        {
            // The room's owner has sent the player away.
            VarnoGameManager.Instance.ShowConfirmMsg("ROOM_KICKED");
            TurnOut();
            return;
        }
        Match.ListMemberInfo.RemoveAll(m => m.PlayerId == id);
        ShowMembers();
    }

    private void OnOwnerChange(object? message)
    {
        if (message is not NTPrepareRoomOwnerChange { Playerid: { } id } || id == Me == IsRoomMaster) return;
        SetMaster(id == Me);
        ShowMembers();
    }

    private void OnSettingChange(object? message)
    {
        if (message is not NTChangePrepareSetting { Playerid: { } id } change || Match.ListMemberInfo.Find(m => m.PlayerId == id) is not { } member) return;
        if (!PlayerHelper.Instance.ParserUnsealedBattleSetting(change.Unsealedbattlesetting, out NetSealBattleSettingInfo? setting))
        {
            OnClickCloseBtn();
            return;
        }
        int before = Leader(member.netSealBattleSettingInfo);
        member.netSealBattleSettingInfo = setting;
        ShowMembers();
        if (id == Me) return;
        // Nobody who is ready changes anything unheard.
        if (member.bPrepared) PlayUISE(SystemSE.AGREE);
        if (Leader(setting) != before) Greet(setting);
    }

    private static int Leader(NetSealBattleSettingInfo? setting) => setting?.CharacterList.FirstOrDefault()?.CharacterID ?? 0;

    /// <summary>A hero who wasn't here before says hello.</summary>
    private static void Greet(NetSealBattleSettingInfo setting)
    {
        if (Tables.GetCharacterTable(Leader(setting)) is not { } row) return;
        string sheet = AudioLib.GetVoice(row);
        AudioManager.Instance.PreloadAtomSource(sheet, () => AudioManager.Instance.Play(sheet, StartLine));
    }

    /// <summary>Of a line that has broken the match manager tells.</summary>
    private void OnLost()
    {
        if (!IsLeaving && Exists(this)) TurnOut();
    }

    /// <summary>The room is gone for the player, even if its page still opens.</summary>
    private void TurnOut()
    {
        Leave();
        CloseWhenOpen();
    }

    // What the player does

    public void OnClickBtnPrepare()
    {
        // Nobody is ready for a stage that he can't enter.
        if (IsRoomMaster || !IsPrepare && !VarnoMatchManager.MayEnter(StageTable)) return;
        PlayUISE(IsPrepare ? SystemSE.CANCEL : SystemSE.AGREE);
        SetReady(!IsPrepare);
    }

    public void OnClickBtnStart()
    {
        if (!IsRoomMaster || GameTime.RealSinceStart - _asked < StartLock || EquipHelper.Instance.ShowEquipmentLimitReachedDialog() || !VarnoMatchManager.MayEnter(StageTable)) return;
        _asked = GameTime.RealSinceStart;
        SendStart();
    }

    protected void Started(int result)
    {
        if (result == (int)Code.MATCH_STARTBATTLE_SUCCESS) return;
        _asked = -StartLock;
        if (result == (int)Code.MATCH_STARTBATTLE_ROOM_NOT_READY) VarnoGameManager.ShowTipDialogByKey("ROOM_MEMBER_READY");
        else if (Match.ListMemberInfo.Count < 2) VarnoGameManager.ShowTipDialogByKey("COOP_ROOM_MEMBER_NOT_ENOUGH");
        else VarnoGameManager.Instance.ShowErrorMsg(result, false);
    }

    /// <summary>The battle begins: from now on its server has the word.</summary>
    protected void Go()
    {
        PlayUISE(SystemSE.GO);
        // The end of an older battle's session turns nobody away.
        (IsLeaving, _wasIn) = (true, false);
        MasterBtn.Interactable = MemberBtn.Interactable = settingBtn.Interactable = false;
    }

    protected override void OnFrame()
    {
        bool isIn = VarnoBattleServerManager.Instance.IsAwaited;
        if (IsLeaving && _wasIn && !isIn) TurnedAway();
        _wasIn = isIn;
        Hum(Calls && !IsLeaving && Match.ListMemberInfo.Count < Match.Capacity);
    }

    /// <summary>Somebody outside has just been asked in.</summary>
    protected virtual bool Calls => invites.IsAsking;

    private void Hum(bool on)
    {
        if (on == _hums) return;
        _hums = on;
        PlayUISE(on ? SystemSE.ACCESS_LOOP : SystemSE.ACCESS_STOP);
    }

    /// <summary>The battle's room has closed, or its stage.</summary>
    protected virtual void TurnedAway() => OnClickCloseBtn();

    internal void LeadOn() => LedTo = settingBtn;

    /// <summary>Another hero, or other weapons.</summary>
    public void GoToGoCheck() => UI.Open(StageScreens.GoCheck, check =>
    {
        check.Setup(StageTable, StageMode.Normal);
        check.LetChoose(() => { }, isInRoom: true);
    }, closed: () =>
    {
        if (Exists(this) && !IsLeaving && Net.playerInfo.netPlayerInfo is { } own) Net.SealBattleSettingReq(own.StandbyChara, setting =>
        {
            Match.SelfSealedBattleSetting = setting;
            Client.SendProtocol(FlatBufferCMHelper.CreateRQChangePrepareSetting(setting));
        });
    });

    public override bool CanBuy() => IsRoomMaster || !IsPrepare;

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        foreach (RoomMember member in members) member.SetActive(enable);
    }

    protected virtual void Leave()
    {
        if (!IsLeaving) Client.SendProtocol(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
        IsLeaving = true;
        // Whoever was choosing another hero has no room to bring him into, and whoever was writing has nobody to read it.
        (UI.Find(StageScreens.GoCheck) as VarnoUIBase)?.CloseWhenOpen();
        (UI.Find(FriendScreens.Chat) as ChannelUI)?.EndTeamTalk();
        // What was said here is for nobody in the next room.
        VarnoCommunityManager.Instance.dicChatLog[ChatChannel.TeamChannel].Clear();
    }

    /// <summary>The player goes. If the battle has begun already, he isn't led into it any more.</summary>
    private void Quit()
    {
        if (IsLeaving) VarnoBattleServerManager.Instance.LeaveForGood();
        Leave();
    }

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        Quit();
        base.OnClickCloseBtn();
    }

    protected override void OnRemoved()
    {
        Hum(false);
        foreach ((NetCBData slot, CallbackObj handler) in _handlers) slot.tCB -= handler;
        Match.OnDisconnectEvent -= OnLost;
        Match.OnPreparedEvent -= OnPrepared;
        base.OnRemoved();
    }
}
