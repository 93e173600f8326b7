using static Varno.Content.Mobs.SconceToad.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Sits on the nearest surface, floor, wall or ceiling, and spits at a slant, to the side where somebody is.</summary>
public class SconceToad : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, DetectAndShoot }

    private const int Wax = 1;
    private const float Reach = 100, Half = 0.5f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _mouth = null!;

    private Vector2 _up;
    private bool _isNew;

    public SconceToad() => AimPoint = new(0, 0.5f, 0);

    protected override int? SeesBy => Wax;

    protected override void OnSpawned()
    {
        _isNew = Motion.IgnoreGravity = true;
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
        if (_isNew && Activate) Stick();
        else base.LogicUpdate();
    }

    private void Stick()
    {
        (float nearest, Vector3 place) = (Reach, NowPos);
        (_isNew, _up) = (false, Vector2.UnitY);
        foreach (Vector2 way in (ReadOnlySpan<Vector2>)[-Vector2.UnitY, Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX])
            if (VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y + Half), way, nearest, Layers.Mask("Block", "SemiBlock"), Transform) is { Found: true } wall)
                (nearest, place, _up) = (wall.Distance, new(wall.Point, 0), -way);
        Controller.SetLogicPosition(new VInt3(place));
        Transform.LocalEuler = new(0, 0, SteadyMath.Atan2(-_up.X, _up.Y) * (180 / MathF.PI));
    }

    private void Spit()
    {
        if (!Seek()) return;
        // Along the surface, to the side of its target.
        Vector2 along = new(_up.Y, -_up.X);
        Vector3 way = Target!.Transform.Position - NowPos;
        if (way.X * along.X + way.Y * along.Y < 0) along = -along;
        Fire(Wax, _mouth, new(_up + along, 0));
    }
}
