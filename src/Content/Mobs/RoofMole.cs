namespace Varno.Content.Mobs;

/// <summary>EM002. The same mole in other bricks.</summary>
public class RoofMole : BrickMole;
