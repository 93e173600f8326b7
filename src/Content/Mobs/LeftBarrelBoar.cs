namespace Varno.Content.Mobs;

/// <summary>A Barrel Boar from the other bank: left-handed.</summary>
public class LeftBarrelBoar : BarrelBoar
{
    public LeftBarrelBoar() => IsMirrored = true;
}
