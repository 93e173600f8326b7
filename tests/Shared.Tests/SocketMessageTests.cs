/*
 * Checks the socket protocol from the inside out: FlatBuffers tables, the packets that carry them
 * and the frames around those. The helper classes build a table with its type number, and the
 * deserializers pick the table class from that number and return null for data they refuse.
 * SocketPacket lists several messages in one packet, with different layouts for the two
 * directions. SocketFrame adds a length and a checksum, and can encrypt a body.
 */
using Google.FlatBuffers;

namespace Varno.Shared.Tests;

public class SocketMessageTests
{
    // The root's place, then a list of no fields and the table that points to it.
    private static readonly byte[] EmptyTable = FlatBufferCBHelper.CreateRQHeartBeat().Data!;

    /// <summary>
    /// Goes through an enum and compares the class of each result with the member's name. Names in
    /// RS or NT come from the server and must be read by answers, which has to give null for the
    /// rest. One empty table serves for them all, since a FlatBuffers table may leave out its
    /// optional fields.
    /// </summary>
    private static void Each<T>(Func<T, byte[], IFlatbufferObject?> answers, Func<T, byte[], IFlatbufferObject?> requests, int notSent) where T : struct, Enum
    {
        int silent = 0;
        foreach (T type in Enum.GetValues<T>())
        {
            string name = type.ToString();
            bool fromServer = name.StartsWith("RS") || name.StartsWith("NT");
            Assert.Equal(fromServer ? name : null, answers(type, EmptyTable)?.GetType().Name);
            IFlatbufferObject? request = requests(type, EmptyTable);
            Assert.Equal(request is null ? null : name, request?.GetType().Name);
            // Counts the types that neither function reads.
            if (!fromServer && request is null) silent++;
            Assert.Null(answers(type, []));
            // The first four bytes point to a root 2,147,483,647 bytes away in a buffer of 12,
            // which must give null and not an exception.
            Assert.Null(answers(type, [0xFF, 0xFF, 0xFF, 0x7F, 0, 0, 0, 0, 0, 0, 0, 0]));
        }
        Assert.Equal(notSent, silent);
        // An enum variable can hold a number without a name, as it may arrive from a peer.
        Assert.Null(answers((T)Enum.ToObject(typeof(T), 200), EmptyTable));
    }

    [Fact]
    public void Every_message_type_has_its_own_table()
    {
        // The counts are fixed, so a new client type without a request reader fails here until its
        // count is raised.
        Each<CB>(FlatBufferCBDeserializer.Deserialize, FlatBufferCBDeserializer.DeserializeRequest, notSent: 8);
        Each<CM>(FlatBufferCMDeserializer.Deserialize, FlatBufferCMDeserializer.DeserializeRequest, notSent: 5);
        Each<CC>(FlatBufferCCDeserializer.Deserialize, FlatBufferCCDeserializer.DeserializeRequest, notSent: 14);
    }

    [Fact]
    public void Values_arrive_in_their_fields()
    {
        SendProtocol chat = FlatBufferCCHelper.CreateRQChatTargetListSendMessage(5, 0, ["a", "é"], "{}", "");
        Assert.Equal((short)CC.RQChatTargetListSendMessage, chat.Type);
        var read = (RQChatTargetListSendMessage)FlatBufferCCDeserializer.DeserializeRequest((CC)chat.Type, chat.Data!)!;
        Assert.Equal((5, 0, "{}", ""), (read.Channel, read.ServerID, read.Message, read.Token));
        Assert.Equal((2, "a", "é"), (read.TargetIDLength, read.TargetID(0), read.TargetID(1)));

        // Slots that only servers know lie before the ones that are read.
        SendProtocol room = FlatBufferCMHelper.CreateNTPVPFriendRoomStart("10.0.0.1", 7001);
        var start = (NTPVPFriendRoomStart)FlatBufferCMDeserializer.Deserialize((CM)room.Type, room.Data!)!;
        Assert.Equal(("10.0.0.1", 7001), (start.Ip, start.Port));
        // The root's position stands in the first four bytes. Field slots start at 4 and go up by
        // 2, and __offset gives 0 for an absent field, so address and port are the third and
        // fourth fields.
        Table table = new(start.ByteBuffer.GetInt(0), start.ByteBuffer);
        Assert.Equal([false, false, true, true], new[] { 4, 6, 8, 10 }.Select(slot => table.__offset(slot) != 0));

        SendProtocol action = FlatBufferCBHelper.CreateRQBroadcastBinaryToRoom([1, 2, 3]);
        var sent = (RQBroadcastBinaryToRoom)FlatBufferCBDeserializer.DeserializeRequest((CB)action.Type, action.Data!)!;
        Assert.Equal([1, 2, 3], sent.GetByteActionBytes()!.Value.ToArray());
        // A missing text is refused while the message is built, before anything could be sent.
        Assert.Throws<ArgumentNullException>(() => FlatBufferCCHelper.CreateRQFriendDelete(null!));
    }

    [Fact]
    public void Damaged_tables_are_refused_or_can_be_read()
    {
        // The table mixes numbers, texts and lists, so that damage can hit offsets and lengths as
        // well as plain values.
        byte[] good = FlatBufferCCHelper.CreateRSTopRankGetList(73000, 1, 2, 3, ["a", "bc"], ["d", "e"], [1, 2], [3, 4], 5, 6, ["{}", ""]).Data!;
        var random = new Random(3);
        int refused = 0;
        for (int i = 0; i < 20_000; i++)
        {
            byte[] bad = [.. good];
            // Changes one to three bytes; the upper bound of Next is exclusive. The cut below
            // removes up to 8 bytes from the end.
            for (int n = random.Next(1, 4); n > 0; n--) bad[random.Next(bad.Length)] = (byte)random.Next(256);
            if (FlatBufferCCDeserializer.Deserialize(CC.RSTopRankGetList, bad[..random.Next(bad.Length - 8, bad.Length + 1)]) is not RSTopRankGetList list)
            {
                refused++;
                continue;
            }
            // What was accepted must be readable to the end: an exception from any of these reads
            // fails the test. The sum itself is not checked.
            long read = list.Result + list.PlayerRank + list.PlayerScore;
            for (int j = 0; j < list.PlayerIDLength; j++) read += list.PlayerID(j).Length;
            for (int j = 0; j < list.PlayerHUDLength; j++) read += list.PlayerHUD(j).Length;
            for (int j = 0; j < list.ScoreListLength; j++) read += list.ScoreList(j);
        }
        // Both outcomes have to occur, or the test would show nothing: at least 1000 tables
        // refused and at least one accepted.
        Assert.InRange(refused, 1000, 19_999);
    }

    [Fact]
    public void Packets_have_the_layout_that_peers_expect()
    {
        Assert.Equal([0, 0, 0, 0], SocketPacket.WriteUp([]));
        // Upwards: a count in four bytes, then for each message a type in two, a length in four
        // and the data. Null data is written as length 0.
        Assert.Equal([2, 0, 0, 0, 34, 0, 0, 0, 0, 0, 9, 0, 1, 0, 0, 0, 7], SocketPacket.WriteUp([new(34, null), new(9, [7])]));
        // Downwards two bytes come before the count, and the type takes four bytes instead of two.
        Assert.Equal([1, 0, 1, 0, 0, 0, 9, 0, 0, 0, 1, 0, 0, 0, 7], SocketPacket.WriteDown([new(9, [7])]));
        Assert.Equal([(9, 1)], SocketPacket.ReadUp(SocketPacket.WriteUp([new(9, [7])])).Select(m => ((int)m.Type, m.Data!.Length)));

        List<RecvProtocol> got = [];
        string keys = "";
        // got and keys collect over all calls, so the checks look at the last message with
        // got[^1].
        void Read(params byte[] packet) => SocketPacket.ReadDown(packet, got, (key, iv) => keys += key + "/" + iv);
        Read(SocketPacket.WriteDown([], "key", "iv"));
        Assert.Equal("key/iv", keys);

        // The type's upper half means nothing; a table that is cut off is shorter.
        Read(1, 0, 1, 0, 0, 0, 5, 0, 1, 0, 4, 0, 0, 0, 8, 9);
        // The type bytes 5, 0, 1, 0 make 65541, of which only the lower 16 bits count. The length
        // says 4, but two bytes are left and both are kept.
        Assert.Equal(5, got[^1].Type);
        Assert.Equal([8, 9], got[^1].Data!);

        // Damage costs only what comes after it.
        Assert.Throws<EndOfStreamException>(() => Read(1, 0, 2, 0, 0, 0, 6, 0, 0, 0, 0, 0, 0, 0, 7, 0));
        // The packet announced two messages and broke off in the second; the first had already
        // been added.
        Assert.Equal(6, got[^1].Type);
        Assert.Throws<InvalidDataException>(() => Read(1, 0, 1, 0, 0, 0, 6, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF));
        // The count claims 2,147,483,647 messages and none follows; the end of the data is
        // reported.
        Assert.Throws<EndOfStreamException>(() => Read(1, 0, 0xFF, 0xFF, 0xFF, 0x7F));
    }

    [Fact]
    public void Frames_guard_their_bodies()
    {
        // The length 9 covers the body alone. The CRC-32 0xCBF43926 follows with its lowest byte
        // first.
        byte[] frame = SocketFrame.Wrap("123456789"u8);
        Assert.Equal([9, 0, 0, 0, .. "123456789"u8, 0x26, 0x39, 0xF4, 0xCB], frame);
        Assert.True(SocketFrame.IsWhole(frame.AsSpan(4, 9), frame.AsSpan(13)));
        // One flipped bit in the body is enough for the checksum to differ.
        frame[5] ^= 1;
        Assert.False(SocketFrame.IsWhole(frame.AsSpan(4, 9), frame.AsSpan(13)));

        // 0x03200000 is 50 * 1,048,576, the longest body allowed; one more is refused, and so is
        // -1.
        Assert.Equal(52_428_800, SocketFrame.ReadLength([0x00, 0x00, 0x20, 0x03]));
        Assert.Throws<InvalidDataException>(() => SocketFrame.ReadLength([0x01, 0x00, 0x20, 0x03]));
        Assert.Throws<InvalidDataException>(() => SocketFrame.ReadLength([0xFF, 0xFF, 0xFF, 0xFF]));

        // Both are 16 characters, so swapping them below still gives a key and IV of valid size,
        // and the error has to come from deciphering.
        const string key = "0123456789abcdef", iv = "fedcba9876543210";
        byte[] body = SocketFrame.Encrypt([1, 2, 3], key, iv);
        Assert.Equal([1, 2, 3], SocketFrame.Decrypt(body, key, iv));
        Assert.ThrowsAny<Exception>(() => SocketFrame.Decrypt(body, iv, key));
    }
}
