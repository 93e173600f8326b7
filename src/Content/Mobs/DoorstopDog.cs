using static Varno.Content.Mobs.DoorstopDog.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A doorstop that is called to a fight: one shot from its tail, or a run to the next wall. It goes when its master falls.</summary>
public class DoorstopDog : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 = 2, Skill1 }

    private const int Body = 0, Tail = 1, Rush = 2, RushSpeed = 9000;
    private const float IdleWaitTime = 2, Crash = 2;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _tail = null!;
    [Part("Dust")] private readonly ParticleSystem _dust = null!;

    private Vector3 _aim;

    public DoorstopDog() => (AimPoint, Entrance, Breaks, Burst) = (new(0, 0.4f, 0), (DoorOfLight, 0.5f), false, DoorOfLight);

    /// <summary>Who has called it.</summary>
    public EnemyControllerBase? Master { get; set; }

    protected override void OnSpawned()
    {
        bDeadShock = false;
        Arm(_body, Body);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        Master = null;
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).For(IdleWaitTime).Then(Choose);
        On(Skill0, "skill_01_start").Sounds("dog_tail").Enter(Aim).Then(1);
        On(Skill0, 1, "skill_01_end").At(0.2f, () => Fire(Tail, _tail, _aim - _tail.Position)).Then(Idle);
        On(Skill1, "skill_02_start").Sounds("dog_growl").Enter(StopX).Then(1);
        On(Skill1, 1, "skill_02_loop").With(_dust).Enter(Run).Until(() => AtWall).Then(2);
        On(Skill1, 2, "skill_02_end").Enter(Stumble).Then(Idle);
    }

    public override void LogicUpdate()
    {
        if (InGame && Master is { Hp: < 1 }) Kill();
        else base.LogicUpdate();
    }

    private void Choose()
    {
        if (!CheckHost()) return;
        bool reaches = Seek() && Vector3.Distance(Middle(Target!), _tail.Position) < EnemyWeapons[Tail].BulletData!.f_DISTANCE;
        Decide(reaches && VarnoBattleUtility.Random(0, 2) == 0 ? Skill0 : Skill1);
    }

    private void Aim()
    {
        StopX();
        UpdateDirection(TargetSide);
        _aim = Seek() ? Middle(Target!) : NowPos + 4 * Ahead;
    }

    private void Run()
    {
        if (Seek()) UpdateDirection();
        else UpdateDirection(-Side);
        Advance(RushSpeed);
        Arm(_body, Rush);
    }

    private void Stumble()
    {
        StopX();
        Arm(_body, Body);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Crash);
    }
}
