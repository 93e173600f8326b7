namespace Varno.Content.Mobs;

/// <summary>A neighbour who only watches. Nothing that flies there is meant for him.</summary>
public class Valentine2021NPCController : Neighbour
{
    protected override bool CanBeHurt => false;
}
