namespace Varno.Battle;

/// <summary>Counts what a stage waits for before it begins.</summary>
public static class StageLoads
{
    private static int _asked, _open, _stage;

    static StageLoads() => Statics.OnReset(Begin);

    /// <summary>Another stage: what an earlier one asked for no longer counts.</summary>
    public static void Begin() => (_asked, _open, _stage) = (0, 0, _stage + 1);

    /// <summary>One more thing to wait for. It is there, or will never be, when the answer is called; once counts.</summary>
    public static Callback Await()
    {
        int stage = _stage;
        bool done = false;
        (_asked, _open) = (_asked + 1, _open + 1);
        return () =>
        {
            if (done || stage != _stage) return;
            done = true;
            _open--;
        };
    }

    /// <summary>How much is there, from 0 to 1.</summary>
    public static float Progress => _open == 0 ? 1 : 1 - (float)_open / _asked;
}
