using Google.FlatBuffers;

namespace Varno.LocalServer;

/// <summary>What the community server knows and by which rules it answers. Players upload their records after each login, so it lives in memory.</summary>
internal sealed partial class Community(Func<string, string, bool> isLoggedIn)
{
    private readonly Dictionary<string, PlayerRecord> _players = [];

    /// <summary>Answers one request. Nobody is served before the login, and what no rule knows stays without an answer.</summary>
    public void Answer(CommunityLink link, CC type, byte[] data)
    {
        IFlatbufferObject? request = FlatBufferCCDeserializer.DeserializeRequest(type, data);
        if (request is RQChatLogin login) LogIn(link, login);
        else if (request is not null && link.Player is { } player && FindAnswer(player, request) is { } answer) link.Tell(answer);
    }

    private SendProtocol? FindAnswer(PlayerRecord player, IFlatbufferObject request) =>
        AnswerFriends(request) ?? AnswerPlayers(player, request) ?? AnswerRankings(player, request) ?? AnswerGuilds(request);

    private void LogIn(CommunityLink link, RQChatLogin login)
    {
        string id = login.PlayerID ?? "";
        bool welcome = id != "" && isLoggedIn(id, login.Token ?? "");
        if (welcome)
        {
            Leave(link);
            if (!_players.TryGetValue(id, out PlayerRecord? player)) _players[id] = player = new(id);
            (player.Zone, player.Online, player.Link) = (login.ServerID, (int)UserStatus.Online, link);
            link.Player = player;
        }
        link.Tell(FlatBufferCCHelper.CreateRSChatLogin((int)(welcome ? Code.COMMUNITY_USER_LOGIN_SUCCESS : Code.COMMUNITY_USER_LOGIN_INVALID_TOKEN)));
    }

    /// <summary>The client has hung up. If it came back over another link meanwhile, the player stays online.</summary>
    public void Leave(CommunityLink link)
    {
        if (link.Player is not { } player || player.Link != link) return;
        player.Link = null;
        player.Online = (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();
    }
}
