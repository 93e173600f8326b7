using Varno.Game.Events;
using Varno.Game.Stages;

namespace Varno.Game.Rooms;

/// <summary>A match of the sparring season: three heroes each, one after the other. How it stands, and what the server hears of it.</summary>
public sealed partial class VarnoBattleServerManager
{
    /// <summary>How one hero of a team has fared.</summary>
    public sealed class SeasonCharacterInfo
    {
        public int m_MHP, m_HP;
        /// <summary>The damage that he has done, as a sum of percentages of those whom he hit.</summary>
        public double m_Percent;
    }

    private const int Heroes = 3;
    /// <summary>Stands for a hero's health until the first hit tells it.</summary>
    private const int UnknownHealth = 1000;

    /// <summary>The season has ended while the match ran.</summary>
    public bool bSeasonExpired { get; set; }
    /// <summary>The player's rank before the match.</summary>
    public HUNTERRANK_TABLE? CurrentHunterRankTable { get; set; }
    public int SeasonKillCount { get; private set; }
    public int SeasonBeKilledCount { get; private set; }

    private bool _knowsTeams;
    private List<Dictionary<int, SeasonCharacterInfo>> _teams = [[], []];

    /// <summary>Whether the battle is a match of the season.</summary>
    public bool IsSeason => Data.STAGE_TABLE_DICT.TryGetValue(goStageData?.stageId ?? Stages.nLastStageID, out STAGE_TABLE? stage) && StageEntry.IsSeason(stage);

    // The team and its ranks.

    /// <summary>The team that the player has prepared, as it is kept: 0 for a place that is free.</summary>
    public void ReadSeasonTeam()
    {
        SeasonCharacterList.Clear();
        for (int i = 0; i < Heroes; i++) SeasonCharacterList.Add(Save.DicSeasonPrepareCharacterIDs.GetValueOrDefault(i) is var hero && Net.dicCharacter.ContainsKey(hero) ? hero : 0);
        if (SeasonCharacterList.TrueForAll(hero => hero == 0)) SetSeasonHero(0, Net.playerInfo.netPlayerInfo?.StandbyChara ?? VarnoConst.INITIAL_CHARA_ID);
    }

    /// <summary>Gives a place of the team, from 0 on, to a hero; 0 frees it.</summary>
    public void SetSeasonHero(int place, int hero) => Save.DicSeasonPrepareCharacterIDs[place] = SeasonCharacterList[place] = hero;

    /// <summary>Whether three heroes are chosen.</summary>
    public bool CheckSeasonCharacterList() => SeasonCharacterList.Count >= Heroes && SeasonCharacterList.TrueForAll(hero => hero > 0);
    /// <summary>A hero's place in the team, from 1 on; 0 for who isn't in it.</summary>
    public int CheckSeasonCharacterNum(int n_ID) => SeasonCharacterList.IndexOf(n_ID) + 1;

    public HUNTERRANK_TABLE? GetHunterRankTable(int score) => SparringRanks.Of(Data.HUNTERRANK_TABLE_DICT.Values, score);
    public bool IsHunterRankMax(int score) => SparringRanks.IsHighest(Data.HUNTERRANK_TABLE_DICT.Values, score);

    // The match.

    /// <summary>Begins a season match anew: nobody is hurt, nobody has fallen.</summary>
    public void OnInitSeasonCharacterMaxHPList()
    {
        (_knowsTeams, bSeasonExpired, SeasonKillCount, SeasonBeKilledCount) = (false, false, 0, 0);
        _teams = [[], []];
        listCmdSeasonBattleInfoReq.Clear();
    }

    /// <summary>How a member's hero has fared; none outside a season match.</summary>
    public SeasonCharacterInfo? FindSeasonHero(int member, int hero)
    {
        MeetTeams();
        return member < _teams.Count ? _teams[member].GetValueOrDefault(hero) : null;
    }

    private void MeetTeams()
    {
        if (_knowsTeams) return;
        _knowsTeams = true;
        for (int i = 0; i < Math.Min(ListMemberInfo.Count, _teams.Count); i++)
            foreach (NetCharacterInfo hero in ListMemberInfo[i].netSealBattleSettingInfo?.CharacterList ?? [])
                _teams[i].TryAdd(hero.CharacterID, new() { m_MHP = UnknownHealth, m_HP = UnknownHealth });
    }

    /// <summary>A hit on the other player: his hero's health is known now, and the one who struck has done his share.</summary>
    private void SeasonAddPlayerDMG(int member, int damage)
    {
        MeetTeams();
        int other = member == 0 ? 1 : 0;
        if (other >= ListMemberInfo.Count || member >= _teams.Count || IBattle.Current.Find(ListMemberInfo[other].PlayerId) is not { MaxHp: > 0 } hit) return;
        if (_teams[other].TryGetValue(hit.Hero, out SeasonCharacterInfo? hurt)) (hurt.m_MHP, hurt.m_HP) = (hit.MaxHp, hit.Hp);
        if (ListMemberInfo[member].netSealBattleSettingInfo?.CharacterList.ElementAtOrDefault(ListMemberInfo[member].nNowCharacterID) is { } own && _teams[member].TryGetValue(own.CharacterID, out SeasonCharacterInfo? striker))
            striker.m_Percent += 100.0 * damage / hit.MaxHp;
    }

    /// <summary>A hero has no health left: his own game has counted the last hit before that hurt him.</summary>
    public void NoteFallen(string player, int hero)
    {
        int member = ListMemberInfo.FindIndex(m => m.PlayerId == player);
        if (member >= 0 && FindSeasonHero(member, hero) is { } fallen) fallen.m_HP = 0;
    }

    /// <summary>Defeats are told by more than one player; none is forgotten again.</summary>
    public void OnSetSeasonKillCount(int KillCount, int BeKilledCount) =>
        (SeasonKillCount, SeasonBeKilledCount) = (Math.Max(SeasonKillCount, KillCount), Math.Max(SeasonBeKilledCount, BeKilledCount));

    /// <summary>Somebody has lost all three heroes, so the match counts.</summary>
    public bool CheckSeasonKillEnemyNum() => ListMemberInfo.Exists(m => m.nKillNum >= Heroes) || SeasonKillCount >= Heroes || SeasonBeKilledCount >= Heroes;

    /// <summary>How the season match stands, for somebody who comes back into it, and the way to take it over.</summary>
    public string WriteSeason()
    {
        MeetTeams();
        return $"{JsonHelper.Serialize(_teams)}#{JsonHelper.Serialize(listCmdSeasonBattleInfoReq)}";
    }

    /// <inheritdoc cref="WriteSeason"/>
    /// <param name="mostDefeats">Whoever tells of more has made them up.</param>
    public void ReadSeason(string text, int mostDefeats)
    {
        if (text.Split('#', 2) is not [var teams, var defeats] || !JsonHelper.TryDeserialize(teams, out List<Dictionary<int, SeasonCharacterInfo>>? told) || told.Count != _teams.Count) return;
        if (!JsonHelper.TryDeserialize(defeats, out List<SeasonBattleInfoReq>? reports) || reports.Exists(report => report.KillCount > mostDefeats)) return;
        (_teams, _knowsTeams) = (told, true);
        listCmdSeasonBattleInfoReq.Clear();
        listCmdSeasonBattleInfoReq.AddRange(reports);
        // Who has told it counts from his own side.
        foreach (SeasonBattleInfoReq report in reports) (report.KillCount, report.BeKilledCount) = (report.BeKilledCount, report.KillCount);
        if (reports is [.., var last]) OnSetSeasonKillCount(last.KillCount, last.BeKilledCount);
    }

    // What the game server hears.

    /// <summary>Tells the game server how the heroes have fought, then goes on in any case.</summary>
    public void ReportSeasonBattle(Action done)
    {
        var report = new SeasonBattleInfoV3Req
        {
            PlayerIDList = listCmdSeasonBattleInfoReq.ConvertAll(r => r.PlayerID), CharacterIdList = listCmdSeasonBattleInfoReq.ConvertAll(r => r.CharacterId),
            ResolutionW = (short)Screen.Width, ResolutionH = (short)Screen.Height,
        };
        if (listCmdSeasonBattleInfoReq is [.., var last]) (report.HP, report.KillCount, report.BeKilledCount) = (last.HP, last.KillCount, last.BeKilledCount);
        Net.Send(report, answer =>
        {
            if (answer.SeasonInfo is { } season) PlayerHelper.Instance.UpdateMatchHunterRankTable(season.Score);
        }, refused: answer => bSeasonExpired = answer.Code == (int)Code.SEASON_INFO_NOT_RUNNING, completed: _ => done());
        listCmdSeasonBattleInfoReq.Clear();
    }

    /// <summary>Closes the match at the game server, then goes on in any case.</summary>
    public void EndSeasonBattle(bool hasWon, Action done) => Net.Send(new SeasonBattleEndReq { Result = (sbyte)(hasWon ? StageResult.Win : StageResult.Lose) }, refused: _ => { }, completed: _ => done());

    /// <summary>Asks how a duel counts for the player; null as long as the other one hasn't said how he saw it.</summary>
    public void AskDuelEnd(Action<int?> answered)
    {
        int? end = null;
        Net.Send(new DuelEndReq { RoomID = PlayerNetManager.IdIn(goStageData?.Room ?? "") }, answer =>
        {
            if (!answer.IsSettled) return;
            end = (int)answer.End;
            if (IsSeason && !bSeasonExpired && answer.SeasonInfo is { } season) PlayerHelper.Instance.UpdateMatchHunterRankTable(season.Score);
        }, refused: _ => { }, completed: _ => answered(end));
    }

    /// <summary>Tells the game server who fights whom. When the season is over the player reads it at home.</summary>
    private void BeginSeasonBattle(Callback begins)
    {
        if (Member(Me) is not { netSealBattleSettingInfo: { } own } || ListMemberInfo.Find(m => m.PlayerId != Me) is not { netSealBattleSettingInfo: { } other }) return;
        Net.Send(new SeasonBattleStartReq { PlayerBattleSetting = own, RivalBattleSetting = other, RoomID = PlayerNetManager.GetRoomID() }, _ => begins(), refused: answer =>
        {
            TurnedAway();
            if (answer.Code != (int)Code.SEASON_INFO_NOT_RUNNING) VarnoGameManager.Instance.ShowErrorMsg(answer.Code, true);
            else Screens.BackToHometop(true, true, () => VarnoGameManager.Instance.ShowConfirmMsg("RANKING_SEASON_END"));
        });
    }

    /// <summary>Finds the player's rank in the running season; false without a season.</summary>
    private void FindSeasonRank(Action<bool> found)
    {
        if (ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_PVPSEASON, VarnoGameManager.Instance.ServerUnixTimeNowUTC) is not [var season, ..]) found(false);
        else if (CurrentHunterRankTable is not null) found(true);
        else
        {
            bool isKnown = false;
            Net.Send(new RetrieveSeasonInfoReq(), answer =>
            {
                if (answer.SeasonInfoList.Find(info => info.SeasonID == season.n_ID) is { } own) CurrentHunterRankTable = GetHunterRankTable(own.Score);
                isKnown = CurrentHunterRankTable is not null;
            }, completed: _ => found(isKnown));
        }
    }
}
