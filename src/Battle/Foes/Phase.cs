namespace Varno.Battle;

/// <summary>One phase of a status: what shows, what happens, and what comes next.</summary>
public sealed partial class Phase
{
    internal int Status, Number, Clip, Wait = -1;
    internal Action? Entering, Ticking, Next;
    internal Func<bool>? Over;
    internal Component[] Parts = [];
    internal readonly List<(float Time, Action Do)> Events = [];
    internal PhasedEnemy Owner = null!;

    /// <summary>When it begins.</summary>
    public Phase Enter(Action action)
    {
        Entering += action;
        return this;
    }

    /// <summary>A cue of the small foes' sheet tells that it begins: whoever looks elsewhere knows what comes.</summary>
    public Phase Sounds(string cue) => Enter(() => Owner.PlaySE("EnemySE", cue));

    /// <summary>The same again and again as long as it lasts, so many seconds after the one before.</summary>
    public Phase Sounds(string cue, float every)
    {
        int passed = 0;
        return Sounds(cue).Enter(() => passed = 0).Each(() => { if (++passed % (int)(every * GameLogicUpdateManager.TicksASecond) == 0) Owner.PlaySE("EnemySE", cue); });
    }

    /// <summary>In every tick.</summary>
    public Phase Each(Action action)
    {
        Ticking += action;
        return this;
    }

    /// <summary>Once, when the clip is past that part of itself.</summary>
    public Phase At(float part, Action action)
    {
        Events.Add((part, action));
        return this;
    }

    /// <summary>So many times, each that part of the clip after the one before.</summary>
    public Phase Times(int times, float every, Action action, float first = 0)
    {
        for (int i = 0; i < times; i++) At(first + i * every, action);
        return this;
    }

    /// <summary>Effects, meshes and boxes that are on as long as it lasts.</summary>
    public Phase With(params Component[] parts)
    {
        Parts = [.. Parts, .. parts];
        return this;
    }

    /// <summary>Boxes that hurt whoever touches them as long as it lasts, by that slot's row.</summary>
    public Phase Strikes(int slot, params CollideBullet[] boxes) => With(boxes).Enter(() =>
    {
        foreach (CollideBullet box in boxes) Owner.Arm(box, slot);
    });

    /// <summary>Lasts until then, instead of until its clip has played.</summary>
    public Phase Until(Func<bool> over)
    {
        Over = over;
        return this;
    }

    /// <summary>Lasts so many ticks.</summary>
    public Phase Ticks(int ticks)
    {
        Wait = ticks;
        return this;
    }

    /// <summary>Lasts so long, in the ticks that foes count with.</summary>
    public Phase For(float seconds) => Ticks((int)(seconds * GameLogicUpdateManager.TicksASecond) + 1);

    public void Then(Action next) => Next = next;
    public void Then(int phase) => Next = () => Owner.Go(Status, phase);
    public void Then<S>(S status, int phase = 0) where S : struct, Enum => Next = () => Owner.Go(status, phase);
}
