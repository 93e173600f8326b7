using static Varno.Content.Mobs.LampMoth.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Lamp Moth that has come for the feast: it hangs where it was put and looks at the laid table.</summary>
public class FeastLampMoth : LampMoth
{
    private const string Table = "EventSpot (3)";

    private Transform? _table;

    protected override void OnSpawned()
    {
        _table = FreeAutoAimSystem.GetTarget(Table);
        base.OnSpawned();
        Motion.IsFixed = true;
    }

    protected override void Statuses() => On(Hover, "idle_loop").Enter(Turn).Until(() => AiTimer.GetMillisecond() > EnemyData!.n_AI_TIMER).Then(Hover);

    private void Turn()
    {
        Stop();
        if (_table is { } table && Exists(table)) UpdateDirection(table.Position.X < NowPos.X ? -1 : 1);
    }
}
