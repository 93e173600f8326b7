using Varno.Game.Heroes;
using Varno.Game.Mosaic;

namespace Varno.Game.Tests;

/// <summary>A crew on the Mosaic, between client and server.</summary>
public sealed class MosaicTests : ServedGame
{
    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    /// <summary>Sends the crew out as the choice of a crew does it.</summary>
    private static InitializeRecordGridRes SendOut()
    {
        InitializeRecordGridRes res = Ask(new InitializeRecordGridReq { CharacterList = [.. Net.dicCharacter.Keys], WeaponList = [.. Net.dicWeapon.Keys] });
        (Mosaic.PlayerInfo, Mosaic.OtherPlayerList, Mosaic.MapInfo, Mosaic.Status) = (res.PlayerInfo, res.OtherPlayerList, res.MapInfo, DeepRecordStatus.View);
        Mosaic.ClearLog();
        Mosaic.InitFinishPoint(9, 9);
        return res;
    }

    private static void Enter()
    {
        Mosaic.ApiRefreshTime = default;
        Mosaic.RetrieveRecordGridInfoReq(false);
        Until(() => !Mosaic.IsNeedToRefresh());
    }

    /// <summary>The nearest tile of a kind, and the way there.</summary>
    private static List<NetCommonCoordinateInfo> WayTo(int x, int y)
    {
        var way = new List<NetCommonCoordinateInfo>();
        NetCommonCoordinateInfo at = Mosaic.PlayerInfo!.CurrentPositionInfo, end = new() { X = x, Y = y };
        while (Mosaics.Distance(at, end) > 0)
        {
            at = Mosaic.MapInfo!.GridPositionList.Select(t => new NetCommonCoordinateInfo { X = t.X, Y = t.Y })
                .First(t => Mosaics.Distance(t, at) == 1 && Mosaics.Distance(t, end) < Mosaics.Distance(at, end));
            way.Add(at);
        }
        return way;
    }

    [Fact]
    public void A_crew_crosses_the_floor_until_it_is_swept()
    {
        Start();
        Login();
        Enter();
        Assert.Equal(DeepRecordStatus.Edit, Mosaic.Status);
        Assert.Equal((int)Code.RECORDGRID_MAP_DATA_NOT_MATCH, Ask<InitializeRecordGridRes>(done => Net.Send(new InitializeRecordGridReq { CharacterList = [1], WeaponList = [99] }, refused: done)).Code);

        InitializeRecordGridRes begin = SendOut();
        Assert.Equal((81, 1, 3), (begin.MapInfo.GridPositionList.Count, begin.PlayerInfo.FinishPositionList.Count, begin.OtherPlayerList.Count));
        int steps = begin.PlayerInfo.ActionPoint, coppers = PlayerHelper.Instance.GetItemValue(VarnoConst.ITEMID_MONEY);
        Assert.Equal(CrewSum(CharacterHelper.SortType.ACTION), steps);

        // One tile: whether the fight is won or lost, it costs its steps, and only a finished tile is stood on.
        NetCommonCoordinateInfo first = WayTo(4, 4)[0];
        int price = Data.RECORDGRID_TABLE_DICT[Mosaic.MapInfo!.GridPositionList.First(tile => (tile.X, tile.Y) == (first.X, first.Y)).ID].n_ACTION;
        Mosaic.AddMovementInfo(first.X, first.Y);
        ChallengeRecordGridRes res = Ask<ChallengeRecordGridRes>(done => Mosaic.ChallengeRecordGridReq(new(done)));
        bool won = res.Code == (int)Code.RECORDGRID_CHALLENGE_SUCCESS;
        NetCommonCoordinateInfo at = Mosaic.PlayerInfo!.CurrentPositionInfo;
        Assert.Equal((won, won), (Mosaic.IsPointFinished(first.X, first.Y), (at.X, at.Y) == (first.X, first.Y)));
        Assert.Equal((1, 0), (Mosaic.PlayerMoveCount, Mosaic.ListMovePoint.Count));
        Assert.Equal(steps - price, Mosaic.PlayerInfo.ActionPoint);

        // Several tiles: the log tells of each, and the server of all that it has seen.
        WayTo(4, 4).Take(3).ToList().ForEach(p => Mosaic.AddMovementInfo(p.X, p.Y));
        ChallengeMultiRecordGridRes walk = Ask<ChallengeMultiRecordGridRes>(done => Mosaic.ChallengeMultiRecordGridReq(new(done)));
        Assert.Equal(walk.RecordGridLog.Count, Mosaic.ListMultiMoveLog.Count);
        Assert.All(walk.RecordGridLog.Skip(1), before => Assert.Equal(1, before.Result)); // what may have ended it comes first
        Ask<bool>(done => Mosaic.RetrieveRecordGridBattleLogReq(() => done(true)));
        Ask<bool>(done => Mosaic.RetrieveRecordGridAbilityLogReq(() => done(true)));
        Ask<bool>(done => Mosaic.RetrieveRecordGridRandomLogReq(() => done(true)));
        Assert.Equal(1 + walk.RecordGridLog.Count, Mosaic.ListBattleLog.Count + Mosaic.ListAbilityLog.Count + Mosaic.ListRandomLog.Count);

        // A jump is refused and changes nothing.
        res = Ask<ChallengeRecordGridRes>(done => Net.Send(new ChallengeRecordGridReq { TargetPosition = [new() { X = 8, Y = 8 }] }, refused: done));
        Assert.Equal((int)Code.RECORDGRID_MAP_NOT_NEIGHBOR_POSITION, res.Code);

        // The same floor and way after a new entry, and another floor next week.
        int finished = Mosaic.PlayerInfo.FinishPositionList.Count;
        var tiles = Mosaic.MapInfo!.GridPositionList.ConvertAll(t => (t.X, t.Y, t.ID));
        Enter();
        Assert.Equal((DeepRecordStatus.View, finished), (Mosaic.Status, Mosaic.PlayerInfo.FinishPositionList.Count));
        Assert.Equal(tiles, Mosaic.MapInfo.GridPositionList.ConvertAll(t => (t.X, t.Y, t.ID)));
        WallClock.Set(WallClock.UtcNow.AddDays(7));
        Login();
        Enter();
        Assert.Equal(DeepRecordStatus.Edit, Mosaic.Status);
        SendOut();
        Assert.Single(Mosaic.FinishPoints!.Cast<bool>(), done => done);
        Assert.NotEqual(tiles, Mosaic.MapInfo.GridPositionList.ConvertAll(t => (t.X, t.Y, t.ID)));
    }

    [Fact]
    public void Neighbours_get_on_while_a_crew_rests()
    {
        Start();
        Login();
        int swept = SendOut().MapInfo.ResetTime;
        WallClock.Set(DateTimeOffset.FromUnixTimeSeconds(swept).UtcDateTime.AddHours(-1));
        Enter();
        Assert.Equal(4, Mosaic.PlayerInfo!.Rank);
    }

    private static int CrewSum(CharacterHelper.SortType type) =>
        Net.dicCharacter.Values.Sum(h => DeepRecordHelper.GetCharacterRecordVal(type, h)) +
        Net.dicWeapon.Values.Sum(w => DeepRecordHelper.GetWeaponRecordVal(type, w));
}
