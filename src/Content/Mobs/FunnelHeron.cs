namespace Varno.Content.Mobs;

/// <summary>Turns its beak after whoever is near, one shot at a time, as Pipe Snakes do. In hard stages every third one is a draught that brings him to it.</summary>
public class FunnelHeron : PipeSnake
{
    private const int Draught = 1, Every = 3;

    private int _shots;

    protected override void OnSpawned()
    {
        _shots = 0;
        base.OnSpawned();
    }

    protected override int NextShot => ++_shots % Every == 0 && EnemyWeapons.Length > Draught ? Draught : base.NextShot;
}
