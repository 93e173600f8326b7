using static Varno.Content.Mobs.SpongeSquid.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Drifts up to a hero, is nothing but foam all over him for two seconds, and bursts.</summary>
public class SpongeSquid : HoldingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Skill }

    private const float MoveSpeed = 3, ChaseDistance = 18, Near = 1, Hold = 2;

    /// <summary>Whom it has seen once it follows farther than it sees.</summary>
    private VarnoCharacter? _prey;

    protected override bool SeeksFarOff => true;

    public SpongeSquid() => AimPoint = new(0, 0.6f, 0);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(() => { if (Seek()) Decide(Move); });
        On(Move, "run_loop").Enter(() => _prey = Target).Each(Chase);
        Holds(Skill, Hold, isSoft: true);
    }

    private void Chase()
    {
        Target = _prey;
        if (Target is not { Hp: > 0 } prey || !Exists(prey) || Vector3.Distance(Middle(prey), AimPosition) >= ChaseDistance) Go(Idle);
        else if (!Grabs(prey))
        {
            UpdateDirection();
            Motion.Velocity = new(Vector3.Normalize(Middle(prey) - AimPosition) * MoveSpeed);
            RiseAtWall(prey.Transform.Position, (int)(1000 * MoveSpeed));
        }
    }

    /// <summary>Lets all copies leap at him when he is near enough.</summary>
    protected bool Grabs(VarnoCharacter hero)
    {
        if (Vector3.Distance(Middle(hero), AimPosition) > Near) return false;
        Decide(Skill, text: hero.sNetSerialID);
        return true;
    }

    protected override void Begin(int status)
    {
        if (status != (int)Skill)
        {
            base.Begin(status);
            return;
        }
        UpdateDirection();
        Seize(Skill);
    }
}
