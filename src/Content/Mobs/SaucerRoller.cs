namespace Varno.Content.Mobs;

/// <summary>Jumps three times, each time lower, and then only rolls. Nobody knows which way until it does.</summary>
public class SaucerRoller : HoopHopper
{
    private const int Jumps = 3;
    /// <summary>So much of its spring is gone after each jump.</summary>
    private const float Loss = 0.125f;

    private int _landed;

    public SaucerRoller() => AimPoint = new(0, 0.5f, 0);

    protected override void OnSpawned()
    {
        _landed = 0;
        UpdateDirection(VarnoBattleUtility.Random(0, 2) == 0 ? -1 : 1);
        base.OnSpawned();
    }

    protected override bool LeapsAtWalls => false;
    protected override bool GoesByItself => _landed >= Jumps;

    protected override int Hop() => _landed < Jumps ? (int)MathF.Round((1 - Loss * ++_landed) * JumpSpeed) : 0;
}
