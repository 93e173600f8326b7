namespace Varno.Engine;

/// <summary>Operations that components asked to have called later, once or again and again.</summary>
internal static class DelayedCalls
{
    private struct Call
    {
        public Component? Target;
        public string Operation;
        public double Due;
        public float Repeat;
    }

    private static readonly List<Call> Calls = [];

    static DelayedCalls() => Statics.OnReset(Calls.Clear);

    public static void Add(Component target, string operation, float delay, float repeat)
    {
        if (!NamedOperations.Has(target.GetType(), operation))
        {
            Log.Warn($"{target.GetType().Name} has no operation {operation} to call later");
            return;
        }
        Calls.Add(new Call { Target = target, Operation = operation, Due = GameTime.Now + Math.Max(0, delay), Repeat = repeat });
    }

    public static void Cancel(Component target, string? operation)
    {
        for (int i = 0; i < Calls.Count; i++)
            if (ReferenceEquals(Calls[i].Target, target) && (operation is null || Calls[i].Operation == operation))
                Calls[i] = Calls[i] with { Target = null };
    }

    public static bool IsPending(Component target, string operation)
    {
        foreach (Call c in Calls)
            if (ReferenceEquals(c.Target, target) && c.Operation == operation) return true;
        return false;
    }

    public static void Step()
    {
        int count = Calls.Count;
        for (int i = 0; i < count; i++)
        {
            Call call = Calls[i];
            if (call.Target is null || call.Due > GameTime.Now) continue;
            // Booked before the call, so that the operation may cancel it.
            Calls[i] = call.Repeat > 0 ? call with { Due = call.Due + call.Repeat } : call with { Target = null };
            if (call.Target.IsRemoved) continue;
            try { NamedOperations.Call(call.Target, call.Operation); }
            catch (Exception e) { Log.Error($"{call.Target.GetType().Name}.{call.Operation}", e); }
        }
        Calls.RemoveAll(static c => c.Target is null || c.Target.IsRemoved);
    }
}
