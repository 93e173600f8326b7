namespace Varno.Battle;

/// <summary>Blows two pieces of cloth toward their points.</summary>
public sealed class ClothForce : Component
{
    [TemplateField] public Transform DirPoint = null!, DirPoint1 = null!;
    [TemplateField] public Cloth Cloth1 = null!, Cloth2 = null!;
    /// <summary>Lights that ride on the cloth.</summary>
    [TemplateField] public Transform? Efx_trv, Efx_trv1;

    protected override void OnFrame()
    {
        Blow(Cloth1, Transform, DirPoint);
        Blow(Cloth2, Transform, DirPoint1);
        Ride(Efx_trv, Cloth1);
        Ride(Efx_trv1, Cloth2);
    }

    internal static void Blow(Cloth cloth, Transform from, Transform to)
    {
        Vector3 way = to.ToWorld(to.LocalPosition) - from.ToWorld(from.LocalPosition);
        cloth.ExternalAcceleration = way.LengthSquared() > 0 ? Vector3.Normalize(way) : Vector3.Zero;
    }

    private static void Ride(Transform? light, Cloth cloth)
    {
        const int From = 70, To = 80;
        if (light is not null && cloth.Vertices.Length >= To) light.LocalPosition = cloth.Vertices[LooseRandom.Range(From, To)];
    }
}

/// <summary>Blows a piece of cloth that hangs on a hero's hip.</summary>
public sealed class ClothForceG : Component
{
    private static readonly Vector3 FromHip = new(-0.1f, 0.3f, 0);

    [TemplateField] public Transform DirPoint = null!;
    [TemplateField] public Cloth Cloth1 = null!;

    private Transform? Biptrs;

    protected override void OnStarted() => Biptrs = Transform.Root.SceneObject.Get<VarnoCharacter>()?.Transform.FindDeep("Bip", contains: true);

    protected override void OnFrame()
    {
        ClothForce.Blow(Cloth1, Transform, DirPoint);
        if (Biptrs is not null) Transform.LocalPosition = Biptrs.LocalPosition + FromHip;
    }
}
