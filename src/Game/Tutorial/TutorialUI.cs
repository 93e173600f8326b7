using Varno.Game.Controls;
using Varno.Game.Stages;

namespace Varno.Game.Tutorial;

/// <summary>Shows the player around: Tiri points at one thing after the other, and everything else waits meanwhile. Each step is a row of a table.</summary>
public sealed partial class TutorialUI : Component
{
    private const string Home = "UI_Hometop", ToMap = "MissionBtn", StageEnd = "stageid";
    private const int Above = 35;                                   // over all screens, but below what loads and asks
    private const float LongestWait = 10;
    /// <summary>Seconds until a fight that has waited for a lesson hears keys again.</summary>
    private const float Resumes = 0.2f;

    private static TutorialUI? _instance;
    /// <summary>So many stages are played between two lessons: players came to play.</summary>
    private const int Rest = 3;
    /// <summary>Whoever comes home by himself meanwhile hears what has opened, but so many stages after the last word: every other time nothing waits for him.</summary>
    private const int Quiet = 2;
    /// <summary>Stages yet to be won before anything new is shown, and before there are news. One comes before all else whenever the game starts: that day's presents and board are enough to read.</summary>
    private static int _rest = 1, _quiet = 1;
    /// <summary>When a lesson has ended on a page to which it has led; 0 once the player is home again.</summary>
    private static double _ledUntil;
    /// <summary>The lessons whose gifts were asked for.</summary>
    public static readonly List<int> requiredTutorialItemID = [];

    static TutorialUI() => Statics.OnReset(() =>
    {
        (_instance, _rest, _quiet, _ledUntil) = (null, 1, 1, 0);
        requiredTutorialItemID.Clear();
    });

    private bool _isBusy;

    private static UIManager Screens => UIManager.Instance;
    private static Dictionary<int, TUTORIAL_TABLE> Rows => Data.TUTORIAL_TABLE_DICT;

    /// <summary>Whether the key that went on through a lesson leads back from a page. Whatever the player has opened since, or has gone to with arrows, he has chosen himself.</summary>
    internal static bool LeadsBack(VarnoUIBase page, double chosen = 0) => page is { EnableTopResident: true, GoesOn: null } && Math.Max(page.OpenSince, chosen) < _ledUntil;

    public static bool IsTutorialing() => _instance is { _isBusy: true };

    /// <summary>Whether the main line goes on at home.</summary>
    public static bool WaitsAtHome => PlayerHelper.Instance.GetCurrentTutorialID() is var id && Waits(id, Home) && !TutorialFlagChk.IsIdle(id);

    /// <summary>Readies the tutorial once, then goes on.</summary>
    public static void LoadTutorialUIByAB(Callback? callback)
    {
        if (_instance is null && AppFiles.LoadBuiltIn<SceneObject>("ui_turtorial") is { } template)
        {
            SceneObject overlay = template.Copy(Screens.CanvasUI);
            overlay.GetOrAdd<Canvas>().Order = Above;
            _instance = overlay.Get<TutorialUI>();
        }
        callback.CheckTargetToInvoke();
    }

    /// <summary>Begins the lesson that waits for a screen, if there is one.</summary>
    public static void CheckTutorialTriggerName(string name, Callback? callback = null)
    {
        if (_instance is null && name != Home) return;
        LoadTutorialUIByAB(null);
        if (name == Home) _ledUntil = 0;
        int id = PlayerHelper.Instance.GetCurrentTutorialID();
        // Nobody is called home for what he has done already.
        if (!IsTutorialing() && TutorialFlagChk.IsIdle(id))
        {
            Tell(EndOf(id), () => CheckTutorialTriggerName(name, callback));
            return;
        }
        int optional = _rest > 0 && (_quiet > 0 || name != Home) ? 0 : PlayerHelper.Instance.GetTutorialNonLinear(name, onlyNews: _rest > 0);
        if (TutorialFlagChk.IsIdle(optional))
        {
            Tell(optional, () => CheckTutorialTriggerName(name, callback));
            return;
        }
        if (name == Home && Rows.GetValueOrDefault(optional) is { n_ITEMID: not 0, n_ITEMCOUNT: not 0 } && !requiredTutorialItemID.Contains(optional))
        {
            // What the lesson is about has to be there before it.
            requiredTutorialItemID.Add(optional);
            PlayerNetManager.Instance.Send(new RetrieveTutorialItemReq { Flag = optional }, _ => CheckTutorialTriggerName(name, callback));
            return;
        }
        if (!Waits(id, name)) id = optional;
        // On the map the way home is short; whoever is busy elsewhere, or about to set out, hears of it later.
        if (Waits(id, name) || Waits(id, Home) && name == StageScreens.Story.Layout) _instance?.CheckTutorial(id, callback, name);
    }

    /// <summary>The flag with which a lesson is done.</summary>
    private static int EndOf(int id) => Rows.Values.SkipWhile(row => row.n_ID != id).First(row => row.n_SAVE > 0).n_SAVE;

    private static bool Waits(int id, string screen) => Rows.TryGetValue(id, out TUTORIAL_TABLE? row) && GetTriggerName(row.s_TRIGGER) == screen;

    /// <summary>The same for the screen that comes to light when the top one has closed.</summary>
    public static void CheckTutorialLastUI()
    {
        if (Screens.LastUI is not { } top) return;
        // Whoever has seen what the last step brought is led on from the next page.
        if (_instance is { _isBusy: false } tutorial && tutorial._goesOn == PlayerHelper.Instance.GetCurrentTutorialID() && top.EnableTopResident) tutorial.CheckTutorial(tutorial._goesOn, null, "");
        else CheckTutorialTriggerName(top.SceneObject.Name);
    }

    /// <summary>Begins a lesson at one of its rows.</summary>
    public static void CheckTutorialID(int id, Callback? callback)
    {
        LoadTutorialUIByAB(null);
        if (_instance is { } tutorial) tutorial.CheckTutorial(id, callback, "");
        else callback.CheckTargetToInvoke();
    }

    /// <summary>Lets Tiri say something beside a picture that a stage shows. While another lesson runs she keeps silent.</summary>
    public static void CheckStageTutorialID(int scenario, RectTransform at, bool locks, Callback? callback)
    {
        LoadTutorialUIByAB(null);
        if (_instance is { _isBusy: false } tutorial) tutorial.RunStageHintMsg(scenario, at, locks, callback);
        else callback.CheckTargetToInvoke();
    }

    /// <summary>Whoever has won a stage may go on from another row. Answers when the server knows it.</summary>
    public static void CheckTutorialStageEnd(int stage, Callback done)
    {
        LoadTutorialUIByAB(null);
        _rest--;
        _quiet--;
        TUTORIAL_TABLE[] ends = [.. Rows.Values.Where(row => row.s_TRIGGER == StageEnd + stage)];
        if (_instance is not { } tutorial || ends.Length != 1) done();
        else tutorial.StartRoutine(Wait());

        IEnumerator<Wait?> Wait()
        {
            for (float waited = 0; tutorial._isBusy && waited < LongestWait; waited += GameTime.Delta) yield return null;
            Tell(ends[0].n_SAVE, done);
        }
    }

    /// <summary>Tells the server once how far the player has come.</summary>
    internal static void Tell(int flag, Callback done)
    {
        if (PlayerHelper.Instance.TutorialDone(flag)) done();
        else PlayerNetManager.Instance.Send(new SetTutorialFlagReq { Flag = flag }, _ => done());
    }

    /// <summary>The screen that a trigger waits for: after "!" it is the part behind the "/".</summary>
    public static string GetTriggerName(string trigger) => !trigger.StartsWith('!') ? trigger : trigger[1..].Split('/') is [_, string screen, ..] ? screen : "null";

    /// <summary>The screen on which a trigger's step is passed over.</summary>
    private static string GetSkipName(string trigger) => trigger.StartsWith('!') ? trigger[1..].Split('/')[0] : "null";

    /// <summary>The row after another one; 0 behind the last.</summary>
    public static int GetNextID(int id) => Rows.Keys.SkipWhile(key => key != id).ElementAtOrDefault(1);

    /// <summary>Ends the lesson at once, wherever it is. Its callback is forgotten.</summary>
    public static void ForceCloseTutorial() => ClearTutorialFlag();

    /// <inheritdoc cref="ForceCloseTutorial"/>
    public static void ClearTutorialFlag()
    {
        if (_instance is { } tutorial && Exists(tutorial))
        {
            tutorial._isBusy = false;
            tutorial.LetGo();
            Remove(tutorial.SceneObject);
        }
        _instance = null;
    }

    /// <summary>Waits until the screens stand, then begins if the right one is among them.</summary>
    private void CheckTutorial(int id, Callback? callback, string screen)
    {
        if (_isBusy)
        {
            callback.CheckTargetToInvoke();
            return;
        }
        _isBusy = true;
        // From now on no key leads past it.
        LetGo();
        StartRoutine(Begin());

        IEnumerator<Wait?> Begin()
        {
            yield return Wait.Until(IsSettled);
            // Home opens also below the page to which a stage leads back. Between two lessons nobody is called away from there, and nobody ever from the map, or from where he gets ready, to be shown the way there.
            string? top = Screens.LastUI?.SceneObject.Name;
            if (screen == Home && top != Home && _rest > 0 && TutorialFlagChk.IsNews(id)
                || (top == StageScreens.Story.Layout || top == StageScreens.GoCheck.Layout) && Rows.GetValueOrDefault(id) is { s_TRIGGER: Home, s_MASK: ToMap })
            {
                _isBusy = false;
                LetGo();
                callback.CheckTargetToInvoke();
                yield break;
            }
            if (screen == Home) UI.Find(new ScreenId<VarnoUIBase>(Home))?.SceneObject.SendNamed("OnClickBoard_To_Main");
            string wanted = Rows.TryGetValue(id, out TUTORIAL_TABLE? row) ? GetTriggerName(row.s_TRIGGER) : "";
            if (row is not null && (wanted.IsNullString() || UI.IsOpen(new ScreenId(wanted)))) yield return Wait.For(Run(id));
            // Presents or the board may have lain over its first step: it comes as soon as they have gone.
            if (wanted == Home && _goesOn != id) (_rest, _quiet) = (_rest > 0 ? Math.Max(_rest, Quiet) : Rest, Quiet);
            if (row is { n_PRE: > 0 })
            {
                // What the last step has opened still belongs to it.
                yield return Wait.Until(() => !Screens.IsConnecting && IsSettled());
                _ledUntil = GameTime.RealNow;
            }
            _isBusy = false;
            LetGo();
            callback.CheckTargetToInvoke();
            yield return Wait.For(Do());
        }
    }

    /// <summary>The hero does what was touched, once he can.</summary>
    private IEnumerator<Wait?> Do()
    {
        if (_does == ButtonId.NONE) yield break;
        yield return Wait.Seconds(Resumes);
        InputManager.Instance.Strike(_does);
        _does = ButtonId.NONE;
    }

    private static bool IsSettled() => !Screens.IsLoading && !Screens.bLockTutorial;
}
