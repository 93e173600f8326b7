using System.Collections.Concurrent;

namespace Varno.Game;

/// <summary>Wants a step every frame.</summary>
public interface IManagedUpdateBehavior { void UpdateFunc(); }
/// <summary>Wants the even steps between the battle's ticks, of which a frame may bring several or none.</summary>
public interface IManagedFixedUpdateBehavior { void FixedUpdateFunc(); }
/// <summary>Wants a step late in every frame.</summary>
public interface IManagedLateUpdateBehavior { void LateUpdateFunc(); }

/// <summary>Steps everything that moves with the frame, and stops it all while the game is paused.</summary>
public class UpdateManager : SceneSingleton<UpdateManager>
{
    private readonly StepList<IManagedUpdateBehavior> _updates = new();
    private readonly StepList<IManagedFixedUpdateBehavior> _fixedUpdates = new();
    private readonly StepList<IManagedLateUpdateBehavior> _lateUpdates = new();
    private readonly ConcurrentQueue<Callback> _mainThreadTasks = [];

    public bool Pause { get; set; }

    public void AddUpdate(IManagedUpdateBehavior p_update) => _updates.Add(p_update);
    public void RemoveUpdate(IManagedUpdateBehavior p_update) => _updates.Remove(p_update);
    public void AddFixedUpdate(IManagedFixedUpdateBehavior p_fixedUpdate) => _fixedUpdates.Add(p_fixedUpdate);
    public void RemoveFixedUpdate(IManagedFixedUpdateBehavior p_fixedUpdate) => _fixedUpdates.Remove(p_fixedUpdate);
    public void AddLateUpdate(IManagedLateUpdateBehavior p_lateUpdate) => _lateUpdates.Add(p_lateUpdate);
    public void RemoveLateUpdate(IManagedLateUpdateBehavior p_lateUpdate) => _lateUpdates.Remove(p_lateUpdate);

    /// <summary>From any thread: the main thread does one such task a frame, also while the game is paused.</summary>
    public void AddMainThreadTask(Callback p_cb) => _mainThreadTasks.Enqueue(p_cb);

    /// <summary>Components step in the order they came, and the tick comes before the frame's walk, whoever is asked for first.</summary>
    protected override void OnCreated() => _ = GameLogicUpdateManager.Instance;

    protected override void OnFrame()
    {
        if (_mainThreadTasks.TryDequeue(out Callback? task))
            try { task(); }
            catch (Exception e) { Log.Error("a task for the main thread", e); }
        if (!Pause) _updates.Walk(default(Update));
    }

    protected override void OnFixedStep()
    {
        if (!Pause) _fixedUpdates.Walk(default(FixedUpdate));
    }

    protected override void OnLateFrame()
    {
        if (!Pause) _lateUpdates.Walk(default(LateUpdate));
    }

    private readonly struct Update : IStep<IManagedUpdateBehavior> { public void Run(IManagedUpdateBehavior item) => item.UpdateFunc(); }
    private readonly struct FixedUpdate : IStep<IManagedFixedUpdateBehavior> { public void Run(IManagedFixedUpdateBehavior item) => item.FixedUpdateFunc(); }
    private readonly struct LateUpdate : IStep<IManagedLateUpdateBehavior> { public void Run(IManagedLateUpdateBehavior item) => item.LateUpdateFunc(); }
}
