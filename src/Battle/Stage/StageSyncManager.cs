namespace Varno.Battle;

/// <summary>Keeps a stage the same for all who play it together.</summary>
public sealed class StageSyncManager : SceneSingleton<StageSyncManager>
{
    /// <summary>Begins to listen to what the stage and its other players tell.</summary>
    public void InitStageEvents() => Later.Call();
}
