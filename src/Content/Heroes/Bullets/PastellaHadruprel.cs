namespace Varno.Content.Heroes;

/// <summary>Crayons in three colours: one right above, then one to each side, always a little higher.</summary>
public sealed class PastellaHadruprel : SeriesBullet
{
    private const float High = 7, Higher = 2;
    private static readonly Color[] Colors = [Color.Hex("#FFC48A"), Color.Hex("#8CF0FF"), Color.Hex("#FF9CE8")];

    /// <summary>Units from one to the next.</summary>
    [TemplateField] public float OffsetRateX = 1.5f;

    protected override int AtOnce => int.MaxValue;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance)
    {
        int off = Pair(number);
        return (origin + new Vector3(OffsetRateX * (number % 2 == 0 ? -off : off), High + Higher * off, 0), -Vector3.UnitY);
    }

    /// <summary>Those of a pair are as high as each other, and have one colour.</summary>
    private static int Pair(int number) => (number + 1) / 2;

    protected override void OnStart()
    {
        base.OnStart();
        foreach (ParticleSystem look in SceneObject.GetAllBelow<ParticleSystem>()) look.StartColor = Colors[Pair(PlaceInVolley) % Colors.Length];
    }
}
