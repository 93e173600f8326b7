namespace Varno.Engine;

/// <summary>A part of a scene object that gives it behaviour. Hooks run only while the object is on.</summary>
public abstract class Component : EngineObject
{
    private List<Routine>? _routines;
    private List<Action>? _endings, _lastEndings;
    private readonly Hooks _hooks;
    private bool _created, _started, _running, _removalDone;

    /// <summary>Runs before the object is known: set defaults here, and nothing else.</summary>
    protected Component() => _hooks = HookTable.Of(GetType());

    internal int FrameSlot = -1, LateSlot = -1, FixedSlot = -1, SystemSlot = -1;

    /// <summary>The object that this is a part of.</summary>
    public SceneObject SceneObject { get; internal set; } = null!;

    /// <summary>The object's transform.</summary>
    public Transform Transform => SceneObject.Transform;

    /// <summary>The component's own switch. Routines go on while it is off.</summary>
    [TemplateField]
    public bool ComponentEnabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (SceneObject is not null) SyncState();
        }
    } = true;

    /// <summary>Whether component and object are on.</summary>
    public bool IsWorking => _running && !IsRemoved;

    /// <summary>Once, when the object is first on.</summary>
    protected virtual void OnCreated() { }
    /// <summary>Once, before the first frame step.</summary>
    protected virtual void OnStarted() { }
    /// <summary>Every time that component and object are both on again.</summary>
    protected virtual void OnEnabled() { }
    /// <summary>Every time that this ends, also before removal.</summary>
    protected virtual void OnDisabled() { }
    /// <summary>Once, if the component was ever created.</summary>
    protected virtual void OnRemoved() { }
    /// <summary>Every frame.</summary>
    protected virtual void OnFrame() { }
    /// <summary>Every frame, after all frame steps, routines and animators.</summary>
    protected virtual void OnLateFrame() { }
    /// <summary>Every even step, of which a frame may bring several or none.</summary>
    protected virtual void OnFixedStep() { }
    /// <summary>The application went to the background (true) or came back.</summary>
    protected virtual void OnAppPaused(bool paused) { }
    /// <summary>The window gained or lost the focus.</summary>
    protected virtual void OnAppFocus(bool focused) { }
    /// <summary>The application is about to end.</summary>
    protected virtual void OnAppQuit() { }
    /// <summary>It became a part of its object, which may still be off. Engine parts make themselves known here.</summary>
    protected internal virtual void OnAttached() { }
    /// <summary>The object moved to another layer.</summary>
    protected internal virtual void OnLayerChanged() { }

    /// <summary>Starts a routine and runs its first part at once. It ends with the object's removal or hiding; null waits for the next frame.</summary>
    public Routine StartRoutine(IEnumerator<Wait?> steps)
    {
        if (IsRemoved) return Routine.Finished;
        if (!SceneObject.IsOnInHierarchy)
        {
            Log.Warn($"a routine of {GetType().Name} can't start: \"{SceneObject.Name}\" is off");
            return Routine.Finished;
        }
        var routine = new Routine(this, steps);
        (_routines ??= []).Add(routine);
        Routines.Begin(routine);
        return routine;
    }

    /// <summary>Ends a routine at its present wait.</summary>
    public void StopRoutine(Routine? routine) => routine?.End();

    /// <summary>Ends all routines that were started on this component.</summary>
    public void StopAllRoutines() => EndRoutines();

    /// <summary>Calls the operation of that name after a delay in game time, and again every <paramref name="repeat"/> seconds if that is above 0.</summary>
    public void CallLater(string operation, float delay, float repeat = 0)
    {
        if (!IsRemoved) DelayedCalls.Add(this, operation, delay, repeat);
    }

    /// <summary>Forgets the delayed calls of that name, or all.</summary>
    public void CancelCalls(string? operation = null) => DelayedCalls.Cancel(this, operation);

    /// <summary>Whether a delayed call of that name is still to come.</summary>
    public bool IsCallPending(string operation) => DelayedCalls.IsPending(this, operation);

    /// <summary>Runs once, when the component stops working. So <see cref="OnEnabled"/> names beside each thing that it begins how that ends.</summary>
    public void UntilOff(Action end) => (_endings ??= []).Add(end);

    /// <summary>Runs once, when the component is removed, before <see cref="OnRemoved"/>.</summary>
    public void UntilRemoved(Action end) => (_lastEndings ??= []).Add(end);

    /// <summary>Runs the hooks that follow from the switches of component and object.</summary>
    internal void SyncState()
    {
        if (IsRemoved) return;
        if (SceneObject.IsOnInHierarchy && !_created)
        {
            _created = true;
            Guard(Hooks.Created);
            if (IsRemoved) return;
        }
        bool run = _created && ComponentEnabled && SceneObject.IsOnInHierarchy;
        if (run == _running) return;
        SetRunning(run);
    }

    private void SetRunning(bool run)
    {
        _running = run;
        Steps.Follow(this, _hooks, run);
        if (run && !_started && (_hooks & Hooks.Started) != 0) Steps.AwaitStart(this);
        Guard(run ? Hooks.Enabled : Hooks.Disabled);
        if (!run) End(ref _endings);
    }

    private static void End(ref List<Action>? what)
    {
        if (what is not { } endings) return;
        what = null;
        foreach (Action end in endings) end();
    }

    /// <summary>The last disable hook. In a tree every component has it before the first one is told of its removal.</summary>
    internal void FinishWork()
    {
        EndRoutines();
        DelayedCalls.Cancel(this, null);
        if (_running) SetRunning(false);
    }

    internal void FinishRemoval()
    {
        if (_removalDone) return;
        _removalDone = true;
        FinishWork();
        End(ref _lastEndings);
        if (_created) Guard(Hooks.Removed);
        if (!SceneObject.IsRemoved) SceneObject.Detach(this);
    }

    internal void EndRoutines()
    {
        // From the back, because each one that ends leaves the list, and its clean-up may end others.
        for (int i = (_routines?.Count ?? 0) - 1; i >= 0; i--)
            if (i < _routines!.Count) _routines[i].End();
    }

    internal void Forget(Routine routine) => _routines?.Remove(routine);

    internal void RunStart()
    {
        if (_started || !_running || IsRemoved) return;
        _started = true;
        Guard(Hooks.Started);
    }

    internal void RunFrame() => OnFrame();
    internal void RunLateFrame() => OnLateFrame();
    internal void RunFixedStep() => OnFixedStep();

    internal void TellPaused(bool paused) => Guard(Hooks.AppPaused, paused);
    internal void TellFocus(bool focused) => Guard(Hooks.AppFocus, focused);
    internal void TellQuit() => Guard(Hooks.AppQuit);

    /// <summary>One failing hook is logged and stops nothing else.</summary>
    private void Guard(Hooks hook, bool flag = false)
    {
        if ((_hooks & hook) == 0) return;
        try
        {
            switch (hook)
            {
                case Hooks.Created: OnCreated(); break;
                case Hooks.Started: OnStarted(); break;
                case Hooks.Enabled: OnEnabled(); break;
                case Hooks.Disabled: OnDisabled(); break;
                case Hooks.Removed: OnRemoved(); break;
                case Hooks.AppPaused: OnAppPaused(flag); break;
                case Hooks.AppFocus: OnAppFocus(flag); break;
                case Hooks.AppQuit: OnAppQuit(); break;
            }
        }
        catch (Exception e)
        {
            Log.Error($"{GetType().Name}.On{hook}", e);
        }
    }
}
