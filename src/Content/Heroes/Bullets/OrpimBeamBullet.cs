namespace Varno.Content.Heroes;

/// <summary>A look along the street. Two thinner ones follow and sweep up and down.</summary>
public sealed class OrpimBeamBullet : SweepingBeam
{
    private const float Degrees = 40;

    protected override void LeaveOthers()
    {
        Leave(Degrees);
        Leave(-Degrees);
    }
}

/// <summary>Stays lit where she points; then what is left of it turns up, slowly at first.</summary>
public sealed class BrulaBeamBullet : SweepingBeam
{
    /// <summary>Nearer to straight down she turns for nobody.</summary>
    private const float Sideways = 0.05f;

    private bool _wasHit;

    private bool IsHit => Shooter is { CurMainStatus: MainStatus.HURT };

    protected override float Turned(float part) => part * part * part * part;

    protected override void Act()
    {
        base.Act();
        _wasHit = IsHit || Age > 0 && _wasHit;
    }

    protected override void LeaveOthers()
    {
        // Whoever was hit out of her pose turns nothing, even if she stands again.
        if (_wasHit || IsHit) return;
        float up = FloatMath.SignedAngle(new(Direction.X, Direction.Y), Vector2.UnitY);
        // From straight below it comes up before her.
        int side = (int?)Shooter?.direction ?? 1;
        if (Direction.Y < 0 && up * side < 0 && MathF.Abs(Direction.X) < Sideways) up += 360 * side;
        Leave(up);
    }
}
