using Varno.Game.Events;
using Varno.Game.Home;
using Varno.Game.Missions;
using Varno.Game.Tutorial;
using Varno.Screens.LoginBonus;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Home;

/// <summary>The presents of a new day, one screen after the other, and the notices after them.</summary>
public sealed partial class HometopSceneController
{
    private void StartLoginBonus()
    {
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.PVP_REWARD);
        List<EVENT_TABLE> events = ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_LOGIN, VarnoGameManager.Instance.ServerUnixTimeNowUTC);
        CheckLoginBonus(0, events);
    }

    /// <summary>Opens the next present that the player hasn't seen; true when none is left. One that the server doesn't count yet ends the round.</summary>
    public bool CheckLoginBonus(int p_nowIdx, List<EVENT_TABLE> p_listSpecLogin)
    {
        for (; p_nowIdx < p_listSpecLogin.Count; p_nowIdx++)
        {
            EVENT_TABLE row = p_listSpecLogin[p_nowIdx];
            List<MISSION_TABLE> days = MissionHelper.Instance.GetMissionByTypeAndSubType(MissionType.LoginBouns, row.n_TYPE_X);
            int counted = days.Count > 0 ? MissionHelper.Instance.GetMissionCounter(days[0].n_COUNTER) : 0;
            if (counted == 0)
            {
                Uncover();
                return true;
            }
            if (!IsRewriteLocalCounter(days[0].n_COUNTER, counted)) continue;

            int next = p_nowIdx + 1;
            if (row.n_TYPE_X == LoginBonusLoopUI.BONUS_LOOP_SUB_TYPE) UI.Open(LoginBonusLoopUI.Id, week => week.Setup(counted - 1, days), GoOn);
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
        TellOfOpenStage();
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>The board opens once a day, until the player has had enough of it.</summary>
    private static void CheckNotice()
    {
        long today = VarnoGameManager.Instance.GetThisDay();
        if (Prefs.GetInt(HideNotices) != 0 || Save.BoardDay == today || TutorialUI.IsTutorialing()) return;
        Save.BoardDay = today;
        UI.Find(HometopUI.Id)?.OnOpenNoticePopup();
    }
}
