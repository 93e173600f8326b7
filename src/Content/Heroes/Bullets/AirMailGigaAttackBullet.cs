namespace Varno.Content.Heroes;

/// <summary>Letters all over a band round the place where he points. One comes down, the next one flies up.</summary>
public sealed class AirMailGigaAttackBullet : SeriesBullet
{
    /// <summary>In ten-thousandths of the band.</summary>
    private static readonly int[] Places =
    [
        2864, 4221, 66, 3190, 7546, 1679, 183, 3410, 2458, 5788, 8382, 942, 7323, 8768, 2615, 1636, 7772, 5295, 2470, 818,
        6291, 4129, 3876, 6979, 2666, 801, 6131, 2773, 9777, 5803, 627, 6482, 6649, 6580, 1508, 7293, 4063, 2841, 7044, 992,
        6274, 4893, 7491, 5807, 3997, 5713, 9343, 5292, 4218, 210, 5183, 8151, 9504, 4161, 9642, 6748, 8138, 8365, 9414, 2993,
        5493, 335, 9921, 4136, 6572, 584, 4088, 2531, 5829, 1139, 3290, 706, 7913, 1687, 9222, 636, 2769, 5604, 6251, 8443,
        3224, 5856, 6869, 6502, 9816, 4875, 907, 523, 6493, 9620, 3841, 8777, 6300, 9761, 4675, 195, 163, 7355, 1617, 6247,
    ];

    /// <summary>Half the band's width, and how far above or below it they begin.</summary>
    private const float Width = 2.5f, Away = 6;

    protected override int AtOnce => GetBulletData.n_NUM_SHOOT / 5;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance)
    {
        int side = number % 2 == 0 ? 1 : -1;
        return (origin + new Vector3(Width * (Places[(number + chance) % Places.Length] / 5000f - 1), side * Away, 0), -side * Vector3.UnitY);
    }
}
