using Varno.Game;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.LocalServer;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Goes somewhere as the game itself would.</summary>
internal static class Travel
{
    private static bool IsBusy => VarnoSceneManager.Instance.IsLoading || UIManager.Instance.IsLoading;

    /// <summary>Asks the server into a stage and begins it. Whatever must be cleared before it is, for this player.</summary>
    public static bool To(STAGE_TABLE row, Servers? servers)
    {
        if (!Lead(row, servers)) return false;
        // With the stage's own rule, as the last look before a battle notes it.
        (StageHelper.Instance.nLastStageID, StageHelper.Instance.nLastStageRuleID_Status) = (row.n_ID, VarnoBattleServerManager.Instance.RuleOf(row));
        Net.StageStartReq(row.n_ID, row.s_STAGE, StageHelper.Instance.GetStageCrc(row.n_ID), key =>
        {
            UIManager.Instance.CloseAllUI();
            StageDoor.Enter(row, key);
        });
        return true;
    }

    /// <summary>Clears whatever must be cleared before a stage.</summary>
    public static bool Lead(STAGE_TABLE row, Servers? servers)
    {
        if (IsBusy) return false;
        foreach (NetStageInfo cleared in servers?.LeadTo(GameServerService.Instance.ServiceToken, row.n_ID) ?? []) Net.dicStage.Value(cleared.StageID).netStageInfo = cleared;
        return true;
    }

    /// <summary>Changes the scene, once no other change is under way.</summary>
    public static bool To(string scene)
    {
        if (IsBusy) return false;
        UIManager.Instance.CloseAllUI();
        VarnoSceneManager.Instance.ChangeScene(scene, scene == VarnoSceneManager.SCENE_NAME_WORLD_VIEW ? VarnoSceneManager.LoadingType.WHITE : VarnoSceneManager.LoadingType.DEFAULT);
        return true;
    }
}
