namespace Varno.Game;

/// <summary>A star that turns and twinkles by itself.</summary>
public sealed class StarAni : Component
{
    private const int ShortestPulse = 30, LongestPulse = 70, LastTurn = 90;
    private const float Step = 0.01f;

    private int nTick, _shrunk;
    private float fRotate;

    protected override void OnStarted() => nTick = LooseRandom.Range(ShortestPulse, LongestPulse);

    protected override void OnFrame()
    {
        fRotate = fRotate > LastTurn ? 1 : fRotate + 1;
        Transform.LocalRotation = Quaternion.Normalize(new(0, 0, fRotate, 1));
        if (nTick >= 1)
        {
            nTick--;
            _shrunk++;
        }
        else if (--_shrunk == 0) nTick = LooseRandom.Range(ShortestPulse, LongestPulse);
        Transform.LocalScale = new(1 - _shrunk * Step);
    }
}
