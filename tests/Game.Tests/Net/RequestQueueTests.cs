using System.Text;

namespace Varno.Game.Tests;

/// <summary>What becomes of requests when the server is away, refuses them or talks nonsense.</summary>
public sealed class RequestQueueTests : ServedGame
{
    private readonly RequestPeer _peer;
    private readonly List<string> _ended = [];
    private Func<string, (int, byte[])?> _answer = _ => null;

    public RequestQueueTests() => _peer = new(name => _answer(name));

    public override void Dispose()
    {
        base.Dispose();
        _peer.Dispose();
    }

    private static GameServerService Service => GameServerService.Instance;
    private static CommonUI Box => UI.Find(CommonUI.Id)!;

    private static (int, byte[])? Fine(string name) => RequestPeer.Good(name == nameof(RetrieveShopRecordReq) ? new RetrieveShopRecordRes { ServerTime = 1 } : new RetrieveGachaRecordRes { ServerTime = 1 });

    private void AskForItems() => Service.SendRequest<RetrieveShopRecordRes>(new RetrieveShopRecordReq(), null, false, ok => _ended.Add($"items {ok}"));
    private void AskForShelf() => Service.SendRequest<RetrieveGachaRecordRes>(new RetrieveGachaRecordReq(), null, false, ok => _ended.Add($"shelf {ok}"));

    private void AtTheTitle()
    {
        Start();
        (Service.ServerUrl, Service.SeqID) = (_peer.Address, 5);
    }

    private static void UntilAsked() => Until(() => UI.IsOpen(CommonUI.Id) && !Box.IsLock);

    [Fact]
    public void Nothing_overtakes_a_request_that_may_go_out_again()
    {
        AtTheTitle();
        AskForItems();
        UntilAsked();
        AskForShelf();
        Frames(60);
        Assert.Equal(["RetrieveShopRecordReq 5", "RetrieveShopRecordReq 5", "RetrieveShopRecordReq 5"], _peer.Asked);

        // Yes: it keeps its number, and the next one follows.
        _answer = Fine;
        Box.OnClickYes();
        Until(() => _ended.Count == 2);
        Assert.Equal(["RetrieveShopRecordReq 5", "RetrieveGachaRecordReq 6"], _peer.Asked.Skip(3));
        Assert.Equal(["items True", "shelf True"], _ended);

        // The question goes away with all screens: the request is over, and the service works on.
        _answer = _ => null;
        AskForItems();
        UntilAsked();
        UIManager.Instance.CloseAllUI();
        Assert.Equal("items False", _ended[^1]);
        _answer = Fine;
        AskForItems();
        AskForShelf();
        Until(() => _ended.Count == 5);
        Assert.Equal(["items True", "shelf True"], _ended[3..]);

        // No: back to the title, and whoever waits is told.
        _answer = _ => null;
        AskForItems();
        AskForShelf();
        UntilAsked();
        Box.OnClickCloseBtn();
        Until(() => _ended.Count == 7);
        Assert.Equal(["items False", "shelf False"], _ended[5..]);
    }

    [Theory]
    [InlineData(12000, 6, false)]
    [InlineData((int)Code.ERROR_MESSAGE_9000, 6, false)]
    [InlineData((int)Code.GUILD_DATA_LOCKED, 5, false)]
    [InlineData((int)Code.SYSTEM_SEQID_NOT_CONTINUOUS, 5, true)]
    [InlineData((int)Code.SYSTEM_IN_MAINTENANCE, 5, true)]
    [InlineData(-1, 5, true)]
    public void A_refused_request_ends_alone_unless_the_title_calls(int code, int next, bool toTitle)
    {
        AtTheTitle();
        // Below zero: an answer that can't be read.
        _answer = name => name != nameof(RetrieveShopRecordReq) ? Fine(name) : code < 0 ? (200, Encoding.ASCII.GetBytes("<html>log in here</html>")) : RequestPeer.Refused(code);
        int? seenByCaller = null;
        Service.SendRequest<RetrieveShopRecordRes>(new RetrieveShopRecordReq(), _ => Assert.Fail("there was no answer"), false, ok => seenByCaller = ok ? -1 : Service.SeqID);
        AskForShelf();
        UntilAsked();
        Assert.Equal(next, seenByCaller);
        Frames(30);
        Assert.Equal(toTitle ? [] : ["shelf True"], _ended);
        Assert.Equal(toTitle ? ["RetrieveShopRecordReq 5"] : ["RetrieveShopRecordReq 5", $"RetrieveGachaRecordReq {next}"], _peer.Asked);
        Box.OnClickYes();
        Until(() => _ended.Count == 1);
    }

    [Fact]
    public void An_answer_that_says_no_changes_nothing_and_somebody_hears_of_it()
    {
        AtTheTitle();
        int code = (int)Code.GACHA_DRAW_REACH_LIMIT;
        _answer = _ => RequestPeer.Good(new GachaRes { ServerTime = 1, Code = code, ItemList = [new() { ItemID = 1, Stack = 5 }] });
        Net.Send(new GachaReq(), _ => _ended.Add("drawn"), refused: res => _ended.Add($"no {res.Code}"), completed: ok => _ended.Add($"over {ok}"));
        Until(() => _ended.Count == 2);
        Assert.Equal([$"no {code}", "over False"], _ended);
        Net.Send(new GachaReq(), _ => _ended.Add("drawn"));
        UntilAsked();                                               // nobody listens, so the player is told
        Assert.False(Net.dicItem.ContainsKey(1));

        code = (int)Code.GACHA_DRAW_SUCCESS;
        Net.Send(new GachaReq(), res => _ended.Add($"drawn {Net.dicItem[1].netItemInfo!.Stack}"));
        Until(() => _ended.Count == 3);
        Assert.Equal("drawn 5", _ended[^1]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whatever_comes_along_with_another_answer_may_be_worth_a_level(bool isPlaying)
    {
        AtTheTitle();
        Net.playerInfo.netPlayerInfo = isPlaying ? new() : null;
        _answer = _ => RequestPeer.Good(new RetrieveShopRecordRes { ServerTime = 1, LatePlayer = new() { Exp = Data.EXP_TABLE_DICT[2].n_TOTAL_RANKEXP } });
        Assert.False(VarnoGameManager.Instance.IsLvUp);
        Net.Send(new RetrieveShopRecordReq(), _ => _ended.Add("paid"));
        Until(() => _ended.Count == 1);
        Assert.Equal(isPlaying, VarnoGameManager.Instance.IsLvUp);
    }
}
