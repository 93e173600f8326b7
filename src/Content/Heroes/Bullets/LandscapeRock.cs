namespace Varno.Content.Heroes;

/// <summary>Painted rocks: one falls where he points, two more ahead of it.</summary>
public sealed class LandscapeRock : SeriesBullet
{
    private const float Above = 9;
    private static readonly float[] Ahead = [0, 2, 1];

    protected override float Gap => 0.25f;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance) =>
        (origin + new Vector3(MathF.CopySign(Ahead[number % Ahead.Length], aim.X), Above, 0), -Vector3.UnitY);
}
