using System.Collections.Concurrent;
using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle.Tests;

public class BuffSyncTests : FighterFixture
{
    private readonly Hero _theirs = Make<Hero>("another player");
    private PerBuffManager Copy => _theirs.selfBuffManager;

    public BuffSyncTests()
    {
        StageRun.Current.IsCoop = true;
        Buff(1, BUFF_ADD_ATK_DMG, 10);
    }

    private static PerBuff Told(int id, int stack, float left) => new() { nBuffID = id, nStack = stack, fDuration = left, sPlayerID = "x" };
    private void Tell(params PerBuff[] all) => Copy.SyncByNetBuff([.. all], false);

    [Fact]
    public void A_guess_stands_until_the_heros_player_knows_of_it()
    {
        PerBuff guess = Copy.AddBuff(1, 0, 0, 0)!;
        Ticks(_theirs, 5);
        Assert.Equal(5, guess.fDuration);
        Tell();
        Assert.Same(guess, Assert.Single(Copy.listBuffs));
        Tell(Told(1, 1, 4.5f));
        Ticks(_theirs, 1);
        Assert.InRange(guess.fDuration, 4.4f, 4.5f);
        Tell();
        Assert.Empty(Copy.listBuffs);
    }

    [Fact]
    public void What_was_added_or_removed_here_gives_way_to_what_is_newer()
    {
        Tell(Told(1, 1, 3));
        Copy.AddBuff(1, 0, 0, 0);
        Tell(Told(1, 1, 2.9f));
        Assert.Equal(20, Copy.sBuffStatus.fAtkDmgPercent);
        Tell(Told(1, 3, 5));
        Assert.Equal(30, Copy.sBuffStatus.fAtkDmgPercent);

        Copy.RemoveBuffByBuffID(1);
        Copy.CalcStatus();
        Assert.Equal((1, 0f), (Copy.listBuffs.Count, Copy.sBuffStatus.fAtkDmgPercent));
        Tell(Told(1, 3, 4));
        Assert.False(Copy.CheckHasEffect(BUFF_ADD_ATK_DMG));
        Tell(Told(1, 1, 5));
        Assert.Equal(10, Copy.sBuffStatus.fAtkDmgPercent);
    }

    [Fact]
    public void A_buff_travels_in_whole_thousandths()
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true)) Told(7, 2, 3.0004f).PartialWrite(writer);
        stream.Position = 0;
        var read = new PerBuff();
        read.PartialRead(new(stream));
        Assert.Equal((7, 2, 3f, "x"), (read.nBuffID, read.nStack, read.fDuration, read.sPlayerID));
    }

    [Fact]
    public void Others_tell_what_they_did_to_a_foe()
    {
        Dummy foe = Make<Dummy>("foe7");
        Fight.Now.Others.Add(foe);
        PerBuffManager buffs = foe.selfBuffManager;
        buffs.nMeasureMax = 9;
        Buff(2, DEBUFF_MARKED);
        Buff(3, DEBUFF_STOP_ACT);
        foreach ((int key, string text) in new[] { (1, "foe7,1,100,1000,0,x"), (1, "foe7,2,0,0,0,x"), (1, "foe7,2,0,0,0,y"), (1, "foe7,3,0,0,0,x"), (3, "foe7,4"), (1, "foe7,0,0,0,0,x") })
            Assert.True(BuffMessages.Hear(key, text));
        Assert.Equal((4, 4, 10f), (buffs.listBuffs.Count, buffs.nMeasureNow, buffs.sBuffStatus.fAtkDmgPercent));
        Assert.Equal(["0 Resist"], Shown);
        foreach ((int key, string text) in new[] { (6, "foe7,2,x"), (5, "foe7,0,1"), (5, $"foe7,{(int)DEBUFF_STOP_ACT},0") }) Assert.True(BuffMessages.Hear(key, text));
        Assert.Equal("y", Assert.Single(buffs.listBuffs).sPlayerID);
        Assert.Equal(["stun", "free"], foe.Felt);
        Assert.True(BuffMessages.Hear(1, "nobody,1,100,1000,0,x"));
    }

    [Fact]
    public void What_is_taken_off_a_foe_is_gone_for_all()
    {
        ConcurrentQueue<string> told = [];
        using SocketPeer room = SocketPeer.Room(told);
        CBSocketClient.Instance.ConnectToServer("127.0.0.1", room.Port, null, null, null);
        Until(CBSocketClient.Instance.Connected);
        PerBuffManager foe = Make<Dummy>("foe7").selfBuffManager;
        Buff(2, BUFF_ADD_ATK_DMG);
        foreach (int id in (int[])[1, 2]) foe.AddBuff(id, 0, 0, 0, how: PerBuffManager.ADD_BUFF_BIT_PARAM.FromNet);
        RefPassiveskill.TriggerSkill(new() { n_EFFECT = (int)SkillEffect.DEL_BUFF_OP }, 1, 0, Make<Hero>("me").selfBuffManager, foe, 0);
        Until(() => told.Count > 1, 600);
        Assert.Equal(["STSYNC,4,5,foe7,0,2", "STSYNC,4,5,foe7,0,1"], told);
    }

    [Theory]
    [InlineData(1, "1,5,100,1000,0")]
    [InlineData(3, "1,x")]
    [InlineData(5, "1")]
    [InlineData(9, "1,2,3")]
    public void A_message_with_something_missing_does_nothing(int key, string text) => Assert.False(BuffMessages.Hear(key, text));
}
