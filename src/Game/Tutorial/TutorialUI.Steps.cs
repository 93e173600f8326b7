using Varno.Game.Stages;
using Varno.Game.Weapons;

namespace Varno.Game.Tutorial;

/// <summary>The steps of a lesson, row by row.</summary>
public sealed partial class TutorialUI
{
    private const string PowerUp = "UI_powerup", Areas = "UI_StoryStageSelect", NextArea = "BtnNext", BackButton = "BackBtn", FirstWeapon = "mainIcon", SecondWeapon = "subIcon";
    private const int OnlyInStage = -1, Tries = 5, LastOne = 999;
    private const float OffFor = 0.25f;

    /// <summary>What Tiri says when something waits at home. They take turns with the stages that were won.</summary>
    private static readonly int[] WaysBack = [936, 945, 946, 970, 971];

    private bool _ends;
    /// <summary>The row with which a lesson goes on that met a screen without a way back.</summary>
    private int _goesOn;
    /// <summary>Where the lesson began that runs now.</summary>
    private int _lesson;

    private IEnumerator<Wait?> Run(int id)
    {
        (_ends, _goesOn, _lesson) = (false, 0, id);
        bool isTaught = false;
        int begins = id;
        for (; !_ends && Rows.TryGetValue(id, out TUTORIAL_TABLE? row) && !row.s_TRIGGER.Contains(StageEnd, StringComparison.Ordinal); id = GetNextID(id))
        {
            // Here begins the next one.
            if (row.n_PRE > 0 && id != _lesson) break;
            // Who has done all that it is about goes on behind it.
            if (!isTaught && TutorialFlagChk.IsIdle(_lesson))
            {
                isTaught = row.n_SAVE > 0;
                if (isTaught) Tell(row.n_SAVE, () => { });
                continue;
            }
            // Nobody is shown what he would have now.
            if (isTaught && row.s_TRIGGER != Home && TutorialFlagChk.WasInVain(_lesson)) continue;
            isTaught |= row.n_SAVE > 0;
            bool isPassedOver = false;
            yield return Wait.For(GoThere(row, id == begins, () => isPassedOver = true));
            if (_ends) break;
            if (isPassedOver) continue;
            if (!row.s_WAIT.IsNullString())
            {
                LoadingLock.IsOn = false;
                yield return Wait.Until(() => UI.IsOpen(new ScreenId(row.s_WAIT)));
                yield return Wait.Until(IsSettled);
            }
            PutFirst(row.s_SORT);
            if (!row.s_MASK.IsNullString()) yield return Wait.For(Show(row));
            else if (row.n_SCENARIO != 0) yield return Wait.For(Talk(row.n_SCENARIO));
            if (_ends) break;
            if (row.n_SAVE > 0)
            {
                bool isSaved = false;
                Tell(row.n_SAVE, () => isSaved = true);
                yield return Wait.Until(() => isSaved);
            }
            // What the step began may open in a moment only.
            yield return Wait.RealSeconds(0.3f);
            yield return Wait.Until(() => GameTime.RealNow >= Screens.ShinesUntil);
            if (row.n_SAVE == OnlyInStage) break;
        }
    }

    /// <summary>The player may have gone elsewhere: then the way back is shown until the step's screen is the top one. Tiri says once why, before the first step; whoever has done the others knows the way.</summary>
    private IEnumerator<Wait?> GoThere(TUTORIAL_TABLE row, bool tells, Action passOver)
    {
        if (row.s_TRIGGER.IsNullString()) yield break;
        string wanted = GetTriggerName(row.s_TRIGGER), skipped = GetSkipName(row.s_TRIGGER);
        while (!_ends)
        {
            yield return Wait.Until(IsSettled);
            string top = Screens.LastUI?.SceneObject.Name ?? "";
            if (top == skipped || top != wanted && IsAhead(row, top))
            {
                passOver();
                yield break;
            }
            if (wanted == "null" || top == wanted) yield break;
            // Questions lie above the lesson, and new power goes by itself.
            if (top == PowerUp || Screens.LastUI is { IsConfirmUI: true }) yield return null;
            else if (Point(BackButton, LastOne, tells ? WaysBack[Net.dicStage.Count % WaysBack.Length] : 0, Screens.LastUI?.Transform))
            {
                tells = false;
                yield return Wait.For(Tapped());
            }
            else (_ends, _goesOn) = (true, row.n_ID);
        }
    }

    /// <summary>Whether the player stands where a later step of the same part waits.</summary>
    private static bool IsAhead(TUTORIAL_TABLE? row, string top)
    {
        while (row is { n_SAVE: 0 } && Rows.TryGetValue(GetNextID(row.n_ID), out row))
            if (GetTriggerName(row.s_TRIGGER) == top) return true;
        return false;
    }

    /// <summary>The next sort of a list puts these first, so that what is pointed at stands where it can be seen.</summary>
    private static void PutFirst(string order)
    {
        if (order.IsNullString()) return;
        int[] ids = [.. order.Split(',').Select(n => int.Parse(n, System.Globalization.CultureInfo.InvariantCulture))];
        EquipHelper lists = EquipHelper.Instance;
        (ids[0] switch { 1 => lists.listCharacterCompelled, 2 => lists.listWeaponCompelled, 3 => lists.listChipCompelled, _ => null })?.AddRange(ids[1..]);
    }

    private IEnumerator<Wait?> Show(TUTORIAL_TABLE row)
    {
        if (row is { s_TRIGGER: Areas, s_MASK: NextArea } && UI.Find(StageScreens.Story)?.CurrentArea >= row.n_Index + 2) yield break;
        yield return Wait.Until(IsSettled);
        bool wasThere = false, isOff = false;
        for (int i = 0; i < (wasThere ? 2 : Tries); i++)
        {
            if (Point(MaskOf(row), row.n_Index, row.n_SCENARIO))
            {
                (wasThere, isOff) = (true, _target!.SceneObject.Get<Selectable>() is { Interactable: false });
                yield return Wait.For(Tapped());
                if (_isTapped) yield break;
            }
            // A list may still fill itself; what is there and off stays so, and nobody can press anything meanwhile.
            yield return Wait.Seconds(isOff ? OffFor : 1);
        }
        // A lesson must never hold anybody up: what can't be found or isn't needed is passed over, what can't be used any more ends it.
        _ends = wasThere && !isOff;
    }

    /// <summary>Where both weapons lie side by side the first one may have all the polish that it can take: then the other one is meant.</summary>
    private static string MaskOf(TUTORIAL_TABLE row) =>
        row.s_MASK == FirstWeapon && !EquipHelper.Instance.CanPolish(Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0) ? SecondWeapon : row.s_MASK;

    /// <summary>One beside the main line, or where the player gets ready.</summary>
    private bool CanLeave => !VarnoSceneManager.Instance.IsBattleScene && Rows.GetValueOrDefault(_lesson) is { } row && (row.n_PRE > 0 || row.s_TRIGGER == StageScreens.GoCheck.Layout);

    /// <summary>Whoever does so has heard enough of it, or wants to set out.</summary>
    public void EndLesson()
    {
        if (!CanLeave) return;
        _ends = true;
        Tell(EndOf(_lesson), () => { });
        Tap();
    }

    private IEnumerator<Wait?> Talk(int scenario)
    {
        LoadingLock.IsOn = false;
        bool isOver = false;
        UI.Open(StoryScreens.Talk, talk => talk.Setup(scenario, () => isOver = true), () => isOver = true);
        // The way home may throw it away in the middle of a word.
        yield return Wait.Until(() => isOver || IsSettled() && !UI.IsOpen(StoryScreens.Talk));
        LoadingLock.IsOn = true;
    }
}
