using System.Net;
using Google.FlatBuffers;
using Microsoft.Data.Sqlite;
using Varno.LocalServer;
using Varno.LocalServer.Friends;

namespace Varno.Game.Tests;

/// <summary>Whatever one player sends, the servers don't grow with it, and nobody waits.</summary>
public sealed class GreedyPlayerTests : Street
{
    /// <summary>All requests together take 160 MB; what the servers keep to read the next ones with is theirs.</summary>
    private const int Many = 800, Large = 100_000, Most = 96 << 20;

    private static long Memory => GC.GetTotalMemory(forceFullCollection: true);

    [Theory]
    [InlineData("codes")]
    [InlineData("answers")]
    public async Task Large_requests_are_forgotten(string what)
    {
        using BareClient client = await BareClient.LogIn("greedy");
        await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Greedy" });
        long before = Memory;
        for (int i = 0; i < Many; i++)
        {
            string text = i + new string('x', Large);
            if (what == "codes") Assert.NotNull((await client.Ask<SdkLoginCallBackRes>(0, new SdkLoginCallBackReq { GameData = $$"""{"sdkUserId":"{{text}}"}""" })).Answer);
            else Assert.NotNull((await client.Ask<GuildSearchGuildRes>(2, new GuildSearchGuildReq { SearchName = text })).Answer);
        }
        Assert.InRange(Memory - before, long.MinValue, Most);
    }

    [Fact]
    public async Task Another_machine_leaves_lines_and_answers_for_others()
    {
        Clock.Stop();
        var visitors = new Visitors(Clock);
        IPEndPoint greedy = new(IPAddress.Parse("10.0.0.7"), 1), other = new(IPAddress.Parse("10.0.0.8"), 1), here = new(IPAddress.Loopback, 1);
        var end = new TaskCompletionSource();
        Task[] all = [.. new[] { greedy, other, here }.SelectMany(from => Enumerable.Range(0, from == other ? 10 : 100).Select(_ => visitors.Serve(from, () => end.Task)))];
        Assert.Equal(60, all.Count(line => line.IsCompleted));
        end.SetResult();
        await Task.WhenAll(all);
        Assert.False(visitors.Serve(greedy, () => Task.Delay(-1)).IsCompleted);

        Assert.Equal((40, 10, 100), (Answers(greedy, 100), Answers(other, 10), Answers(here, 100)));
        Clock.Ahead += TimeSpan.FromSeconds(3);
        Assert.Equal(3, Answers(greedy, 100));

        int begun = 0;
        foreach (IPEndPoint from in new[] { greedy, greedy, greedy, other })
            _ = visitors.Answer(from.Address, () =>
            {
                begun++;
                return Task.Delay(-1);
            });
        Assert.Equal(2, begun);

        int Answers(IPEndPoint to, int questions) => Enumerable.Range(0, questions).Count(_ => visitors.MayAsk(to.Address));
    }

    /// <summary>Each way in leaves a code behind, and perhaps a player, also if somebody asks for it who is in already.</summary>
    [Fact]
    public async Task Another_machine_gets_no_more_ways_in_than_it_needs()
    {
        StartServers(mayVisit: true);
        string? address = Servers.AddressForVisitors;
        Assert.SkipWhen(address is null, "this machine is in no network");
        Find(address!);
        Clock.Stop();
        using BareClient client = await BareClient.LogIn("greedy");
        int codes = 0;
        for (int i = 0; i < 60; i++)
            if ((await client.AskGlobal<SdkLoginCallBackRes>(new SdkLoginCallBackReq())).Answer is not null) codes++;
        Assert.Equal(38, codes);
        Assert.NotNull((await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Greedy" })).Answer);
    }

    private sealed class Skipping : TimeProvider
    {
        public int Seconds { get; set; }
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddSeconds(Seconds);
    }

    [Fact]
    public void Nobody_crowds_out_the_others()
    {
        var clock = new Skipping();
        int reckoned = 0;
        string file = Path.Combine(Folder, "community.db");
        using (var server = new CommunityServer(new((_, _) => true, (_, _) => false, _ => 1000, clock) { StandingOf = _ => { reckoned++; return null; } }, file))
        {
            server.Start(0);
            using Neighbour loud = new("loud", "", server.Port), near = new("near", "", server.Port);
            SendProtocol hud = FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "", JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = "loud", m_Name = "Loud" }));
            loud.Say([.. Enumerable.Repeat(hud, 900)]);
            Assert.Equal(1, reckoned);

            // An invitation every few seconds, and lines as a player could write them: one line high, and not too many of them.
            SendProtocol line = FlatBufferCCHelper.CreateRQChatSendMessage((int)ChatChannel.ZoneChannel, 1, "", JsonHelper.Serialize(new MessageStruct { RichText = "up" + new string('\n', 900) }), "");
            for (int i = 0; i < 35; i++, clock.Seconds += 10)
            {
                loud.Say([.. Enumerable.Repeat(line, 20), .. Enumerable.Range(0, 20).Select(room => FlatBufferCCHelper.CreateRQBattleInvite("near", $$"""{"RoomId":"{{room}}"}""", 1))]);
                List<IFlatbufferObject> heard = near.Say();
                Assert.Equal((10, 1), (heard.OfType<NTChatMessage>().Count(), heard.OfType<NTCommunityMessage>().Count()));
                string said = JsonHelper.Deserialize<MessageStruct>(heard.OfType<NTChatMessage>().First().Message)!.RichText;
                Assert.Equal((120, false), (said.Length, said.Contains('\n')));
            }
        }
        using var db = new SqliteConnection($"Data Source={file};Pooling=False");
        db.Open();
        using SqliteCommand count = db.CreateCommand();
        count.CommandText = "SELECT count(*) FROM chat";
        Assert.Equal(300L, count.ExecuteScalar());
    }
}
