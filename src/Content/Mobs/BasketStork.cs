using static Varno.Content.Mobs.BasketStork.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Brings a parcel, drops it on a hero, and then chases him for the postage.</summary>
public class BasketStork : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 = 2, Skill1 }

    private const float FlySpeed = 2, ChaseSpeed = 3, Height = 3, Near = 0.5f, Pause = 1, Drift = 1, Fall = 3.5f;
    private const int Parcel = 1;

    [Part("Parcel")] private readonly Transform _parcel = null!;

    private bool _isLoaded;

    public BasketStork() => AimPoint = new(0, 0.6f, 0);

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        Carry(true);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).For(Pause).Then(Idle, 1);
        On(Idle, 1).Each(() => { if (Seek()) Decide(_isLoaded ? Skill0 : Skill1); });
        On(Skill0, "run_loop").Each(() => Follow(Over, FlySpeed)).Until(() => Target is { } prey && Exists(prey) && Vector3.Distance(Over(prey), AimPosition) < Near).Then(1);
        On(Skill0, 1, "drop").Sounds("stork_drop").Enter(Stop).At(0.4f, Deliver).Then(Idle);
        On(Skill1, "run_loop").Sounds("stork_bill").Enter(() => Carry(false)).Each(() => Follow(Middle, ChaseSpeed));
    }

    private void Carry(bool on) => _parcel.SceneObject.IsOn = _isLoaded = on;

    /// <summary>A place above him, or below the ceiling when that is lower.</summary>
    private static Vector3 Over(VarnoCharacter hero)
    {
        Vector3 at = Middle(hero);
        Hit2D ceiling = Physics2D.Ray(new(at.X, at.Y), Vector2.UnitY, Height, Layers.Mask("Block"));
        return at with { Y = at.Y + (ceiling.Found ? MathF.Max(0, ceiling.Distance - Near) : Height) };
    }

    private void Follow(Func<VarnoCharacter, Vector3> where, float speed)
    {
        if (!Exists(Target) && !Seek())
        {
            Go(Idle);
            return;
        }
        UpdateDirection();
        FlyAlong(where(Target!) - Target!.Transform.Position + Target.Legs.LogicPosition.vec3 - NowPos - AimPoint, speed);
    }

    private void Deliver()
    {
        Carry(false);
        if (Fire(Parcel, _parcel, Ahead) is not DropBullet parcel) return;
        parcel.FreeDISTANCE = Fall;
        parcel.Throw(Drift * Ahead);
    }
}
