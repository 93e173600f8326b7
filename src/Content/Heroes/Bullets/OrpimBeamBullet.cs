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
    protected override float Turned(float part) => part * part * part * part;

    protected override void LeaveOthers()
    {
        // Whoever was hit out of her pose turns nothing.
        if (refPBMShooter?.SOB is VarnoCharacter { CurMainStatus: MainStatus.HURT }) return;
        Leave(FloatMath.SignedAngle(new(Direction.X, Direction.Y), Vector2.UnitY));
    }
}
