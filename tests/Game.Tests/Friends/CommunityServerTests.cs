using System.Net.Sockets;
using Google.FlatBuffers;
using Varno.LocalServer.Friends;

namespace Varno.Game.Tests;

public sealed class CommunityServerTests : IDisposable
{
    private readonly List<string> _heard = [];
    private readonly List<string> _log = [];
    private readonly List<string> _reports = [];
    private readonly CommunityServer _server;

    public CommunityServerTests()
    {
        Statics.Reset();
        Log.Sink = _log.Add;
        _server = new(new((player, token) => token == "token of " + player, (_, _) => false, _ => 20, TimeProvider.System), report: _reports.Add);
        _server.Start(0);
        foreach (CC type in Enum.GetValues<CC>())
            SignalDispatcher.Instance.AddHandler(type, m => _heard.Add(Tell(type, (IFlatbufferObject)m!)));
    }

    public void Dispose()
    {
        Statics.Reset();
        _server.Dispose();
        Assert.Empty(_reports);
        Assert.Empty(_log);
    }

    // The message's number with its result, as in "12:71000".
    private static string Tell(CC type, IFlatbufferObject message) => $"{(int)type}:{message.GetType().GetProperty("Result")?.GetValue(message)}";

    private static void Run(int frames)
    {
        for (int i = 0; i < frames; i++) EngineHost.RunFrame(0.04f);
    }

    private void LogIn(string player, string token, bool expected = true)
    {
        CCSocketClient client = CCSocketClient.Instance;
        bool connected = false;
        client.ConnectToServer("127.0.0.1", _server.Port, ok => connected = ok, null, null);
        Run(2);
        Assert.True(connected);
        client.SendProtocol(FlatBufferCCHelper.CreateRQFriendGetList()); // nobody is served before the login
        client.SendProtocol(FlatBufferCCHelper.CreateRQChatLogin(SocketCommon.ProtocolVersion, token, player, 1));
        client.SendProtocol(FlatBufferCCHelper.CreateRQBlackGetList());
        Run(4);
        Assert.Equal(expected ? ["6:70000", "24:72000"] : ["6:70050"], _heard);
        _heard.Clear();
    }

    [Fact]
    public void Login_opens_every_list()
    {
        LogIn("1001", "token of 1002", expected: false);
        LogIn("1001", "token of 1001");
        SendProtocol[] questions =
        [
            FlatBufferCCHelper.CreateRQFriendGetList(), FlatBufferCCHelper.CreateRQBlackGetList(), FlatBufferCCHelper.CreateRQFriendInviteGetRequestList(),
            FlatBufferCCHelper.CreateRQFriendInviteGetReceiveList(), FlatBufferCCHelper.CreateRQGetPlayerContactList(),
            FlatBufferCCHelper.CreateRQFriendGetGaveRewardList(),
            FlatBufferCCHelper.CreateRQFriendGetRewardList(), FlatBufferCCHelper.CreateRQChatGetMessage(2), FlatBufferCCHelper.CreateRQChatGetMessage(3),
            FlatBufferCCHelper.CreateRQGetGuildInfo([7]), FlatBufferCCHelper.CreateRQGetGuildInfo([8]),
        ];
        foreach (SendProtocol question in questions) Assert.True(CCSocketClient.Instance.SendProtocol(question));
        Run(4);
        string[] answers = ["12:71000", "24:72000", "22:71600", "20:71600", "69:71600", "35:71603", "37:71604", "10:73500", "10:73500", "81:70451", "81:70451"];
        Assert.Equal(answers, _heard);
    }

    [Fact]
    public void What_a_player_tells_is_what_others_see()
    {
        SendProtocol[] record(string id, int power) =>
        [
            FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "", Hud(id)),
            FlatBufferCCHelper.CreateRQSetPlayerInfo(Hud(id), "info", "heroes " + id, "", "", "", "", ""),
            FlatBufferCCHelper.CreateRQSetPlayerRankInfos([0, power, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], 3, 55, 0),
            FlatBufferCCHelper.CreateRQSetPlayerRankInfo((int)RankType.TopWeapon, 3, 70, 56),
        ];
        foreach ((string id, int power) in new[] { ("1001", 900), ("1002", 1200) })
        {
            LogIn(id, "token of " + id);
            foreach (SendProtocol m in record(id, power)) CCSocketClient.Instance.SendProtocol(m);
            Run(3);
        }
        Assert.Empty(_heard);

        RSTopRankGetList ranking = Ask<RSTopRankGetList>(CC.RSTopRankGetList, FlatBufferCCHelper.CreateRQTopRankGetList(1, (int)RankType.TopPower, 0, 99));
        Assert.Equal((2, 0, 1200), (ranking.RankTotalCount, ranking.PlayerRank, ranking.PlayerScore));
        Assert.Equal(("1002", 1200, 56, Hud("1001")), (ranking.PlayerID(0), ranking.ScoreList(0), ranking.ValueList(0), ranking.PlayerHUD(1)));
        ranking = Ask<RSTopRankGetList>(CC.RSTopRankGetList, FlatBufferCCHelper.CreateRQTopRankGetList(1, (int)RankType.TopPower, 1, int.MaxValue));
        Assert.Equal((1, "1001"), (ranking.PlayerIDLength, ranking.PlayerID(0)));
        ranking = Ask<RSTopRankGetList>(CC.RSTopRankGetList, FlatBufferCCHelper.CreateRQTopRankGetList(1, (int)RankType.TopPVETop, 0, 99));
        Assert.Equal((0, -1), (ranking.PlayerIDLength, ranking.PlayerRank));
        var near = Ask<RSTopRankMyNearGetList>(CC.RSTopRankMyNearGetList, FlatBufferCCHelper.CreateRQTopRankMyNearGetList(1, (int)RankType.TopWeapon));
        Assert.Equal((2, 0, "Name 1001", 70), (near.PlayerIDLength, near.Start, near.PlayerName(0), near.ScoreList(0)));

        RSGetPlayerHUDList huds = Ask<RSGetPlayerHUDList>(CC.RSGetPlayerHUDList, FlatBufferCCHelper.CreateRQGetPlayerHUDList(["1001", "none"]));
        Assert.Equal((1, Hud("1001")), (huds.PlayerHUDLength, huds.PlayerHUD(0)));
        Assert.Equal("heroes 1001", Ask<RSGetTargetInfo>(CC.RSGetTargetInfo, FlatBufferCCHelper.CreateRQGetTargetInfo("1001")).CharJSON);
        RSGetBusyList Busy() => Ask<RSGetBusyList>(CC.RSGetBusyList, FlatBufferCCHelper.CreateRQGetBusyList(["1001", "1002"]));
        Assert.Equal((int)UserStatus.Online, Busy().BusyList(1));
        // The first one left when the second came, and the server hears of it a moment later.
        Assert.True(SpinWait.SpinUntil(() => Busy().BusyList(0) > 1_000_000, 60_000));
        Assert.Equal(0, Ask<RSFriendSearchByName>(CC.RSFriendSearchByName, FlatBufferCCHelper.CreateRQFriendSearchByName("1002")).PlayerIDLength);
        foreach (string wanted in new[] { "name 100", "1001" })
            Assert.Equal("1001", Ask<RSFriendSearchByName>(CC.RSFriendSearchByName, FlatBufferCCHelper.CreateRQFriendSearchByName(wanted)).PlayerID(0));
    }

    private static string Hud(string id) => JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = id, m_Name = "Name " + id });

    [Fact]
    public void Nobody_passes_for_somebody_else()
    {
        using Neighbour honest = new("1001", "token of 1001", _server.Port), hostile = new("1002", "token of 1002", _server.Port);
        honest.Say(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "", Hud("1001")));
        hostile.Say(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "Name 1001", JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = "1002", m_Name = "<size=90>Me" })));
        // Neither in a summary, nor in a profile, nor in the chat, nor in an invitation.
        hostile.Say(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "Name 1001", Hud("1001")), FlatBufferCCHelper.CreateRQSetPlayerInfo(Hud("1001"), "", "", "", "", "", "", ""));
        string[] seen = [Summary("1001"), Summary("1002")];
        Assert.Equal(["Name 1001", "size=90Me"], seen);
        Assert.DoesNotContain("Name 1001", honest.Hear<RSGetTargetInfo>(FlatBufferCCHelper.CreateRQGetTargetInfo("1002")).PlayerHUD, StringComparison.Ordinal);
        hostile.Say(Line("""{"NickName":"Name 1001","RichText":"Hello"}"""), Line("""{"RichText":null}"""), FlatBufferCCHelper.CreateRQBattleInvite("1001", """{"InviterName":"Name 7","RoomId":"5"}""", 1));
        List<IFlatbufferObject> heard = honest.Say();
        Assert.Equal("size=90Me", JsonHelper.Deserialize<MessageStruct>(Assert.Single(heard.OfType<NTChatMessage>()).Message)!.NickName);
        Assert.Equal("size=90Me", JsonHelper.Deserialize<BattleInviteInfo>(Assert.Single(heard.OfType<NTCommunityMessage>()).SendString)!.InviterName);

        string Summary(string id) => JsonHelper.Deserialize<SocketPlayerHUD>(honest.Hear<RSGetPlayerHUD>(FlatBufferCCHelper.CreateRQGetPlayerHUD(id)).PlayerHUD)!.m_Name;
        static SendProtocol Line(string json) => FlatBufferCCHelper.CreateRQChatSendMessage((int)ChatChannel.ZoneChannel, 1, "", json, "");
    }

    private static T Ask<T>(CC answer, SendProtocol question)
    {
        object? got = null;
        SignalDispatcher.Instance.AddHandler(answer, m => got = m, isOnce: true);
        CCSocketClient.Instance.SendProtocol(question);
        Run(4);
        return (T)got!;
    }

    [Fact]
    public void Nobody_can_keep_the_server_busy()
    {
        Neighbour Guest(string id) => new(id, "token of " + id, _server.Port);
        using Neighbour player = Guest("1001");
        player.Say(FlatBufferCCHelper.CreateRQSetPlayerInfo(Hud("1001"), "", "heroes", "", "", "", "", ""));
        player.Say(FlatBufferCCHelper.CreateRQSetPlayerInfo(Hud("1001"), "", new string('x', 140_000), "", "", "", "", ""));
        Assert.Equal("heroes", player.Hear<RSGetTargetInfo>(FlatBufferCCHelper.CreateRQGetTargetInfo("1001")).CharJSON);

        // A few bytes that name one text again and again.
        var builder = new FlatBufferBuilder(1);
        StringOffset text = builder.CreateString(new string('x', 500_000));
        VectorOffset names = RQGetPlayerHUDList.CreatePlayerIDVector(builder, [.. Enumerable.Repeat(text, 20_000)]);
        builder.Finish(RQGetPlayerHUDList.CreateRQGetPlayerHUDList(builder, names).Value);

        foreach (SendProtocol[] request in new SendProtocol[][]
        {
            [new((short)CC.RQGetPlayerHUDList, builder.SizedByteArray())],
            [FlatBufferCCHelper.CreateRQGetPlayerHUD(new string('x', 1 << 20))],
            [.. Enumerable.Repeat(FlatBufferCCHelper.CreateRQFriendGetList(), 1001)],
            [.. Enumerable.Repeat(FlatBufferCCHelper.CreateRQGetPlayerCharacterInfoList([.. Enumerable.Repeat("1001", 1000)]), 40)],
        })
        {
            using Neighbour hostile = Guest("7");
            player.Say(FlatBufferCCHelper.CreateRQSetPlayerInfo(Hud("1001"), "", new string('x', 60_000), "", "", "", "", ""));
            Assert.ThrowsAny<IOException>(() => hostile.Say(request));
        }
        Assert.Equal(1000, player.Say([.. Enumerable.Repeat(FlatBufferCCHelper.CreateRQFriendGetList(), 1000)]).Count);
    }

    [Fact]
    public void Ten_thousand_random_frames_disturb_nobody()
    {
        LogIn("1001", "token of 1001");
        var random = new Random(5);
        byte[] Noise(int most)
        {
            var bytes = new byte[random.Next(most)];
            random.NextBytes(bytes);
            return bytes;
        }
        SendProtocol login = FlatBufferCCHelper.CreateRQChatLogin(67, "token of 7", "7", 1);
        SendProtocol[] good =
            [login, FlatBufferCCHelper.CreateRQGetPlayerHUDList(["7", "8"]), FlatBufferCCHelper.CreateRQSetPlayerRankInfos(new int[13], 1, 1, 0)];
        byte[] Damaged()
        {
            byte[] bytes = [.. good[random.Next(good.Length)].Data!];
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            return bytes;
        }
        byte[] Ciphered(byte[] packet) => SocketFrame.Wrap(SocketFrame.Encrypt(packet, CodecSettings.EncryptKey, CodecSettings.Iv));

        TcpClient? hostile = null;
        var answer = new byte[4];
        int answered = 0, refused = 0;
        for (int i = 0; i < 10_000; i++)
        {
            if (hostile is null)
            {
                hostile = new TcpClient { NoDelay = true, ReceiveTimeout = 60_000 };
                hostile.Connect("127.0.0.1", _server.Port);
            }
            byte[] frame = random.Next(40) switch
            {
                0 => [.. Noise(40), 0xFF, 0xFF, 0xFF, 0xFF],
                1 => SocketFrame.Wrap(Noise(100)),
                2 => Ciphered(Noise(60)),
                _ => Ciphered(SocketPacket.WriteUp([login, new((short)random.Next(256), Noise(80)), new((short)random.Next(108), Damaged())])),
            };
            try
            {
                NetworkStream stream = hostile.GetStream();
                stream.Write(frame);
                // A frame that only began would wait for its end: the client's half ends here.
                if (frame.Length < 44 && frame[^1] == 0xFF) hostile.Client.Shutdown(SocketShutdown.Send);
                stream.ReadExactly(answer);
                stream.ReadExactly(new byte[SocketFrame.ReadLength(answer) + 4]);
                answered++;
            }
            catch (IOException e)
            {
                Assert.False(e.InnerException is SocketException { SocketErrorCode: SocketError.TimedOut }, "a frame got neither an answer nor a refusal");
                refused++;
                hostile.Dispose();
                hostile = null;
            }
        }
        hostile?.Dispose();
        Assert.True(answered > 8000 && refused > 300);

        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQFriendGetList());
        Run(4);
        Assert.Equal(["12:71000"], _heard);
    }
}
