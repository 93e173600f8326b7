using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A neighbour who, when he is called, holds up a sign three times, and lets something happen each time. Called again he goes home.</summary>
public class NeighbourWithSigns : Neighbour
{
    private const int Signs = 3, OwnParams = 3;
    /// <summary>Ticks from one sign to the next.</summary>
    private const int Pause = 200;

    private int _begins, _happens, _ends, _shown;
    [Tick] private int _next;

    /// <summary>The stage events that start him, that he calls, and that send him home.</summary>
    public override void SetStageCustomParams(int type, int[] values)
    {
        if (type == OwnParams) (_begins, _happens, _ends) = (values[0], values[1], values[2]);
    }

    protected override void OnSpawned()
    {
        _shown = 0;
        base.OnSpawned();
    }

    protected override void Called(int id)
    {
        if (id == 0) return;
        if (id == _begins && _shown == 0 && Hp > 0) Go(EventIdle, 1);
        else if (id == _ends) BackToPool();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Shows(1).Enter(Show).Then(2);
        On(EventIdle, 2, "stand_loop").Enter(PutAway).Until(() => GameLogicUpdateManager.GameFrame > _next).Then(() => { if (_shown < Signs) Go(EventIdle, 1); });
    }

    private void Show()
    {
        _shown++;
        _next = GameLogicUpdateManager.GameFrame + Pause;
        Call(_happens);
    }
}
