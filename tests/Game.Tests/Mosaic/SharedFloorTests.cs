namespace Varno.Game.Tests;

/// <summary>Players who cross the same floor of the Mosaic.</summary>
public sealed class SharedFloorTests : Street
{
    private static InitializeRecordGridRes SendOut(string name)
    {
        BeginAs(name);
        InitializeRecordGridRes? res = null;
        Net.Send(new InitializeRecordGridReq { CharacterList = [VarnoConst.INITIAL_CHARA_ID], WeaponList = [1] }, r => res = r);
        Until(() => res is not null);
        return res!;
    }

    [Fact]
    public void Four_share_a_floor_and_the_fifth_gets_another()
    {
        string[] names = ["Umi", "Nori", "Ren", "Aki", "Sora"];
        List<InitializeRecordGridRes> all = [.. names.Select(SendOut)];
        Assert.Equal([0, 1, 2, 3, 0], all.Select(r => r.OtherPlayerList.Count(p => names.Contains(p.NickName))));
        Assert.Equal(["Aki", "Nori", "Ren", "Umi"], all[3].OtherPlayerList.Select(p => p.NickName).Append("Aki").Order());
        // Neighbours have the corners that nobody took.
        Assert.All(all, r => Assert.Equal(3, r.OtherPlayerList.Select(p => p.PlayerID).Distinct().Count()));
        Assert.Equal(4, all.Take(4).Select(r => (r.PlayerInfo.CurrentPositionInfo.X, r.PlayerInfo.CurrentPositionInfo.Y)).Distinct().Count());
    }

    [Fact]
    public async Task Those_who_set_out_at_the_same_moment_begin_at_corners_of_their_own()
    {
        List<BareClient> players = [];
        for (int i = 0; i < 12; i++)
        {
            players.Add(await BareClient.LogIn($"player {i}"));
            await players[i].Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = $"Player {i}" });
        }
        var request = new InitializeRecordGridReq { CharacterList = [VarnoConst.INITIAL_CHARA_ID], WeaponList = [1] };
        await Task.WhenAll(players.Select(p => p.Ask<InitializeRecordGridRes>(2, request)));
        foreach (BareClient player in players)
        {
            RetrieveRecordGridInfoRes floor = (await player.Ask<RetrieveRecordGridInfoRes>(3, new RetrieveRecordGridInfoReq())).Answer!;
            Assert.Equal(3, floor.OtherPlayerList.Count);
            player.Dispose();
        }
    }
}
