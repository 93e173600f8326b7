namespace Varno.Content.Heroes;

/// <summary>Circles its hero, shoots once as soon as somebody is near and it may, and goes.</summary>
public class SCH020Controller : PetControllerBase
{
    private const float Debut = 0.166f, Speed = 180, Radius = 1;

    /// <summary>Degrees.</summary>
    public float Angle;
    /// <summary>The hero's permission.</summary>
    public Func<bool>? CanShoot;

    protected override void Act()
    {
        if (Shots > 0)
        {
            Leave();
            return;
        }
        if (Age > Debut) Angle += Speed * GameLogicUpdateManager.m_fFrameLen;
        float turn = Angle * MathF.PI / 180;
        Place = Owner.AimPosition + Radius * new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn));
        if (Age > Debut && CanShoot?.Invoke() == true && FindTarget() is { } target) FireAt(target);
    }
}
