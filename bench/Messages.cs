namespace Varno.Bench;

/// <summary>Packs, unpacks and hands out 20,000 chat messages, beside packing and unpacking their frames alone.</summary>
internal sealed class Messages : Benchmark
{
    private const int Packets = 200, InEach = 100;

    public override void Run()
    {
        int seen = 0;
        SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, _ => seen++);
        Compare($"{Packets * InEach:N0} socket messages there and back", () =>
        {
            for (int i = 0; i < Packets; i++)
                foreach (RecvProtocol m in ThereAndBack()) SignalDispatcher.Instance.Dispatch((CC)m.Type, FlatBufferCCDeserializer.Deserialize((CC)m.Type, m.Data!));
        }, () =>
        {
            for (int i = 0; i < Packets; i++) ThereAndBack();
        }, 1000, 20);
        if (seen == 0) throw new InvalidOperationException("no message arrived");
    }

    private static List<RecvProtocol> ThereAndBack()
    {
        var messages = new SendProtocol[InEach];
        for (int i = 0; i < InEach; i++) messages[i] = FlatBufferCCHelper.CreateNTChatMessage(2, "1", "", "Good morning");
        byte[] frame = SocketFrame.Wrap(SocketFrame.Encrypt(SocketPacket.WriteDown(messages), CodecSettings.EncryptKey, CodecSettings.Iv));
        List<RecvProtocol> received = [];
        SocketPacket.ReadDown(SocketFrame.Decrypt(frame.AsSpan(4, frame.Length - 8), CodecSettings.EncryptKey, CodecSettings.Iv), received, (_, _) => { });
        return received;
    }
}
