namespace Varno.Content.Mobs;

/// <summary>Rolls and springs, and bounces off whatever it meets.</summary>
public class EM014_Controller : PhasedEnemy
{
    private enum MainStatus { Roll }

    private const int WheelSpeed = 5950, JumpSpeed = 13500;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    public EM014_Controller() => AimPoint = new(0, 0.5f, 0);

    protected override void OnSpawned()
    {
        Arm(_body, 0);
        Advance(WheelSpeed);
        Go(MainStatus.Roll);
    }

    protected override void Statuses() => On(MainStatus.Roll, "run_loop").Each(Bounce);

    private void Bounce()
    {
        if (AtWall)
        {
            UpdateDirection(-Side);
            Advance(WheelSpeed);
            Motion.Velocity.y = 2 * WheelSpeed;
        }
        else if (!Grounded) return;
        if (Grounded) Motion.Velocity.y = JumpSpeed;
        PlaySE("EnemySE", "em014_spring", ForceTrigger: VarnoBattleUtility.IsInsideScreen(NowPos));
    }
}
