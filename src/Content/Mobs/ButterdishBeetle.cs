using static Varno.Content.Mobs.ButterdishBeetle.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies its round behind a lid that keeps off what comes from ahead. From time to time it stops, opens it, shoots, and shuts it again.</summary>
public class ButterdishBeetle : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Fly, Shoot = 3 }

    private const int Gun = 1, UsualSpeed = 3000, Sideways = 50, Turns = 1;
    private const float TurnTime = 0.8f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    private readonly Patrol _round = new();
    [Tick] private int _opens;

    public ButterdishBeetle() => AimPoint = new(0, 0.6f, 0);

    private WeaponStruct Shots => EnemyWeapons[Gun];
    private static int Frame => GameLogicUpdateManager.GameFrame;

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => _round.Set(loop, speed > 0 ? speed : UsualSpeed, points);

    protected override int? SeesBy => Gun;

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        Arm(_body, 0);
        SoundSource.ActivePlaySE("EnemySE02", "em027_deathguard_lp");
        SetOut();
    }

    protected override void OnGone()
    {
        base.OnGone();
        PlaySE("EnemySE02", "em027_deathguard_stop");
        _round.Clear();
    }

    protected override void Statuses()
    {
        Flies().Until(() => Frame > _opens).Then(() => { Stop(); Decide(Shoot); });
        On(Shoot, "open").Sounds("beetle_lid").Enter(Open).Then(1);
        On(Shoot, 1, "open_loop").Each(Spit).Until(() => Shots.MagazineRemain <= 0).Then(2);
        On(Shoot, 2, "shut").Then(SetOut);
    }

    public override bool IsGuarded(Vector3 way) => Is(Fly) && way.X * Side < 0;

    /// <summary>Lists its way along its round, and how it stops to turn to the other side.</summary>
    protected Phase Flies()
    {
        On(Fly, Turns, "idle_loop").Enter(Stop).TurnsRound(TurnTime).Then(Fly);
        return On(Fly, "idle_loop").Each(FlyOn);
    }

    private void SetOut()
    {
        _opens = Frame + (int)(Shots.BulletData!.n_RELOAD / GameLogicUpdateManager.m_fFrameLenMS);
        Go(Fly);
    }

    private void FlyOn()
    {
        Motion.Velocity = _round.Velocity(Controller);
        if (Math.Abs(Motion.Velocity.x) > Sideways && Math.Sign(Motion.Velocity.x) != Side) Go(Fly, Turns);
    }

    private void Open()
    {
        Stop();
        Shots.MagazineRemain = Shots.BulletData!.n_MAGAZINE;
        // A friend's game may be in the middle of its turn.
        Face(Side);
        Seek();
        // On its round it looks the way that it flies.
        if (_round.Speed == 0) UpdateDirection();
    }

    /// <summary>With nobody before it, it shuts its lid at once.</summary>
    private void Spit()
    {
        if (Target is not { } prey || !Exists(prey) || IsBehind(prey)) Shots.MagazineRemain = 0;
        else if (AiTimer.GetMillisecond() >= Shots.BulletData!.n_FIRE_SPEED)
        {
            Fire(Gun, _muzzle, Middle(prey) - _muzzle.Position);
            Shots.MagazineRemain--;
            AiTimer.TimerStart();
        }
    }
}
