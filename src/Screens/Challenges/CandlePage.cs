using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Events;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Challenges;

/// <summary>The Candle Run: this week's course in two modes, what its times are worth, and who has been how fast.</summary>
public sealed class CandlePage : ChallengePage
{
    public const int NoTime = int.MaxValue;
    private const float BannerTime = 3, BannerWait = 0.8f;
    private const string Rank = "UI_BattleEnd_rank_";
    private static readonly string[] Ranks = ["S", "A", "B", "C"], Backgrounds = ["bg_candle_own", "bg_candle_even"];

    [Bound] private Toggle[] modes = [];
    [Bound] private Image SpeedStageImage = null!, RankImage = null!;
    [Bound] private Text StageNameText = null!, MyRecordText = null!, textCost = null!, textBrings = null!;
    [Bound] private Text[] SpeedRankTexts = [];
    [Bound] private Image[] RankImageRoots = [];
    [Bound] private Countdown timeLeft = null!;
    [Bound] private CandleRunner[] runners = [];
    [Bound] private ItemIconWithAmount[] SpeedRewardRoots = [];
    [Bound] private SceneObject SpeedUpdateRoot = null!, BtnRewardEventImage = null!;
    [Bound] private Button StartBtn = null!;

    private readonly STAGE_TABLE?[] _courses = new STAGE_TABLE?[2];
    private List<NetTAStageInfo> _group = [];

    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;

    public override int Level => VarnoConst.OPENRANK_SPEEDRUN;
    public override bool IsThere => Tables.GetListStageByType(StageType.TimeAttack).Count > 0;

    /// <summary>0 with all that the player has, 1 with the strength that everybody gets. It is kept across the battle.</summary>
    private static int Mode { get => Battle.NowSpeedMode; set => Battle.NowSpeedMode = value; }
    private STAGE_TABLE? Course => _courses[Mode];

    public override void Open()
    {
        StandBefore(Backgrounds[Mode]);
        for (int i = 0; i < modes.Length; i++) modes[i].SetQuietly(i == Mode);
        StartBtn.Interactable = false;
        BtnRewardEventImage.IsOn = Occasion is not null;
        Net.Send(new RetrieveTAStageInfoReq(), res =>
        {
            if (!Exists(this)) return;
            SetSpeedStageID(res.StageID);
            _group = res.GroupRecordList;
            Show();
            Celebrate();
            GuildSystem.Instance.SearchHUD([.. _group.Select(r => r.PlayerID).Where(id => id != Me)], () => { if (Exists(this)) ShowRunners(); });
        });
    }

    /// <summary>The course in both modes: stages that share their number.</summary>
    private void SetSpeedStageID(int id)
    {
        if (!Data.STAGE_TABLE_DICT.TryGetValue(id, out STAGE_TABLE? course)) return;
        for (int i = 0; i < _courses.Length; i++) _courses[i] = Tables.GetListStageByMain(course.n_MAIN).Find(s => s.n_SUB == course.n_SUB && s.n_DIFFICULTY == i + 1);
    }

    public void OnChangeSpeedMode(int mode)
    {
        if (mode == Mode) return;
        Mode = mode;
        StandBefore(Backgrounds[Mode]);
        Show();
    }

    private void Show()
    {
        StartBtn.Interactable = Course is not null;
        if (Course is not { } course) return;
        StageNameText.Value = StageTexts.Name(course);
        timeLeft.Begin(LastStart(course));
        textCost.Value = $"{StageHelper.Instance.Cost(course)}";
        SpeedStageImage.Load(AssetBundleScriptableObject.Instance.m_iconStageBg, course.s_ICON, Color.White);
        int[] limits = [course.n_CLEAR_VALUE1, course.n_CLEAR_VALUE2, course.n_CLEAR_VALUE3, course.n_TIME];
        for (int i = 0; i < SpeedRankTexts.Length; i++)
        {
            SpeedRankTexts[i].Value = limits[i].Timed();
            RankImageRoots[i].LoadCommon(Rank + Ranks[i], Color.White);
        }
        bool isFirst = !Net.dicStage.ContainsKey(course.n_ID);
        textBrings.Key = StageTexts.Brings(course, isFirst);
        SpeedRewardRoots.ShowPrizes(ExtendDataHelper.Instance.GetListGachaByGroup(isFirst ? course.n_FIRST_REWARD : course.n_GET_REWARD));
        int own = TimeOf(_group.Find(r => r.PlayerID == Me));
        MyRecordText.Value = Format(own);
        RankImage.Show(own != NoTime);
        if (own != NoTime) RankImage.LoadCommon(Rank + Ranks[RankOf(own, course)], Color.White);
        ShowRunners();
    }

    private static int TimeOf(NetTAStageInfo? runner) => runner is null ? NoTime : Mode == 0 ? runner.NormalDuration : runner.ChallengeDuration;

    /// <summary>From 0, the best, to 3.</summary>
    public static int RankOf(int time, STAGE_TABLE course) => new[] { course.n_CLEAR_VALUE1, course.n_CLEAR_VALUE2, course.n_CLEAR_VALUE3 }.Count(limit => time > limit * 1000);

    public static string Format(int time) => time is <= 0 or NoTime ? Texts.GetStr("NOT_FINISHED") : time.Clocked();

    private void ShowRunners()
    {
        if (Course is not { } course) return;
        NetTAStageInfo[] order = [.. _group.OrderBy(TimeOf)];
        for (int i = 0; i < runners.Length; i++)
        {
            runners[i].SceneObject.IsOn = i < order.Length;
            if (i >= order.Length) continue;
            int time = TimeOf(order[i]);
            bool isOwn = order[i].PlayerID == Me;
            string name = Player.NameOf(isOwn ? Net.playerInfo.netPlayerInfo!.Nickname : VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(order[i].PlayerID)?.m_Name ?? "");
            // The candle that was left when the runner arrived.
            runners[i].Show(time == NoTime ? "" : $"{i + 1}", name, Format(time), time == NoTime ? 0 : Math.Clamp(1 - time / (course.n_TIME * 1000f), 0, 1), isOwn);
        }
    }

    /// <summary>Whoever comes back faster than before hears of it.</summary>
    private void Celebrate()
    {
        NetTAStageInfo? own = _group.Find(r => r.PlayerID == Me);
        (int Normal, int Challenge)? before = Battle.SpeedBefore;
        Battle.SpeedBefore = null;
        if (own is null || before is not { } old || own.NormalDuration >= old.Normal && own.ChallengeDuration >= old.Challenge) return;
        Tweens.Call(this, BannerWait, () =>
        {
            VarnoUIBase.PlayUISE(SystemSE.RESULT);
            SpeedUpdateRoot.IsOn = true;
            Tweens.Call(this, BannerTime, () => SpeedUpdateRoot.IsOn = false);
        });
    }

    /// <summary>With the week the course ends. Whoever sets out when less than a candle is left of it would arrive too late, and no time would count.</summary>
    private static long LastStart(STAGE_TABLE course) => VarnoGameManager.Instance.GetNextWeek() - course.n_TIME;

    public void OnClickSpeedGoCheck()
    {
        if (Course is not { } course) return;
        VarnoUIBase.PlayUISE(SystemSE.OK);
        UI.Open(StageScreens.GoCheck, check =>
        {
            NetTAStageInfo? own = _group.Find(r => r.PlayerID == Me);
            Battle.SpeedBefore = (own?.NormalDuration ?? NoTime, own?.ChallengeDuration ?? NoTime);
            check.Setup(course, StageMode.Normal);
            check.SetOccasion(new(0, LastStart(course), new HashSet<int>(), new HashSet<int>()));
            StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.BOSSCHALLENGE;
        });
    }

    /// <summary>An event that makes the week's places worth more: it has to be on when they are paid.</summary>
    internal static EVENT_TABLE? Occasion => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_TIME_ATTACK, VarnoGameManager.Instance.GetNextWeek() - 1).FirstOrDefault();

    /// <summary>What the places of the week bring.</summary>
    public void OnClickReward()
    {
        EVENT_TABLE? occasion = Occasion;
        NetTAStageInfo? own = _group.Find(r => r.PlayerID == Me);
        UI.Open(EventRewardDialog.Id, dialog => dialog.SpeedEventSetup(occasion, Course, own?.NormalRank ?? 0, own?.ChallengeRank ?? 0, Mode, occasion is not null));
    }

    public void OnClickSpeedRules() => UI.Open(CommonScrollMsgUI.Id, box => box.Setup(Texts.GetStr("COMMON_RULE"), Texts.GetStr("SPEEDRUN_RULE")));
}

/// <summary>Somebody's best time, and what was left of the candle.</summary>
public sealed class CandleRunner : Component
{
    [Bound] private Text place = null!, runner = null!, time = null!;
    [Bound] private Gauge candle = null!;
    [Bound] private SceneObject own = null!;

    internal void Show(string number, string name, string text, float left, bool isOwn)
    {
        (place.Value, runner.Value, time.Value, own.IsOn) = (number, name, text, isOwn);
        candle.Jump(left);
    }
}
