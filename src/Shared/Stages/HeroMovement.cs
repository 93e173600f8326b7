namespace Varno.Shared;

/// <summary>How heroes walk, jump, dash and fall. The battle moves them by it, and the asset builder knows by it which ledge is in reach. Speeds are in thousandths of a unit a second.</summary>
public static class HeroMovement
{
    /// <summary>Seconds of a tick, and the thousandths that speeds grow by in it.</summary>
    public const float Tick = 0.048828125f;
    public const int TickMilliseconds = 49;

    /// <summary>Speeds in pixels (24 to a unit) a sixtieth of a second, as settings have them.</summary>
    public const float PlayerWalkSpeed = 1.75f, PlayerJumpSpeed = 5.32421875f, PlayerDashSpeed = 3.45703125f;

    public const int WalkSpeed = (int)(PlayerWalkSpeed * 2500 + 0.5f), JumpSpeed = (int)(PlayerJumpSpeed * 2500 + 0.5f), DashSpeed = (int)(PlayerDashSpeed * 2500 + 0.5f);
    public const int Gravity = -37500, FastestFall = 14375;

    /// <summary>The change of a fall's speed in each tick.</summary>
    public const int GravityOfTick = Gravity * TickMilliseconds / 1000;

    /// <summary>The body: its box stands on the feet.</summary>
    public const float Width = 0.76f, Height = 1.4f;

    /// <summary>A wall as near as this can be kicked.</summary>
    public const float KickReach = 4 / 24f;

    /// <summary>How long a wall kick clings, and how long it flies away from the wall before the hero steers again, in sixtieths of a second.</summary>
    public const int KickClings = 2, KickEnds = 7;
}
