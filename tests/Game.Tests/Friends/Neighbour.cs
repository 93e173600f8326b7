using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>Another player at the community server.</summary>
internal sealed class Neighbour : BareLink
{
    public Neighbour(string id, string token, int port, int zone = 1) : base(port)
    {
        Id = id;
        var answer = Hear<RSChatLogin>(FlatBufferCCHelper.CreateRQChatLogin(SocketCommon.ProtocolVersion, token, id, zone));
        Assert.Equal((int)Code.COMMUNITY_USER_LOGIN_SUCCESS, answer.Result);
    }

    public string Id { get; }

    /// <summary>Sends messages, and returns what the server has to say.</summary>
    public List<IFlatbufferObject> Say(params SendProtocol[] messages) =>
        [.. Exchange(messages).Select(m => FlatBufferCCDeserializer.Deserialize((CC)(byte)m.Type, m.Data!)).OfType<IFlatbufferObject>()];

    /// <summary>The one message of a kind that the server has to say.</summary>
    public T Hear<T>(params SendProtocol[] messages) => Assert.Single(Say(messages).OfType<T>());

    /// <summary>What came of something that was done to the friend lists.</summary>
    public Code Try(SendProtocol order) => (Code)Hear<RSFriendMessage>(order).Result;
}
