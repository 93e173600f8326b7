namespace Varno.Game;

/// <summary>Wants a step every frame.</summary>
public interface IManagedUpdateBehavior { void UpdateFunc(); }
/// <summary>Wants a step late in every frame.</summary>
public interface IManagedLateUpdateBehavior { void LateUpdateFunc(); }

/// <summary>Steps everything that moves with the frame, and stops it all while the game is paused.</summary>
public class UpdateManager : SceneSingleton<UpdateManager>
{
    private readonly StepList<IManagedUpdateBehavior> _updates = new();
    private readonly StepList<IManagedLateUpdateBehavior> _lateUpdates = new();

    public bool Pause { get; set; }

    public void AddUpdate(IManagedUpdateBehavior p_update) => _updates.Add(p_update);
    public void RemoveUpdate(IManagedUpdateBehavior p_update) => _updates.Remove(p_update);
    public void AddLateUpdate(IManagedLateUpdateBehavior p_lateUpdate) => _lateUpdates.Add(p_lateUpdate);
    public void RemoveLateUpdate(IManagedLateUpdateBehavior p_lateUpdate) => _lateUpdates.Remove(p_lateUpdate);

    /// <summary>Components step in the order they came, and the tick comes before the frame's walk, whoever is asked for first.</summary>
    protected override void OnCreated() => _ = GameLogicUpdateManager.Instance;

    protected override void OnFrame()
    {
        if (!Pause) _updates.Walk(default(Update));
    }

    protected override void OnLateFrame()
    {
        if (!Pause) _lateUpdates.Walk(default(LateUpdate));
    }

    private readonly struct Update : IStep<IManagedUpdateBehavior> { public void Run(IManagedUpdateBehavior item) => item.UpdateFunc(); }
    private readonly struct LateUpdate : IStep<IManagedLateUpdateBehavior> { public void Run(IManagedLateUpdateBehavior item) => item.LateUpdateFunc(); }
}
