using Varno.Game.Friends;
using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>The way into a stage, once the server has let the player in.</summary>
public static class StageDoor
{
    /// <param name="key">The stage's file, as the server names it.</param>
    public static void Enter(STAGE_TABLE stage, string key, StageMode mode = StageMode.Normal)
    {
        // The Walking Hill and the Guild Siege let players in with requests of their own.
        VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Fighting);
        PlayerNetManager.KeepOpenStage(stage.n_ID);
        StageRun.Current = new() { StageKey = key, Difficulty = stage.n_DIFFICULTY, Mode = mode };
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_STAGE_TEST, VarnoSceneManager.LoadingType.STAGE);
    }
}
