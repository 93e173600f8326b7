using Google.FlatBuffers;
using Varno.Game.Friends;

namespace Varno.Game.Guild;

/// <summary>
/// What members hear of each other. The community server keeps who is in which guild for all to read, and hands on what happens in a guild.
/// </summary>
public sealed partial class GuildSystem
{
    /// <summary>Seconds for which news stay on the screen.</summary>
    private const float TIP_DIALOG_TIME = 2;

    private readonly Dictionary<CC, Queue<Action<IFlatbufferObject?>>> _waiting = [];
    private readonly List<Action<IFlatbufferObject?>> _lost = [];
    private bool _guildStateChanged, _isWatching;

    // What other members, or a guild that the player has applied to, have done.
    public readonly News<Action> OnSocketMemberJoinedEvent = new(), OnSocketHeaderPowerChangedEvent = new(), OnSocketGuildRemovedEvent = new();
    /// <summary>Who has been sent away, and whether it is the player.</summary>
    public readonly News<Action<string, bool>> OnSocketMemberKickedEvent = new();
    /// <summary>Whether the player's own post has changed.</summary>
    public readonly News<Action<bool>> OnSocketMemberPrivilegeChangedEvent = new();

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static string Self => Save.CurrentPlayerID;

    private Routine? _checksAfterFight;

    private void ListenToCommunity()
    {
        SignalDispatcher signals = SignalDispatcher.Instance;
        signals.AddHandler(CC.NTGuildEvent, OnSocketGuildEvent);
        signals.AddHandler(CC.RSSetGuildId, OnSocketSetGuildIdRes);
        signals.AddHandler(CC.RSSetGuildInfo, m => Check(m is RSSetGuildInfo { Result: var result } ? result : 0, Code.COMMUNITY_SET_GUILD_INFO_SUCCESS));
        signals.AddHandler(CC.RSSetGuildMemberInfo, m => Check(m is RSSetGuildMemberInfo { Result: var result } ? result : 0, Code.COMMUNITY_SET_GUILD_MEMBER_INFO_SUCCESS));
        signals.AddHandler(CC.RSSetGuildPlayerId, m => Check(m is RSSetGuildPlayerId { Result: var result } ? result : 0, Code.COMMUNITY_SET_GUILD_PLAYER_ID_SUCCESS));
    }

    /// <summary>Each time that the community server can be reached again, much may have changed.</summary>
    private void ListenToServer()
    {
        Community.OnServerConnectedEvent -= CheckAgain;
        Community.OnServerConnectedEvent += CheckAgain;
    }

    private void CheckAgain()
    {
        // With a new day the player logs in again: the new line may stand before anybody has noticed that the old one is gone. Whoever then asks on is answered once the player is in.
        GiveUpAnswers();
        SignalDispatcher.Instance.AddHandler(CC.RSChatLogin, _ => TellOfLoss(), isOnce: true);
        // A fight needs none of it, and goes on behind the question that follows when the line breaks once more.
        if (!VarnoSceneManager.Instance.IsBattleScene) ReqCheckGuildState();
        else if (_checksAfterFight is not { IsRunning: true }) _checksAfterFight = Community.StartRoutine(CheckAfterFight());
    }

    private IEnumerator<Wait?> CheckAfterFight()
    {
        yield return Wait.Until(static () => VarnoGameManager.Instance.IsLogin && !VarnoSceneManager.Instance.IsBattleScene && !UIManager.Instance.IsLoading);
        // The player has asked for nothing, and presses on.
        ReqCheckGuildState(UIManager.Instance.HearAgain);
    }

    private static bool Check(int result, Code expected)
    {
        if (result == (int)expected) return true;
        Log.Error($"the community server doesn't keep what it hears of a guild: {(Code)result}");
        return false;
    }

    // What this client reports.

    /// <param name="isChanged">The chat and others learn that the player's guild is another one.</param>
    private void SendSocketSetGuildIdReq(int guildId, bool isChanged)
    {
        // Another report may take the place of one that waits to be sent: the news stays until the server has heard of it.
        _guildStateChanged |= isChanged;
        Send(FlatBufferCCHelper.CreateRQSetGuildId(guildId));
    }

    private void OnSocketSetGuildIdRes(object? message)
    {
        if (!Check(message is RSSetGuildId { Result: var result } ? result : 0, Code.COMMUNITY_SET_GUILD_ID_SUCCESS) || !_guildStateChanged) return;
        _guildStateChanged = false;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.GUILD_ID_CHANGED, HasGuild);
    }

    private void PublishGuild()
    {
        if (GuildInfoCache is not { } g) return;
        var shown = new SocketGuildInfo { GuildId = g.GuildID, GuildName = g.GuildName, GuildRank = g.Rank, GuildBadge = g.Badge };
        Send(FlatBufferCCHelper.CreateRQSetGuildInfo(JsonHelper.Serialize(shown), "", 0));
    }

    private static void TellOfMember(string playerId, int guildId, int privilege) => Send(FlatBufferCCHelper.CreateRQSetGuildMemberInfo(playerId,
        JsonHelper.Serialize(new SocketGuildMemberInfo { PlayerId = playerId, GuildId = guildId, GuildPrivilege = privilege })));

    private static void SendSocketSetGuildPlayerIdReq(int guildId, string playerId, bool isMember) =>
        Send(FlatBufferCCHelper.CreateRQSetGuildPlayerId(guildId, playerId, isMember ? 1 : 0));

    /// <summary>The player is a member now.</summary>
    private void TellOfSelf()
    {
        if (SelfMemberInfo is not { } self) return;
        TellOfMember(self.MemberId, GuildId, self.Privilege);
        SendSocketSetGuildPlayerIdReq(GuildId, self.MemberId, true);
    }

    /// <summary>Tells one player what has happened, or else the whole guild.</summary>
    public static void SendSocketGuildEvent(GuildEventDataBase news, string playerId = "") => Send(FlatBufferCCHelper.CreateRQGuildEvent(playerId, JsonHelper.Serialize(news)));

    private static void SendSocketMemberPrivilegeChangedEvent(params (string Id, int Privilege)[] members) => SendSocketGuildEvent(new GuildEventMemberPrivilegeChanged
    {
        ChangedPrivilegeInfos = [.. members.Select(m => new GuildEventMemberPrivilegeChangedInfo { MemberId = m.Id, NewPrivilege = m.Privilege })],
    });

    private static bool Send(SendProtocol message) => CCSocketClient.Instance.SendProtocol(message);

    // What it asks. Answers of one kind come in the order of their questions.

    /// <summary>Asks the community server. Without a link, or when it breaks before the answer, <paramref name="heard"/> gets nothing.</summary>
    private void Ask(CC answer, SendProtocol question, Action<IFlatbufferObject?> heard)
    {
        if (!_waiting.TryGetValue(answer, out Queue<Action<IFlatbufferObject?>>? queue))
        {
            _waiting[answer] = queue = new();
            SignalDispatcher.Instance.AddHandler(answer, message =>
            {
                if (queue.TryDequeue(out Action<IFlatbufferObject?>? next)) next(message as IFlatbufferObject);
            });
        }
        if (!Send(question))
        {
            heard(null);
            return;
        }
        queue.Enqueue(heard);
        if (!_isWatching) Community.StartRoutine(WatchLink());
    }

    private IEnumerator<Wait?> WatchLink()
    {
        _isWatching = true;
        try
        {
            while ((_lost.Count > 0 || _waiting.Values.Any(queue => queue.Count > 0)) && CCSocketClient.Instance.Connected()) yield return null;
        }
        finally { _isWatching = false; }
        GiveUpAnswers();
        TellOfLoss();
    }

    /// <summary>What was asked over a line that is gone is never answered.</summary>
    private void GiveUpAnswers()
    {
        foreach (Queue<Action<IFlatbufferObject?>> queue in _waiting.Values)
            while (queue.TryDequeue(out Action<IFlatbufferObject?>? heard)) _lost.Add(heard);
    }

    private void TellOfLoss()
    {
        Action<IFlatbufferObject?>[] lost = [.. _lost];
        _lost.Clear();
        foreach (Action<IFlatbufferObject?> heard in lost) heard(null);
    }

    /// <summary>What others see of some guilds.</summary>
    public void SendSocketGetGuildInfoReq(List<int> guildIds, Action<List<SocketGuildInfo>> heard)
    {
        if (guildIds.Count == 0) heard([]);
        else Ask(CC.RSGetGuildInfo, FlatBufferCCHelper.CreateRQGetGuildInfo([.. guildIds]), message => heard(message is RSGetGuildInfo { Result: (int)Code.COMMUNITY_GET_GUILD_INFO_SUCCESS } answer
            ? Read<SocketGuildInfo>(answer.GuildInfoJSON, answer.GuildInfoJSONLength) : []));
    }

    /// <summary>To which guilds some players belong.</summary>
    public void SendSocketGetGuildMemberInfoReq(List<string> playerIds, Action<List<SocketGuildMemberInfo>> heard)
    {
        if (playerIds.Count == 0) heard([]);
        else Ask(CC.RSGetGuildMemberInfo, FlatBufferCCHelper.CreateRQGetGuildMemberInfo([.. playerIds]), message => heard(
            message is RSGetGuildMemberInfo { Result: (int)Code.COMMUNITY_GET_GUILD_MEMBER_INFO_SUCCESS } answer ? Read<SocketGuildMemberInfo>(answer.MemberInfoJSON, answer.MemberInfoJSONLength) : []));
    }

    /// <summary>Who belongs to a guild.</summary>
    public void SendSocketGetGuildPlayerIdListReq(int guildId, Action<List<string>> heard) => Ask(CC.RSGetGuildPlayerIdList, FlatBufferCCHelper.CreateRQGetGuildPlayerIdList(guildId),
        message => heard(message is RSGetGuildPlayerIdList { Result: (int)Code.COMMUNITY_GET_GUILD_PLAYER_ID_LIST_SUCCESS } answer
            ? [.. Named(answer.PlayerIDList, answer.PlayerIDListLength)] : []));

    /// <summary>What can't be read is left out.</summary>
    private static List<T> Read<T>(Func<int, string?> json, int count) where T : class =>
        [.. Named(json, count).Select(text => JsonHelper.TryDeserialize(text, out T? record) ? record : null).OfType<T>()];

    private static IEnumerable<string> Named(Func<int, string?> text, int count) => Enumerable.Range(0, count).Select(text).OfType<string>().Where(t => t.Length > 0);

    /// <summary>Fetches what lists show of players' guilds.</summary>
    /// <param name="isChargeMode">What is known of others stays.</param>
    public void RefreshCommunityPlayerGuildInfoCache(List<string> playerIds, Action refreshed, bool isChargeMode)
    {
        if (playerIds.Count == 0)
        {
            refreshed();
            return;
        }
        SendSocketGetGuildMemberInfoReq(playerIds, members =>
        {
            IEnumerable<int> guilds = members.Select(m => m.GuildId).Where(id => id > 0).Distinct();
            if (isChargeMode) guilds = guilds.Where(id => !Community.SocketGuildInfoCache.ContainsKey(id));
            // Both at once: a list that is drawn meanwhile would find members of guilds that nobody knows.
            SendSocketGetGuildInfoReq([.. guilds], infos =>
            {
                if (isChargeMode)
                {
                    members.ForEach(m => Community.SocketGuildMemberInfoCache[m.PlayerId] = m);
                    infos.ForEach(g => Community.SocketGuildInfoCache[g.GuildId] = g);
                }
                else
                {
                    Community.RefreshSocketGuildMemberInfoCache(members);
                    Community.RefreshSocketGuildInfoCache(infos);
                }
                refreshed();
            });
        });
    }

    /// <summary>Fetches which players are there, and what they show of themselves. The list that waits for it opens in any case.</summary>
    /// <param name="isAsked">The player has asked for it, and touches nothing until it comes.</param>
    public void RefreshBusyStatusAndSearchHUD(List<string> playerIds, Action? found, bool isAsked = true)
    {
        if (playerIds.Count == 0)
        {
            found?.Invoke();
            return;
        }
        if (isAsked) UIManager.Instance.Connecting(true);
        Ask(CC.RSGetBusyList, FlatBufferCCHelper.CreateRQGetBusyList([.. playerIds]), message =>
        {
            if (isAsked) UIManager.Instance.Connecting(false);
            if (message is RSGetBusyList { Result: (int)Code.COMMUNITY_GET_BUSY_LIST_SUCCESS } answer)
                for (int i = 0; i < Math.Min(answer.PlayerIDListLength, answer.BusyListLength); i++) PlayerBusyStatusCache[answer.PlayerIDList(i)] = answer.BusyList(i);
            RenewHUD([.. playerIds], found);
        });
    }

    /// <summary>Fetches what players show of themselves, unless it is known.</summary>
    public void SearchHUD(List<string> playerIds, Action? found) => RenewHUD([.. playerIds.Where(id => !Community.dicHUD.ContainsKey(id))], found);

    /// <summary>Fetches what players show of themselves by now.</summary>
    public void RenewHUD(string[] playerIds, Action? found)
    {
        if (playerIds.Length == 0)
        {
            found?.Invoke();
            return;
        }
        Ask(CC.RSGetPlayerHUDList, FlatBufferCCHelper.CreateRQGetPlayerHUDList(playerIds), message =>
        {
            if (message is RSGetPlayerHUDList { Result: (int)Code.COMMUNITY_PLAYER_GET_INFO_SUCCESS } answer)
                foreach (SocketPlayerHUD hud in Read<SocketPlayerHUD>(answer.PlayerHUD, answer.PlayerHUDLength)) SocketHelper.Instance.UpdateHUD(hud.m_PlayerId, hud);
            found?.Invoke();
        });
    }

    // What it hears unasked.

    private void OnSocketGuildEvent(object? message)
    {
        if (message is not NTGuildEvent { EventJSON: var json } || !JsonHelper.TryDeserialize(json, out GuildEventDataBase? news))
        {
            Log.Error("baseData is null");
            return;
        }
        switch (news.OpCode)
        {
            case SocketGuildEventType.MemberJoined when Is(out GuildEventMemberJoined? joined):
                EnterGuild(joined.GuildId);
                Hint(true);
                SendSocketSetGuildIdReq(GuildId, true);
                OnSocketMemberJoinedEvent.Tell?.Invoke();
                break;
            case SocketGuildEventType.MemberKicked when Is(out GuildEventMemberKicked? kicked):
                if (kicked.MemberId != Self)
                {
                    MemberInfoListCache = _members.FindAll(m => m.MemberId != kicked.MemberId);
                    OnSocketMemberKickedEvent.Tell?.Invoke(kicked.MemberId, false);
                    break;
                }
                Leave(true);
                Notice("GUILD_HALL_WARN2", () => OnSocketMemberKickedEvent.Tell?.Invoke(kicked.MemberId, true));
                break;
            case SocketGuildEventType.GuildRemoved:
                Leave(true);
                Notice("GUILD_HALL_WARN3", () => OnSocketGuildRemovedEvent.Tell?.Invoke());
                break;
            case SocketGuildEventType.MemberPrivilegeChanged when Is(out GuildEventMemberPrivilegeChanged? changed):
                // Whoever led the guild until now may have left it.
                bool isSelf = Array.Exists(changed.ChangedPrivilegeInfos, m => m.MemberId == Self);
                if (isSelf || Array.Exists(changed.ChangedPrivilegeInfos, m => m.NewPrivilege == (int)GuildPrivilege.GuildLeader))
                {
                    TakeNewPosts(isSelf);
                    break;
                }
                TakeOver(changed.ChangedPrivilegeInfos);
                break;
            case SocketGuildEventType.HeaderPowerChanged when Is(out GuildEventHeaderPowerChanged? granted):
                if (GuildInfoCache is { } guild) guild.HeaderPower = granted.NewHeaderPower;
                OnSocketHeaderPowerChangedEvent.Tell?.Invoke();
                break;
            case SocketGuildEventType.GuildRankup when Is(out GuildEventGuildRankup? risen):
                Take(risen.Money, risen.Score, rank: risen.GuildRank, box: risen.ZuquakMoney);
                // Its name, flag or notice may be new as well. Whoever isn't on the square sees them when he comes.
                if (MainSceneController is not null) ReqGetGuildInfo(false, UIManager.Instance.HearAgain);
                break;
        }

        bool Is<T>([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? details) where T : GuildEventDataBase => JsonHelper.TryDeserialize(json, out details);
    }

    /// <summary>Others have another post, or their first one: they have just come in.</summary>
    private void TakeOver(GuildEventMemberPrivilegeChangedInfo[] posts)
    {
        List<string> newcomers = [];
        foreach (GuildEventMemberPrivilegeChangedInfo post in posts)
            if (TryGetMemberInfo(post.MemberId, out NetMemberInfo? member)) member.Privilege = post.NewPrivilege;
            else if (_members.Count > 0)
            {
                _members.Add(new() { MemberId = post.MemberId, Privilege = post.NewPrivilege });
                newcomers.Add(post.MemberId);
            }
        // What lay between them and the guild is settled.
        InvitePlayerListCache.RemoveAll(letter => newcomers.Contains(letter.PlayerID));
        ApplyPlayerListCache = ApplyPlayerListCache.FindAll(letter => !newcomers.Contains(letter.PlayerID));
        Hint();
        RefreshBusyStatusAndSearchHUD(newcomers, () =>
        {
            MemberInfoListCache = _members;
            OnSocketMemberPrivilegeChangedEvent.Tell?.Invoke(false);
        }, isAsked: false);
    }

    private void TakeNewPosts(bool isSelf) => ReqGetGuildInfo(false, () => OnSocketMemberPrivilegeChangedEvent.Tell?.Invoke(isSelf));

    /// <summary>Tells the player what ends a membership, but not in a fight or on the way into one of the guild's houses. Whoever is inside goes home first, whatever is open there.</summary>
    private void Notice(string key, Action told)
    {
        if (GuildUIHelper.IsStateLocked) GuildUIHelper.OnStateUnlockedEvent += Tell;
        else Tell();

        void Tell()
        {
            told();
            if (MainSceneController is not null) CloseGuildLobbyScene(Say, GoHome);
            else
            {
                if (UI.IsOpen(GuildScreens.Siege)) GoHome();
                Say();
            }
        }

        void Say()
        {
            if (VarnoSceneManager.Instance.IsBattleScene) Community.StartRoutine(SayAfterFight());
            else VarnoGameManager.ShowTipDialogByKey(key, TIP_DIALOG_TIME);
        }

        IEnumerator<Wait?> SayAfterFight()
        {
            yield return Wait.Until(static () => !VarnoSceneManager.Instance.IsBattleScene && !UIManager.Instance.IsLoading);
            Say();
        }

        static void GoHome() => UIManager.Instance.BackToHometop(true, true);
    }
}
