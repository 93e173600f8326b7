using Varno.Game.Events;
using Varno.Game.Stages;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Stages;

/// <summary>What a stage has brought, one thing after the other: experience, coppers, things, then stars or a score. A tap shows the rest at once, the next one leads home.</summary>
public sealed partial class StageRewardUI : VarnoUIBase, IStageRewardScreen
{
    private const int FirstStage = 111, Sample = 999, Conditions = 3, NoRecord = 3, NewRecord = 2;
    private const float CountTime = 1, FadeTime = 0.3f, PopTime = 0.15f, PopFrom = 1.4f, StampTime = 0.3f, StampFrom = 3.5f, LeaveAgain = 15;
    private const float WithThings = 408, WithoutThings = 220;

    [Bound] private Text textTitle = null!, textStage = null!, textLevel = null!, textPercent = null!;
    [Bound] private Gauge expBar = null!;
    [Bound] private VarnoBgExt place = null!;
    [Bound] private ModelFigure figure = null!;
    [Bound] private CanvasGroup gainRoot = null!;
    [Bound] private Text[] textGain = [];
    [Bound] private RectTransform panel = null!, rewardRoot = null!;
    [Bound] private ScrollView rewardView = null!;
    [Bound] private StageRewardItem stageRewardItem = null!;
    [Bound] private SceneObject resultRoot = null!, starRoot = null!, scoreRoot = null!, record = null!, rankBurst = null!, timeRoot = null!;
    [Bound] private Text textTime = null!;
    [Bound] private SceneObject[] burst = [];
    [Bound] private Text[] textGoal = [];
    [Bound] private Image[] star = [];
    [Bound] private Text textScoreTitle = null!, textScore = null!, textRecord = null!;
    [Bound] private Image rank = null!;

    private readonly List<StageRewardItem> _items = [];
    private StageEndRes? _answer;
    private ResultScore? _score;
    private float _seconds;
    private int _stars;
    private bool _isHurried, _isOver;
    private double _left = -LeaveAgain;

    private static StageHelper Stages => StageHelper.Instance;

    public void SetStageEndRes(StageEndRes? answer, float seconds, int stars) => (_answer, _seconds, _stars) = (answer, seconds, stars);

    protected override void OnStarted()
    {
        _EscapeEvent = EscapeEvent.CUSTOM;
        StartRoutine(AudioManager.Instance.PlayAfterJingle());
        STAGE_TABLE? stage = Stages.LastStage;
        if (stage is not null) StoryMap.GoOnAfter(stage);
        // Whoever a stage has lent is glad of the victory, not the leader at home.
        if (Stages.GetStageCharacterStruct() is var fought && fought.StandbyChara != Net.playerInfo.netPlayerInfo?.StandbyChara) figure.Show(fought.StandbyChara, fought.MainWeaponID);
        // Where one has just fought.
        place.ChangeBackground(stage?.s_BG);
        if (stage is not null) textTitle.Key = StageHelper.ResultTitle((StageType)stage.n_TYPE);
        textStage.Value = stage is null ? "" : StageTexts.InFull(stage);
        // A stage that the server doesn't know shows how a result looks.
        if (_answer is null) (_answer, _stars) = (SampleAnswer(), 7);
        ShowExp(Player.GetExp() - _answer.DisplayExp);
        (textGain[0].Value, textGain[1].Value, textGain[2].Value) = ($"+{_answer.DisplayExp.Grouped()}", $"+{_answer.DisplayMoney.Grouped()}", $"+{_answer.DisplayProf.Grouped()}");
        gainRoot.Alpha = 0;
        ReadyItems(_answer.RewardEntities?.RewardList ?? []);
        _score = ResultScore.Of(stage, _seconds);
        string[] goals = stage is null ? ["", "", ""] : Stages.GetStageClearMsg(stage);
        starRoot.IsOn = _score is null && (stage is null || Array.Exists(goals, goal => goal.Length > 0));
        scoreRoot.IsOn = _score is not null;
        resultRoot.IsOn = starRoot.IsOn || scoreRoot.IsOn;
        // Where neither stars nor a score follow, the panel ends with what was found.
        if (!resultRoot.IsOn) panel.OffsetMin += new Vector2(0, panel.Rect.Height - (_items.Count > 0 ? WithThings : WithoutThings));
        rank.Show(false);
        record.IsOn = false;
        if (_score is not null) (textScoreTitle.Key, textScore.Value) = (_score.Title, _score.Text(0));
        timeRoot.IsOn = _seconds > 0 && _score is null;
        textTime.Value = ((int)_seconds).Timed();
        for (int i = 0; i < Conditions; i++)
        {
            textGoal[i].Value = goals[i];
            star[i].Show(false);
        }
        ReadyPlayers();
        StartRoutine(Play());
    }

    private static StageEndRes SampleAnswer()
    {
        var rewards = new NetRewardsEntity();
        foreach (int item in new[] { VarnoConst.ITEMID_FREE_JEWEL, VarnoConst.ITEMID_MONEY }) rewards.RewardList.Add(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = Sample });
        return new() { DisplayExp = Sample, DisplayMoney = Sample, DisplayProf = Sample, RewardEntities = rewards };
    }

    private void ReadyItems(List<NetRewardInfo> rewards)
    {
        HashSet<int> festive = [.. ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_DROP, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Select(e => e.n_DROP_ITEM)];
        foreach (NetRewardInfo reward in RewardPopupUI.Joined(rewards))
        {
            StageRewardItem item = stageRewardItem.SceneObject.Copy(rewardRoot).Get<StageRewardItem>()!;
            item.SceneObject.IsOn = true;
            item.Setup(reward, festive.Contains(reward.RewardID));
            item.SceneObject.GetOrAdd<CanvasGroup>().Alpha = 0;
            _items.Add(item);
        }
    }

    /// <summary>The level that an amount of experience reaches, and how far it is to the next.</summary>
    private void ShowExp(int exp)
    {
        EXP_TABLE level = Tables.GetExpTable(Math.Max(0, exp));
        float part = Levels.PartOfPlayer(Data.EXP_TABLE_DICT, level, exp);
        (textLevel.Value, textPercent.Value) = (Texts.GetStr("HOME_LEVEL", level.n_ID), ((int)(part * 100)).Percent());
        expBar.Jump(part);
    }

    private IEnumerator<Wait?> Play()
    {
        while (IsLock) yield return null;
        int exp = Player.GetExp(), gained = _answer!.DisplayExp;
        PlayUISE(SystemSE.COUNT_LOOP);
        yield return Wait.For(Over(CountTime, part => ShowExp(exp - (int)(gained * (1 - part)))));
        PlayUISE(SystemSE.COUNT_STOP);
        bool celebrates = true;
        VarnoGameManager.Instance.DisplayLvPerform(() => celebrates = false);
        while (celebrates) yield return null;
        yield return Wait.For(Over(FadeTime, part => gainRoot.Alpha = part));
        foreach (StageRewardItem item in _items)
        {
            Cue(SystemSE.STAMP);
            item.SceneObject.Get<CanvasGroup>()!.Alpha = 1;
            rewardView.Reveal(item.SceneObject.Rect!);
            yield return Wait.For(Over(PopTime, part => item.Transform.LocalScale = new(float.Lerp(PopFrom, 1, part))));
        }
        yield return Wait.For(_score is null ? ShowStars() : ShowScore(_score));
        yield return Wait.For(ShowPlayers());
        _isOver = true;
        LetSee();
    }

    private IEnumerator<Wait?> ShowStars()
    {
        for (int i = 0; i < Conditions; i++)
        {
            if ((_stars & 1 << i) == 0) continue;
            Image stamp = star[i];
            stamp.Show(true);
            Cue(SystemSE.STAR);
            yield return Wait.For(Over(StampTime, part => Stamp(stamp.SceneObject, part)));
            burst[i].IsOn = !_isHurried;
            textGoal[i].Color = Theme.Color("porcelain");
        }
    }

    private IEnumerator<Wait?> ShowScore(ResultScore score)
    {
        yield return Wait.For(Over(FadeTime, part => textScore.Value = score.Text(part)));
        if (ResultScore.Said("RecordFlag") is { } flag)
        {
            if (flag is not (NewRecord or NoRecord)) yield break;
            textRecord.Key = flag == NewRecord ? "RESULT_RECORD" : "RESULT_NO_RECORD";
            record.IsOn = true;
            Cue(SystemSE.RESULT);
            yield return Wait.For(Over(StampTime, part => Stamp(record, part)));
            yield break;
        }
        rank.LoadCommon(StageTexts.RankPicture(StageHelper.RankOf(_stars)), Color.White);
        rank.Show(true);
        Cue(SystemSE.RESULT);
        yield return Wait.For(Over(StampTime, part => Stamp(rank.SceneObject, part)));
        rankBurst.IsOn = !_isHurried;
    }

    private static void Stamp(SceneObject mark, float part) => mark.Transform.LocalScale = new(float.Lerp(StampFrom, 1, part));

    /// <summary>Shows all parts of a change in their time, or its end at once when the player hurries.</summary>
    private IEnumerator<Wait?> Over(float seconds, Action<float> show)
    {
        for (float passed = 0; passed < seconds && !_isHurried; passed += GameTime.RealDelta)
        {
            show(passed / seconds);
            yield return null;
        }
        show(1);
    }

    private void Cue(SystemSE cue)
    {
        if (!_isHurried) PlayUISE(cue);
    }

    public override void DoCustomEscapeEvent() => GoToHome();

    /// <summary>A tap anywhere, the button and the back key.</summary>
    public void GoToHome()
    {
        if (!_isOver)
        {
            if (!_isHurried) PlayUISE(SystemSE.OTHER_TIP);
            _isHurried = true;
            return;
        }
        // Whoever hasn't hurried has seen each part as it came.
        if (_isHurried && !HasBeenSeen || GameTime.RealNow - _left < LeaveAgain) return;
        PlayUISE(SystemSE.KEY_SET);
        if (Stages.nLastStageID == FirstStage && VarnoSceneManager.Instance.IsBattleScene)
        {
            // Whoever comes home for the first time finds the day's present there.
            if (Stages.nStageEndGoUI == StageHelper.STAGE_END_GO.HOMETOP) Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.LOGIN_BONUS;
            // Whoever doesn't want the rest of the game yet may think again at once.
            if (PatchLoadHelper.Instance.NeedLoadPatchData()) return;
        }
        _left = GameTime.RealNow;
        StageRun.Current.IsResultShown = false;
        if (!VarnoSceneManager.Instance.IsBattleScene) OnClickCloseBtn();
        else VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.BLACK, clearSE: true);
    }
}
