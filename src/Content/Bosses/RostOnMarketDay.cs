namespace Varno.Content.Bosses;

/// <summary>Rost on market day: his stall closes only when the last customer has seen it fall.</summary>
public sealed class RostOnMarketDay : Rost
{
    protected override void Statuses()
    {
        base.Statuses();
        Dies(MainStatus.Dead).At(1, Explode);
    }
}
