namespace Varno.Game;

/// <summary>The client of the match server: rooms and matches before a battle.</summary>
public sealed class CMSocketClient : SocketClientEx<CMSocketClient>
{
    protected override SocketConnection CreateConnection() => new SocketConnectionSync();

    protected override (object Key, object? Message) Decode(short type, byte[] data) =>
        ((CM)(byte)type, FlatBufferCMDeserializer.Deserialize((CM)(byte)type, data));
}
