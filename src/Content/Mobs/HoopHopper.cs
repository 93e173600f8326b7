namespace Varno.Content.Mobs;

/// <summary>Rolls and springs, and bounces off whatever it meets.</summary>
public class HoopHopper : EnemyLoopBase
{
    private enum MainStatus { Roll }

    protected const int JumpSpeed = 13500;
    private const float Step = 0.8f, Tilt = 0.3f, Touch = 0.2f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    /// <summary>It has leapt at a wall since it last touched the ground: between two walls it climbs no higher.</summary>
    private bool _hasLeapt;

    /// <summary>Thousandths a second.</summary>
    protected int WheelSpeed = 5950;

    public HoopHopper() => AimPoint = new(0, 0.5f, 0);

    /// <summary>Sheet and cue of each bounce.</summary>
    protected (string Sheet, string Cue) Spring = ("EnemySE", "em014_spring");

    protected override void OnSpawned()
    {
        _hasLeapt = false;
        Arm(_body, 0);
        Advance(WheelSpeed);
        Go(MainStatus.Roll);
    }

    protected override void Statuses() => On(MainStatus.Roll, "run_loop").Each(Bounce);

    /// <summary>How fast it leaves the ground that it has just touched; 0 when it rolls on.</summary>
    protected virtual int Hop() => JumpSpeed;

    protected virtual bool LeapsAtWalls => true;
    protected override bool GoesByItself => true;
    protected override void OnSetBack() => _hasLeapt = false;

    /// <summary>What it has met on its way up is a slope: it hops on.</summary>
    private bool IsSlope() =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X + Side * Step, NowPos.Y + Step), -Vector2.UnitY, 2, Controller.collisionMask, Transform) is { Found: true } ground && ground.Normal.X * Side < -Tilt && ground.Normal.Y > Tilt;

    /// <summary>Near the ground the side of a low ledge stops it; a moment later it is high enough to fly on through it.</summary>
    private bool IsLedge() => !Controller.SolidMeeting(Side * Touch, 0).Found;

    private void Bounce()
    {
        int hop = Grounded ? Hop() : 0;
        bool turns = (Motion.AtPit || !IsSlope() && (Grounded && hop == 0 || !IsLedge())) && TurnsAtWall();
        if (Grounded) _hasLeapt = false;
        if (turns)
        {
            Advance(WheelSpeed);
            if (LeapsAtWalls && !Motion.AtPit && !_hasLeapt) (Motion.Velocity.y, _hasLeapt) = (2 * WheelSpeed, true);
        }
        if (hop > 0) Motion.Velocity.y = hop;
        else if (!turns) return;
        PlaySE(Spring.Sheet, Spring.Cue, ForceTrigger: VarnoBattleUtility.IsInsideScreen(NowPos));
    }
}
