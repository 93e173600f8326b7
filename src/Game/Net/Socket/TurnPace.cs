namespace Varno.Game;

/// <summary>
/// Tells a link's network thread when its next turn is due. Normally that is real time. Where frames wait for open work, game time counts:
/// the turn begins at the end of the frame that reaches it, and the frame lasts until it is over.
/// </summary>
internal sealed class TurnPace
{
    // Frame times add up to a little less than they should.
    private const double Rounding = 0.0001;

    private readonly object _gate = new();
    // The work that holds the frame: from the start connecting is a part of the first turn.
    private IDisposable? _turn = OpenWork.Begin();
    private double _due;
    private bool _seen, _ended;

    /// <summary>Ends a turn and returns when the next begins, <paramref name="interval"/> milliseconds after this one began.</summary>
    public void NextTurn(int interval, double elapsed)
    {
        lock (_gate)
        {
            if (_ended) return;
            // An interval comes from a server: it may be nonsense, but never stops the link.
            interval = Math.Clamp(interval, 1, 10000);
            if (!OpenWork.HoldsFrames)
            {
                EndTurn();
                Monitor.Wait(_gate, Math.Max(interval - (int)Math.Ceiling(Math.Min(elapsed, interval)), 1));
                return;
            }
            _due = GameTime.RealNow + interval / 1000.0;
            EndTurn();
            while (_turn is null && !_ended) Monitor.Wait(_gate);
        }
    }

    /// <summary>A short rest within a turn.</summary>
    public void Rest(int milliseconds)
    {
        lock (_gate)
            if (!_ended) Monitor.Wait(_gate, milliseconds);
    }

    /// <summary>The frame ends: begins the turn that is due. A turn that is stuck holds one frame, not all that follow.</summary>
    public void OnFrameEnd()
    {
        if (!OpenWork.HoldsFrames) return;
        lock (_gate)
        {
            if (_ended) return;
            if (_turn is not null)
            {
                if (_seen) _turn.Dispose();
                _seen = true;
            }
            else if (GameTime.RealNow > _due - Rounding)
            {
                _turn = OpenWork.Begin();
                _seen = true;
                Monitor.PulseAll(_gate);
            }
        }
    }

    /// <summary>The link is over: nobody waits any more.</summary>
    public void End()
    {
        lock (_gate)
        {
            _ended = true;
            EndTurn();
            Monitor.PulseAll(_gate);
        }
    }

    private void EndTurn()
    {
        _turn?.Dispose();
        _turn = null;
        _seen = false;
    }
}
