namespace Varno.Content.Mobs;

/// <summary>A Touring Squid of the other line: shots spin it, and it sits on the head of whom it holds.</summary>
public class ClingingTouringSquid : TouringSquid
{
    public ClingingTouringSquid() => Stays = true;

    protected override bool Spins => true;
    protected override float Above => 0.5f;
}
