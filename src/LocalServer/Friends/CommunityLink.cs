using System.Net.Sockets;

namespace Varno.LocalServer.Friends;

/// <summary>A client of the community server.</summary>
internal sealed class CommunityLink(TcpClient client, Community community) : SocketLink(client, community)
{
    /// <summary>Who this is, once the login has succeeded.</summary>
    public PlayerRecord? Player { get; set; }

    protected override bool IsClosed => community.IsClosed;
    protected override void Answer(byte type, byte[] data) => community.Answer(this, (CC)type, data);

    protected override void Answered()
    {
        community.Live();
        community.Keep();
    }

    protected override string? Speaker => Player?.Id;

    protected override void Left()
    {
        community.Leave(this);
        if (!community.IsClosed) community.Keep();
    }
}
