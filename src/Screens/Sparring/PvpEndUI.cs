using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Sparring;

/// <summary>How a fight between players has ended: both sides, what the season makes of it, and the ways on.</summary>
public sealed class PvpEndUI : VarnoUIBase, IDuelResult
{
    private const int Won = 1;
    private const int WinSong = 44, OtherSong = 37;
    private const float Drop = .35f, Side = 1500, Slide = .4f, UntilRank = 2.6f;

    private static readonly string[] Words = ["SPARRING_LOST", "SPARRING_WON", "SPARRING_DRAWN"];

    [Bound] private DuelSide[] sides = [];
    [Bound] private Text textResult = null!, SeasonScoreText = null!, SeasonNextRankInfoText = null!, BackToPVPRoomCountdown = null!, textCoppers = null!;
    [Bound] private SceneObject banner = null!, seasonRoot = null!, coppersRoot = null!, ContinueBtn = null!, BackToPVPRoomBtn = null!;
    [Bound] private Gauge SeasonNextRankBar = null!;
    [Bound] private Image whiteMask = null!;
    [Bound] private RankChange rankChange = null!;

    private int _result;
    private bool _isSeason, _isFriend, _isHost, _isLeaving;
    /// <summary>A rank changes; nobody leaves meanwhile.</summary>
    private bool _isBusy;

    // "Again!" lies where he has shot, and he may still be at it.
    public override bool IsSerious => true;

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static StageHelper Stages => StageHelper.Instance;

    public void Setup(int nWinType, int coppers)
    {
        (_result, _EscapeEvent) = (nWinType, EscapeEvent.CLOSE_UI);
        _isSeason = Stages.LastStage is { } stage && StageEntry.IsSeason(stage);
        AudioManager.Instance.PlayBGM(AudioManager.BGM01, nWinType == Won ? WinSong : OtherSong);
        StartRoutine(AudioManager.Instance.PlayAfterJingle());
        textResult.Key = Words[nWinType];
        for (int i = 0; i < sides.Length; i++) sides[i].Setup(Duelists.Of(i), _isSeason, nWinType, StageRun.Current.FlagPoints?[i]);
        if (Room.ListMemberInfo.Count == 0) VarnoGameManager.Instance.ShowConfirmMsg("NETWORK_NOT_REACHABLE_TITLE");
        seasonRoot.IsOn = _isSeason;
        if (_isSeason) ShowSeason();
        coppersRoot.IsOn = coppers > 0;
        textCoppers.Value = $"+{coppers.Grouped()}";
        ShowFriendWays();
        Room.LeaveForGood();
        Enter();
    }

    /// <summary>First the word in the middle of the screen; then it rises, and both sides come in.</summary>
    private void Enter()
    {
        PlayUISE(SystemSE.RESULT);
        Transform word = banner.Transform;
        float middle = -word.Parent!.LocalPosition.Y;
        float[] homes = [.. sides.Select(side => side.Transform.LocalPosition.X)];
        Come(1);
        Clash.Play(this, banner, whiteMask, Drop, () =>
        {
            PlayUISE(SystemSE.RESULT_ROW);
            Tweens.Value(this, 1, 0, Slide, left =>
            {
                word.LocalPosition = new(0, middle * left, 0);
                Come(left);
            }).With(Ease.CubicOut).IgnoreTimeScale();
        }, height: middle);

        void Come(float left)
        {
            for (int i = 0; i < sides.Length; i++) sides[i].Transform.LocalPosition = sides[i].Transform.LocalPosition with { X = homes[i] + (i == 0 ? -Side : Side) * left };
        }
    }

    /// <summary>Points, and how far it is to the next rank.</summary>
    private void ShowSeason()
    {
        int score = Room.CurrentScore;
        HUNTERRANK_TABLE? now = Room.GetHunterRankTable(score), before = Room.CurrentHunterRankTable;
        int change = Room.bSeasonExpired || before is null ? 0 : _result == Won ? before.n_PT_WIN : before.n_PT_LOSE;
        SeasonScoreText.Value = change > 0 ? $"+{change}" : $"{change}";
        ScoreText.Show(SeasonNextRankInfoText, SeasonNextRankBar, score);
        Room.CurrentHunterRankTable = now;
        if (Room.bSeasonExpired) VarnoGameManager.Instance.ShowConfirmMsg("RANKING_SEASON_END");
        if (now is null || before is null || now == before) return;
        _isBusy = true;
        Tweens.Call(this, UntilRank, () => rankChange.Play(before, now, SeasonRanks.Coloured(now), () => _isBusy = false)).IgnoreTimeScale();
    }

    /// <summary>Two friends go back into their room, unless they take too long.</summary>
    private void ShowFriendWays()
    {
        _isFriend = VarnoMatchManager.Instance.PvpMatchType == PVPMatchType.FriendOneVSOne;
        _isHost = Player.CheckPlayerIsSelf(Save.Setting.FriendPVPHostID);
        (ContinueBtn.IsOn, BackToPVPRoomBtn.IsOn) = (!_isFriend, _isFriend);
        if (_isFriend) Tweens.Value(this, VarnoConst.PVP_RETURN_TIME, 0, VarnoConst.PVP_RETURN_TIME, left => BackToPVPRoomCountdown.Value = $"{(int)left}").IgnoreTimeScale().OnComplete(OnClickCloseBtn);
    }

    // The ways on.

    public override void OnClickCloseBtn() => Leave(_isSeason ? StageHelper.STAGE_END_GO.SEASON : StageHelper.STAGE_END_GO.PVPROOMSELECT, SystemSE.HOME, VarnoSceneManager.LoadingType.BLACK);

    public void OnClickReMathBtn() => Leave(_isSeason ? StageHelper.STAGE_END_GO.SEASONRANDOMMATCHING : StageHelper.STAGE_END_GO.PVPRANDOMMATCHING, SystemSE.OK, VarnoSceneManager.LoadingType.TIP);

    public void OnClickBackToPVPRoom() =>
        Leave(_isHost ? StageHelper.STAGE_END_GO.FRIENDPVPCREATEPRIVATEROOM : StageHelper.STAGE_END_GO.FRIENDPVPJOINPRIVATEROOM, SystemSE.OK, VarnoSceneManager.LoadingType.DEFAULT);

    private void Leave(StageHelper.STAGE_END_GO target, SystemSE sound, VarnoSceneManager.LoadingType page)
    {
        if (_isBusy || _isLeaving) return;
        _isLeaving = true;
        Tweens.CancelOwner(this);
        // Whoever waits in the room hears of it.
        if (_isFriend && target == StageHelper.STAGE_END_GO.PVPROOMSELECT) VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
        PlayUISE(sound);
        Stages.nStageEndGoUI = target;
        StageRun.Current.IsResultShown = false;
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, page, clearSE: true);
    }
}
