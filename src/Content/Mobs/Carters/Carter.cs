using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Carter with a gun of some kind: he walks up to whoever comes, aims for a moment, empties his gun, and kneels down to load it.</summary>
public partial class Carter : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Walk = 2, Crouch = 5, Fall = 7, Dead, Hurt, Summon, SpecialMotion, EventIdle = 1000 }

    private const int Horn = 1;
    protected const int Hand = 0;
    // Phases of his statuses.
    protected const int Lands = 1, Patrols = 2, Aims = 4, Shoots = 5;
    protected const int StepSpeed = 2500, WalkSpeed = 4375;
    private const int CallPause = 10_000;
    /// <summary>Where his horn is, from his middle: so far ahead, so far up.</summary>
    private static readonly Vector2 HornPlace = new(0.6f, 0.4f);
    private const float Warning = 0.5f, HornTime = 0.4f, TooNear = 2.25f, Turning = 0.3f;
    /// <summary>Milliseconds after a shot.</summary>
    private const int LowersGun = 550;

    /// <summary>He calls others now and then.</summary>
    [TemplateField] public bool Calls;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    private readonly VarnoTimer _sinceCall = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private readonly Queue<Vector3> _way = [];
    private int _rests;
    private bool _hasAimed;

    public Carter() => (AimPoint, FallDownSE) = (new(0, 0.9f, 0), ["EnemySE", "em007_vorthel02"]);

    protected override bool SeeksFarOff => true;

    /// <summary>He has the motions of heroes, and stands as they do: turned any further, his gun would point at the viewer.</summary>
    protected override float View => AnimatorBase.SideView;
    /// <summary>How near he comes before he stands still, and how much nearer once he walks.</summary>
    protected float Near { get; set; }
    protected virtual float Nearer => Holds is WeaponType.Spray or WeaponType.SprayHeavy ? 3 : 1;
    protected Vector3 Muzzle => _muzzles[0].Position;
    private SKILL_TABLE Row => EnemyWeapons[Hand].BulletData!;
    /// <summary>It cools by itself, and he needn't kneel for that.</summary>
    private bool IsHot => EnemyWeapons[Hand].ForceLock;
    private bool HasLoweredGun => EnemyWeapons[Hand].LastUseTimer.GetMillisecond() > LowersGun;

    /// <summary>Those of a kind walk a way once before they look for anybody.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points)
    {
        if (points.Length < 2 || AiState != AI_STATE.mob_004) return;
        foreach (Vector3 point in points) _way.Enqueue(point);
        SetPositionAndRotation(points[0] with { Y = NowPos.Y }, Side < 0);
    }

    protected override void OnSpawned()
    {
        (_hasAimed, _rests) = (false, 0);
        FillMagazine(Hand);
        _sinceCall.TimerStop();
        ShowArms(true);
        Near = Holds switch
        {
            WeaponType.Melee => 2.4f,
            // Those of a kind keep away as far as their guns reach, nearly.
            _ when AiState == AI_STATE.mob_003 => Row.f_DISTANCE * 0.8f,
            WeaponType.Spray or WeaponType.SprayHeavy => Row.f_DISTANCE * 1.2f,
            _ => 5,
        };
        Animator!.SetFloat(AnimatorBase.hashEquip, int.Log2((int)Holds) + 1);
        Animator.SetFloat(AnimatorBase.hashSpeedMultiplier, 1);
        Animator.SetFloat(AnimatorBase.hashDirection, 0.5f);
        Go(Waits ? EventIdle : Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        ShowArms(false);
        _way.Clear();
        _wakes = Nobody;
        CalmDown();
    }

    /// <summary>Whatever he does, he falls when his floor goes. A gun that he leaves alone for a while is full again.</summary>
    public override void LogicUpdate()
    {
        if (InGame && Activate && !IsStun && !HasFloor && !Is(Fall) && !Is(EventIdle)) Go(Fall);
        base.LogicUpdate();
        if (!InGame || !Activate) return;
        EnemyWeapons[Hand].UpdateMagazine();
        if (HasLoweredGun && !CheckActStatus((int)Idle, Aims)) Spin(false);
    }

    protected override void Statuses()
    {
        On(Idle, "stand_loop").Enter(StopX).Enter(() => HoldUp(true)).Each(Choose);
        On(Idle, Lands, "landing").Enter(StopX).Enter(() => FxManager.Instance.Play("OBJ_LAND", NowPos, Quaternion.Identity)).Then(Idle);
        On(Walk, "run_start").Enter(() => Advance(StepSpeed)).Each(WalkOn).Then(1);
        On(Walk, 1, "run_loop").Enter(() => Advance(WalkSpeed)).Each(WalkOn);
        On(Walk, Patrols, "run_loop").Enter(() => Advance(WalkSpeed)).Each(GoRound);
        On(Fall, "fall_loop").Enter(StopX).Until(() => Grounded).Then(Idle, Lands);
        On(Summon, "enemy_summon0").Enter(StopX).Then(1);
        On(Summon, 1, "stand_loop").Enter(() => { _sinceCall.TimerStart(); VarnoBattleUtility.CallSummonEnemyEvent(Transform, SummonEventID); }).For(1).Then(Idle);
        On(MainStatus.Hurt, "damage_loop").Enter(Stop);
        Stunned(MainStatus.Hurt, Fall);
        On(SpecialMotion, "stand_loop").Enter(StopX).Enter(() => HoldUp(false)).Until(() => Played > 0.5f).Then(1);
        On(SpecialMotion, 1, "blow_horn").At(HornTime, Blow).Then(2);
        On(SpecialMotion, 2, "stand_loop").For(1).Then(() => { if (!Plays()) Go(Idle); });
        Attacks();
        Waiting();
    }

    /// <summary>Lists how he fights.</summary>
    protected virtual void Attacks()
    {
        On(Idle, Aims, "stand_atk").Sounds("carter_aims").Enter(StopX).Enter(() => Spin(true)).Each(() => Aim()).For(Warning).Then(() => { _hasAimed = true; Go(Idle, Shoots); });
        On(Idle, Shoots, "stand_atk").Each(ShootOn);
        On(Crouch, "crouch_start").Enter(StopX).Then(1);
        On(Crouch, 1, "crouch_loop").Until(() => EnemyWeapons[Hand].LastUseTimer.GetMillisecond() >= Row.n_RELOAD).Then(2);
        On(Crouch, 2, "crouch_end").Enter(() => FillMagazine(Hand)).Then(Idle);
    }

    /// <summary>Whether somebody is too far away to fight him from here.</summary>
    protected bool MustWalk => (AiState != AI_STATE.mob_002 || Waits) && Target is { } prey && DistanceX(prey) > Near && GetsNearer(prey, WalkSpeed);
    private bool HasFloor => Grounded || Controller.BelowInBypassRange.Found;

    protected virtual void Choose()
    {
        if (_way.Count > 0) Go(Walk, Patrols);
        else if (Seek())
        {
            UpdateDirection();
            if (MustWalk) Go(Walk);
            else if (Calls && (!_sinceCall.IsStarted() || _sinceCall.GetMillisecond() > CallPause)) Go(Summon);
            else Attack();
        }
    }

    /// <summary>Every magazine begins with a moment in which he only aims.</summary>
    protected virtual void Attack()
    {
        if (!IsHot) Go(Idle, _hasAimed ? Shoots : Aims);
    }

    protected virtual void Reload() => Go(Crouch);

    /// <summary>So often, in percent, he blows a horn before he loads his gun, and then perhaps once more. All players hear it.</summary>
    protected virtual int Loud => 0;
    /// <summary>His gun is empty, or his tongs are tired.</summary>
    protected void Rest()
    {
        if (!Plays()) Reload();
    }

    private bool Plays()
    {
        if (Loud == 0 || (uint)Fight.SeedOf($"{sNetSerialID},{_rests++}") % 100 >= Loud) return false;
        Go(SpecialMotion);
        return true;
    }

    private void Blow()
    {
        PlaySE("EnemySE", "carter_horn");
        Seek();
        UpdateDirection();
        Vector3 horn = AimPosition + new Vector3(HornPlace.X * Side, HornPlace.Y, 0);
        Vector3 way = Target is { } prey && Exists(prey) ? (Middle(prey) - horn) with { Z = 0 } : Ahead;
        // Somebody may stand between him and his horn.
        Fire(Horn, horn, way.X * Side > 0 ? way : Ahead);
    }

    private void WalkOn()
    {
        if (Target is not { } prey || !Exists(prey) || DistanceX(prey) < Near - Nearer || IsStopped) Go(Idle);
    }

    /// <summary>From point to point, and one shot at the end.</summary>
    private void GoRound()
    {
        if (!_way.TryPeek(out Vector3 next))
        {
            Target = null;
            Fire(Hand, Muzzle, Ahead);
            Go(Idle);
            return;
        }
        float way = next.X - NowPos.X;
        if (MathF.Abs(way) * 1000 < WalkSpeed * GameLogicUpdateManager.m_fFrameLen || AtWall && way * Side > 0) _way.Dequeue();
        else UpdateDirection(MathF.Sign(way));
        Advance(WalkSpeed);
    }

    private void ShootOn()
    {
        Vector3 way = Aim();
        if (IsEmpty(Hand))
        {
            if (!HasLoweredGun) return;
            _hasAimed = false;
            if (IsHot) Go(Idle);
            else Rest();
        }
        else if (AimsFreely && (!Seek() || MustWalk)) Go(Idle);
        else PassMagazine(Hand, () =>
        {
            Spin(true);
            // It also meets whoever stands so close that the muzzle is behind him.
            foreach (Transform muzzle in _muzzles) Fire(Hand, Target is { } prey && Exists(prey) && DistanceX(prey) < MathF.Abs(muzzle.Position.X - NowPos.X) ? AimPosition : muzzle.Position, way);
            Animator!.Play(NameHash.Of("stand_atk"), 0, 0);
        });
    }

    /// <summary>Points his gun at his target, and tells where that is.</summary>
    private Vector3 Aim()
    {
        Vector3 way = WayToShoot();
        float now = Animator!.GetFloat(AnimatorBase.hashDirection), due = SteadyMath.Acos(Math.Clamp(way.Y, -1, 1)) / MathF.PI;
        Animator.SetFloat(AnimatorBase.hashDirection, float.Lerp(now, due, Turning));
        return way;
    }

    /// <summary>He looks for somebody himself.</summary>
    protected virtual bool AimsFreely => true;

    protected virtual Vector3 WayToShoot()
    {
        if (Target is not { } prey || !Exists(prey)) return Ahead;
        UpdateDirection();
        Vector3 goal = Middle(prey), from = Vector3.Distance(goal, Muzzle) > TooNear ? Muzzle : AimPosition;
        return (goal - from) with { Z = 0 } is var way && way != Vector3.Zero ? Vector3.Normalize(way) : Ahead;
    }
}
