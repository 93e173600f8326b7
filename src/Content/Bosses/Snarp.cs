using static Varno.Content.Bosses.Snarp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A pencil sharpener who worries about round things: rushes until a wall throws him back, and aims his long arm to shoot four points.</summary>
public class Snarp : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Die }

    private const int Touch = 0, Rush = 1, Point = 2, Shots = 4, Shavings = 12, WallLock = 3000;
    /// <summary>Degrees from straight up, toward where he looks.</summary>
    private const float Level = 90, Highest = 30, Lowest = 140, Turn = 0.3f, Grown = 0.3f, Crash = 2;
    /// <summary>Thousandths a second.</summary>
    private const int RushSpeed = 7500, BackSpeed = 2000, BackRise = 4000;
    private static readonly Vector3 Shoulder = new(0, 1.9f, 0);
    private static readonly Weights<MainStatus> Moves = new((Skill0, 10), (Skill1, 30));

    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("L Arm")] private readonly Transform _arm = null!;
    [Part("Pencil")] private readonly Transform _pencil = null!;

    private float _angle;

    public Snarp() => BodySlot = Touch;

    protected override void Statuses()
    {
        Enters(Debut);
        On(Debut, 3, "debut").Times(Shavings, 0.5f / Shavings, () => Effect("fxuse_trail_wood", AimPosition)).Then(StartFight);
        CallsCompany(20);
        Readies("snarp_ready");
        Rests(Idle);
        Reaches([Skill0], up: OnLedge);
        Move(Skill0, "run").Strikes(Rush, _rush).Hums("snarp_rush_lp").Trails("wood").Enter(() => Advance(RushSpeed)).Until(() => Controller.Collisions.left || Controller.Collisions.right).Then(2);
        On(Skill0, "run_start").Hums("snarp_rush_lp").Then(1);
        On(Skill0, 2, "hurt_loop").Enter(Bounce).Until(() => Grounded && Played > 1).Then(3);
        On(Skill0, 3, "run_end").Enter(() => { StopX(); Sound("snarp_turn"); }).Then(() => { base.UpdateDirection(-Side); Go(Idle); });
        Move(Skill1, "skill_02").Each(() => { Aim(); GrowPoint(); }).Times(Shots, 1, Shoot, Grown).Until(() => Played > Shots);
        On(Skill1, "skill_02_start").Enter(() => _angle = Level).Each(Aim).Then(1);
        Dies(Die).At(0.4f, Explode);
    }

    protected override Enum NextMove() => Vary(Moves);

    /// <summary>He turns round at walls, and for nobody.</summary>
    protected override void UpdateDirection(int force = 0)
    {
        if (force != 0) base.UpdateDirection(force);
    }

    private void Bounce()
    {
        Motion.Velocity = new(-Side * BackSpeed, BackRise, 0);
        LockWalls(WallLock);
        Sound("snarp_bump");
        Shake(Crash);
    }

    /// <summary>The arm follows whoever it is meant for, never quite up and never quite down.</summary>
    private void Aim()
    {
        Vector3 way = Toward(NowPos + Shoulder);
        bool isBehind = way.X * Side < 0;
        float to = isBehind ? way.Y > 0 ? Highest : Lowest : Math.Clamp(SteadyMath.Atan2(way.X * Side, way.Y) * (180 / MathF.PI), Highest, Lowest);
        _angle = float.Lerp(_angle, to, Turn);
    }

    /// <summary>After each shot.</summary>
    private void GrowPoint() => _pencil.SceneObject.IsOn = Played % 1 is < Grown or > 0.6f;

    private void Shoot()
    {
        float angle = _angle * MathF.PI / 180;
        var way = new Vector3(Side * SteadyMath.Sin(angle), SteadyMath.Cos(angle), 0);
        Sound("snarp_shot");
        Fire(Point, NowPos + Shoulder + 1.6f * way, way);
    }

    /// <summary>His arm points after all other motion.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame && Is(Skill1)) _arm.LocalEuler = new(_angle - 180, 0, 0);
    }
}
