using Varno.Game.Rooms;

namespace Varno.Game.Tests;

public sealed class MatchServerTests : EngineFixture
{
    private readonly List<string> _joined = [];
    private SocketPeer? _peer;

    public override void Dispose()
    {
        base.Dispose();
        _peer?.Dispose();
    }

    [Fact]
    public void What_comes_before_the_room_screen_waits_for_it()
    {
        string name = "";
        int turn = 0;
        _peer = new SocketPeer(up =>
        {
            foreach (SendProtocol m in SocketPacket.ReadUp(up))
                if (FlatBufferCMDeserializer.DeserializeRequest((CM)(byte)m.Type, m.Data!) is RQMatchLogin login) name = $"{login.NickName} of {login.Region}";
            return ++turn == 2
                ? _peer!.Frame(FlatBufferCMHelper.CreateRSMatchLogin((int)Code.MATCH_LOGIN_SUCCESS, "10.0.0.7", 4711),
                    FlatBufferCMHelper.CreateNTSetPreparedOrNot("b", true), Join("a"), Join("b"))
                : _peer!.Frame();
        });
        VarnoMatchManager match = VarnoMatchManager.Instance;
        PlayerNetManager.Instance.playerInfo.netPlayerInfo = new() { Nickname = "Umi" };
        (match.Host, match.Port) = ("127.0.0.1", _peer.Port);
        match.CheatSetRegion("kr");
        int ready = 0;
        match.MatchServerLogin(() => ready++);
        // One login is under way already: whoever asks meanwhile hears of it, too.
        match.MatchServerLogin(() => ready += 100);
        Until(() => ready == 101);
        Assert.Equal(("Umi of KR", "10.0.0.7", 4711), (name, match.Host, match.Port));
        match.MatchServerLogin(() => ready++);
        Assert.Equal(102, ready);

        Frames(5);
        match.OnNTJoinPrepareRoomCB.tCB = m => _joined.Add(((NTJoinPrepareRoom)m!).Playerid(0));
        match.ListMemberInfo.AddRange([new("a", "", 0, null), new("b", "", 0, null)]);
        Frames();
        Assert.Equal(["a"], _joined);
        Frames();
        Assert.Equal(["a", "b"], _joined);
        Assert.Equal([false, true], match.ListMemberInfo.Select(m => m.bPrepared));

        int ended = 0;
        match.OnDisconnectEvent += () => ended++;
        match.MatchServerLogout();
        Frames(2);
        Assert.Equal((1, true, 0), (ended, match.Disconnect, match.ListMemberInfo.Count));

        static SendProtocol Join(string player) => FlatBufferCMHelper.CreateNTJoinPrepareRoom([player], [""], [""]);
    }
}
