namespace Varno.Content.Bosses;

/// <summary>Tolv on a busy day: he has sent for a queue.</summary>
public sealed class TolvLongQueue : Tolv
{
    private const int SummonTime = 12_000;

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (Activate && Hp > 0) CallHelp(SummonTime);
    }
}
