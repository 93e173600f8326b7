namespace Varno.Engine;

/// <summary>Takes objects and components out of the world: dead at once, hooks at the end of the frame.</summary>
internal static class Removals
{
    private static readonly List<EngineObject> Dying = [];
    private static readonly List<(EngineObject Object, double Due)> Delayed = [];

    static Removals() => Statics.OnReset(() => { Dying.Clear(); Delayed.Clear(); });

    public static void Remove(EngineObject? o, float delay)
    {
        if (o is null || o.IsRemoved) return;
        if (delay > 0)
        {
            Delayed.Add((o, GameTime.Now + delay));
            return;
        }
        if (!MarkDead(o)) return;
        Dying.Add(o);
    }

    public static void RemoveNow(EngineObject? o)
    {
        if (o is null) return;
        if (!o.IsRemoved && !MarkDead(o)) return;
        Finish(o);
    }

    /// <summary>Removals whose delay has passed.</summary>
    public static void StepDelayed()
    {
        for (int i = 0; i < Delayed.Count; i++)
        {
            if (Delayed[i].Due > GameTime.Now) continue;
            EngineObject o = Delayed[i].Object;
            Delayed.RemoveAt(i--);
            Remove(o, 0);
        }
    }

    /// <summary>The last step of a frame: disable and removal hooks of everything removed in it, also by these hooks.</summary>
    public static void Flush()
    {
        for (int i = 0; i < Dying.Count; i++) Finish(Dying[i]);
        Dying.Clear();
    }

    private static bool MarkDead(EngineObject o)
    {
        switch (o)
        {
            case SceneObject s:
                s.MarkDead();
                // The others take its room at once.
                s.Rect?.MarkLayout();
                return true;
            case Component c: c.IsRemoved = true; return true;
            default:
                Log.Error("a transform can't be removed without its object");
                return false;
        }
    }

    private static void Finish(EngineObject o)
    {
        if (o is SceneObject s) s.FinishRemoval();
        else ((Component)o).FinishRemoval();
    }
}
