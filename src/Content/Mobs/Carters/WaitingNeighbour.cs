namespace Varno.Content.Mobs;

/// <summary>Event4_Human2. A neighbour who stands there, and hopes that somebody looks after him.</summary>
public class WaitingNeighbour : Neighbour;
