using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>The map of the story, one area at a time: its stages, the ways between them, and what their stars are worth.</summary>
public sealed class StoryStageSelectUI : VarnoUIBase, IStoryScreen
{
    /// <summary>Opened at the stage with which the story goes on.</summary>
    public static readonly ScreenId Next = new(StageScreens.Story.Layout);

    private const float SlideTime = 0.3f, Slide = 1920, IconPace = 0.1f, PathDelay = 0.5f, PathFade = 0.5f, GrowDelay = 1, GrowTime = 1.5f;

    [Bound] private StageIcon[] m_stageIconArray = [];
    [Bound] private MapPathUI[] m_pathArray = [];
    [Bound] private CanvasGroup m_stageIconRoot = null!, m_stagePathRoot = null!;
    [Bound] private Text m_areaName = null!;
    [Bound] private Image m_stageThumbnail = null!;
    [Bound] private Toggle m_toggleNormal = null!, m_toggleHard = null!;
    [Bound] private SceneObject normalLight = null!, hardLight = null!, difficultyRoot = null!, m_areaSelectList = null!, areasHint = null!, previousHint = null!, nextHint = null!, normalHint = null!, hardHint = null!;
    [Bound] private Button m_nextAreaBtn = null!, m_previousAreaBtn = null!;
    [Bound] private StarConditionComponent m_starCondition = null!;
    [Bound] private LoopScroll areaScrollRect = null!;
    [Bound] private AreaSelectUnit areaSelectUnit = null!;

    private bool _remembers, _isGrowing;

    /// <summary>The stages of one area leave, and those of the next aren't there yet.</summary>
    private bool IsSliding => TargetArea != CurrentArea;

    /// <summary>The mark stays on the arrow to the next area, and doesn't go along with a stage that leaves.</summary>
    public override bool TakesArrows => !IsSliding;

    public override Button? GoesOn => m_areaSelectList.IsOn || IsSliding ? null : Array.Find(m_stageIconArray, icon => icon.Next is not null)?.Next;

    /// <summary>None is where the story goes on.</summary>
    public int TargetArea { get; set; }
    public int TargetDifficulty { get; set; } = StoryMap.Normal;
    public int CurrentArea { get; private set; }
    public int CurrentDifficulty { get; private set; }

    public void Setup(bool restoreLastArea)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        _remembers = restoreLastArea;
        if (restoreLastArea)
            (TargetArea, TargetDifficulty) = Save.HowToGetStageID != 0 ? (Save.HowToGetStageID, Save.HowToGetStageDifficulty) : (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty);
        // Whoever hasn't looked at the map on this device, or comes from a task that any stage brings on, begins where the story goes on. Tables may have changed, too, since the player was here.
        if (StoryMap.Stages(TargetArea, TargetDifficulty).Count == 0) (TargetArea, TargetDifficulty) = StoryMap.Next is { } next ? (next.n_MAIN, next.n_DIFFICULTY) : (1, StoryMap.Normal);
        UpdateStageLayout();
        // Where the story doesn't go on whoever comes back from a stage wants it again.
        if (GoesOn is null) LedTo ??= Array.Find(m_stageIconArray, icon => icon.Last is not null)?.Last;
    }

    /// <summary>Shows the stage with which the story goes on, and what there is to know about it.</summary>
    public override void Setup()
    {
        if (StoryMap.Next is { } next) (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty, Save.HowToGetStageID) = (next.n_MAIN, next.n_DIFFICULTY, 0);
        Setup(true);
        if (StoryMap.Next is { } stage) UI.Open(StageScreens.Stage, popup => popup.Setup(stage));
    }

    /// <summary>Shows the target area.</summary>
    private void UpdateStageLayout()
    {
        List<STAGE_TABLE> stages = StoryMap.Stages(TargetArea, TargetDifficulty);
        if (stages.Count == 0) return;
        (CurrentArea, CurrentDifficulty) = (TargetArea, TargetDifficulty);
        m_stageIconRoot.Transform.LocalPosition = m_stagePathRoot.Transform.LocalPosition = default;
        m_stageIconRoot.Alpha = 1;
        Remember();
        difficultyRoot.IsOn = StoryMap.Stages(CurrentArea, StoryMap.Hard).Count > 0;
        (normalLight.IsOn, hardLight.IsOn) = (CurrentDifficulty == StoryMap.Normal, CurrentDifficulty == StoryMap.Hard);
        m_toggleNormal.SetQuietly(CurrentDifficulty == StoryMap.Normal);
        m_toggleHard.SetQuietly(CurrentDifficulty == StoryMap.Hard);
        ShowPresents();
        m_areaName.Value = $"{CurrentArea}. {StageTexts.Area(CurrentArea)}";
        StandBefore(stages[0].s_BG);
        m_stageThumbnail.Load(AssetBundleScriptableObject.Instance.m_stageBg, stages[0].s_BG + "_ori", Color.White);
        m_nextAreaBtn.Show(StoryMap.Stages(CurrentArea + 1, CurrentDifficulty).Count > 0);
        m_previousAreaBtn.Show(StoryMap.Stages(CurrentArea - 1, CurrentDifficulty).Count > 0);
        (m_stageIconArray, m_pathArray) = (Enough(m_stageIconArray, stages.Count), Enough(m_pathArray, stages.Count - 1));
        for (int place = 0; place < m_stageIconArray.Length; place++) Place(stages, place);
        // Where arrows had led to a stage another one stands now, which may still be locked.
        if (LedTo?.SceneObject.GetAbove<StageIcon>() is not null) LedTo = GoesOn ?? LedTo;
        m_stagePathRoot.FadeIn(PathFade).Delay(PathDelay);
    }

    /// <summary>What waited here may have been claimed on another map, to which an item's source leads.</summary>
    protected override void OnReturned() => ShowPresents();

    /// <summary>Shows what the stars of this area are worth, and marks the ways to others that have earned something.</summary>
    private void ShowPresents()
    {
        m_starCondition.Setup(MissionCondition.ScenarioStageStarReached, CurrentArea, CurrentDifficulty);
        int[] here = Waiting(CurrentDifficulty);
        (previousHint.IsOn, nextHint.IsOn) = (here.Any(area => area < CurrentArea), here.Any(area => area > CurrentArea));
        areasHint.IsOn = previousHint.IsOn || nextHint.IsOn;
        (normalHint.IsOn, hardHint.IsOn) = (CurrentDifficulty != StoryMap.Normal && Waiting(StoryMap.Normal).Length > 0, CurrentDifficulty != StoryMap.Hard && Waiting(StoryMap.Hard).Length > 0);

        static int[] Waiting(int difficulty) => [.. StoryMap.Areas(difficulty).Where(area => StarRewards.HasReady(MissionCondition.ScenarioStageStarReached, area, difficulty))];
    }

    /// <summary>The layout has as many as most areas take.</summary>
    private static T[] Enough<T>(T[] there, int wanted) where T : Component
    {
        Transform last = there[^1].Transform.Parent!;
        return [.. there, .. Enumerable.Range(0, Math.Max(0, wanted - there.Length)).Select(_ => last.SceneObject.Copy(last.Parent!).GetBelow<T>(includeOff: true)!)];
    }

    private void Place(List<STAGE_TABLE> stages, int place)
    {
        StageIcon icon = m_stageIconArray[place];
        MapPathUI? way = m_pathArray.ElementAtOrDefault(place);
        icon.Show(place < stages.Count);
        way.Show(place < stages.Count - 1);
        if (place >= stages.Count) return;
        StoryMap.Spot spot = StoryMap.SpotOf(stages[place], place);
        icon.Transform.LocalPosition = new(spot.At, 0);
        icon.SetStageInfo(stages[place]);
        icon.SetBossStage(place == stages.Count - 1);
        icon.PlayEnableEffect(IconPace * place);
        if (way is not null)
        {
            way.Transform.LocalPosition = new(spot.Start, 0);
            way.Part = 0;
            way.Setup(spot.Way);
        }
        if (!icon.IsUnlocked()) return;
        if (!StoryMap.IsPlayed(stages[place])) Announce(place);
        else if (place > 0) m_pathArray[place - 1].Part = 1;
    }

    /// <summary>A stage has just opened: gold runs along the way to it.</summary>
    private void Announce(int place)
    {
        m_stageIconArray[place].SetStatus(StageIcon.STAGE_STATUS.NEWSTAGE);
        if (place == 0) return;
        MapPathUI way = m_pathArray[place - 1];
        Tweens.Call(this, GrowDelay, () =>
        {
            _isGrowing = true;
            PlayUISE(SystemSE.PATH_LOOP);
            Tweens.Value(this, 0, 1, GrowTime, part => way.Part = part).OnComplete(() =>
            {
                StopGrowing();
                if (IsVisible) PlayUISE(SystemSE.UNLOCK);
            });
        });
    }

    private void StopGrowing()
    {
        if (_isGrowing) PlayUISE(SystemSE.PATH_STOP);
        _isGrowing = false;
    }

    private void StopTweenAnim()
    {
        Tweens.CancelOwner(this);
        StopGrowing();
    }

    /// <summary>The area of an item's source is shown once, and doesn't count as the player's own choice.</summary>
    private void Remember()
    {
        if (_remembers && Save.HowToGetStageID == 0) (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty) = (CurrentArea, CurrentDifficulty);
        (Save.HowToGetStageID, Save.HowToGetStageDifficulty) = (0, 0);
    }

    public void OnClickDifficulty(int difficulty)
    {
        if (difficulty == CurrentDifficulty) return;
        StopTweenAnim();
        PlayUISE(SystemSE.TURN);
        // An area that is just sliding in may not have that difficulty.
        (TargetArea, TargetDifficulty) = (CurrentArea, difficulty);
        UpdateStageLayout();
    }

    public void OnClickArea(int step)
    {
        PlayUISE(SystemSE.SLIDE);
        ChangeArea(CurrentArea + step, CurrentDifficulty);
    }

    /// <summary>The stages leave to one side, and those of the other area come.</summary>
    private void ChangeArea(int area, int difficulty)
    {
        if (StoryMap.Stages(area, difficulty).Count == 0 || area == CurrentArea) return;
        StopTweenAnim();
        (TargetArea, TargetDifficulty) = (area, difficulty);
        m_nextAreaBtn.Show(false);
        m_previousAreaBtn.Show(false);
        float to = area > CurrentArea ? -Slide : Slide;
        Tweens.Value(this, 0, 1, SlideTime, part =>
        {
            m_stageIconRoot.Alpha = m_stagePathRoot.Alpha = 1 - part;
            m_stageIconRoot.Transform.LocalPosition = m_stagePathRoot.Transform.LocalPosition = new(to * part, 0, 0);
        }).OnComplete(UpdateStageLayout);
    }

    public void OnClickAreaSelectList()
    {
        PlayUISE(SystemSE.WINDOW_OPEN);
        UIManager.Instance.Unfold(m_areaSelectList, true);
        List<int> areas = StoryMap.Areas(CurrentDifficulty);
        areaScrollRect.Fill(areaSelectUnit.SceneObject, areas.Count, Math.Max(0, areas.IndexOf(CurrentArea)));
    }

    public void OnClickCloseList()
    {
        PlayUISE(SystemSE.WINDOW_CLOSE);
        UIManager.Instance.Unfold(m_areaSelectList, false);
    }

    public void OnClickAreaSelectUnit(int area)
    {
        PlayUISE(SystemSE.OK);
        UIManager.Instance.Unfold(m_areaSelectList, false);
        ChangeArea(area, CurrentDifficulty);
    }

    public override void OnClickCloseBtn()
    {
        if (m_areaSelectList.IsOn) OnClickCloseList();
        else base.OnClickCloseBtn();
    }

    protected override void OnRemoved()
    {
        StopTweenAnim();
        VarnoPlayerLocalData.Instance.Save();
    }
}
