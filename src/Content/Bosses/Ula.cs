using static Varno.Content.Bosses.Ula.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Throws balls of water that hop and leave puddles, leaps to where her target stands, which lets all puddles shoot up, and opens her tap. Always in this order.</summary>
public class Ula : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    protected const int Touch = 0, Ball = 1, Puddle = 2, Stomp = 3, Gush = 4;
    /// <summary>Thousandths a second upward.</summary>
    private const int JumpForce = 18_000;
    private static readonly MainStatus[] AICircuit = [Skill1, Skill2, Skill0];

    [Part("WaterCollide")] private readonly CollideBullet _gush = null!;
    [Part("ShootPoint")] protected readonly Transform _tap = null!;

    public Ula() => BodySlot = Touch;

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("ula_ready");
        Rests(Idle);
        Move(Skill1, "skill_03").At(0, () => Spit(2)).At(1, () => Spit(1)).Until(() => Played > 1.6f);
        Move(Skill2, "jump", "landing").Enter(Leap).Until(() => Motion.Velocity.y <= 0).Then(3);
        On(Skill2, 3, "fall_loop").Enter(() => Body(Stomp)).Until(() => Grounded).Then(Splash);
        On(Skill2, 2, "landing").Enter(() => { StopX(); Body(Touch); }).Then(Idle);
        Move(Skill0, "skill_02").Strikes(Gush, _gush).Enter(Open);
        Dies(Die).Enter(StayThere).At(0.4f, Explode);
    }

    protected override Enum NextMove() => AICircuit[Decisions % AICircuit.Length];

    /// <summary>The first ball is the faster one.</summary>
    private void Spit(float speed)
    {
        Sound("ula_spit");
        if (Fire(Ball, _tap.Position with { Z = 0 }, Ahead) is not UlaWaterBullet ball) return;
        (ball.SpeedMultiplier, ball.Landed) = (speed, Leave);
    }

    protected virtual void Leave(Vector3 ground)
    {
        if (InGame && Hp > 0) SummonForAll(Puddle, ground, Side);
    }

    private void Leap()
    {
        LeapTo(Quarry.X, JumpForce);
        Effect("fxuse_ula_splash", NowPos);
        Sound("osk_leap");
    }

    private void Splash()
    {
        Go(Skill2, 2);
        Effect("fxuse_ula_splash", NowPos);
        Land();
        CallCompany();
        StirPuddles();
    }

    /// <summary>What lies around feels it when she lands.</summary>
    protected virtual void StirPuddles() => Fight.Now.Foes.ForEach(static foe => (foe.mEnemy as Puddle)?.StartBurn());

    private void Open()
    {
        FxManager.Instance.Play("fxuse_ula_gush", _tap.Position with { Z = 0 }, Side < 0 ? HeroLooks.ReversedQuaternion : Quaternion.Identity);
        Sound("ula_gush");
    }
}
