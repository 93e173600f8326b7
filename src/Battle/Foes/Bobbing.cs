namespace Varno.Battle;

/// <summary>Goes up and down between two heights, and is slow near both.</summary>
public sealed class Bobbing(float speed)
{
    private float _from, _to, _passed;

    /// <summary>It has just come back to the first height.</summary>
    public bool Begins { get; private set; }

    public void Between(float from, float to) => (_from, _to, _passed, Begins) = (from, to, 0, true);

    /// <summary>Changes the second height on its way there.</summary>
    public void TurnAt(float height) => _to = height;

    /// <summary>Where it is a tick later.</summary>
    public float Next()
    {
        _passed += speed * GameLogicUpdateManager.m_fFrameLen / MathF.Max(MathF.Abs(_to - _from), 0.1f);
        bool isUp = _passed >= 1, isHome = _passed >= 2;
        if (isHome) _passed = 0;
        Begins = isHome;
        float way = isUp && !isHome ? 2 - _passed : _passed, slow = way * way / (way * way + (1 - way) * (1 - way));
        return _from + (_to - _from) * slow;
    }

    /// <summary>How fast somebody at that height rises or sinks to be there, in thousandths a second.</summary>
    public int SpeedFrom(float height) => (int)((Next() - height) * 1000);
}
