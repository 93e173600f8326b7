namespace Varno.Battle;

/// <summary>A place in the stage that makes something happen when a hero comes to it, or when it is called.</summary>
public abstract class EventPointBase : StageSLBase
{
    /// <summary>Seconds of one step of all event points.</summary>
    public const float Step = 0.016f;

    private bool _isReady;

    protected BoxCollider2D? EventB2D;
    internal Bounds? Area => EventB2D?.Bounds;
    /// <summary>Waits for a hero. It disarms itself when it fires.</summary>
    public bool bCheckAble { get; set; } = true;
    /// <summary>The id by which others call it; 0 for none.</summary>
    public int nSetID { get; protected set; }
    protected bool UsesBox { get; set; } = true;
    /// <summary>More to do in each step, for as long as somebody wants it.</summary>
    public Action<EventPointBase>? SiCoroutineUpdate;

    /// <summary>Its sounds come from where it is.</summary>
    public SoundEmitter SoundSource
    {
        get
        {
            if (field is not null && Exists(field)) return field;
            field = SceneObject.GetOrAdd<SoundEmitter>();
            field.Initial(VarnoSSType.MAPOBJS);
            return field;
        }
        private set;
    } = null!;

    protected override void OnCreated()
    {
        SceneObject.Layer = Layers.Number("EventPoint");
        EventB2D = SceneObject.Get<BoxCollider2D>();
        Init();
        if (EventB2D is not null && !UsesBox) EventB2D.ComponentEnabled = false;
        _isReady = true;
    }

    protected override void OnEnabled()
    {
        if (_isReady) StageUpdate.RegisterEventUpdate(this);
    }

    protected override void OnDisabled() => StageUpdate.RemoveEventUpdate(this);

    /// <inheritdoc/>
    public sealed override void Pass(StateText state)
    {
        bCheckAble = state.Pass(bCheckAble);
        PassOwn(state);
    }

    /// <summary>What changes on it beside whether it waits for somebody.</summary>
    protected abstract void PassOwn(StateText state);

    /// <summary>Once, when it is first on.</summary>
    protected virtual void Init() { }
    /// <summary>Somebody has come into its box.</summary>
    public virtual void OnEvent(Transform? TriggerTransform) { }
    /// <summary>The stage is over.</summary>
    public virtual void StopEvent() { }
    /// <summary>Everything stands still, or goes on.</summary>
    public virtual void LockAnimator(bool bLock) { }

    internal void UpdateEventBase()
    {
        UpdateEvent();
        SiCoroutineUpdate?.Invoke(this);
    }

    /// <summary>Each step.</summary>
    protected abstract void UpdateEvent();

    /// <summary>Strictly inside, whatever the depth.</summary>
    protected static bool Holds(in Bounds area, Vector3 at) => at.X > area.Min.X && at.X < area.Max.X && at.Y > area.Min.Y && at.Y < area.Max.Y;
}
