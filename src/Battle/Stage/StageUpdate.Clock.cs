namespace Varno.Battle;

/// <summary>Pauses, slow motion, and the steps of the stage's events.</summary>
public sealed partial class StageUpdate
{
    public static IEnumerator<Wait?> WaitGamePauseProcess()
    {
        Later.Call();
        yield break;
    }
    public static IEnumerator<Wait?> WaitGamePauseProcessTime(float fTime)
    {
        Later.Call();
        yield break;
    }
    public static void SlowStage(float fSlowFactor, float fTimeUnSlow) => Later.Call();
    public static void UnSlowStage() => Later.Call();
    public static void StopStageAllEvent() => Later.Call();
    public static void RegisterEndRemoveObj(SceneObject o) => Later.Call();
    public void RegisterEventUpdate(EventPointBase e) => Later.Call();
    public void RemoveEventUpdate(EventPointBase e) => Later.Call();
    public EventPointBase? GetEventBySyncID(string id) => Later.Call<EventPointBase?>();
}
