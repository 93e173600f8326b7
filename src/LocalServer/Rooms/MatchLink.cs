using System.Net.Sockets;
using Google.FlatBuffers;

namespace Varno.LocalServer.Rooms;

/// <summary>A client of the match server.</summary>
internal sealed class MatchLink(TcpClient client, Gathering gathering) : SocketLink(client, gathering.Battles)
{
    /// <summary>Empty before the login.</summary>
    public string Player { get; private set; } = "";

    protected override void Answer(byte type, byte[] data)
    {
        IFlatbufferObject? request = FlatBufferCMDeserializer.DeserializeRequest((CM)type, data);
        if (request is RQMatchLogin login) LogIn(login);
        // Nobody is served before the login.
        else if (Player != "" && request is not null) gathering.Answer(this, request);
    }

    private void LogIn(RQMatchLogin login)
    {
        string id = login.Playerid ?? "";
        bool welcome = id != "" && gathering.IsLoggedIn(id, login.Token ?? "");
        if (welcome)
        {
            Left();
            // A player is in one place: the newest link speaks for it.
            if (gathering.Players.TryGetValue(id, out MatchLink? old)) old.Left();
            Player = id;
            gathering.Players[id] = this;
        }
        Tell(FlatBufferCMHelper.CreateRSMatchLogin((int)(welcome ? Code.MATCH_LOGIN_SUCCESS : Code.MATCH_LOGIN_INVALID_TOKEN), Host, gathering.Port));
    }

    protected override string? Speaker => Player;

    protected override void Left()
    {
        if (Player == "") return;
        gathering.Leave(this);
        gathering.Players.Remove(Player);
        Player = "";
    }
}
