using static Varno.Content.Mobs.SconceToad.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Sits on a floor, a wall or a ceiling, the nearest one unless its stage says which, and spits at a slant, to the side where somebody is.</summary>
public class SconceToad : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, DetectAndShoot }

    private const int Wax = 1;
    private const float Reach = 100;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _mouth = null!;

    private bool _isNew;

    public SconceToad() => AimPoint = new(0, 0.5f, 0);

    protected override int? SeesBy => Wax;

    protected override void OnSpawned()
    {
        _isNew = Motion.IsFixed = true;
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(() => { if (IsReady(Wax) && Seek()) Decide(DetectAndShoot); });
        On(DetectAndShoot, "skill_01").Sounds("sconce_spit").At(0.3f, Spit).Then(Idle);
    }

    protected override bool ClingsOn => true;

    /// <summary>Its first tick is for taking hold: the stage may still have shifted it after it came.</summary>
    public override void LogicUpdate()
    {
        if (_isNew && Activate)
        {
            _isNew = false;
            if (Surface == WallSide.Down) TakeSurface(StickWall.None, Reach);
            Motion.IsFixed = true;
        }
        else base.LogicUpdate();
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
