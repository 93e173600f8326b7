using Varno.Game.Stages;

namespace Varno.Screens.Stories;

/// <summary>The first run: three pictures, then Tiri, then the first stage. Whoever skips is there at once.</summary>
public sealed class WorldViewSceneController : VarnoSceneController
{
    private const int FirstStage = 111, Difficulty = 1;
    private const string FirstStageKey = "stage01_0101_e1";
    private const float EntryFrom = -1000, EntryTo = 175, EntryTime = 1;
    /// <summary>The last picture steps back behind those who talk before it.</summary>
    private static readonly Color Behind = new(0.36f, 0.34f, 0.52f);

    /// <summary>What the first battle needs beside its stage.</summary>
    private static readonly string[] ExtraAssets =
    [
        "prefab/bullet/p_chargeshot_000_f", "prefab/bullet/p_chargeshot_001_f", "prefab/bullet/p_chargeshot_002_f", "prefab/bullet/p_missile_002_f", "model/animation/buster/m",
        "model/animation/dualgun/m", "model/animation/gatling/m", "model/animation/launcher/m", "model/animation/mgun/m", "model/animation/saber/m", "model/animation/sprayheavy/m",
        "prefab/aimicon2", "prefab/fx/distortionfx", "prefab/fx/obj_player_die", "prefab/virtualpadsystem1", "ui/ui_stagereward",
    ];

    [Bound] private SceneObject cut1 = null!;
    [Bound] private SceneObject cut2 = null!;
    [Bound] private SceneObject cut3 = null!;

    private bool _isLeaving;

    protected override void OnStarted() => AudioManager.Instance.PlayBGM("BGM00", 2);

    protected override void SceneInit()
    {
        if (VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_WORLD_VIEW) UIManager.Instance.CloseLoadingUI(() => OpenDialog(1, OnCut1End));
    }

    private void OnCut1End() => Turn(cut1, cut2, 11, OnCut2End);
    private void OnCut2End() => Turn(cut2, cut3, 21, OnCut3End);

    private void Turn(SceneObject from, SceneObject to, int scenarioId, Callback next)
    {
        (from.IsOn, to.IsOn) = (false, true);
        OpenDialog(scenarioId, next);
    }

    /// <summary>Tiri pops up over the last picture. Until she stands there nothing can be pressed.</summary>
    private void OnCut3End()
    {
        EmptyBlockUI block = UI.OpenNow(EmptyBlockUI.Id);
        block.SetBlock(true);
        cut3.Get<Image>()!.TweenColor(Behind, EntryTime);
        StandNaviDb.Load(block.Transform, tiri =>
        {
            if (!Exists(this)) return;
            if (tiri is null)
            {
                Speak();
                return;
            }
            tiri.Setup(StandNaviDb.NAVI_DB_TYPE.NORMAL, 0, null);
            tiri.Transform.LocalPosition = new(0, EntryFrom, 0);
            tiri.SceneObject.TweenLocalAxis(1, EntryTo, EntryTime).With(Ease.BackInOut).OnComplete(Speak);
        });

        void Speak() => OpenDialog(31, () =>
        {
            block.OnClickCloseBtn();
            GoToStage();
        });
    }

    private void OpenDialog(int scenarioId, Callback next) => UI.Open(StoryScreens.Talk, talk => talk.Setup(scenarioId, () =>
    {
        if (talk.IsSkipped) GoToStage();
        else next();
    }));

    private void GoToStage()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        VarnoSceneManager.Instance.ListExtraLoadingAssets.AddRange(ExtraAssets);
        StageHelper.Instance.nLastStageID = FirstStage;
        bool begins = false;
        Net.StageStartReq(FirstStage, FirstStageKey, StageHelper.Instance.GetStageCrc(FirstStage), stageKey =>
        {
            begins = true;
            StageRun.Current = new() { StageKey = stageKey, Difficulty = Difficulty };
            VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_STAGE_TEST, VarnoSceneManager.LoadingType.STAGE);
        }, completed: _ =>
        {
            if (begins || !Exists(this) || VarnoSceneManager.Instance.IsLoading) return;
            // Nobody is left before the last picture: try again, or go back to the title.
            VarnoSceneManager.Instance.ListExtraLoadingAssets.Clear();
            _isLeaving = false;
            VarnoGameManager.Instance.ShowRetryMsg(GoToStage, () => UIManager.Instance.CloseAllUI(() =>
                VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.DEFAULT)));
        });
    }
}
