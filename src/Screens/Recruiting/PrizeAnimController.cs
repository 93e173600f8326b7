namespace Varno.Screens.Recruiting;

/// <summary>Turns the potter's wheel: it gathers speed, goes round until somebody stops it, and comes to rest at a given angle.</summary>
public sealed class PrizeAnimController : Component
{
    private const float Round = -360, SEDis = 10;
    private const int Tick = 80;
    /// <summary>Faster ticks would become a buzz.</summary>
    private const double BetweenTicks = 0.05;

    private double _lastTick;
    private bool _stops;
    private Callback? _rested;

    /// <summary>It goes round, and may be stopped.</summary>
    public bool CanSkip { get; private set; }

    public void StartAnim(float endDegree)
    {
        StopAllRoutines();
        (CanSkip, _stops, _rested) = (false, false, null);
        StartRoutine(Spin(endDegree));
    }

    public void StopAnim(Callback? rested)
    {
        if (!CanSkip) return;
        (CanSkip, _stops, _rested) = (false, true, rested);
    }

    private IEnumerator<Wait?> Spin(float end)
    {
        yield return Wait.For(Turn(0, Round / 2, 0.35f));
        yield return Wait.For(Turn(Round / 2, Round, 0.3f));
        yield return Wait.For(Turn(0, Round, 0.25f));
        for (CanSkip = true; !_stops;) yield return Wait.For(Turn(0, Round, 0.2f));
        yield return Wait.For(Turn(0, Round, 0.5f));
        yield return Wait.For(Turn(0, Round, 0.75f));
        // It nearly stops a little too early, and then creeps on.
        float nearly = end + LooseRandom.Range(10f, 30f);
        yield return Wait.For(Turn(0, nearly, 0.9f));
        yield return Wait.For(Turn(nearly, end, LooseRandom.Range(0.9f, 1.2f)));
        _rested.CheckTargetToInvoke();
    }

    private IEnumerator<Wait?> Turn(float from, float to, float seconds)
    {
        float heard = from;
        for (float time = 0; time < seconds;)
        {
            yield return null;
            time += GameTime.Delta;
            float at = from + (to - from) * Math.Min(1, time / seconds);
            if (MathF.Abs(at - heard) > SEDis && GameTime.Now - _lastTick >= BetweenTicks)
            {
                (heard, _lastTick) = (at, GameTime.Now);
                VarnoUIBase.PlayUISE((SystemSE)Tick);
            }
            Transform.LocalEuler = new(0, 0, at);
        }
    }
}
