namespace Varno.Battle;

/// <summary>A row of lights, as wide as its row says, that rises from far below its caller.</summary>
public sealed class RisingRow : SeriesBullet
{
    private const float Below = 10;

    protected override int AtOnce => GetBulletData.n_NUM_SHOOT + 1;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance)
    {
        // The first one rises at his own place: the others stand on both sides of it in turn.
        float aside = (number + 1) / 2 * (number % 2 == 0 ? 1 : -1) * GetBulletData.f_ANGLE / (GetBulletData.n_NUM_SHOOT - 1);
        return (origin + new Vector3(MathF.CopySign(1, aim.X) * aside, -Below, 0), Vector3.UnitY);
    }
}

/// <summary>Lights that come down at a slant from behind their caller, two at a time, all over the street ahead of him.</summary>
public sealed class SlantingRain : SeriesBullet
{
    private const float Behind = 9, Above = 10, Spacing = 0.9f;
    /// <summary>So many places on lies the next one: neighbours never come together.</summary>
    private const int Stride = 5;
    private static readonly Vector3 Slant = Vector3.Normalize(new(0.9f, -1, 0));

    protected override int AtOnce => 2;
    protected override float Gap => 0.2f;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance)
    {
        float side = MathF.CopySign(1, aim.X), along = number * Stride % GetBulletData.n_NUM_SHOOT * Spacing;
        return (origin + new Vector3(side * (along - Behind), Above, 0), Slant with { X = side * Slant.X });
    }
}

/// <summary>Wherever it ends it leaves what hangs on its row. Only its hero's own game does so, and the others hear of it: there it may fly past whoever has just fallen.</summary>
public sealed class StayingLight : BasicBullet
{
    public override bool KeepsLink => true;

    protected override void Ended()
    {
        if (Shooter is { IsLocalPlayer: true } && Linked is { } row) CreateBulletDetail(row);
    }
}

/// <summary>An area that goes along with its caller for as long as it lasts, or he does.</summary>
public sealed class GoingAlong : CollideBullet
{
    protected override void Act()
    {
        if (Shooter is { Hp: > 0 } caller && Exists(caller)) Transform.Position = caller.AimPosition;
        else BackToPool();
    }
}
