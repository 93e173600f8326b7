using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Sparring;

/// <summary>The sparring season: rank and points, the team of three, the best ten, and the way to the next match.</summary>
public sealed class QualifyingUI : VarnoUIBase
{
    private const int BestPlaces = 10, SeasonRecords = 1;

    [Bound] private Text textSeason = null!, textPeriod = null!, textRank = null!, textPlace = null!, textScore = null!, textBest = null!, textWins = null!;
    [Bound] private Gauge scoreBar = null!;
    [Bound] private RankIconBase rankIcon = null!;
    [Bound] private SeasonMember[] members = [];
    [Bound] private LoopScroll ranking = null!;
    [Bound] private SeasonPlaceCell placeCell = null!;
    [Bound] private Button btnGo = null!;
    [Bound] private RankChange newSeason = null!;

    private EVENT_TABLE? _season;
    private int _score, _highest;
    private bool _isLoggingIn;

    /// <summary>The best of the season, as the server has told.</summary>
    internal List<EventRankingInfo> Places { get; private set; } = [];

    /// <summary>Arrows begin at the way to a match, not among the best ten.</summary>
    public override bool TakesEnter => true;

    private static VarnoBattleServerManager Season => VarnoBattleServerManager.Instance;
    private static List<EVENT_TABLE> Running => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_PVPSEASON, VarnoGameManager.Instance.ServerUnixTimeNowUTC);

    /// <summary>With the day the season may have ended, too. Whoever is on the way into a match meanwhile gets there.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, ShowAll);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        UIManager.Instance.CloseLoadingUI(null);
        ShowAll();
    }

    private void ShowAll()
    {
        ShowTeam();
        _season = Running.FirstOrDefault() ?? ExtendDataHelper.Instance.GetEventTableRemainByType(EventType.EVENT_PVPSEASON, VarnoGameManager.Instance.ServerUnixTimeNowUTC).FirstOrDefault();
        btnGo.Interactable = Running.Count > 0;
        if (_season is not { } season)
        {
            VarnoGameManager.Instance.ShowConfirmMsg("MESSAGE_ACT_ERROR", CloseUIBase);
            return;
        }
        textSeason.Key = season.w_NAME;
        bool hasEnd = !season.s_BEGIN_TIME.IsNullString() && !season.s_END_TIME.IsNullString();
        textPeriod.Value = hasEnd ? $"{Day(season.s_BEGIN_TIME)} – {Day(season.s_END_TIME)}" : "";
        Net.Send(new RetrieveSeasonInfoReq(), ShowSeason);
        Net.Send(new RetrievePVPRecordReq { PVPType = SeasonRecords }, answer => { if (Exists(this)) ShowRecord(answer); });
        Net.Send(new RetrieveEventRankingReq { EventID = season.n_ID, StartRanking = 1, StopRanking = BestPlaces }, answer =>
            GuildSystem.Instance.RenewHUD([.. answer.EventRankingList.Select(place => place.PlayerID)], () =>
            {
                if (!Exists(this)) return;
                Places = answer.EventRankingList;
                ranking.Fill(placeCell.SceneObject, Places.Count);
            }));
    }

    private static string Day(string date) => Tables.ParseDate(Tables.ServerDateToLocalDate(date)).ToDayString();

    private void ShowTeam()
    {
        Season.ReadSeasonTeam();
        for (int i = 0; i < members.Length; i++) members[i].Setup(i, Season.SeasonCharacterList[i]);
    }

    private void ShowSeason(RetrieveSeasonInfoRes answer)
    {
        if (!Exists(this)) return;
        int at = answer.SeasonInfoList.FindIndex(season => season.SeasonID == _season!.n_ID);
        (_score, _highest) = at < 0 ? (0, 0) : (answer.SeasonInfoList[at].Score, answer.SeasonInfoList[at].SeasonHighestScore);
        HUNTERRANK_TABLE rank = Season.GetHunterRankTable(_score)!;
        Season.CurrentHunterRankTable = rank;
        rankIcon.Setup(rank.n_MAIN_RANK, rank.n_SUB_RANK);
        textRank.Value = SeasonRanks.Coloured(rank);
        textPlace.Value = Texts.GetStr("HUNTER_RANK_RANKING", SeasonRanks.Main(rank), answer.RankingInTier);
        ScoreText.Show(textScore, scoreBar, _score);
        textBest.Value = Texts.GetStr("BEST_HUNTER_RANK", SeasonRanks.Coloured(Season.GetHunterRankTable(_highest)!));
        if (at > 0 && answer.IsNew == 1) GreetNewSeason(Season.GetHunterRankTable(answer.SeasonInfoList[at - 1].Score)!, rank);
    }

    /// <summary>Each season begins a little lower than the last one has ended.</summary>
    private void GreetNewSeason(HUNTERRANK_TABLE last, HUNTERRANK_TABLE now)
    {
        if (now.n_ID < last.n_ID) newSeason.Play(last, now, Texts.GetStr("NEW_SEASON_START", SeasonRanks.Name(now)));
    }

    /// <summary>Not all others are lost: some are draws.</summary>
    private void ShowRecord(RetrievePVPRecordRes answer) => textWins.Value = Texts.GetStr("SEASON_WINS", answer.TotalWins, answer.TotalRecordCount,
        $"<color=#{Theme.Color("mint").ToHex()}>{(answer.TotalRecordCount < 1 ? 0 : answer.TotalWins * 100 / answer.TotalRecordCount).Percent()}</color>");

    /// <summary>Chooses the team, and goes to look for an opponent.</summary>
    public void OnPreparing()
    {
        if (_isLoggingIn)
        {
            VarnoGameManager.ShowTipDialog(Texts.GetStr("TIP_WAITFORMATCH"), SystemSE.WINDOW_OPEN3, SystemSE.WINDOW_CLOSE);
            return;
        }
        if (!IsRunning() || Data.STAGE_TABLE_DICT.Values.FirstOrDefault(StageEntry.IsSeason) is not { } stage) return;
        Season.CurrentScore = _score;
        PlayUISE(SystemSE.CURSOR);
        (VarnoMatchManager.Instance.StageID, VarnoMatchManager.Instance.PvpGameType, VarnoMatchManager.Instance.PvpMatchType) = (stage.n_ID, PVPGameType.OneVSOneSeason, PVPMatchType.OneVSOne);
        PlayerHelper.Instance.UpdateMatchHunterRankTable(_score);
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(stage, StageMode.Normal);
            check.LetChoose(CheckSelfData);
        }, closed: () => { if (Exists(this)) ShowTeam(); });
    }

    /// <summary>The season may end while the page is open.</summary>
    private bool IsRunning()
    {
        if (Running.Count > 0) return true;
        btnGo.Interactable = false;
        VarnoGameManager.ShowTipDialogByKey("RANKING_SEASON_OUTDATE");
        return false;
    }

    /// <summary>The team stands: the server seals it, and the search begins.</summary>
    private void CheckSelfData()
    {
        if (!Exists(this) || !IsRunning()) return;
        _isLoggingIn = true;
        VarnoMatchManager match = VarnoMatchManager.Instance;
        match.UseListedServer();
        match.MatchServerLogin(() =>
        {
            Season.OnInitSeasonCharacterMaxHPList();
            Net.SealBattleSettingReq(Season.SeasonCharacterList, VarnoPlayerLocalData.Instance.GetControllerSetting(), setting =>
            {
                match.SelfSealedBattleSetting = setting;
                // Who comes back into the match after a restart has the same team.
                Prefs.Set("SeasonCharaterList", JsonHelper.Serialize(Season.SeasonCharacterList));
                match.PVPRandomMatching();
            }, Season.nMainWeaponID, Season.nSubWeaponID, completed: _ => _isLoggingIn = false);
        });
    }

    public void OnClickRules()
    {
        if (Data.STAGE_TABLE_DICT.Values.FirstOrDefault(StageEntry.IsSeason) is { } stage) DuelRules.Show(stage);
    }

    /// <summary>Behind the best ten stand all others.</summary>
    public void OnClickRanking()
    {
        if (_season is { } season && VarnoCommunityManager.Instance.RankingUIFlag) UI.Open(FriendScreens.Rankings, rankings => rankings.Setup(season.n_ID));
    }

    public void OnClickRewardBtn() => UI.Open(PvpRewardUI.Id, boxes => boxes.Setup(MultiPlayGachaType.ARENA_DAILY));
    public void OnShowRewardListUI() => UI.Open(SeasonRewardUI.Id, window => window.Setup(_highest));
    public void OnShowRecordListUI() => UI.Open(SeasonRecordUI.Id);
}

/// <summary>Points on the way to the next rank.</summary>
internal static class ScoreText
{
    public static void Show(Text text, Gauge bar, int score)
    {
        VarnoBattleServerManager season = VarnoBattleServerManager.Instance;
        bool isHighest = season.IsHunterRankMax(score);
        int most = season.GetHunterRankTable(score)?.n_PT_MAX ?? 0;
        text.Value = isHighest ? $"{score.Grouped()}/---" : $"{score.Grouped()}/{(most + 1).Grouped()}";
        bar.Amount = isHighest || most == 0 ? 1 : Math.Clamp((float)score / most, 0, 1);
    }
}

/// <summary>One of the best in the season.</summary>
public sealed class SeasonPlaceCell : ScrollIndexCallback
{
    [Bound] private RankPanelMiniUnit place = null!;
    [Bound] private Text textScore = null!;
    [Bound] private SceneObject own = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<QualifyingUI>()?.Places.ElementAtOrDefault(idx) is not { } told) return;
        place.Show(told);
        textScore.Value = told.Score.Grouped();
        own.IsOn = told.PlayerID == GameServerService.Instance.PlayerIdentify;
    }

    public void OnClickPlace() => SceneObject.GetAbove<QualifyingUI>()?.OnClickRanking();
}
