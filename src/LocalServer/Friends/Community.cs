using Google.FlatBuffers;

namespace Varno.LocalServer.Friends;

/// <summary>What the community server knows and by which rules it answers.</summary>
internal sealed partial class Community : IDisposable
{
    private readonly CommunityTerms _terms;
    private readonly CommunityStore _store;
    private readonly Dictionary<string, PlayerRecord> _players;
    private readonly HashSet<PlayerRecord> _changed = [];
    private readonly Dictionary<PlayerRecord, Standing?> _standings = [];

    public Community(CommunityTerms terms, string file)
    {
        (_terms, _store) = (terms, new(file, terms.Clock));
        _players = _store.Load().ToDictionary(p => p.Id);
        // Whoever was there when the server ended has gone with it.
        foreach (PlayerRecord player in _players.Values)
            if (player.Online < LeastTime) player.Online = 0;
    }

    // Lower values of PlayerRecord.Online are a status, these a time.
    private const int LeastTime = 30;

    private int Now => (int)_terms.Clock.GetUtcNow().ToUnixTimeSeconds();
    private int Today => (int)((Now + (Call.Zone - _terms.Constant("CHANGEDAY_HOUR")) * 3600L) / 86400);

    /// <summary>Answers one request. Nobody is served before the login, and what no rule knows stays without an answer.</summary>
    public void Answer(CommunityLink link, CC type, byte[] data)
    {
        IFlatbufferObject? request = FlatBufferCCDeserializer.DeserializeRequest(type, data);
        if (request is RQChatLogin login) LogIn(link, login);
        else if (request is not null && link.Player is { } player && FindAnswer(player, request) is { } answer) link.Tell(answer);
    }

    private SendProtocol? FindAnswer(PlayerRecord player, IFlatbufferObject request) =>
        AnswerFriends(player, request) ?? AnswerChat(player, request) ?? AnswerPlayers(player, request) ??
        AnswerRankings(player, request) ?? AnswerGuilds(player, request);

    /// <summary>Keeps what the last requests have changed. What can't be kept now is tried again after the next ones.</summary>
    public void Keep()
    {
        _standings.Clear();
        if (_changed.Count > 0 && _store.Save(_changed)) _changed.Clear();
    }

    private void LogIn(CommunityLink link, RQChatLogin login)
    {
        string id = login.PlayerID ?? "";
        bool welcome = id != "" && _terms.IsLoggedIn(id, login.Token ?? "");
        if (welcome)
        {
            Leave(link);
            if (!_players.TryGetValue(id, out PlayerRecord? player)) _players[id] = player = new() { Id = id };
            // A player is in one place: the newest link speaks for it.
            if (player.Link is { } old) old.Player = null;
            (player.Zone, player.Online, player.Link) = (login.ServerID, (int)UserStatus.Online, link);
            link.Player = player;
            _changed.Add(player);
            Announce(player, FriendMessageType.FriendLogin);
            Greet(player);
        }
        link.Tell(FlatBufferCCHelper.CreateRSChatLogin((int)(welcome ? Code.COMMUNITY_USER_LOGIN_SUCCESS : Code.COMMUNITY_USER_LOGIN_INVALID_TOKEN)));
    }

    /// <summary>The client has hung up, or speaks for somebody else now.</summary>
    public void Leave(CommunityLink link)
    {
        if (link.Player is not { } player) return;
        link.Player = null;
        (player.Link, player.Online) = (null, Now);
        _changed.Add(player);
        Announce(player, FriendMessageType.FriendLogout);
    }

    /// <summary>Tells everybody who sees the player in a list.</summary>
    private void Announce(PlayerRecord player, FriendMessageType what)
    {
        SendProtocol notice = FlatBufferCCHelper.CreateNTCommunityBroadcastMessage(player.Id, (int)CommunityMessageType.Friend, (int)what);
        foreach (PlayerRecord other in _players.Values)
            if (other != player && Sees(other)) other.Link?.Tell(notice);

        bool Sees(PlayerRecord other) => other.Friends.Contains(player.Id) || other.Requests.ContainsKey(player.Id) ||
            other.Contacts.Contains(player.Id) || other.Blocked.Contains(player.Id) || player.Guild > 0 && other.Guild == player.Guild;
    }

    /// <summary>The account is gone, and so is all that others see of it. Open lists of friends notice it at once.</summary>
    public void Forget(string id)
    {
        if (!_players.Remove(id, out PlayerRecord? gone)) return;
        if (gone.Link is { } link) link.Player = null;
        foreach (PlayerRecord other in _players.Values)
        {
            if (other.Followed.Remove(id) | other.Blocked.Remove(id) | other.Contacts.Remove(id)) _changed.Add(other);
            // Each notice has the game fetch one list.
            if (other.Friends.Remove(id)) Tell(other, FriendMessageType.FriendDelete);
            if (other.Requests.Remove(id)) Tell(other, FriendMessageType.InviteCancel);
            if (gone.Requests.ContainsKey(other.Id)) Tell(other, FriendMessageType.InviteDisagree);
            if (other.Gifts.Remove(id)) Tell(other, FriendMessageType.FriendGiveReward);
        }
        _changed.Remove(gone);
        _store.Delete(id);
        Keep();
    }

    /// <summary>Nobody is served any more.</summary>
    public bool IsClosed { get; private set; }

    public void Dispose()
    {
        foreach (PlayerRecord player in _players.Values)
            if (player.Link is { } link) Leave(link);
        Keep();
        IsClosed = true;
        _store.Dispose();
    }
}
