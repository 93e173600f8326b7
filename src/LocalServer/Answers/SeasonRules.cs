using Varno.LocalServer.Rooms;

namespace Varno.LocalServer;

/// <summary>Keeps the sparring seasons: who fights whom, the points for it, ranks, and what a season leaves.</summary>
internal sealed class SeasonRules : AnswerRules
{
    private const int Heroes = 3, KeptSeasons = 2, KeptRecords = 30, SeasonType = 1;

    /// <summary>The season of a time; there is always one.</summary>
    public static EVENT_TABLE? Now(Call call) =>
        call.Tables.Of<EVENT_TABLE>().Values.FirstOrDefault(e => e.n_TYPE == (int)EventType.EVENT_PVPSEASON && call.IsOpen(e.s_BEGIN_TIME, e.s_END_TIME));

    private static HUNTERRANK_TABLE Rank(int score, Call call) => SparringRanks.Of(call.Tables.Of<HUNTERRANK_TABLE>().Values, score)!;

    /// <summary>The player's record of the present season. The first look into a new one begins it, and brings what the last one has earned.</summary>
    private static NetSeasonInfo? Present(Call call)
    {
        if (Now(call) is not { } season) return null;
        SparringState own = call.Player.Sparring;
        if (own.Seasons is [.., var last])
        {
            if (last.SeasonID == season.n_ID) return last;
            Pay(last, call);
            own.HasNewSeason = true;
        }
        int score = own.Seasons is [.., var before] ? Math.Max(0, Rank(before.Score, call).n_RESET) : 0;
        own.Seasons.Add(new() { SeasonID = season.n_ID, Score = score, SeasonHighestScore = score });
        if (own.Seasons.Count > KeptSeasons) own.Seasons.RemoveAt(0);
        return own.Seasons[^1];
    }

    /// <summary>A finished season pays for the highest rank in it, if the player has fought at all.</summary>
    private static void Pay(NetSeasonInfo season, Call call)
    {
        if (season.HaveReward == 0) return;
        season.HaveReward = 0;
        int rank = Rank(season.SeasonHighestScore, call).n_ID;
        foreach (MISSION_TABLE reward in call.Tables.Of<MISSION_TABLE>().Values.Where(m => m.n_TYPE == (int)MissionType.PVPSeasonReward && m.n_CONDITION_Z <= rank && rank <= m.n_CONDITION_Y))
        {
            NetMailInfo mail = MailRules.Send(call, reward.n_MAILID, [.. EventStandings.Things(reward)]);
            (mail.About, mail.Rank) = (call.Tables.Of<EVENT_TABLE>().GetValueOrDefault(season.SeasonID)?.w_NAME ?? "", rank);
        }
    }

    public RetrieveSeasonInfoRes Answer(RetrieveSeasonInfoReq _, Call call)
    {
        if (Present(call) is not { } season) return new();
        SparringState own = call.Player.Sparring;
        var answer = new RetrieveSeasonInfoRes { SeasonInfoList = own.Seasons, RankingInTier = PlaceInRank(season, call), IsNew = (sbyte)(own.HasNewSeason ? 1 : 0) };
        own.HasNewSeason = false;
        return answer;
    }

    private static int PlaceInRank(NetSeasonInfo season, Call call)
    {
        int rank = Rank(season.Score, call).n_MAIN_RANK;
        return SeasonStandings.Of(season, call).Where(p => Rank(p.Score, call).n_MAIN_RANK == rank).TakeWhile(p => p.PlayerID != call.Player.Id).Count() + 1;
    }

    /// <summary>The places of a season, from one to another.</summary>
    public static List<EventRankingInfo> Places(int id, int first, int last, Call call) =>
        Present(call) is { } season && season.SeasonID == id ? [.. SeasonStandings.Of(season, call).Skip(first - 1).Take(last - first + 1)] : [];

    public RetrievePVPRecordRes Answer(RetrievePVPRecordReq _, Call call)
    {
        SparringState own = call.Player.Sparring;
        return new() { PVPRecordList = own.Records, TotalWins = own.Wins, TotalRecordCount = own.Matches };
    }

    /// <summary>Opens a match. Whoever has walked out of the last one has lost it, unless the other one says that he has, or the servers have ended it.</summary>
    public SeasonBattleStartRes Answer(SeasonBattleStartReq r, Call call)
    {
        // His game ended before it heard that he was in.
        if (call.Player is { Sparring.Match: not null, Run.Room: not "" and var open } && open == r.RoomID) return new();
        BattleRooms battles = call.Sessions.Battles;
        if (call.Player.Sparring.Match is { } left)
        {
            lock (battles)
                if (left.BattleStartTime >= battles.Began) End(left, battles.FindShort(call.Player.Run?.Room ?? "")?.Duel.EndFor(call.Player.Id) ?? DuelEnd.Lost, call);
            call.Player.Sparring.Match = null;
        }
        if (Present(call) is null) return new() { Code = (int)Code.SEASON_INFO_NOT_RUNNING };
        STAGE_TABLE? stage = call.Tables.Of<STAGE_TABLE>().Values.FirstOrDefault(StageEntry.IsSeason);
        lock (battles)
            if (stage is null || battles.FindShort(r.RoomID)?.Begins(call.Player.Id, stage.n_ID) != true) throw new Refusal(Code.SEASON_INFO_NO_PAIRING_START);
        NetSealBattleSettingInfo line = r.PlayerBattleSetting;
        if (line.CharacterList.Count != Heroes || line.CharacterList.Exists(hero => !call.Player.Heroes.ContainsKey(hero.CharacterID))) throw new Refusal(Code.SEASON_INFO_TARGET_DATA_ERROR);
        NetCharacterInfo[] heroes = [.. line.CharacterList.Select(hero => call.Player.Heroes[hero.CharacterID])];
        NetWeaponInfo[] weapons = [.. new[] { line.MainWeaponInfo, line.SubWeaponInfo }.Select(weapon => call.Player.Weapons.GetValueOrDefault(weapon.WeaponID)).OfType<NetWeaponInfo>()];
        call.Player.Sparring.Match = new()
        {
            PVPType = SeasonType, BattleStartTime = (int)call.Now,
            CharacterIDList = [.. heroes.Select(h => h.CharacterID)], CharacterStarList = [.. heroes.Select(h => (int)h.Star)], CharacterSkinList = [.. heroes.Select(h => h.Skin)],
            WeaponIDList = [.. weapons.Select(w => w.WeaponID)], WeaponStarList = [.. weapons.Select(w => (int)w.Star)], WeaponSkinList = [.. weapons.Select(w => w.Skin)],
        };
        // The battle ends as any other stage does.
        call.Player.Run = new() { Stage = stage.n_ID, Room = r.RoomID, Since = call.Now, Hero = heroes[0].CharacterID, MainWeapon = line.MainWeaponInfo.WeaponID, SubWeapon = line.SubWeaponInfo.WeaponID, Team = call.Player.Sparring.Match.CharacterIDList };
        return new();
    }

    /// <summary>Takes the report of a match, which brings or costs points. Three beaten heroes are a win, if the other one says so, too, or is gone. Until he has spoken the answer tells what the player has seen.</summary>
    public SeasonBattleInfoV3Res Answer(SeasonBattleInfoV3Req r, Call call)
    {
        if (call.Player.Sparring.Match is not { } match) throw new Refusal(Code.SEASON_INFO_NO_PAIRING_START);
        (match.KillCount, match.BeKilledCount) = (Math.Clamp(r.KillCount, 0, Heroes), Math.Clamp(r.BeKilledCount, 0, Heroes));
        // A season that has ended meanwhile takes no more points.
        if (call.Player.Sparring.Seasons is not [.., var season] || season.SeasonID != Now(call)?.n_ID || !HasSeen(season, match, call))
        {
            call.Player.Sparring.Match = null;
            return new() { Code = (int)Code.SEASON_INFO_NOT_RUNNING };
        }
        call.Player.Sparring.Match = null;
        var report = new ReportedDuel { Room = call.Player.Run?.Room ?? "", Says = (match.KillCount == Heroes, match.BeKilledCount == Heroes) switch { (true, false) => DuelEnd.Won, (false, true) => DuelEnd.Lost, _ => DuelEnd.Drawn }, Match = match };
        SparringRules.Report(report, call);
        bool isSettled = !call.Player.Sparring.Reported.Contains(report);
        return new() { SeasonInfo = isSettled ? season : new() { SeasonID = season.SeasonID, Score = After(season, report.Says == DuelEnd.Won, call), SeasonHighestScore = season.SeasonHighestScore, HaveReward = 1 } };
    }

    /// <summary>Whether a match has begun in a season. The next one may be on the player's list before it ends.</summary>
    private static bool HasSeen(NetSeasonInfo season, NetPVPRecord match, Call call) =>
        call.Tables.Of<EVENT_TABLE>().GetValueOrDefault(season.SeasonID) is { } row && TableTexts.IsOpen(row.s_BEGIN_TIME, row.s_END_TIME, match.BattleStartTime, Call.Zone);

    private static int After(NetSeasonInfo season, bool hasWon, Call call)
    {
        HUNTERRANK_TABLE rank = Rank(season.Score, call);
        return Math.Max(0, season.Score + (hasWon ? rank.n_PT_WIN : rank.n_PT_LOSE));
    }

    /// <summary>Counts a match. The next one may run already.</summary>
    public static void End(NetPVPRecord match, DuelEnd end, Call call)
    {
        SparringState own = call.Player.Sparring;
        match.Result = (int)end;
        own.Records.Insert(0, match);
        if (own.Records.Count > KeptRecords) own.Records.RemoveAt(KeptRecords);
        own.Matches++;
        if (end == DuelEnd.Won) own.Wins++;
        if (own.Seasons is not [.., var season]) return;
        if (HasSeen(season, match, call))
        {
            season.Score = After(season, end == DuelEnd.Won, call);
            season.SeasonHighestScore = Math.Max(season.SeasonHighestScore, season.Score);
            season.HaveReward = 1;
        }
        MissionRules.Count(call, MissionCondition.ArenaAccumulated);
        MissionRules.Reach(call, MissionCondition.RankAchievementReached, Rank(season.SeasonHighestScore, call).n_MAIN_RANK);
    }

    /// <summary>All has been said with the report.</summary>
    public SeasonBattleEndRes Answer(SeasonBattleEndReq _, Call call) => new();
}
