namespace Varno.Game;

/// <summary>Tells when the next logic tick is due. What a long frame leaves over carries on, so the logic catches up at one tick a frame.</summary>
public class LogicTrigger
{
    private readonly float _frameLength = GameLogicUpdateManager.m_fFrameLen;
    private float _accumulatedTime;
    private float _nextGameTime;

    /// <summary>How much of the present tick has passed, from 0 to 1.</summary>
    public float Phase => Math.Clamp((_accumulatedTime + _frameLength - _nextGameTime) / _frameLength, 0, 1);

    /// <summary>Adds this frame's game time; counts the frame number up when a tick is due.</summary>
    public bool IsTrigger(float deltaTime, ref int rGameFrame)
    {
        _accumulatedTime += deltaTime;
        if (_nextGameTime >= _accumulatedTime) return false;
        rGameFrame++;
        _nextGameTime += _frameLength;
        return true;
    }
}
