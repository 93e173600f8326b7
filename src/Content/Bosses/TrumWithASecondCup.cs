namespace Varno.Content.Bosses;

/// <summary>Trum with three storeys of cups: every ten seconds more guests come, from another door each time.</summary>
public sealed class TrumWithASecondCup : Trum
{
    private const int Doors = 3, FirstDoor = 997, Ticks = 200;

    private int _time;

    protected override void OnSpawned()
    {
        _time = 0;
        base.OnSpawned();
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || Hp < 1 || Is(MainStatus.Debut) || ++_time % Ticks != 0) return;
        VarnoBattleUtility.CallSummonEnemyEvent(Transform, FirstDoor + (_time / Ticks - 1) % Doors);
    }
}
