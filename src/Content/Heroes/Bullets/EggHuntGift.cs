namespace Varno.Content.Heroes;

/// <summary>One of the eggs around her, thrown. It is as colourful as it was there.</summary>
public sealed class EggHuntGift : BasicBullet
{
    protected override void OnStart()
    {
        base.OnStart();
        RingPet? egg = Fight.Now.Others.OfType<RingPet>().Where(pet => pet.Owner == Shooter).MinBy(pet => Vector3.DistanceSquared(pet.Place, Transform.Position));
        if (egg is not null) SceneObject.GetBelow<CharacterMaterial>()?.UpdateTex(egg.Look);
    }
}
