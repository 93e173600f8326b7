using System.Diagnostics;

namespace Varno.Bench;

/// <summary>A group of figures. Each one is measured beside its floor, the least work that could do the same, so that the ratio holds on any machine.</summary>
internal abstract class Benchmark
{
    private const double WarmUpMs = 500;

    public abstract void Run();

    /// <summary>
    /// Prints the median time of some work beside its floor's. Both take turns, so that a busy machine disturbs them alike.
    /// Work that allocates much begins with a clean heap, or one pays for the other.
    /// </summary>
    protected static void Compare(string what, Action work, Action floor, double aimMs, int times = 200, bool cleanHeap = false)
    {
        // The runtime compiles well only what has run for a while.
        double warm = 0;
        for (int i = 0; i < Math.Min(times, 50) || warm < WarmUpMs; i++) warm += Time(work) + Time(floor);
        double[] found = new double[times], least = new double[times];
        for (int i = 0; i < times; i++) (found[i], least[i]) = (Measure(work), Measure(floor));
        Print(what, Median(found), Median(least), aimMs);

        double Measure(Action action)
        {
            if (cleanHeap) GC.Collect();
            return Time(action);
        }
    }

    /// <summary>Prints how many bytes the work allocates, once it has run a few times.</summary>
    protected static void Allocates(string what, Action work, int times = 300)
    {
        for (int i = 0; i < 120; i++) work();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times; i++) work();
        double each = (GC.GetAllocatedBytesForCurrentThread() - before) / (double)times;
        Console.WriteLine(FormattableString.Invariant($"{what,-56}{each,10:0.#} B{"",20}{"0 B",12}"));
    }

    protected static void Print(string what, double ms, double floorMs, double aimMs) =>
        Console.WriteLine(FormattableString.Invariant($"{what,-56}{ms,9:0.000} ms{floorMs,9:0.000} ms{ms / floorMs,8:0.0}{aimMs,9:0.##} ms"));

    /// <summary>Prints a frame's time beside what its picture costs the graphics card: an EMPTY one, and what a frame takes longer when each shape is drawn twice.</summary>
    protected static void PrintDrawn(string what, Action frame, double aimMs, double empty = 0)
    {
        for (int i = 0; i < 30; i++) frame();
        double found = Median(120, frame);
        Gpu.Repeats = 1;
        double twice = Median(120, frame);
        Gpu.Repeats = 0;
        Print(what, found, empty + twice - found, aimMs);
    }

    protected static double Time(Action work)
    {
        long from = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(from).TotalMilliseconds;
    }

    protected static double Median(int times, Action work)
    {
        var all = new double[times];
        for (int i = 0; i < times; i++) all[i] = Time(work);
        return Median(all);
    }

    protected static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }
}
