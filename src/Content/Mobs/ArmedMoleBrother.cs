namespace Varno.Content.Mobs;

/// <summary>The Mole Brother with the gun. He is left-handed.</summary>
public class ArmedMoleBrother : BrickMole
{
    public ArmedMoleBrother() => IsMirrored = true;
}
