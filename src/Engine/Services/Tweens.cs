using System.Numerics;

namespace Varno.Engine;

/// <summary>What a tween does when it has arrived.</summary>
public enum Loop
{
    /// <summary>Ends.</summary>
    Once,
    /// <summary>Begins again.</summary>
    Restart,
    /// <summary>Goes back, and begins again; there and back counts once.</summary>
    PingPong,
}

/// <summary>How a value gets from one to the other.</summary>
public enum Ease
{
    /// <summary>Evenly.</summary>
    Linear,
#pragma warning disable CS1591 // the names say it
    QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn, QuartOut, QuintIn, QuintInOut, ExpoOut, BackOut, BackInOut,
#pragma warning restore CS1591
    /// <summary>Swings and ends where it began.</summary>
    Punch,
}

/// <summary>A value on its way from one to another. It ends with its owner.</summary>
public sealed class Tween
{
    internal object Owner = null!;
    internal Vector4 From, To;
    internal Delegate? Target;
    internal Action? Done;
    internal float Seconds, Wait, Passed;
    internal Ease Easing;
    internal Loop Kind;
    internal int Count = 1;
    internal bool IsReal, IsPaused, IsOver;

    /// <summary>Above 0, and never used again.</summary>
    public int Id { get; internal init; }

    /// <summary>How it gets there.</summary>
    public Tween With(Ease ease)
    {
        Easing = ease;
        return this;
    }

    /// <summary>Waits before it begins.</summary>
    public Tween Delay(float seconds)
    {
        Wait = seconds;
        return this;
    }

    /// <summary>Plays more than once; -1 without end, and <see cref="Loop.Once"/> ends a running one at its next arrival.</summary>
    public Tween Repeat(Loop kind, int count = -1)
    {
        (Kind, Count) = (kind, kind == Loop.Once ? 1 : count);
        return this;
    }

    /// <summary>Runs in real time.</summary>
    public Tween IgnoreTimeScale()
    {
        IsReal = true;
        return this;
    }

    /// <summary>Called once when it has arrived for good; replaces an earlier one. A cancelled tween doesn't call it unless asked.</summary>
    public Tween OnComplete(Action? done)
    {
        Done = done;
        return this;
    }
}

/// <summary>Starts, finds and cancels tweens. Nothing completes inside the call that starts it.</summary>
public static class Tweens
{
    private static readonly List<Tween> Running = [];
    private static int _lastId;

    static Tweens() => Statics.OnReset(() =>
    {
        Running.Clear();
        _lastId = 0;
    });

    /// <summary>A number on its way.</summary>
    public static Tween Value(object owner, float from, float to, float seconds, Action<float> step) => Start(owner, new(from), new(to), seconds, step);
    /// <summary>A place on its way.</summary>
    public static Tween Value(object owner, Vector3 from, Vector3 to, float seconds, Action<Vector3> step) => Start(owner, new(from, 0), new(to, 0), seconds, step);
    /// <summary>A colour on its way.</summary>
    public static Tween Value(object owner, Color from, Color to, float seconds, Action<Color> step) => Start(owner, from, to, seconds, step);
    /// <summary>Calls an action later.</summary>
    public static Tween Call(object owner, float seconds, Action action) => Start(owner, default, default, seconds, null).OnComplete(action);

    private static Tween Start(object owner, Vector4 from, Vector4 to, float seconds, Delegate? target)
    {
        var tween = new Tween { Id = ++_lastId, Owner = owner, From = from, To = to, Seconds = Math.Max(0, seconds), Target = target };
        Running.Add(tween);
        return tween;
    }

    /// <summary>A running tween by its id, or null.</summary>
    public static Tween? Find(int id)
    {
        foreach (Tween t in Running)
            if (t.Id == id && !t.IsOver) return t;
        return null;
    }

    /// <summary>Stops a tween where it is; with <paramref name="complete"/> it goes to its end and calls what it would have called.</summary>
    public static void Cancel(int id, bool complete = false)
    {
        if (Find(id) is { } tween) End(tween, complete);
    }

    /// <summary>The same for everything of an owner.</summary>
    public static void CancelOwner(object owner, bool complete = false)
    {
        for (int i = 0; i < Running.Count; i++)
            if (!Running[i].IsOver && ReferenceEquals(Running[i].Owner, owner)) End(Running[i], complete);
    }

    /// <summary>Stops all, and calls nobody.</summary>
    public static void CancelAll()
    {
        foreach (Tween t in Running) t.IsOver = true;
    }

    private static void End(Tween t, bool complete)
    {
        if (complete) Arrive(t);
        else t.IsOver = true;
    }

    private static void Arrive(Tween t)
    {
        t.IsOver = true;
        Tell(t, t.Kind == Loop.PingPong ? 0 : 1);
        Finish(t);
    }

    internal static void Step()
    {
        int count = Running.Count;
        for (int i = 0; i < count; i++)
        {
            Tween t = Running[i];
            if (t.IsOver || t.IsPaused) continue;
            if (t.Owner is EngineObject { IsRemoved: true })
            {
                t.IsOver = true;
                continue;
            }
            Advance(t, t.IsReal ? GameTime.RealDelta : GameTime.Delta);
        }
        int kept = 0;
        for (int i = 0; i < Running.Count; i++)
            if (!Running[i].IsOver) Running[kept++] = Running[i];
        Running.RemoveRange(kept, Running.Count - kept);
    }

    private static void Advance(Tween t, float seconds)
    {
        if (t.Wait > 0)
        {
            t.Wait -= seconds;
            if (t.Wait > 0) return;
            seconds = -t.Wait;
            t.Wait = 0;
        }
        t.Passed += seconds;
        while (t.Passed >= t.Seconds * (t.Kind == Loop.PingPong ? 2 : 1))
        {
            if (t.Count < 0 || t.Count > 1)
            {
                if (t.Count > 0) t.Count--;
                if (t.Seconds <= 0) break;
                t.Passed -= t.Seconds * (t.Kind == Loop.PingPong ? 2 : 1);
                continue;
            }
            Arrive(t);
            return;
        }
        float part = t.Seconds > 0 ? t.Passed / t.Seconds : 1;
        Tell(t, part > 1 ? 2 - part : part);
    }

    private static void Tell(Tween t, float part)
    {
        if (t.Target is null) return;
        Vector4 now = t.From + (t.To - t.From) * Curve(t.Easing, part);
        try
        {
            if (t.Target is Action<float> number) number(now.X);
            else if (t.Target is Action<Vector3> place) place(new(now.X, now.Y, now.Z));
            else ((Action<Color>)t.Target)(now);
        }
        catch (Exception e)
        {
            t.IsOver = true;
            Log.Error("a tween", e);
        }
    }

    private static void Finish(Tween t)
    {
        try { t.Done?.Invoke(); }
        catch (Exception e) { Log.Error("the end of a tween", e); }
    }

    /// <summary>The curve of an easing, from 0 to 1.</summary>
    public static float Curve(Ease ease, float t) => ease switch
    {
        Ease.QuadIn => t * t,
        Ease.QuadOut => 1 - (1 - t) * (1 - t),
        Ease.QuadInOut => InOut(t, 2),
        Ease.CubicIn => t * t * t,
        Ease.CubicOut => 1 - MathF.Pow(1 - t, 3),
        Ease.CubicInOut => InOut(t, 3),
        Ease.QuartIn => t * t * t * t,
        Ease.QuartOut => 1 - MathF.Pow(1 - t, 4),
        Ease.QuintIn => MathF.Pow(t, 5),
        Ease.QuintInOut => InOut(t, 5),
        Ease.ExpoOut => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t),
        Ease.BackOut => 1 + 2.70158f * MathF.Pow(t - 1, 3) + 1.70158f * MathF.Pow(t - 1, 2),
        Ease.BackInOut => t < 0.5f ? Back(2 * t) / 2 : 1 - Back(2 - 2 * t) / 2,
        Ease.Punch => t is <= 0 or >= 1 ? 0 : MathF.Pow(2, -10 * t) * MathF.Sin(t * 2 * MathF.PI / 0.3f),
        _ => t,
    };

    private static float InOut(float t, float power) => t < 0.5f ? MathF.Pow(2 * t, power) / 2 : 1 - MathF.Pow(2 - 2 * t, power) / 2;
    private static float Back(float t) => t * t * (3.5949095f * t - 2.5949095f);
}

/// <summary>Short ways to start the usual tweens.</summary>
public static class TweenExtensions
{
    /// <summary>Moves to a place in the world.</summary>
    public static Tween TweenPosition(this SceneObject o, Vector3 to, float seconds) => Tweens.Value(o, o.Transform.Position, to, seconds, (Vector3 p) => o.Transform.Position = p);
    /// <summary>Moves along one axis of the parent: 0 for x, 1 for y, 2 for z.</summary>
    public static Tween TweenLocalAxis(this SceneObject o, int axis, float to, float seconds) =>
        Tweens.Value(o, o.Transform.LocalPosition[axis], to, seconds, v =>
        {
            Vector3 p = o.Transform.LocalPosition;
            p[axis] = v;
            o.Transform.LocalPosition = p;
        });
    /// <summary>Grows or shrinks.</summary>
    public static Tween TweenScale(this SceneObject o, Vector3 to, float seconds) => Tweens.Value(o, o.Transform.LocalScale, to, seconds, (Vector3 s) => o.Transform.LocalScale = s);
    /// <summary>Fades a group.</summary>
    public static Tween TweenAlpha(this CanvasGroup group, float to, float seconds) => Tweens.Value(group.SceneObject, group.Alpha, to, seconds, a => group.Alpha = a);
    /// <summary>Lets a group come out of nothing.</summary>
    public static Tween FadeIn(this CanvasGroup group, float seconds)
    {
        group.Alpha = 0;
        return group.TweenAlpha(1, seconds);
    }
    /// <summary>Fades a graphic.</summary>
    public static Tween TweenAlpha(this Graphic graphic, float to, float seconds) => Tweens.Value(graphic.SceneObject, graphic.Color.A, to, seconds, a => graphic.Color = graphic.Color.Fade(a));
    /// <summary>Dyes a graphic.</summary>
    public static Tween TweenColor(this Graphic graphic, Color to, float seconds) => Tweens.Value(graphic.SceneObject, graphic.Color, to, seconds, (Color c) => graphic.Color = c);
}
