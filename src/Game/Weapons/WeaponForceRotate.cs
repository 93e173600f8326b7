namespace Varno.Game.Weapons;

/// <summary>Keeps parts of a weapon at fixed angles.</summary>
public sealed class WeaponForceRotate : Component
{
    [TemplateField] public Transform[] rotateTransform = [];
    [TemplateField] public Vector3[] angles = [];

    public void TriggerRotate()
    {
        if (rotateTransform.Length != angles.Length) return;
        for (int i = 0; i < angles.Length; i++) rotateTransform[i].LocalEuler = angles[i];
    }
}
