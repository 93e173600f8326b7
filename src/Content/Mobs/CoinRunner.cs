namespace Varno.Content.Mobs;

/// <summary>Rolls slowly until a wall throws it up and back.</summary>
public class CoinRunner : CheeseRunner
{
    public CoinRunner() => WheelSpeed = 3000;
}
