using static Varno.Content.Bosses.Rask.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Rushes at whoever is far, along a line that shows how far, and grabs with both hands. She also leaps, spits embers, and throws a coal that follows.</summary>
public class Rask : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Run, Jump, Punch, Shoot, Plasma, Dead }

    private const int Claw = 0, Rush = 1, Ember = 2, Plume = 3;
    private const int RushSpeed = 20_000, Short = 3000;
    private const float Far = 3.2f, Reach = 1.5f, LineTime = 1, Snap = 60, Landed = 0.1f;
    private static readonly Vector3 Waist = new(0, 1, 0), Steep = new(0.25881895f, 0.9659258f, 0);
    private static readonly Weights<MainStatus> Near = new((Jump, 100), (Punch, 400), (Shoot, 300), (Plasma, 200)), Away = new((Jump, 100), (Run, 400), (Shoot, 300), (Plasma, 200));

    [Part("Claw")] private readonly CollideBullet _claw = null!;
    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("ShootPoint")] private readonly Transform _mouth = null!;

    /// <summary>Thousandths a second.</summary>
    [TemplateField] public int JumpSpeed = 80_000;

    /// <summary>Who leans on her isn't hurt.</summary>
    public Rask() => BodySlot = NoBody;

    private Vector3 Mouth => _mouth.Position with { Z = 0 };

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("rask_ready");
        Rests(Idle).Enter(Harmless);
        Reaches([Run, Plasma], up: OnLedge);
        Reaches([Punch], far: Far, up: OnLedge);
        Move(Run, "run", warns: () => Warn(NowPos + Waist, TargetPos.vec3 with { Y = NowPos.Y + Waist.Y }, LineTime))
            .Strikes(Rush, _rush).Trails("iron").Enter(() => { Advance(RushSpeed); Sound("rask_rush"); }).Until(() => AtWall || (TargetPos.x - Controller.LogicPosition.x) * Side < Short).Then(() => { StopX(); Go(Punch); });
        Move(Punch, "skill_01").At(0.13f, Grab).At(0.6f, Grab);
        Move(Shoot, "skill_03").At(0, Spit).At(0.5f, Spit).At(1.06f, Spit).Until(() => Played > 1.5f);
        Move(Plasma, "skill_02").At(0.19f, () => { Fire(Plume, Mouth, Steep with { X = Side * Steep.X }); Sound("osk_leap"); });
        Lands(Jump, Move(Jump, "jump", "landing").Enter(() => LeapTo(Quarry.X, JumpSpeed)));
        // Only what is under her as she comes down counts.
        On(Jump, 2, "landing").Enter(() => { StopX(); Body(Rush); }).At(Landed, Harmless).Then(Idle);
        Dies(Dead).At(0.4f, Explode);
    }

    protected override Enum NextMove() => Vary(DistanceX(Target!) > Far ? Away : Near);

    /// <summary>Her arms shut before her: whoever stands there in that moment is caught.</summary>
    private void Grab()
    {
        _claw.Transform.LocalPosition = Reach * Ahead;
        Arm(_claw, Claw);
        _claw.SetDuration((long)Snap);
        Effect("fxuse_rask_snap", NowPos + Reach * Ahead + Waist);
        Sound("rask_snap");
    }

    private void Spit()
    {
        UpdateDirection();
        FireAt(Ember, Mouth);
        Sound("rask_spit");
    }
}
