namespace Varno.Content.Bosses;

/// <summary>Tolv on a busy day: he has sent for a queue. It comes through five doors, each of which opens at its own time.</summary>
public sealed class TolvLongQueue : Tolv
{
    private const int FirstDoor = 997, Ticks = 20, Every = 25 * Ticks;
    /// <summary>Seconds until each opens for the first time.</summary>
    private static readonly int[] Opens = [25, 26, 27, 28, 31];

    private int _time;

    protected override void OnSpawned()
    {
        _time = 0;
        base.OnSpawned();
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || Hp < 1) return;
        _time++;
        for (int door = 0; door < Opens.Length; door++)
            if (_time - Opens[door] * Ticks is >= 0 and var since && since % Every == 0) VarnoBattleUtility.CallSummonEnemyEvent(Transform, FirstDoor - door);
    }
}
