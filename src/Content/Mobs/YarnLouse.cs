using static Varno.Content.Mobs.YarnLouse.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Falls in as a ball, rolls three times round, opens, and walks until the ground ends. Then it is a ball again.</summary>
public class YarnLouse : PhasedEnemy
{
    public enum MainStatus { Idle, Walk, Roll, Open, Morph }

    protected const int WalkSpeed = 1500, RollSpeed = 2000, Rounds = 3;
    private const int Patience = 10_000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    public YarnLouse() => AimPoint = new(0, 0.5f, 0);

    protected override void OnSpawned()
    {
        Arm(_body, 0);
        Go(Roll);
    }

    protected override void Statuses()
    {
        On(Roll, "roll_loop").Enter(Curl).Each(Fall).Until(() => HasGround).Then(1);
        On(Roll, 1, "roll_loop").Sounds("louse_roll").Enter(() => Advance(RollSpeed)).Until(() => Played >= Rounds && HasGround).Then(Open);
        On(Open, "uncurl").Enter(StopX).Then(Morph);
        On(Morph, "stretch").Enter(() => Grow(1.2f)).Then(Walk);
        On(Walk, "run_loop").Sounds("louse_steps").Enter(() => { Grow(1.2f); Advance(WalkSpeed); }).Each(Turn).Until(() => !HasGround).Then(Roll);
    }

    protected bool HasGround => Controller.BelowInBypassRange.Found;

    protected void Curl() => Grow(0.8f);
    protected void Grow(float height) => Controller.SetColliderBox(new(0, height / 2), new(0.9f, height));

    /// <summary>Who never lands is lost.</summary>
    protected void Fall()
    {
        if (AiTimer.GetMillisecond() > Patience) Kill();
    }

    private void Turn()
    {
        if (TurnsAtWall()) Advance(WalkSpeed);
    }
}
