using Varno.Game.Stages;

namespace Varno.Screens.Stories;

/// <summary>The first run: three pictures, then Tiri, then the first stage. Whoever skips is there at once.</summary>
public sealed class WorldViewSceneController : VarnoSceneController
{
    private const int FirstStage = 111, MoonCracks = 2;
    private const float EntryFrom = -1000, EntryTo = 175, EntryTime = 1, Answer = 0.2f;
    /// <summary>Each picture comes slowly nearer while its words are read.</summary>
    private const float Nearer = 1.1f, NearerTime = 20;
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
    [Bound] private SceneObject cracks = null!;

    private bool _isLeaving;

    protected override void OnStarted() => AudioManager.Instance.PlayBGM("BGM00", 2);

    protected override void SceneInit()
    {
        if (VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_WORLD_VIEW) UIManager.Instance.CloseLoadingUI(() =>
        {
            ComeNearer(cut1);
            OpenDialog(1, OnCut1End, row =>
            {
                if (row.n_ID == MoonCracks) Crack();
            });
        });
    }

    private void OnCut1End() => Turn(cut1, cut2, 11, OnCut2End);
    private void OnCut2End() => Turn(cut2, cut3, 21, OnCut3End);

    private void Turn(SceneObject from, SceneObject to, int scenarioId, Callback next)
    {
        (from.IsOn, to.IsOn) = (false, true);
        ComeNearer(to);
        OpenDialog(scenarioId, next);
    }

    private static void ComeNearer(SceneObject picture) => picture.TweenScale(new(Nearer), NearerTime).With(Ease.QuadOut);

    /// <summary>The moon breaks in one blow, and everybody below it a little.</summary>
    private void Crack()
    {
        const float From = 1.06f, Time = 0.25f;
        cracks.IsOn = true;
        cracks.Transform.LocalScale = new(From);
        cracks.TweenScale(Vector3.One, Time).With(Ease.BackOut);
        AudioManager.Instance.PlaySystemSE(SystemSE.STAMP);
    }

    /// <summary>Tiri pops up over the last picture. Until she stands there nothing can be pressed.</summary>
    private void OnCut3End()
    {
        EmptyBlockUI block = UI.OpenNow(EmptyBlockUI.Id);
        block.SetBlock(true);
        foreach (Image part in cut3.GetAllBelow<Image>()) part.TweenColor(part.Color * Behind, EntryTime);
        StandNaviDb.Load(block.Transform, tiri =>
        {
            if (!Exists(this)) return;
            if (tiri is null)
            {
                Speak(null);
                return;
            }
            tiri.Play(0);
            tiri.Transform.LocalPosition = new(0, EntryFrom, 0);
            tiri.SceneObject.TweenLocalAxis(1, EntryTo, EntryTime).With(Ease.BackInOut).OnComplete(() => Speak(tiri.SceneObject));
        });

        void Speak(SceneObject? tiri) => OpenDialog(31, () =>
        {
            block.OnClickCloseBtn();
            GoToStage();
        }, row =>
        {
            // Who answers her has a face beside his words; she stands back meanwhile.
            foreach (Graphic part in tiri?.GetAllBelow<Graphic>() ?? []) part.TweenColor(row.s_HEAD.IsNullString() ? Color.White : Behind, Answer);
        });
    }

    private void OpenDialog(int scenarioId, Callback next, Action<SCENARIO_TABLE>? lineBegins = null) => UI.Open(StoryScreens.Talk, talk =>
    {
        talk.LineBegins = lineBegins;
        talk.Setup(scenarioId, () =>
        {
            if (talk.IsSkipped) GoToStage();
            else next();
        });
    });

    private void GoToStage()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        VarnoSceneManager.Instance.ListExtraLoadingAssets.AddRange(ExtraAssets);
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[FirstStage];
        StageHelper.Instance.nLastStageID = FirstStage;
        bool begins = false;
        Net.StageStartReq(FirstStage, stage.s_STAGE, StageHelper.Instance.GetStageCrc(FirstStage), stageKey =>
        {
            begins = true;
            StageDoor.Enter(stage, stageKey);
        }, completed: _ =>
        {
            if (begins || !Exists(this) || VarnoSceneManager.Instance.IsLoading) return;
            // Nobody is left before the last picture: try again, or go back to the title.
            VarnoSceneManager.Instance.ListExtraLoadingAssets.Clear();
            _isLeaving = false;
            VarnoGameManager.Instance.ShowRetryMsg(GoToStage, VarnoSceneManager.Instance.GoToTitle);
        });
    }
}
