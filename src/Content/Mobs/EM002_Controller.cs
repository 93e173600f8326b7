namespace Varno.Content.Mobs;

/// <summary>The same mole in other bricks.</summary>
public class EM002_Controller : Em001Controller;
