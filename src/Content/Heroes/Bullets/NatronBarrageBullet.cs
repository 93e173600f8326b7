namespace Varno.Content.Heroes;

/// <summary>One puff goes where she points, the others everywhere.</summary>
public sealed class NatronBarrageBullet : SeriesBullet
{
    /// <summary>Degrees off her way.</summary>
    private static readonly int[] Angles =
    [
        36, 1, 232, 301, 209, 313, 21, 18, 54, 305, 90, 141, 272, 270, 52, 207, 188, 328, 164, 85, 221, 95, 104, 329, 225, 25, 131, 152, 80, 191,
        137, 217, 138, 275, 187, 299, 339, 205, 63, 304, 236, 352, 239, 99, 27, 331, 16, 156, 57, 107, 45, 158, 84, 220, 165, 116, 292, 291, 145, 163,
        268, 101, 319, 348, 6, 56, 222, 40, 140, 120, 344, 315, 127, 173, 149, 279, 13, 150, 181, 262, 247, 324, 233, 20, 254, 34, 336, 310, 212, 73,
        7, 77, 60, 249, 322, 333, 118, 126, 151, 109, 105, 239, 204, 107, 266, 163, 209, 360, 65, 81, 90, 262, 86, 321, 329, 269, 197, 290, 44, 303,
        175, 171, 272, 188, 185, 109, 103, 318, 196, 147, 62, 349, 170, 253, 52, 190, 168, 11, 176, 165, 33, 220, 343, 285, 108, 332, 21, 82, 293, 283,
        227, 63, 200, 334, 78, 280, 274, 211, 23, 133, 257, 131, 193, 48, 313, 91, 7, 241, 34, 20, 64, 240, 244, 137, 325, 157, 77, 357, 74, 268,
        10, 249, 230, 328, 25, 76, 316, 340, 5, 320, 243, 245, 134, 37, 173, 68, 194, 248, 18, 214,
    ];

    protected override int AtOnce => GetBulletData.n_NUM_SHOOT / 5;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance) =>
        (origin, number == 0 ? aim : Vector3.Transform(aim, Rotations.Euler(0, 0, Angles[(number + chance) % Angles.Length])));
}
