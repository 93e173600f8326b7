using static Varno.Content.Mobs.ShutterBeetle.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hovers between floor and ceiling. When it has seen somebody it opens its shutters, aims, shoots, aims once more, shoots, and shuts them.</summary>
public class ShutterBeetle : PhasedEnemy
{
    public enum MainStatus { Idle, Aim, HURT }

    private const int Pause = 2000;
    private const float Height = 1, Reach = 1.5f, AimTime = 0.5f, Turning = 0.12f;

    [Part("Gun")] private readonly AimSolver _gun = null!;
    [Part("Muzzle")] private readonly Transform _muzzle = null!;
    [Part("Sight")] private readonly Transform _sight = null!;

    private readonly Bobbing _hover = new(1);
    /// <summary>Its aim swings from one place to the other.</summary>
    private Vector3 _from, _to;
    private float _swung;

    public ShutterBeetle() => AimPoint = new(0, 0.55f, 0);

    protected override int? SeesBy => 0;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _gun.Target, _gun.Weight) = (true, _sight, 0);
        float up = Free(Vector2.UnitY, Height), down = Free(-Vector2.UnitY, 0), middle = NowPos.Y;
        // Where only one of them is near it keeps off from that one.
        if (up < Reach && down == Reach) down = 2 * Reach - up;
        else if (down < Reach && up == Reach) up = 2 * Reach - down;
        _hover.Between(middle - down, middle + up);
        Go(Idle);
    }

    private float Free(Vector2 way, float from) =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y + from), way, Reach, Controller.collisionMask, Transform) is { Found: true } hit ? hit.Distance : Reach;

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(Hover).Until(() => AiTimer.GetMillisecond() > Pause && Seek()).Then(Aim);
        On(Aim, "open").Sounds("shutter_open").Enter(Stop).For(AimTime).Then(1);
        On(Aim, 1, "open_loop").Enter(Lock).Each(Turn).For(AimTime).Then(() => Shoot(2));
        On(Aim, 2, "open_loop").Enter(Lock).Each(Turn).For(AimTime).Then(() => Shoot(3));
        On(Aim, 3, "shut").For(AimTime).Then(Idle);
        On(HURT, "hurt_loop").Enter(Stop);
        Stunned(HURT, Idle);
    }

    private void Hover()
    {
        _gun.Weight = Math.Max(0, _gun.Weight - Turning);
        Motion.Velocity.y = _hover.SpeedFrom(NowPos.Y);
    }

    private void Lock()
    {
        if (!Seek())
        {
            Go(Aim, 3);
            return;
        }
        UpdateDirection();
        (_to, _swung) = (Middle(Target!), 0);
        _from = _gun.Weight > 0 ? _sight.Position : _to;
        Turn();
    }

    private void Turn()
    {
        _swung = Math.Min(1, _swung + Turning);
        (_gun.Weight, _sight.Position) = (Math.Max(_gun.Weight, _swung), Vector3.Lerp(_from, _to, _swung));
    }

    private void Shoot(int next)
    {
        Fire(0, _muzzle, _sight.Position - _muzzle.Position);
        Go(Aim, next);
    }
}
