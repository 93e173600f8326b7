namespace Varno.Content.Mobs;

/// <summary>The same in gravel, which comes from the sides, from above and from below.</summary>
public class GravelToad : SugarToad
{
    private const float Farther = 1.4f;

    protected override Vector2[] Corners => [new(0, -Farther), new(-Farther, 0), new(Farther, 0), new(0, Farther)];
    protected override string Crumbs => "fxhit_em060_rockbroken_000";
}
