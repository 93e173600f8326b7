using Varno.Battle;
using Varno.Game;
using Varno.Game.Stages;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Goes somewhere as the game itself would.</summary>
internal static class Travel
{
    /// <summary>Begins a stage as if its entry had just been allowed.</summary>
    public static bool To(STAGE_TABLE row)
    {
        StageHelper.Instance.nLastStageID = row.n_ID;
        StageUpdate.bIsHost = true;
        StageUpdate.SetStageName(row.s_STAGE, row.n_DIFFICULTY, false, false, false);
        return To(VarnoSceneManager.SCENE_NAME_STAGE_TEST);
    }

    /// <summary>Changes the scene, once no other change is under way.</summary>
    public static bool To(string scene)
    {
        VarnoSceneManager scenes = VarnoSceneManager.Instance;
        if (scenes.IsLoading || UIManager.Instance.IsLoading) return false;
        UIManager.Instance.CloseAllUI();
        scenes.ChangeScene(scene, scene == VarnoSceneManager.SCENE_NAME_WORLD_VIEW ? VarnoSceneManager.LoadingType.WHITE : VarnoSceneManager.LoadingType.DEFAULT);
        return true;
    }
}
