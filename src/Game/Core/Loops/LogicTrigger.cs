namespace Varno.Game;

/// <summary>
/// Tells when the next logic tick is due, and the steps before it. Both follow each other on every device as they do with 60 pictures a second.
/// What a long frame leaves over carries on, so the logic catches up at one tick a frame.
/// </summary>
public class LogicTrigger
{
    private const int StepsASecond = GameLogicUpdateManager.StepsASecond;
    /// <summary>Sums of frames that aren't quite as long as they should be.</summary>
    private const double Early = 1e-6;

    private readonly double _length = GameLogicUpdateManager.m_fFrameLen;
    private double _time;
    private int _ticks, _steps;

    private bool IsTickDue => _time > _ticks * _length;
    /// <summary>When the present tick was due.</summary>
    private double Since => (_ticks - 1) * _length;

    /// <summary>How much of the present tick has passed, from 0 to 1.</summary>
    public float Phase => PhaseAt(_time);
    /// <summary>The same for the picture before the last step, which has shown whom that step meets.</summary>
    public float PhaseOfStep => PhaseAt((_steps - 1d) / StepsASecond);
    /// <summary>How many steps have passed since the last one; below 0 if a tick has come before the next one was due.</summary>
    public float StepPhase => (float)Math.Clamp(_time * StepsASecond - _steps, -1, 3);

    private float PhaseAt(double time) => (float)Math.Clamp((time - Since) / _length, 0, 1);

    /// <summary>Adds this frame's game time.</summary>
    public void Pass(float deltaTime) => _time += deltaTime;

    /// <summary>Takes the next step, if it is due. Those that belong before a tick come before it, and all others wait for it.</summary>
    public bool TakesStep()
    {
        if (_steps >= Math.Max(1, Math.Ceiling(_ticks * _length * StepsASecond)) || !IsTickDue && _time + Early < (_steps + 1d) / StepsASecond) return false;
        _steps++;
        return true;
    }

    /// <summary>Takes the next tick, if it is due.</summary>
    public bool TakesTick()
    {
        if (!IsTickDue) return false;
        _ticks++;
        return true;
    }
}
