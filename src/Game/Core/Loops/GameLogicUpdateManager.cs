namespace Varno.Game;

/// <summary>Lives on the battle's fixed ticks.</summary>
public interface ILogicUpdate { void LogicUpdate(); }

/// <summary>The battle's logic clock: ticks of 200/4096 s, at most one a frame, so that all peers compute the same states.</summary>
public class GameLogicUpdateManager : SceneSingleton<GameLogicUpdateManager>
{
    public static readonly float m_fFrameLen = 200f / 4096f;
    public static readonly float m_fFrameLenMS = m_fFrameLen * 1000;
    public static readonly VInt g_fixFrameLenFP = new(m_fFrameLen);

    /// <summary>What foes and shots take for a second; heroes divide theirs by <see cref="m_fFrameLen"/>.</summary>
    public const int TicksASecond = 20;

    /// <summary>Ticks since the battle began.</summary>
    public static int GameFrame;

    static GameLogicUpdateManager() => Statics.OnReset(() => GameFrame = 0);

    private readonly StepList<ILogicUpdate> _updates = new();
    private LogicTrigger _trigger = new();

    /// <inheritdoc cref="LogicTrigger.Phase"/>
    public float Phase => _trigger.Phase;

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
        if (!isStart || isPause || !_trigger.IsTrigger(GameTime.Delta, ref GameFrame)) return;
        _updates.Walk(default(Tick));
    }

    private readonly struct Tick : IStep<ILogicUpdate> { public void Run(ILogicUpdate item) => item.LogicUpdate(); }
}
