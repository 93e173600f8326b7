namespace Varno.Game;

/// <summary>The newest of many measured times, in milliseconds. Any thread may add and ask.</summary>
internal sealed class TimeSamples
{
    private readonly Queue<double> _times = [];

    /// <summary>Adds one and drops the oldest ones above the limit.</summary>
    public void Add(double milliseconds, int limit)
    {
        lock (_times)
        {
            _times.Enqueue(milliseconds);
            while (_times.Count > limit) _times.Dequeue();
        }
    }

    /// <summary>Their mean; null without any.</summary>
    public double? Mean
    {
        get
        {
            lock (_times)
            {
                if (_times.Count == 0) return null;
                double sum = 0;
                foreach (double time in _times) sum += time;
                return sum / _times.Count;
            }
        }
    }
}
