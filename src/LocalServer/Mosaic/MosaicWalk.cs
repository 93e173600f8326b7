namespace Varno.LocalServer.Mosaic;

/// <summary>One walk over the Mosaic: takes a player from tile to tile, and decides what happens on those that aren't finished.</summary>
internal sealed class MosaicWalk(Call call, MosaicRun run, MosaicFloor floor, IReadOnlyCollection<NetRecordGridMapEventInfo> held)
{
    /// <summary>What a surprise does; these are its values of <see cref="RANDOMLATTICE_TABLE.n_TYPE"/>.</summary>
    private enum Surprise { FreeSteps = 1, Coppers = 2, Tea = 3, Practice = 4, Luck = 5, Steps = 6 }

    private const sbyte Won = 1, Lost = 2;

    private readonly NetRewardsEntity _rewards = new();

    /// <summary>The tiles finished on the way, and what happened on them.</summary>
    public readonly List<NetCommonCoordinateInfo> Finished = [];
    public readonly List<NetRecordGridMultiMoveLogInfo> Log = [];

    public List<NetItemInfo> Items => _rewards.ItemList;

    private int Now => (int)call.Now;

    /// <summary>Why a way can't be gone; null when it can. Only the last tile may be new, unless <paramref name="isLong"/>.</summary>
    public Code? Refuse(List<NetCommonCoordinateInfo> way, bool isLong)
    {
        if (way.Count == 0) return Code.RECORDGRID_MAP_INVALID_TARGET_POSITION;
        NetCommonCoordinateInfo at = run.Info.CurrentPositionInfo;
        int steps = 0;
        for (int i = 0; i < way.Count; at = way[i++])
        {
            if (floor[way[i]] is not { } tile) return Code.RECORDGRID_MAP_TARGET_POSITION_NOT_FOUND;
            if (Mosaics.Distance(at, way[i]) > 1) return Code.RECORDGRID_MAP_NOT_NEIGHBOR_POSITION;
            if (run.Has(way[i])) continue;
            if (!isLong && i < way.Count - 1) return Code.RECORDGRID_MAP_INVALID_TARGET_POSITION;
            steps += Price(tile);
        }
        return steps > run.Info.ActionPoint ? Code.RECORDGRID_CHALLENGE_ACTION_POINT_NOT_ENOUGH : null;
    }

    private int Price(RECORDGRID_TABLE tile) => Working(Surprise.FreeSteps).Any() ? 0 : tile.n_ACTION;

    private IEnumerable<RANDOMLATTICE_TABLE> Working(Surprise kind) => run.Surprises.Where(s => s.Count > 0)
        .Select(s => call.Tables.Of<RANDOMLATTICE_TABLE>().GetValueOrDefault(s.RandomEventID)).OfType<RANDOMLATTICE_TABLE>().Where(s => s.n_TYPE == (int)kind);

    /// <summary>Goes as far as the way, the luck and the steps last.</summary>
    public Code Go(List<NetCommonCoordinateInfo> way)
    {
        Code end = Code.RECORDGRID_CHALLENGE_FINISHED;
        foreach (NetCommonCoordinateInfo place in way)
        {
            if (!run.Has(place))
            {
                RECORDGRID_TABLE tile = floor[place]!;
                if (run.Info.ActionPoint < Price(tile)) break;
                if (!Challenge(place, tile)) return Code.RECORDGRID_CHALLENGE_FAILURE;
                end = Code.RECORDGRID_CHALLENGE_SUCCESS;
            }
            run.Info.CurrentPositionInfo = place;
        }
        return end;
    }

    private bool Challenge(NetCommonCoordinateInfo place, RECORDGRID_TABLE tile)
    {
        run.Info.ActionPoint -= Price(tile);
        foreach (NetRecordGridRandomLogInfo surprise in run.Surprises) surprise.Count = Math.Max(0, surprise.Count - 1);
        var entry = new NetRecordGridMultiMoveLogInfo { GridID = tile.n_ID, Result = Won, LogTime = Now };
        Log.Add(entry);
        switch ((RecordGridLatticeType)tile.n_TYPE)
        {
            case RecordGridLatticeType.Ability: Practise(tile); break;
            case RecordGridLatticeType.Random: Meet(tile, entry); break;
            default: entry.Result = Fight(place, tile) ? Won : Lost; break;
        }
        run.Info.ExtraSuccessRate = Working(Surprise.Luck).Sum(s => s.n_VALUE_Y);
        if (entry.Result == Lost) return false;
        run.Info.FinishPositionList.Add(place);
        Finished.Add(place);
        call.GiveGroup(_rewards, tile.n_REWARD);
        return true;
    }

    private bool Fight(NetCommonCoordinateInfo place, RECORDGRID_TABLE tile)
    {
        int own = Mosaics.Tested(tile, run.Info.BattlePoint, run.Info.ExplorePoint);
        int wanted = held.FirstOrDefault(h => h.X == place.X && h.Y == place.Y)?.Value ?? tile.n_VALUE_Y;
        bool won = Random.Shared.Next(100) < Mosaics.Chance(wanted, own, run.Info.ExtraSuccessRate, name => call.Tables[name]);
        run.Battles.Insert(0, new() { GridID = tile.n_ID, Result = won ? Won : Lost, LogTime = Now });
        if (won && tile.n_TYPE == (int)RecordGridLatticeType.Hold) run.Held.Add(new(place.X, place.Y, own, Now));
        return won;
    }

    private void Practise(RECORDGRID_TABLE tile)
    {
        run.Practice.Insert(0, new() { GridID = tile.n_ID, LogTime = Now });
        switch ((RecordGridAbilityType)tile.n_VALUE_X)
        {
            case RecordGridAbilityType.Battle: run.Info.BattlePoint += tile.n_VALUE_Z; break;
            case RecordGridAbilityType.Explore: run.Info.ExplorePoint += tile.n_VALUE_Z; break;
            case RecordGridAbilityType.Action: run.Info.ActionPoint += tile.n_VALUE_Z; break;
        }
    }

    /// <summary>Something from the tile's group, the likely ones more often.</summary>
    private void Meet(RECORDGRID_TABLE tile, NetRecordGridMultiMoveLogInfo entry)
    {
        List<RANDOMLATTICE_TABLE> hat =
            [.. call.Tables.Of<RANDOMLATTICE_TABLE>().Values.Where(s => s.n_GROUP == tile.n_VALUE_X).SelectMany(s => Enumerable.Repeat(s, s.n_SCALE))];
        if (hat.Count == 0) return;
        RANDOMLATTICE_TABLE found = hat[Random.Shared.Next(hat.Count)];
        entry.RandomEventID = found.n_ID;
        switch ((Surprise)found.n_TYPE)
        {
            case Surprise.FreeSteps or Surprise.Luck: entry.Count = found.n_VALUE_X; break;
            case Surprise.Coppers: call.Give(_rewards, RewardType.Item, call.Tables["ITEMID_MONEY"], found.n_VALUE_X); break;
            case Surprise.Practice:
                run.Info.BattlePoint = Math.Max(0, run.Info.BattlePoint + found.n_VALUE_X);
                run.Info.ExplorePoint = Math.Max(0, run.Info.ExplorePoint + found.n_VALUE_Y);
                break;
            case Surprise.Steps: run.Info.ActionPoint = Math.Max(0, run.Info.ActionPoint + found.n_VALUE_X); break;
        }
        run.Surprises.Insert(0, new() { GridID = tile.n_ID, RandomEventID = found.n_ID, Count = entry.Count, LogTime = Now });
    }
}
