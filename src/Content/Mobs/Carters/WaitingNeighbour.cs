namespace Varno.Content.Mobs;

/// <summary>A neighbour who stands there, and hopes that somebody looks after him.</summary>
public class WaitingNeighbour : Neighbour;
