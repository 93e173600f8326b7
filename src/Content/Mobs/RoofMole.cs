namespace Varno.Content.Mobs;

/// <summary>The same mole in other bricks.</summary>
public class RoofMole : BrickMole;
