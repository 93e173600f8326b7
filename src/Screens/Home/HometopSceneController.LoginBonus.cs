using Varno.Game.Events;
using Varno.Game.Home;
using Varno.Game.Missions;
using Varno.Game.Tutorial;
using Varno.Screens.LoginBonus;
using Varno.Screens.Title;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Home;

/// <summary>The presents of a new day, one screen after the other, and the notices after them.</summary>
public sealed partial class HometopSceneController
{
    private const int Ordinary = LoginBonusLoopUI.BONUS_LOOP_SUB_TYPE, Day = 86400, MostDays = 100;

    private bool _readsBoard;

    private void StartLoginBonus()
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.PVP_REWARD);
        List<EVENT_TABLE> events = ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_LOGIN, VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        // Whoever can't go to a festival yet has nothing of its presents.
        events.RemoveAll(e => e.n_TYPE_X != Ordinary && DaysOf(e).Counted == 0);
        CheckLoginBonus(0, events);
    }

    private static (List<MISSION_TABLE> Days, int Counted) DaysOf(EVENT_TABLE presents)
    {
        List<MISSION_TABLE> days = MissionHelper.Instance.GetMissionByTypeAndSubType(MissionType.LoginBouns, presents.n_TYPE_X);
        return (days, days.Count > 0 ? MissionHelper.Instance.GetMissionCounter(days[0].n_COUNTER) : 0);
    }

    /// <summary>A festival begins to count anew each time that it is on.</summary>
    private static int Stamp(EVENT_TABLE presents, int counted) =>
        TableTexts.IsNone(presents.s_BEGIN_TIME) ? counted : (int)(TableTexts.UnixTime(presents.s_BEGIN_TIME, 0) / Day * MostDays) + counted;

    /// <summary>Opens the next present that the player hasn't seen; true when none is left. One that the server doesn't count yet ends the round.</summary>
    public bool CheckLoginBonus(int p_nowIdx, List<EVENT_TABLE> p_listSpecLogin)
    {
        for (; p_nowIdx < p_listSpecLogin.Count; p_nowIdx++)
        {
            EVENT_TABLE row = p_listSpecLogin[p_nowIdx];
            (List<MISSION_TABLE> days, int counted) = DaysOf(row);
            if (counted == 0)
            {
                Uncover();
                return true;
            }
            if (!IsRewriteLocalCounter(days[0].n_COUNTER, Stamp(row, counted))) continue;

            int next = p_nowIdx + 1;
            if (row.n_TYPE_X == Ordinary) UI.Open(LoginBonusLoopUI.Id, week => week.Setup(counted - 1, days), GoOn);
            else UI.Open(LoginBonusSpecialUI.Id, special => special.Setup(counted - 1, row, days), GoOn);
            return false;

            void GoOn()
            {
                if (CheckLoginBonus(next, p_listSpecLogin)) EndLoginBonus();
            }
        }
        Uncover();
        EndLoginBonus();
        return true;
    }

    private static void Uncover()
    {
        CloseLoading();
        Screens.ForcePowerUPSE = true;
    }

    private void EndLoginBonus()
    {
        UpdateHometopRender(true);
        CheckDayChangeKeep();
    }

    /// <summary>Whether the server has counted on since this device showed the present; from now on it counts as shown.</summary>
    public static bool IsRewriteLocalCounter(int counterKey, int netCounter)
    {
        Dictionary<int, int> shown = Save.DicLoginBonusCounter;
        if (shown.TryGetValue(counterKey, out int last) && last == netCounter) return false;
        shown[counterKey] = netCounter;
        return true;
    }

    /// <summary>Ends the presents: with what the player came for, or with the notices.</summary>
    public void CheckDayChangeKeep()
    {
        STAGE_END_GO kept = dayChangeKeep;
        dayChangeKeep = STAGE_END_GO.HOMETOP;
        if (kept != STAGE_END_GO.HOMETOP)
        {
            Stages.nStageEndGoUI = kept;
            UI.FindOrOpen(HometopUI.Id, UpdateHometopState);
            return;
        }
        CheckNotice();
        // It would lie over the board. After the last present one comes here twice.
        if (!_readsBoard) TellOfLosses();
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>The board opens once a day, until the player has had enough of it. Whoever Tiri is about to show around goes with her first.</summary>
    private void CheckNotice()
    {
        long today = VarnoGameManager.Instance.GetThisDay();
        if (Prefs.GetInt(GoltWebViewNotice.FLAG_NOTICE_NEVER_SHOWING_TODAY) != 0 || Save.BoardDay == today || TutorialUI.IsTutorialing() || TutorialUI.WaitsAtHome) return;
        Save.BoardDay = today;
        if (UI.Find(HometopUI.Id) is not { } home) return;
        _readsBoard = true;
        home.OnOpenNoticePopup(() =>
        {
            _readsBoard = false;
            TellOfLosses();
        });
    }
}
