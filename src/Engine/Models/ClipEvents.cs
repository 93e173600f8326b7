namespace Varno.Engine;

/// <summary>Calls what clips ask for on the components of an object.</summary>
internal static class ClipEvents
{
    /// <summary>Every event between two times, counted in plays: once, in order, also over several plays. Ends when <paramref name="goesOn"/> says so.</summary>
    public static void Call(SceneObject target, AnimationClip clip, float from, float to, Func<bool>? goesOn = null)
    {
        if (clip.Events.Count == 0 || to <= from || !clip.Loops && from > 1) return;
        int firstPlay = clip.Loops ? (int)MathF.Floor(from) : 0, lastPlay = clip.Loops ? (int)MathF.Floor(to) : 0;
        for (int play = firstPlay; play <= lastPlay; play++)
            for (int i = 0; i < clip.Events.Count; i++)
            {
                float at = play + clip.Events[i].Time / clip.Length;
                // The very first moment belongs to the first play; after that, what was passed since the last frame.
                if (at > to || at < from || at == from && from != 0) continue;
                Send(target, clip.Events[i]);
                if (goesOn?.Invoke() == false) return;
            }
    }

    private static void Send(SceneObject target, ClipEvent e)
    {
        List<Component> receivers = target.Components;
        for (int i = 0; i < receivers.Count; i++)
        {
            if (receivers[i].IsRemoved || NamedOperations.ParameterOf(receivers[i].GetType(), e.Function) is not { } wanted) continue;
            object? value = wanted == typeof(string) ? e.Text : wanted == typeof(float) ? e.Float : wanted == typeof(int) ? e.Int : wanted == typeof(ClipEvent) ? e : e.Object;
            try { NamedOperations.Call(receivers[i], e.Function, value); }
            catch (Exception x) { Log.Error($"{e.Function}, called by a clip", x); }
        }
    }
}
