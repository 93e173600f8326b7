using static Varno.Content.Mobs.SootSnail.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Clings to any surface and goes along it step by step: a look, a short step, a rest, and a shot at whoever it sees. It stays on its round.</summary>
public class SootSnail : ClingingEnemy
{
    public enum MainStatus { Idle, Walk, Atk }

    private const int WalkSpeed = 4000, Pause = 5, Step = 4, Gun = 1;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _chimney = null!;

    private Vector3[] _points = [];

    public SootSnail() => AimPoint = new(0, 0.5f, 0);

    /// <summary>It never leaves these points behind.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points)
    {
        if (points.Length > 1) _points = points;
    }

    protected override void OnSpawned()
    {
        base.OnSpawned();
        bDeadShock = false;
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _points = [];
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Until(static () => true).Then(Walk);
        On(Walk, "run_loop").Enter(Choose).Ticks(Pause).Then(1);
        On(Walk, 1).Enter(() => Creep(WalkSpeed)).Ticks(Step).Then(2);
        On(Walk, 2).Enter(() => Creep(0)).Until(() => Played > 1).Then(() => Go(Target is { } prey && Exists(prey) ? Atk : Walk));
        On(Atk, "skill_01").Sounds("snail_puff").Enter(Aim).At(0.4f, Shoot).Then(Walk);
    }

    private void Choose()
    {
        Creep(0);
        if (Seek()) UpdateDirection();
        if (_points.Length > 0)
            if (Array.TrueForAll(_points, p => Along(p) > Along(NowPos))) UpdateDirection(1);
            else if (Array.TrueForAll(_points, p => Along(p) < Along(NowPos))) UpdateDirection(-1);
        if (!GoesOn(WalkSpeed)) UpdateDirection(-Side);
    }

    /// <summary>Whoever has gone past it meanwhile sees its eyes all the same.</summary>
    private void Aim()
    {
        Creep(0);
        if (Seek()) UpdateDirection();
    }

    private float Along(Vector3 place) => Surface is WallSide.Left or WallSide.Right ? place.Y : place.X;

    /// <summary>The stove in it goes up a moment after its house.</summary>
    protected override void Explosion()
    {
        base.Explosion();
        FxManager.Instance.Play("fxuse_snailstove_000", _chimney.Position, Quaternion.Identity);
    }

    private void Shoot() => Fire(Gun, _chimney, Seek() ? Middle(Target!) - _chimney.Position : Ahead);
}
