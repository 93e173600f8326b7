namespace Varno.Game;

/// <summary>Lives on the battle's fixed ticks.</summary>
public interface ILogicUpdate { void LogicUpdate(); }

/// <summary>
/// The battle's logic clock: ticks of 200/4096 s, at most one a frame, so that all peers compute the same states.
/// Between them lie the steps in which shots fly and areas hit: always the same ones, however many pictures come.
/// </summary>
public class GameLogicUpdateManager : SceneSingleton<GameLogicUpdateManager>
{
    public static readonly float m_fFrameLen = 200f / 4096f;
    public static readonly float m_fFrameLenMS = m_fFrameLen * 1000;
    public static readonly VInt g_fixFrameLenFP = new(m_fFrameLen);

    /// <summary>What foes and shots take for a second; heroes divide theirs by <see cref="m_fFrameLen"/>.</summary>
    public const int TicksASecond = 20;
    /// <summary>What flies and what hits goes on in even steps of game time, of which a frame brings several or none.</summary>
    public const int StepsASecond = 60;

    /// <summary>Ticks since the battle began.</summary>
    public static int GameFrame;

    static GameLogicUpdateManager() => Statics.OnReset(() => GameFrame = 0);

    private readonly StepList<ILogicUpdate> _updates = new();
    private LogicTrigger _trigger = new();
    private bool _isInStep;

    /// <summary>How much of the present tick has passed, from 0 to 1: by this frame, or by the step that runs now.</summary>
    public float Phase => _isInStep ? _trigger.PhaseOfStep : _trigger.Phase;
    /// <inheritdoc cref="LogicTrigger.StepPhase"/>
    public float StepPhase => _trigger.StepPhase;

    /// <summary>Seconds of game time from the last picture to the present tick.</summary>
    public float SincePicture => GameTime.Delta - Phase * m_fFrameLen;

    public bool isStart { get; private set; }
    public bool isPause { get; set; }

    /// <summary>Starts the clock at 0; whoever registered while the stage was loading stays.</summary>
    public void Init()
    {
        GameFrame = 0;
        _trigger = new();
        isStart = true;
    }

    /// <summary>Stops the clock and forgets everybody.</summary>
    public void Stop()
    {
        GameFrame = 0;
        isStart = false;
        _updates.Clear();
    }

    public void AddUpdate(ILogicUpdate logicUpdate) => _updates.Add(logicUpdate);
    public void RemoveUpdate(ILogicUpdate logicUpdate) => _updates.RemoveNow(logicUpdate);

    protected override void OnStarted() => GenericEventManager.Instance.AttachEvent(EventManager.ID.BATTLE_START, Init);

    protected override void OnFrame()
    {
        if (isPause) return;
        _trigger.Pass(GameTime.Delta);
        _isInStep = true;
        while (_trigger.TakesStep()) EngineHost.RunStep(1f / StepsASecond);
        _isInStep = false;
        if (!_trigger.TakesTick() || !isStart) return;
        GameFrame++;
        _updates.Walk(default(Tick));
    }

    private readonly struct Tick : IStep<ILogicUpdate> { public void Run(ILogicUpdate item) => item.LogicUpdate(); }
}
