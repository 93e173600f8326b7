namespace Varno.Battle;

/// <summary>Lets its floor fall a moment after a hero has stepped on it. Whoever steps off again doesn't stop that.</summary>
public sealed class FallingFloorTrigger : Component, ILogicUpdate
{
    private const float Near = 0.25f, Edge = 0.015f;

    /// <summary>Milliseconds from the first step to the fall.</summary>
    [TemplateField] public int delayMs = 1000;
    /// <summary>Dust, or whatever else tells of it.</summary>
    [TemplateField] public ParticleSystem? mFX;

    private readonly VarnoTimer _since = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private readonly Collider2D[] _who = new Collider2D[1];

    protected override void OnEnabled() => GameLogicUpdateManager.Instance.AddUpdate(this);
    protected override void OnDisabled() => GameLogicUpdateManager.Instance.RemoveUpdate(this);
    protected override void OnRemoved() => VarnoTimerManager.ReturnTimer(_since);

    public void LogicUpdate()
    {
        if (!_since.IsStarted())
        {
            if (!IsSteppedOn()) return;
            _since.TimerStart();
            mFX?.Play();
        }
        else if (_since.GetMillisecond() > delayMs)
        {
            mFX?.Stop();
            SceneObject.Get<FallingFloor>()?.TriggerFall();
            ComponentEnabled = false;
        }
    }

    private bool IsSteppedOn()
    {
        Bounds box = SceneObject.Get<BoxCollider2D>()!.Bounds;
        return Physics2D.OverlapBox(new(box.Center.X, box.Max.Y + Near / 2), new(box.Size.X - Edge * 2, Near), 0, 1 << VarnoLayerManager.Instance.PlayerLayer, _who) > 0;
    }
}
