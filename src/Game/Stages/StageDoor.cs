using Varno.Game.Friends;

namespace Varno.Game.Stages;

/// <summary>The way into a stage, once the server has let the player in.</summary>
public static class StageDoor
{
    /// <param name="key">The stage's file, as the server names it.</param>
    public static void Enter(STAGE_TABLE stage, string key, StageMode mode = StageMode.Normal)
    {
        StageRun.Current = new() { StageKey = key, Difficulty = stage.n_DIFFICULTY, Mode = mode };
        GoIn(stage.n_ID);
    }

    /// <summary>Into a stage for which <see cref="StageRun"/> is ready.</summary>
    public static void GoIn(int stage)
    {
        VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Fighting);
        PlayerNetManager.KeepOpenStage(stage);
        bool isPvp = StageRun.Current.IsPvp;
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_STAGE_TEST, isPvp ? VarnoSceneManager.LoadingType.PVP : VarnoSceneManager.LoadingType.STAGE, clearSE: isPvp);
    }
}
