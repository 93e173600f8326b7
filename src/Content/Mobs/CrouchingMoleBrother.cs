namespace Varno.Content.Mobs;

/// <summary>The Mole Brother who only crouches where he is. He bumps into whoever trips over him, and mends the brothers beside him.</summary>
public class CrouchingMoleBrother : MoleBrother
{
    private const int Mortar = 1;

    [Part("Mortar")] private readonly CollideBullet _mortar = null!;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Help(_mortar, Mortar);
    }
}
