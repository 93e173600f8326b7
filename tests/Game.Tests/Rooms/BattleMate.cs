using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>A player in a battle's room.</summary>
internal sealed class BattleMate : Mate
{
    public BattleMate(string id, string token, int port, string room, int stage, bool isDuel) : base(id, port)
    {
        Say(FlatBufferCBHelper.CreateRQBattleLogin(SocketCommon.ProtocolVersion, token, id, ""));
        Assert.Equal((int)Code.BATTLE_LOGIN_SUCCESS, Next<RSBattleLogin>().Result);
        Entry = isDuel
            ? Ask<RSCreateJoinPVPLockedRoom>(FlatBufferCBHelper.CreateRQCreateJoinPVPLockedRoom(0, 0, room, "")).Result
            : Ask<RSCreateJoinPVELockedRoom>(FlatBufferCBHelper.CreateRQCreateJoinPVELockedRoom(5, stage, room, "")).Result;
    }

    /// <summary>What the room said to him at the door.</summary>
    public int Entry { get; }

    protected override byte[] Seal(byte[] packet) => LZ4Helper.EncodeWithHeader(packet);
    protected override byte[] Open(byte[] body) => LZ4Helper.DecodeWithHeader(body, 1 << 20);
    protected override IFlatbufferObject? Read(RecvProtocol message) => FlatBufferCBDeserializer.Deserialize((CB)(byte)message.Type, message.Data!);

    public void Tell(string text) => Say(FlatBufferCBHelper.CreateRQBroadcastToRoom(text));

    /// <summary>Goes out of the room. It knows of that at once; of a line that breaks it hears a moment later.</summary>
    public void Leave() => Ask<RSLeaveBattleRoom>(FlatBufferCBHelper.CreateRQLeaveBattleRoom(""));

    /// <summary>The next text of the room, and who has said it.</summary>
    public (string Text, string Speaker) Hears()
    {
        var said = Next<NTBroadcastToRoom>();
        return (said.Action, said.Playerid);
    }
}
