namespace Varno.Engine;

/// <summary>Is told the events that a clip passes; false means that it wants no more.</summary>
internal interface IClipListener
{
    bool Hear(ClipEvent e);
}

/// <summary>Finds the events of clips as time passes them, and calls what they ask for.</summary>
internal static class ClipEvents
{
    /// <summary>Every event between two times, counted in plays: once, in order, also over several plays.</summary>
    public static void Pass<T>(AnimationClip clip, float from, float to, int plays, T listener) where T : IClipListener
    {
        if (clip.Events.Count == 0 || to <= from) return;
        int last = Math.Min((int)MathF.Floor(to), plays - 1);
        for (int play = Math.Min((int)MathF.Floor(from), last); play <= last; play++)
            for (int i = 0; i < clip.Events.Count; i++)
            {
                float at = play + clip.Events[i].Time / clip.Length;
                // The very first moment belongs to the first play; after that, what was passed since the last frame.
                if (at > to || at < from || at == from && from != 0) continue;
                if (!listener.Hear(clip.Events[i])) return;
            }
    }

    /// <summary>Calls the operation on the components of an object; those without one of that name take no part.</summary>
    public static void Send(SceneObject target, ClipEvent e)
    {
        List<Component> receivers = target.Components;
        for (int i = 0; i < receivers.Count; i++)
        {
            if (receivers[i].IsRemoved || NamedOperations.ParameterOf(receivers[i].GetType(), e.Function) is not { } wanted) continue;
            object? value = wanted == typeof(string) ? e.Text : wanted == typeof(float) ? e.Float : wanted == typeof(int) ? e.Int
                : wanted == typeof(ClipEvent) ? e : null;
            try { NamedOperations.Call(receivers[i], e.Function, value); }
            catch (Exception x) { Log.Error($"{e.Function}, called by a clip", x); }
        }
    }
}
