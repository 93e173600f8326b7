using System.Globalization;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Sparring;

/// <summary>Waits for somebody to fight. After a while it says that nobody has come, and the player may go.</summary>
public sealed class PvpMatchUI : VarnoUIBase, IMatchScreen
{
    private const float Pause = 2;

    [Bound] private Text connectTime = null!, note = null!, gone = null!;
    [Bound] private Button CancelBtn = null!;

    /// <summary>Friends of the player's side who have stopped looking, by their ids.</summary>
    private readonly Dictionary<string, string> _gone = [];
    private bool _isAgain, _wasSearching, _wasIn;
    private int _seconds, _start, _end;

    /// <summary>Somebody was found; the battle takes over.</summary>
    public bool matchSuccess { get; set; }

    // Whoever strikes on after "Set out" doesn't want to stop looking.
    public override bool IsSerious => true;

    private static VarnoMatchManager Matches => VarnoMatchManager.Instance;
    private static bool IsSeason => Matches.PvpGameType == PVPGameType.OneVSOneSeason;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        if (Data.STAGE_TABLE_DICT.TryGetValue(Matches.StageID, out STAGE_TABLE? stage)) note.Value = NoteFor(stage);
        Match();
        CallLater(nameof(UpdateConnecting), 1, 1);
    }

    protected override void OnEnabled() => this.Hear(CM.NTSetPreparedOrNot, OnFriend);

    /// <summary>A friend stops looking, or looks again.</summary>
    private void OnFriend(object? message)
    {
        if (message is not NTSetPreparedOrNot { Playerid: { } id } friend) return;
        string? name = Matches.ListMemberInfo.Find(member => member.PlayerId == id)?.Nickname ?? VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(id)?.m_Name;
        if (friend.Prepared ? !_gone.Remove(id) : name is null || !_gone.TryAdd(id, Player.NameOf(name))) return;
        if (_end != 0) PlayUISE(friend.Prepared ? SystemSE.AGREE : SystemSE.CANCEL);
        ShowGone();
    }

    /// <summary>Friends are asked at the same time whether they keep waiting. Until the player has answered nobody has gone.</summary>
    private void ShowGone() => gone.Value = _end != 0 && _gone.Count > 0 ? Texts.GetStr("SPARRING_SEEKING_GONE", string.Join(", ", _gone.Values)) : "";

    /// <summary>For whom a match waits.</summary>
    internal static string NoteFor(STAGE_TABLE stage) => StageEntry.TeamSize(stage) is > 1 and var size ? Texts.GetStr("SPARRING_SEEKING_TEAMS", size)
        : Texts.GetStr(StageEntry.IsSeason(stage) ? "SPARRING_SEEKING_NOTE" : "SPARRING_SEEKING_YARD");

    private void Match()
    {
        // The first search has begun with the button that led here.
        if (_isAgain) PlayUISE(SystemSE.OK);
        _isAgain = !_isAgain;
        _seconds = 0;
        ShowTime();
        _start = Tweens.Call(this, Pause, OnStartMatch).IgnoreTimeScale().Id;
        _end = Tweens.Call(this, VarnoConst.PVP_MATCHING_TIME, MatchTimeoutDialog).IgnoreTimeScale().Id;
        ShowGone();
        PlayUISE(SystemSE.ACCESS_LOOP);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SD_HOME_BGM);
    }

    private void OnStartMatch()
    {
        _start = 0;
        if (IsLock) return;
        SignalDispatcher.Instance.AddHandler(CM.RSPVPPersonnelStartMatching, OnRSPVPPersonnelStartMatching, isOnce: true);
        // Whoever is thrown out of the match isn't put into the next one.
        StageHelper.Instance.nStageEndGoUI = IsSeason ? StageHelper.STAGE_END_GO.SEASON : StageHelper.STAGE_END_GO.PVPROOMSELECT;
        Matches.LastRqPvpMatchType = Matches.PvpMatchType;
        CMSocketClient.Instance.SendProtocol(FlatBufferCMHelper.CreateRQPVPPersonnelStartMatching(
            IsSeason ? PlayerHelper.Instance.GetSeasonTier() : 0, (int)Matches.PvpMatchType, Matches.StageID, Matches.SelfSealedBattleSetting));
    }

    private void OnRSPVPPersonnelStartMatching(object? res)
    {
        if (!Exists(this) || res is not RSPVPPersonnelStartMatching { Result: not (int)Code.MATCH_APPLY_SUCCESS } answer) return;
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
        RemoveHandler();
        VarnoGameManager.Instance.ShowErrorMsg(answer.Result, false);
    }

    private void UpdateConnecting()
    {
        _seconds++;
        ShowTime();
    }

    private void ShowTime() => connectTime.Value = (_seconds % 60).ToString("00", CultureInfo.InvariantCulture);

    private void MatchTimeoutDialog()
    {
        _end = 0;
        ShowGone();
        if (!Matches.Disconnect) StopAsking();
        else
        {
            Matches.UseListedServer();
            // A season team stays sealed as it was chosen: by itself the login seals one hero.
            Matches.MatchServerLogin(null, autoSealBattleSetting: !IsSeason);
        }
        PlayUISE(SystemSE.ACCESS_STOP);
        VarnoGameManager.Instance.ShowCommonMsg("PVP_REMATCH", Match, RemoveHandler);
    }

    private static void StopAsking() => CMSocketClient.Instance.SendProtocol(FlatBufferCMHelper.CreateRQStopPVPMatching());

    private void StopTimers()
    {
        Tweens.Cancel(_start);
        Tweens.Cancel(_end);
        _start = _end = 0;
    }

    /// <summary>Ends the search. When it has found somebody the page stays until the battle covers it.</summary>
    public void RemoveHandler()
    {
        StopTimers();
        StopAsking();
        if (!matchSuccess)
        {
            OnClickCloseBtn();
            return;
        }
        PlayUISE(SystemSE.ACCESS_STOP);
        // The other's line may break just now, and he has a while to mend it.
        note.Value = Texts.GetStr("SPARRING_SEEKING_FOUND");
        CancelBtn.SceneObject.IsOn = false;
    }

    /// <summary>The player doesn't want to wait any more.</summary>
    public void OnClickCloseBtnSE()
    {
        if (IsLock) return;
        PlayUISE(SystemSE.BACK);
        if (!matchSuccess) StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
        RemoveHandler();
        // The way to a friend's room lies below "Cancel".
        UIManager.Instance.CoverPress(isWayBack: true);
    }

    /// <summary>Also the escape key ends here: nobody is found any more for who has gone. Whoever has been found stays.</summary>
    public override void OnClickCloseBtn()
    {
        if (matchSuccess) return;
        if (_start + _end > 0)
        {
            StopTimers();
            StopAsking();
            StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
        }
        base.OnClickCloseBtn();
        PlayUISE(SystemSE.ACCESS_STOP);
    }

    /// <summary>Whoever puts the window away isn't found meanwhile.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (matchSuccess) return;
        if (paused)
        {
            _wasSearching = _end != 0;
            StopTimers();
            StopAsking();
        }
        else if (_wasSearching) Match();
    }

    /// <summary>Somebody was found but hasn't come, or the game server has turned the player away.</summary>
    protected override void OnFrame()
    {
        bool isIn = VarnoBattleServerManager.Instance.IsAwaited, isTurnedAway = matchSuccess && _wasIn && !isIn;
        _wasIn = isIn;
        if (!isTurnedAway) return;
        matchSuccess = false;
        VarnoGameManager.Instance.ShowConfirmMsg("PVP_FRIEND_ROOMCLOSED");
        OnClickCloseBtn();
    }
}
