namespace Varno.Game.Weapons;

/// <summary>Where a model holds its weapon.</summary>
public static class WeaponPlaces
{
    /// <summary>Guns that swallow the forearm leave no hand to see.</summary>
    public static bool GetHandMeshEnable(WeaponType weaponType) => weaponType is not (WeaponType.Buster or WeaponType.Spray or WeaponType.SprayHeavy);

    /// <summary>Twins are one for each hand.</summary>
    public static int CountOf(WeaponType weaponType) => weaponType == WeaponType.DualGun ? 2 : 1;

    /// <summary>Hangs a weapon on the hand of a model that holds its kind. The first of two goes into the hand that one sees, and the second has the rig's other look.</summary>
    public static void SetWeaponParent(Transform weapon, WeaponType weaponType, Transform model, int part = 0)
    {
        string? point = weaponType switch
        {
            WeaponType.Buster or WeaponType.Spray or WeaponType.SprayHeavy => "L BusterPoint",
            WeaponType.Melee or WeaponType.MGun => "R WeaponPoint",
            WeaponType.DualGun when part > 0 => "R WeaponPoint",
            WeaponType.DualGun or WeaponType.Gatling or WeaponType.Launcher => "L WeaponPoint",
            _ => null,
        };
        if (point is not null)
        {
            weapon.SetParent(model.FindDeep(point, contains: true), false);
            (weapon.LocalPosition, weapon.LocalEuler) = (Vector3.Zero, Vector3.Zero);
        }
        if (part > 0) weapon.SceneObject.GetOrAdd<CharacterMaterial>().Wear(part - 1);
        if (weapon.Parent is { } hand) weapon.SceneObject.SetLayer(hand.SceneObject.Layer, true);
        else Log.Error("Weapon Parent is null");
    }

    /// <summary>Lets a weapon float beside a model that shows off.</summary>
    public static void SetWeaponParentSp(Transform weapon, WeaponType weaponType, Transform parent)
    {
        weapon.SetParent(parent, false);
        (weapon.LocalPosition, weapon.LocalEuler) = weaponType switch
        {
            WeaponType.Buster => (new(0, 1, -0.8f), new(33.4f, -58.5f, 0)),
            WeaponType.Spray or WeaponType.SprayHeavy => (new(0.1f, 0.75f, -0.8f), new(-58.9f, -90, 0)),
            WeaponType.Melee => (new(0, 1.5f, -0.8f), new(70, -90, 0)),
            WeaponType.MGun => (new(0.15f, 1.2f, -0.8f), new(-302.8f, -90, 0)),
            WeaponType.Launcher => (new(-0.32f, 0.845f, -0.59f), new(-22.38f, -65.36f, -9.91f)),
            _ => (new Vector3(0, 1, -0.8f), new Vector3(0, -90, 0)),
        };
        weapon.SceneObject.SetLayer(parent.SceneObject.Layer, true);
    }
}
