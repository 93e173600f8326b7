namespace Varno.Engine;

/// <summary>Calls the frame, late and even steps of all working components, and their start hooks before the first.</summary>
internal static class Steps
{
    private static readonly LiveList<Component, FramePlace> Frames = new();
    private static readonly LiveList<Component, LatePlace> Lates = new();
    private static readonly LiveList<Component, FixedPlace> Fixeds = new();
    private static readonly List<Component> Unstarted = [];

    private readonly struct FramePlace : ISlot<Component> { public static ref int Of(Component c) => ref c.FrameSlot; }
    private readonly struct LatePlace : ISlot<Component> { public static ref int Of(Component c) => ref c.LateSlot; }
    private readonly struct FixedPlace : ISlot<Component> { public static ref int Of(Component c) => ref c.FixedSlot; }

    static Steps() => Statics.OnReset(() => { Frames.Clear(); Lates.Clear(); Fixeds.Clear(); Unstarted.Clear(); });

    public static void Follow(Component c, Hooks hooks, bool run)
    {
        if ((hooks & (Hooks.Frame | Hooks.LateFrame | Hooks.FixedStep)) == 0) return;
        if ((hooks & Hooks.Frame) != 0) { if (run) Frames.Add(c); else Frames.Remove(c); }
        if ((hooks & Hooks.LateFrame) != 0) { if (run) Lates.Add(c); else Lates.Remove(c); }
        if ((hooks & Hooks.FixedStep) != 0) { if (run) Fixeds.Add(c); else Fixeds.Remove(c); }
    }

    public static void AwaitStart(Component c) => Unstarted.Add(c);

    /// <summary>Runs before every kind of step, because a start hook comes before the first of any.</summary>
    public static void RunStarts()
    {
        for (int i = 0; i < Unstarted.Count; i++) Unstarted[i].RunStart();
        Unstarted.Clear();
    }

    public static void RunFrames()
    {
        RunStarts();
        Frames.Tidy();
        for (int i = 0, end = Frames.End; i < end; i++)
            try
            {
                for (; i < end; i++)
                    if (Frames[i] is { IsRemoved: false } c) c.RunFrame();
            }
            catch (Exception e) { Tell("OnFrame", Frames[i], e); }
    }

    public static void RunLates()
    {
        RunStarts();
        Lates.Tidy();
        for (int i = 0, end = Lates.End; i < end; i++)
            try
            {
                for (; i < end; i++)
                    if (Lates[i] is { IsRemoved: false } c) c.RunLateFrame();
            }
            catch (Exception e) { Tell("OnLateFrame", Lates[i], e); }
    }

    public static void RunFixeds()
    {
        RunStarts();
        Fixeds.Tidy();
        for (int i = 0, end = Fixeds.End; i < end; i++)
            try
            {
                for (; i < end; i++)
                    if (Fixeds[i] is { IsRemoved: false } c) c.RunFixedStep();
            }
            catch (Exception e) { Tell("OnFixedStep", Fixeds[i], e); }
    }

    private static void Tell(string step, Component? c, Exception e) => Log.Error($"{c?.GetType().Name ?? "a removed component"}.{step}", e);
}
