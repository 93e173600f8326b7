namespace Varno.Game;

/// <summary>A star that turns and twinkles by itself: it shrinks for a while, each time for another one, and grows back.</summary>
public sealed class StarAni : Component
{
    private const int ShortestPulse = 30, LongestPulse = 70, Turns = 91;
    private const float Rate = 60, Step = 0.01f;

    /// <summary>In sixtieths of a second.</summary>
    private float _turn, _shrunk, _pulse;
    private bool _grows;

    protected override void OnStarted() => _pulse = LooseRandom.Range(ShortestPulse, LongestPulse);

    protected override void OnFrame()
    {
        float passed = GameTime.Delta * Rate;
        _turn = (_turn + passed) % Turns;
        _shrunk += _grows ? -passed : passed;
        if (_shrunk >= _pulse) (_grows, _shrunk) = (true, _pulse);
        else if (_shrunk <= 0) (_grows, _shrunk, _pulse) = (false, 0, LooseRandom.Range(ShortestPulse, LongestPulse));
        // Half a turn, quick at first and then ever slower.
        Transform.LocalRotation = Quaternion.Normalize(new(0, 0, 1 + _turn, 1));
        Transform.LocalScale = new(1 - _shrunk * Step);
    }
}
