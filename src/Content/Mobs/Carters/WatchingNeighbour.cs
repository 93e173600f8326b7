namespace Varno.Content.Mobs;

/// <summary>A neighbour who only watches. Nothing that flies there is meant for him.</summary>
public class WatchingNeighbour : Neighbour
{
    protected override bool CanBeHurt => false;
}
