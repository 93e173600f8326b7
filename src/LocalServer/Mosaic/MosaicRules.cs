namespace Varno.LocalServer.Mosaic;

/// <summary>Lets crews cross the floors of the Mosaic. Each floor lasts a week, and up to four players share it.</summary>
internal sealed class MosaicRules : AnswerRules
{
    private static Func<string, int> Constants(Call call) => name => call.Tables[name];

    private static MosaicRun? Running(Call call) => call.Player.Mosaic is { } run && run.ResetTime > call.Now ? run : null;

    private static MosaicFloor FloorOf(MosaicRun run, Call call) =>
        new(call.Tables.Of<RECORD_TABLE>()[run.Floor], call.Tables.Of<RECORDGRID_TABLE>().Values, Seed(run));

    // The same in every process, so that a floor stays as it is.
    private static int Seed(MosaicRun run) => unchecked((run.ResetTime * 31 + run.Floor) * 31 + run.Number);

    /// <summary>The others on the player's floor.</summary>
    private static List<Fellow> Fellows(MosaicRun run, Call call) =>
        [.. call.Store.OnMosaic(run.ResetTime).Where(p => p.Player.Id != call.Player.Id && (p.Run.Floor, p.Run.Number) == (run.Floor, run.Number)).Select(p => new Fellow(p.Player, p.Run))];

    /// <summary>The floor is swept, and its places are paid.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (call.Player.Mosaic is not { IsPaid: false } run || run.ResetTime > call.Now) return;
        run.IsPaid = true;
        EventStandings.Pay(MissionType.RecordGridRanking, 0, Look(run, call).Own.Rank, "HOME_MOSAIC", call);
    }

    public RetrieveRecordGridInfoRes Answer(RetrieveRecordGridInfoReq _, Call call)
    {
        if (Running(call) is { } run)
        {
            Situation now = Look(run, call);
            return new() { Code = (int)Code.RECORDGRID_PLAYER_STATUS_ACTIVITY, PlayerInfo = now.Own, OtherPlayerList = now.Others, MapInfo = now.Map };
        }
        bool wasOn = call.Player.Mosaic is { IsOver: false };
        // The run itself is kept until the next one begins: the clock may be ahead.
        if (call.Player.Mosaic is { } over) over.IsOver = true;
        return new()
        {
            Code = (int)(wasOn ? Code.RECORDGRID_PLAYER_STATUS_RESET : Code.RECORDGRID_PLAYER_STATUS_NOT_FOUND),
            MapInfo = new() { ResetTime = call.Period(ResetRule.WeeklyReset).CurrentResetTime },
        };
    }

    public InitializeRecordGridRes Answer(InitializeRecordGridReq r, Call call)
    {
        List<NetCharacterInfo> heroes = [.. r.CharacterList.Distinct().Select(call.Player.Heroes.GetValueOrDefault).OfType<NetCharacterInfo>()];
        List<NetWeaponInfo> weapons = [.. r.WeaponList.Distinct().Select(call.Player.Weapons.GetValueOrDefault).OfType<NetWeaponInfo>()];
        if (Running(call) is not null) return new() { Code = (int)Code.RECORDGRID_MAP_EXIST };
        if (heroes.Count > call.Tables["RECORD_CHARACTER_MAX"]) return new() { Code = (int)Code.RECORDGRID_PLAYER_CHARACTER_LIST_OVER_LIMIT };
        if (weapons.Count > call.Tables["RECORD_WEAPON_MAX"]) return new() { Code = (int)Code.RECORDGRID_PLAYER_WEAPON_LIST_OVER_LIMIT };
        // A crew has heroes and weapons, and all of them are the player's own.
        if (heroes.Count == 0 || weapons.Count == 0 || heroes.Count != r.CharacterList.Count || weapons.Count != r.WeaponList.Count)
            return new() { Code = (int)Code.RECORDGRID_MAP_DATA_NOT_MATCH };

        if (call.Player.Mosaic is { } last) call.Player.Ended.Add((nameof(PlayerState.Mosaic), last.ResetTime, last));
        MosaicRun run = call.Player.Mosaic = Begin(heroes, weapons, call);
        Situation now = Look(run, call);
        return new() { Code = (int)Code.RECORDGRID_PLAYER_STATUS_ACTIVITY, PlayerInfo = now.Own, OtherPlayerList = now.Others, MapInfo = now.Map };
    }

    private static MosaicRun Begin(List<NetCharacterInfo> heroes, List<NetWeaponInfo> weapons, Call call)
    {
        int battle = Worth(RecordGridAbilityType.Battle), steps = Worth(RecordGridAbilityType.Action);
        var run = new MosaicRun
        {
            Floor = call.Tables.Of<RECORD_TABLE>().Values.First(f => battle <= f.n_BATTLE_MAX).n_ID,
            ResetTime = call.Period(ResetRule.WeeklyReset).CurrentResetTime, StepLimit = steps,
            Info = new()
            {
                CharacterList = heroes.ConvertAll(h => h.CharacterID), WeaponList = weapons.ConvertAll(w => w.WeaponID),
                BattlePoint = battle, ExplorePoint = Worth(RecordGridAbilityType.Explore), ActionPoint = steps, ActionPointTimer = (int)call.Now,
            },
        };
        call.GoAlone();
        List<int> taken = TakenCorners();
        while (taken.Count >= MosaicFloor.Corners)
        {
            run.Number++;
            taken = TakenCorners();
        }
        run.Level = Fellows(run, call) is [var first, ..] ? first.Run.Level : call.Level;
        run.Corner = Enumerable.Range(0, MosaicFloor.Corners).Except(taken).First();
        run.Info.CurrentPositionInfo = FloorOf(run, call).Corner(run.Corner);
        run.Info.FinishPositionList.Add(run.Info.CurrentPositionInfo);
        return run;

        int Worth(RecordGridAbilityType kind) =>
            heroes.Sum(h => Mosaics.Worth(call.Tables.Of<CHARACTER_TABLE>()[h.CharacterID], h.Star, kind, Constants(call))) +
            weapons.Sum(w => Mosaics.Worth(call.Tables.Of<WEAPON_TABLE>()[w.WeaponID], w.Star, kind, Constants(call)));
        List<int> TakenCorners() => Fellows(run, call).ConvertAll(other => other.Run.Corner);
    }

    /// <summary>What a player sees: the own way, the others, and the floor with the guarded tiles that somebody holds.</summary>
    private sealed record Situation(
        NetRecordGridPlayerInfo Own, List<NetRecordGridOtherPlayerInfo> Others, NetRecordGridMapInfo Map, MosaicFloor Floor);

    private static Situation Look(MosaicRun run, Call call)
    {
        NetRecordGridPlayerInfo own = run.Info;
        (own.ActionPoint, long since) = Recovery.At(call.Now, own.ActionPoint, own.ActionPointTimer, run.StepLimit, call.Tables["RECORD_RECOVER_MOVE"]);
        own.ActionPointTimer = (int)since;
        own.RandomEventList = [.. run.Surprises.Where(s => s.Count > 0).Select(s => new NetRecordGridRandomEventInfo { ID = s.RandomEventID, Count = s.Count })];
        MosaicFloor floor = FloorOf(run, call);
        List<Fellow> others = Fellows(run, call);
        IEnumerable<int> free = Enumerable.Range(0, MosaicFloor.Corners).Except(others.Select(o => o.Run.Corner).Append(run.Corner));
        others.AddRange(Fellow.Neighbours(run, floor, free, call.Period(ResetRule.WeeklyReset, run.ResetTime - 1).PreResetTime, Math.Min(call.Now, run.ResetTime)));
        own.Rank = RankOf(run);
        IEnumerable<NetRecordGridMapEventInfo> held =
            from player in others.Append(new(call.Player, run))
            from tile in player.Run.Held
            group (tile, player) by (tile.X, tile.Y) into claims
            let last = claims.MaxBy(c => c.tile.Since)
            select new NetRecordGridMapEventInfo { X = last.tile.X, Y = last.tile.Y, Value = last.tile.Value, PlayerID = last.player.Id };
        return new(own, others.ConvertAll(o => new NetRecordGridOtherPlayerInfo
        {
            PlayerID = o.Id, NickName = o.Name, CharacterID = o.Run.Info.CharacterList[0], CurrentPositionInfo = o.Run.Info.CurrentPositionInfo, Rank = RankOf(o.Run),
        }), floor.Tell(run.ResetTime, held), floor);

        // Whoever has finished more tiles stands before the others.
        sbyte RankOf(MosaicRun one) =>
            (sbyte)(1 + others.Select(o => o.Run).Append(run).Count(other => other.Info.FinishPositionList.Count > one.Info.FinishPositionList.Count));
    }

    public ChallengeRecordGridRes Answer(ChallengeRecordGridReq r, Call call)
    {
        if (Running(call) is not { } run) return new() { Code = (int)Code.RECORDGRID_PLAYER_STATUS_RESET };
        Situation before = Look(run, call);
        var walk = new MosaicWalk(call, run, before.Floor, before.Map.EventList);
        if (walk.Refuse(r.TargetPosition, isLong: false) is { } why) return new() { Code = (int)why };
        Code end = walk.Go(r.TargetPosition);
        Situation now = Look(run, call);
        return new() { Code = (int)end, PlayerInfo = News(run, walk), OtherPlayerList = now.Others, MapInfo = Events(now), ItemList = walk.Items };
    }

    public ChallengeMultiRecordGridRes Answer(ChallengeMultiRecordGridReq r, Call call)
    {
        if (Running(call) is not { } run) return new() { Code = (int)Code.RECORDGRID_PLAYER_STATUS_RESET };
        Situation before = Look(run, call);
        var walk = new MosaicWalk(call, run, before.Floor, before.Map.EventList);
        if (walk.Refuse(r.TargetPosition, isLong: true) is { } why) return new() { Code = (int)why };
        walk.Go(r.TargetPosition);
        Situation now = Look(run, call);
        return new()
        {
            Code = Mosaics.WalkTaken, PlayerInfo = News(run, walk), OtherPlayerList = now.Others, MapInfo = Events(now), ItemList = walk.Items,
            // The newest first, as in every log: there it says why the walk has ended.
            RecordGridLog = [.. walk.Log.AsEnumerable().Reverse()],
        };
    }

    /// <summary>After a walk only what is new on it is told.</summary>
    private static NetRecordGridPlayerInfo News(MosaicRun run, MosaicWalk walk) => new()
    {
        CurrentPositionInfo = run.Info.CurrentPositionInfo, FinishPositionList = walk.Finished,
        ActionPoint = run.Info.ActionPoint, ActionPointTimer = run.Info.ActionPointTimer,
        BattlePoint = run.Info.BattlePoint, ExplorePoint = run.Info.ExplorePoint, ExtraSuccessRate = run.Info.ExtraSuccessRate, Rank = run.Info.Rank,
        CharacterList = run.Info.CharacterList, WeaponList = run.Info.WeaponList,
        // What the last tile held comes first, then all that still works.
        RandomEventList = [.. walk.Log.TakeLast(1).Where(l => l.RandomEventID != 0).Select(l => new NetRecordGridRandomEventInfo { ID = l.RandomEventID, Count = l.Count }), .. run.Info.RandomEventList],
    };

    private static NetRecordGridMapInfo Events(Situation now) =>
        new() { ID = now.Map.ID, ResetTime = now.Map.ResetTime, EventList = now.Map.EventList };

    public RetrieveRecordGridBattleLogRes Answer(RetrieveRecordGridBattleLogReq r, Call call) =>
        new() { RecordGridLog = Newer(Running(call)?.Battles, r.Offset) };
    public RetrieveRecordGridAbilityLogRes Answer(RetrieveRecordGridAbilityLogReq r, Call call) =>
        new() { RecordGridLog = Newer(Running(call)?.Practice, r.Offset) };
    public RetrieveRecordGridRandomLogRes Answer(RetrieveRecordGridRandomLogReq r, Call call) =>
        new() { RecordGridLog = Newer(Running(call)?.Surprises, r.Offset) };

    /// <summary>What a client lacks that knows this many already.</summary>
    private static List<T> Newer<T>(List<T>? log, int known) => [.. (log ?? []).SkipLast(Math.Max(0, known))];
}
