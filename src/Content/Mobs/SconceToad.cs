using static Varno.Content.Mobs.SconceToad.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Sits on a floor, a wall or a ceiling, the nearest one unless its stage says which, and spits at a slant, to the side where somebody is.</summary>
public class SconceToad : ClingingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, DetectAndShoot }

    private const int Wax = 1;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _mouth = null!;

    public SconceToad() => AimPoint = new(0, 0.5f, 0);

    protected override int? SeesBy => Wax;
    protected override float HoldWithin => 100;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Motion.IsFixed = true;
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(() => { if (IsReady(Wax) && Seek()) Decide(DetectAndShoot); });
        On(DetectAndShoot, "skill_01").Sounds("sconce_spit").At(0.3f, Spit).Then(Idle);
    }

    private void Spit()
    {
        if (!Seek()) return;
        // Along the surface, to the side of its target.
        Vector3 along = new(Headward.Y, -Headward.X, 0);
        if (Vector3.Dot(Target!.Transform.Position - NowPos, along) < 0) along = -along;
        Fire(Wax, _mouth, Headward + along);
    }
}
