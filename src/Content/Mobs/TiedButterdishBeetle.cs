namespace Varno.Content.Mobs;

/// <summary>A Butterdish Beetle that is tied shut: it only flies its round. Its lid keeps off what comes from ahead, for good.</summary>
public class TiedButterdishBeetle : ButterdishBeetle
{
    protected override void Statuses() => Flies();
}
