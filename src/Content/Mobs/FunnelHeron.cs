namespace Varno.Content.Mobs;

/// <summary>Turns its beak after whoever is near, one shot at a time, as Pipe Snakes do.</summary>
public class FunnelHeron : PipeSnake;
