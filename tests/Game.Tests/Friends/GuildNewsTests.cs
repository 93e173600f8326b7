using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Game.Tests;

/// <summary>What the guild's model makes of news, before and after they are told.</summary>
public sealed class GuildNewsTests : EngineFixture
{
    private static GuildSystem Guild => GuildSystem.Instance;

    private static void Hear(GuildEventDataBase news)
    {
        SendProtocol message = FlatBufferCCHelper.CreateNTGuildEvent(JsonHelper.Serialize(news));
        SignalDispatcher.Instance.Dispatch(CC.NTGuildEvent, FlatBufferCCDeserializer.Deserialize(CC.NTGuildEvent, message.Data!));
    }

    [Fact]
    public void News_name_what_has_happened()
    {
        Assert.Equal("""{"OpCode":"GuildRemoved"}""", JsonHelper.Serialize(new GuildEventGuildRemoved()));
        Assert.True(JsonHelper.TryDeserialize("""{"MemberId":"7","OpCode":"MemberKicked","More":1}""", out GuildEventMemberKicked? kicked));
        Assert.Equal((SocketGuildEventType.MemberKicked, "7"), (kicked.OpCode, kicked.MemberId));
    }

    [Fact]
    public void Whoever_is_sent_away_hears_of_it_once_the_way_into_a_house_has_ended()
    {
        VarnoPlayerLocalData.Instance.SaveData.CurrentPlayerID = "me";
        List<string> heard = [];
        Guild.OnSocketMemberKickedEvent.Add((id, isSelf) => heard.Add($"{id} {isSelf} {GuildUIHelper.IsStateLocked}"));
        Hear(new GuildEventMemberKicked { MemberId = "ann" });
        GuildUIHelper.LockState(null);
        GuildUIHelper.LockState(null);
        Hear(new GuildEventMemberKicked { MemberId = "me" });
        Assert.Equal(["ann False False"], heard);
        GuildUIHelper.UnlockState();
        GuildUIHelper.UnlockState();
        Assert.Equal(["ann False False", "me True True"], heard);
        Assert.False(GuildUIHelper.IsStateLocked);
    }

    [Fact]
    public void Members_stand_by_post_then_by_level_then_by_who_is_there()
    {
        foreach ((string id, int level) in new[] { ("old", 60), ("young", 50), ("here", 50), ("gone", 50), ("boss", 1) })
            VarnoCommunityManager.Instance.dicHUD[id] = new() { m_PlayerId = id, m_Level = level };
        // Of the last one nobody knows when he left.
        (Guild.PlayerBusyStatusCache["young"], Guild.PlayerBusyStatusCache["here"], Guild.PlayerBusyStatusCache["gone"]) = (1798000000, 1, 0);
        string[] ids = ["stranger", "young", "gone", "here", "old", "boss"];
        NetMemberInfo[] members = [.. ids.Select(id => new NetMemberInfo { MemberId = id, Privilege = (int)(id == "boss" ? GuildPrivilege.GuildLeader : GuildPrivilege.GuildMember) })];
        Assert.Equal(["boss", "old", "here", "gone", "young", "stranger"], members.Order(GuildSystem.MemberInfoComparer.Instance).Select(m => m.MemberId));
    }
}
