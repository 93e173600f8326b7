using System.Diagnostics;
using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>A player at the match server, with what he brings into battles.</summary>
internal sealed class RoomMate : BareLink
{
    private readonly List<IFlatbufferObject> _heard = [];

    public RoomMate(string id, string token, string name, string setting, int port) : base(port)
    {
        (Id, Setting) = (id, setting);
        Say(FlatBufferCMHelper.CreateRQMatchLogin(SocketCommon.ProtocolVersion, token, id, name, "EU"));
        Assert.Equal((int)Code.MATCH_LOGIN_SUCCESS, Next<RSMatchLogin>().Result);
    }

    public string Id { get; }
    /// <summary>Under the game server's seal.</summary>
    public string Setting { get; }

    public void Say(params SendProtocol[] messages) =>
        _heard.AddRange(Exchange(messages).Select(m => FlatBufferCMDeserializer.Deserialize((CM)(byte)m.Type, m.Data!)).OfType<IFlatbufferObject>());

    /// <summary>The next message of a kind, which may still be on its way. What came before it is forgotten.</summary>
    public T Next<T>() where T : IFlatbufferObject
    {
        for (var waited = Stopwatch.StartNew(); waited.ElapsedMilliseconds < 10_000; Thread.Sleep(5), Say())
            if (_heard.FindIndex(m => m is T) is >= 0 and var at)
            {
                var found = (T)_heard[at];
                _heard.RemoveRange(0, at + 1);
                return found;
            }
        throw new TimeoutException($"{Id} didn't hear {typeof(T).Name}");
    }

    /// <summary>Asks, and returns the answer.</summary>
    public T Ask<T>(SendProtocol request) where T : IFlatbufferObject
    {
        Say(request);
        return Next<T>();
    }
}
