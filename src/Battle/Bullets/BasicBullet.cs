namespace Varno.Battle;

/// <summary>A shot that flies: straight, in waves, back to its shooter, off walls or after a target, until it hits or has flown far enough.</summary>
public class BasicBullet : BulletBase, IManagedFixedUpdateBehavior, IContactHandler2D
{
    private enum Phase { Flies, Splashes, Returns, Ends }

    /// <summary>However wide it is, walls stop only its core: so it flies along the street.</summary>
    private const float Home = 1, TurnPerPower = 7.2f, Core = 0.25f;

    private static readonly Collider2D[] Near = Physics2D.Room<Collider2D>(8);
    private static readonly Hit2D[] Ahead = Physics2D.Room<Hit2D>(32);

    /// <summary>Half its length and height.</summary>
    [TemplateField] public float DefaultRadiusX = Core, DefaultRadiusY = Core;
    /// <summary>One that returns may grow on its way out, and shrink again on its way back: how many times its size it is where it turns.</summary>
    [TemplateField] public float TurnScale = 1;

    /// <summary>Seconds since it began, without those in which the game was paused or a script held everybody.</summary>
    protected float Age { get; set; }
    /// <summary>How far it has flown.</summary>
    protected float Flown { get; set; }
    /// <summary>Flies so far instead of its row's distance, once.</summary>
    public float FreeDISTANCE;

    private readonly List<Transform> _met = [];
    private readonly Rebound _rebound;
    private readonly Wave _wave = new();
    private CapsuleCollider2D _capsule = null!;
    private Body2D _body = null!;
    private BulletExtraCollision? _muzzleBox;
    /// <summary>How far from its muzzle the middle of its shooter is: a long gun reaches past whoever stands at him.</summary>
    internal float Barrel;
    private Phase _phase;
    private Vector3 _before, _burstsAt;
    private int _splashTick;
    /// <summary>So many of those it has met have shown it already, or are the wall that it came from.</summary>
    private int _shown;

    private readonly Func<IAimTarget, bool> _isOpen;

    /// <summary>Hits of all shots of one pull of the trigger, by target.</summary>
    private Dictionary<Transform, int> Hits { get; set; } = [];

    public BasicBullet() => (_rebound, _isOpen) = (MakeRebound(), IsOpen);

    private protected virtual Rebound MakeRebound() => new();

    int IContactHandler2D.ContactMask => UseMask;
    private SKILL_TABLE Row => GetBulletData;

    protected override void OnCreated()
    {
        base.OnCreated();
        _body = SceneObject.GetOrAdd<Body2D>();
        _body.FullKinematicContacts = true;
        _capsule = SceneObject.GetOrAdd<CapsuleCollider2D>();
        (_capsule.IsTrigger, _capsule.Vertical, _capsule.ComponentEnabled) = (true, false, false);
        if (SceneObject.Get<EffectInfo>() is { HitRadius: > 0 and var radius }) DefaultRadiusX = DefaultRadiusY = radius;
    }

    public override void Active(Vector3 pPos, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null)
    {
        Seek(pTarget);
        base.Active(pPos, pDirection, pTargetMask, pTarget);
    }

    public override void Active(Transform pTransform, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null)
    {
        Seek(pTarget);
        base.Active(pTransform, pDirection, pTargetMask, pTarget);
    }

    private void Seek(IAimTarget? target)
    {
        if (!Seeks && (ShotLine)Row.n_SHOTLINE != ShotLine.Burst) return;
        Target = target;
        if (Seeks) Finder?.UpdateAimRange(GetTrackingData!.f_RANGE);
    }

    /// <summary>Another one of the same pull of the trigger, loaded and still to be started.</summary>
    protected internal virtual BasicBullet? Another()
    {
        if (Take(Row) is not BasicBullet twin) return null;
        twin.UpdateBulletData(Row, Owner);
        NameTwin(twin);
        CopyValues(twin);
        (twin.nAtk, twin.nZor, twin.nHit) = (nAtk, nZor, nHit);
        (twin.isSubBullet, twin.isMuteSE, twin.UseExtraCollider, twin.Hits) = (true, true, UseExtraCollider, Hits);
        twin.Barrel = Barrel;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_BULLET_REGISTER, (BulletBase)twin);
        return twin;
    }

    internal void Go(BasicBullet first, Vector3 way, float omega = 0) => Go(first.MasterTransform, first.MasterPosition, way, first.TargetMask, first.Target, omega);

    internal void Go(Transform? muzzle, Vector3 from, Vector3 way, int mask, IAimTarget? target, float omega)
    {
        if (omega != 0) _wave.Omega = omega;
        if (muzzle is not null && Exists(muzzle)) Active(muzzle, way, mask, target);
        else Active(from, way, mask, target);
    }

    /// <summary>It flies that way from now on.</summary>
    public void Aim(Vector3 way) => Turn(way);

    protected override void OnStart()
    {
        base.OnStart();
        UpdateManager.Instance.AddFixedUpdate(this);
        (_phase, Age, Flown, _before) = (Phase.Flies, 0, 0, Transform.Position);
        Grow(0);
        nThrough = Row.n_THROUGH / 100;
        Depart(null);
        _rebound.Begin(Transform.Position, Rebounds);
        _wave.Begin((ShotLine)Row.n_SHOTLINE, isSubBullet);
        if (!isSubBullet)
        {
            if (Row.n_NUM_SHOOT > 1 || Row.n_SHOTLINE != 0) Hits = [];
            Spread();
        }
        _capsule.ComponentEnabled = true;
        _capsule.Size = new(2 * DefaultRadiusX, 2 * DefaultRadiusY);
        _capsule.Offset = default;
        _body.Wake();
        if (TargetMask == VarnoLayerManager.Instance.PlayerUseMask && UseExtraCollider)
        {
            if (!Exists(_muzzleBox)) VarnoBattleUtility.AddBulletExtraCollision(this, out _muzzleBox);
            _muzzleBox!.Barrel = Barrel / Transform.LocalScale.X;
            _muzzleBox.ReachBack(0, DefaultRadiusY);
            _muzzleBox.AliveFrame = GameLogicUpdateManager.GameFrame + 1;
        }
        ShowUse();
    }

    /// <summary>Fires the others of one pull of the trigger.</summary>
    protected virtual void Spread() => Volley.Fire(this);

    /// <summary>In a talk all who fight stand still, and their shots with them. Without anybody to hit, a shot flies on and is soon gone.</summary>
    private static bool IsHeld => !StageHelper.Instance.bEnemyActive && Fight.Now.Foes.Exists(static f => f.mEnemy is { InGame: true, Hp: > 0 } foe && LockRangeObj.IsSeen(foe.Controller));

    public virtual void FixedUpdateFunc()
    {
        if (IsHeld) return;
        Age += GameTime.Delta;
        switch (_phase)
        {
            case Phase.Flies:
                if (_muzzleBox is { AliveFrame: > 0 } box && box.AliveFrame < GameLogicUpdateManager.GameFrame) box.AliveFrame = 0;
                Fly();
                if (_muzzleBox is { AliveFrame: > 0 } behind) behind.ReachBack(Flown / Transform.LocalScale.X, DefaultRadiusY);
                Follow();
                break;
            case Phase.Returns:
                Return();
                Follow();
                break;
            case Phase.Splashes when GameLogicUpdateManager.GameFrame > _splashTick: Finish(); break;
            case Phase.Ends: Finish(); break;
        }
    }

    protected float MayFly => FreeDISTANCE > 0 ? FreeDISTANCE : Row.f_DISTANCE;
    /// <summary>It has flown as far as it may.</summary>
    protected virtual bool IsOver => Flown > MayFly;
    /// <summary>It stands still and hits everybody around it.</summary>
    protected internal override bool IsBursting => _phase == Phase.Splashes;
    protected bool HasMet => _met.Count > 0;

    private void Fly()
    {
        Move();
        Grow(Flown);
        if (!IsOver) return;
        if (Row.n_ROLLBACK > 0)
        {
            // It turns where its way ends. Whoever was hit on the way out may be hit on the way back.
            Transform.Position -= Direction * (Flown - MayFly);
            Depart(null);
            _phase = Phase.Returns;
        }
        else Stop();
    }

    /// <summary>One step's way. The box reaches back over it, so that nothing thin is passed.</summary>
    protected virtual void Move()
    {
        _before = Transform.Position;
        float step = Speed * GameTime.Delta;
        if (_rebound.Turns(this, step, _capsule.Size.X, out Vector3 point, out Vector3 direction))
        {
            Sounds.Blocked();
            Transform.Position = point;
            Turn(direction);
            ComeOff(_rebound.Wall);
        }
        Transform.Position += Direction * step;
        Flown += step;
        if (_wave.IsOn) Transform.Position = _wave.Apply(Transform.Position, MasterPosition, Age);
        float length = Math.Max(step / Transform.LocalScale.X, 2 * DefaultRadiusX);
        _capsule.Size = new(length, 2 * DefaultRadiusY);
        _capsule.Offset = new(-(length / 2 - DefaultRadiusX), 0);
    }

    /// <summary>It stays where it is for this step.</summary>
    protected void Rest() => (_before, _capsule.Size, _capsule.Offset) = (Transform.Position, new(2 * DefaultRadiusX, 2 * DefaultRadiusY), default);

    private void Return()
    {
        Vector3 goal = MasterTransform is { } hand && Exists(hand) ? hand.Position : MasterPosition, way = (goal - Transform.Position) with { Z = 0 };
        float distance = way.Length();
        if (distance > 0) Turn(way / distance);
        Move();
        Grow(distance);
        if (distance < Home) Stop();
    }

    private void Grow(float distance)
    {
        if (TurnScale != 1 && Row.n_ROLLBACK > 0) Swell(float.Lerp(1, TurnScale, Math.Min(1, distance / MayFly)));
    }

    /// <summary>Its way is over: it bursts, or it ends with what it has met.</summary>
    /// <param name="up">So far above itself.</param>
    protected void Stop(float up = 0)
    {
        if (Row.f_RANGE == 0)
        {
            _phase = Phase.Ends;
            return;
        }
        (_phase, _splashTick, _burstsAt) = (Phase.Splashes, GameLogicUpdateManager.GameFrame + 1, ImpactPoint());
        (_capsule.Size, _capsule.Offset) = (new(2 * Row.f_RANGE), new(0, up));
    }

    private void Finish()
    {
        if (Row.n_THROUGH < 100)
            for (int i = 0; i < _met.Count; i++)
                if (Exists(_met[i])) CalcDmg(Row, _met[i]);
        bool burst = Row.f_RANGE != 0;
        if (_met.Count > _shown || burst) Impact(_met.Count == 0 || burst);
        if (!burst) EndHere();
        Ended();
        BackToPool();
    }

    /// <summary>It has come to its own end, not the stage's.</summary>
    protected virtual void Ended() { }

    /// <summary>Turns to its target, as its tracking row tells.</summary>
    protected virtual void Follow()
    {
        if (!Seeks || GetTrackingData is not { } tracking) return;
        float since = Age * 1000;
        if (since < tracking.n_BEGINTIME_1 || since >= tracking.n_ENDTIME_1) return;
        if (TurnsTo() is not { } goal) return;
        Vector3 way = goal - Transform.Position;
        float now = FloatMath.SignedAngle(Vector2.UnitX, new(Direction.X, Direction.Y)), off = FloatMath.SignedAngle(new(Direction.X, Direction.Y), new(way.X, way.Y));
        float turn = Math.Clamp(off, -GameTime.Delta * TurnPerPower * tracking.n_POWER, GameTime.Delta * TurnPerPower * tracking.n_POWER);
        (float sin, float cos) = SteadyMath.SinCos((now + turn) * (MathF.PI / 180));
        Turn(new(cos, sin, 0));
    }

    /// <summary>Where it turns to, if anywhere.</summary>
    protected virtual Vector3? TurnsTo() => Prey() is { } target ? target.AimTransform!.Position + target.AimPoint : null;

    /// <summary>Whom it flies at. Who has fallen waits in a pool, and comes again as somebody else: then it looks for another one.</summary>
    protected IAimTarget? Prey()
    {
        if (Target is StageObjBase { Hp: < 1 }) Target = null;
        if (!Exists(Target)) FindTarget(GetTrackingData?.n_TARGET ?? 0);
        return Target is { } target && Exists(target) && Exists(target.AimTransform) ? target : null;
    }

    /// <summary>1 prefers heroes, 2 whoever is nearest, all others foes.</summary>
    protected virtual void FindTarget(int preference)
    {
        if (refPBMShooter?.SOB is not { } shooter || Finder is not { } finder) return;
        if (shooter is VarnoCharacter && shooter.sNetSerialID != GameServerService.Instance.PlayerIdentify)
        {
            GetTargetByPerGameSaveData();
            return;
        }
        VarnoLayerManager layers = VarnoLayerManager.Instance;
        IAimTarget? foe = (TargetMask & 1 << layers.EnemyLayer) != 0 ? finder.GetClosestEnemy(_isOpen) : null, hero = (TargetMask & 1 << layers.PlayerLayer) != 0 ? finder.GetClosestPlayer() : null;
        IAimTarget? rival = shooter.SceneObject.Layer != layers.PvpPlayerLayer ? finder.GetClosestPvpPlayer(_isOpen) : null;
        Target = preference switch
        {
            1 => hero ?? rival ?? foe,
            2 => Nearer(Nearer(foe, hero), rival),
            _ => foe ?? hero ?? rival,
        };
        if (Target is not null) SendTargetMsg();

        IAimTarget? Nearer(IAimTarget? a, IAimTarget? b) => a is null ? b : b is null || Far(a) <= Far(b) ? a : b;
        float Far(IAimTarget who) => Vector3.DistanceSquared(who.AimPosition, Transform.Position);
    }

    /// <summary>What a hero has shot doesn't look for somebody below the floor or above a ceiling, where it would only hit the stone.</summary>
    private protected virtual bool IsOpen(IAimTarget who)
    {
        Vector3 way = who.AimPosition - Transform.Position;
        return Shooter is null || Has(BulletFlag.ThroughWall) || !PlayerAutoAimSystem.IsHidden(new(Transform.Position.X, Transform.Position.Y), new(way.X, way.Y), who);
    }

    void IContactHandler2D.Begin(in Contact2D contact) => TriggerHit(contact.Other);
    void IContactHandler2D.Stay(in Contact2D contact) => TriggerHit(contact.Other);
    void IContactHandler2D.End(in Contact2D contact) { }

    internal void TriggerHit(Collider2D col)
    {
        if (bIsEnd || IsHeld || VarnoGameManager.Instance.IsGamePause || !Counts(col)) return;
        Hit(_phase == Phase.Splashes ? col : First(col));
    }

    /// <summary>Shots pass triggers, the dead, whoever is held in a talk, and walls if their row says so.</summary>
    private bool Counts(Collider2D col)
    {
        int layer = 1 << col.SceneObject.Layer;
        if (col.IsTrigger || (layer & UseMask) == 0) return false;
        if ((layer & BlockMask) == 0) return StageHelper.Instance.bEnemyActive && col.SceneObject.Get<StageObjParam>()?.tLinkSOB is not { Hp: < 1 };
        return col.SceneObject.Get<StageHurtObj>() is not null ? !Has(BulletFlag.Ignore_StageHurtObj) : !Has(BulletFlag.ThroughWall) && (DefaultRadiusY <= Core || MeetsCore(col));
    }

    /// <summary>Of all that lies on this step's way, what it meets first: a door before the body behind it, and whoever stands before a wall. Of two in one place it is the same one in every game.</summary>
    private Collider2D First(Collider2D met)
    {
        Hit2D first = default;
        bool isOnWay = (1 << met.SceneObject.Layer & BlockMask) != 0;
        foreach (ref readonly Hit2D hit in Sweep(DefaultRadiusX, DefaultRadiusY, TargetMask & ~BlockMask))
        {
            Collider2D one = hit.Collider!;
            isOnWay |= ReferenceEquals(one, met);
            if (!Counts(one) || _met.Contains(one.Transform) || WasHitEnough(one)) continue;
            if (!first.Found || hit.Distance == first.Distance && string.CompareOrdinal(NameOf(one), NameOf(first.Collider!)) < 0) first = hit;
        }
        // Whoever stands between its shooter and the muzzle.
        if (!isOnWay) return met;
        // A wall that it touched before is one along which it flies, or on which it sits.
        foreach (ref readonly Hit2D wall in Sweep(MathF.Min(DefaultRadiusX, Core), MathF.Min(DefaultRadiusY, Core), BlockMask))
            if (wall.Distance > 0 && (!first.Found || wall.Distance < first.Distance) && Counts(wall.Collider!) && !_met.Contains(wall.Collider!.Transform)) return wall.Collider;
        return first.Collider ?? met;

        static string? NameOf(Collider2D part) => part.SceneObject.Get<StageObjParam>()?.tLinkSOB?.sNetSerialID;
    }

    /// <summary>What a shot of half that length and height meets on this step's way, nearest first.</summary>
    private ReadOnlySpan<Hit2D> Sweep(float x, float y, int mask)
    {
        Vector2 from = new(_before.X, _before.Y), way = new Vector2(Transform.Position.X, Transform.Position.Y) - from;
        Vector3 size = 2 * Vector3.Abs(Transform.LocalScale);
        return Ahead.AsSpan(0, Physics2D.BoxCast(from, new(x * size.X, y * size.Y), Transform.Euler.Z, way, way.Length(), mask, Ahead));
    }

    private bool MeetsCore(Collider2D wall)
    {
        Vector3 way = Transform.Position - _before, middle = _before + way / 2;
        int found = Physics2D.OverlapBox(new(middle.X, middle.Y), new(way.Length() + 2 * Core, 2 * Core), Transform.Euler.Z, 1 << wall.SceneObject.Layer, Near);
        return Near.AsSpan(0, found).Contains(wall);
    }

    public override void Hit(Collider2D col)
    {
        Transform met = col.Transform;
        if (_phase == Phase.Ends || _met.Contains(met) || WasHitEnough(col)) return;
        _met.Add(met);
        if (HasMostHits && (1 << col.SceneObject.Layer & BlockMask) == 0) Hits[met] = Hits.GetValueOrDefault(met) + 1;
        HitCallback?.Invoke(col);
        if (_phase == Phase.Splashes) return;
        bool onTarget = (1 << col.SceneObject.Layer & TargetMask) != 0, thing = col.SceneObject.Get<StageHurtObj>() is not null;
        Sounds.MetWall = !onTarget && !thing;
        if (nThrough > 0 && (onTarget || thing))
        {
            CalcDmg(Row, met);
            Impact(false);
            _shown = _met.Count;
            if (--nThrough == 0) BackToPool();
        }
        else if (!onTarget && !thing && _rebound.Bounces(this, out Vector3 direction))
        {
            Turn(direction);
            Sounds.Blocked();
            ComeOff(met);
        }
        else Stop();
    }

    /// <summary>Neither a target nor scenery that breaks.</summary>
    protected bool IsWall(Collider2D col) => (1 << col.SceneObject.Layer & TargetMask) == 0 && col.SceneObject.Get<StageHurtObj>() is null;

    /// <summary>He is hit when it ends.</summary>
    protected void Remember(Collider2D col)
    {
        if (!_met.Contains(col.Transform)) _met.Add(col.Transform);
    }

    /// <summary>Whoever was hit may be hit again. True when somebody was.</summary>
    protected bool Forget()
    {
        _body.Wake();
        bool met = HasMet;
        Depart(null);
        return met;
    }

    /// <summary>Off a wall it may meet everybody again, but for whom it is in.</summary>
    private void ComeOff(Transform? wall)
    {
        Transform[] still = [.. _met.Where(one => Exists(one) && one.SceneObject.Get<Collider2D>() is { } body && IsNear(body.Bounds))];
        Depart(wall);
        _met.AddRange(still);
        _shown = _met.Count;
    }

    private bool IsNear(Bounds body)
    {
        Vector3 gap = Vector3.Abs(body.Center - Transform.Position) - body.Extents;
        return Math.Max(gap.X, gap.Y) < 2 * DefaultRadiusX;
    }

    /// <summary>A new way begins, perhaps at a wall.</summary>
    private void Depart(Transform? wall)
    {
        _met.Clear();
        // What lies behind it now isn't the muzzle.
        if (_muzzleBox is { AliveFrame: > 0 } box) box.AliveFrame = 0;
        if (wall is not null) _met.Add(wall);
        _shown = _met.Count;
    }

    /// <summary>One pull of the trigger may hit the same target only so often.</summary>
    private bool WasHitEnough(Collider2D col) => HasMostHits && Hits.GetValueOrDefault(col.Transform) >= Row.n_DAMAGE_COUNT;

    private bool HasMostHits => Row is { n_NUM_SHOOT: > 1, n_DAMAGE_COUNT: > 0 } && _phase != Phase.Splashes;

    /// <summary>A burst pushes everybody away from its middle, or draws them toward it. Whoever it has burst on goes along its way.</summary>
    internal override Vector3 PushOn(StageObjBase target)
    {
        const float middle = 0.75f;
        float aside = target.AimPosition.X - Transform.Position.X;
        if (Row.f_RANGE == 0 || _phase is not (Phase.Splashes or Phase.Ends)) return Direction;
        // The others come to him.
        if (Row.n_HITBACK < 0 && _met.Count > 0 && _met[0].SceneObject.Get<StageObjParam>()?.tLinkSOB == target) return default;
        return MathF.Abs(aside) < middle ? Direction : new(aside < 0 ? -1 : 1, 0, 0);
    }

    /// <summary>Where its way of this step met something.</summary>
    private Vector3 ImpactPoint()
    {
        Hit2D hit = Physics2D.Ray(new(_before.X, _before.Y), new(Direction.X, Direction.Y), _capsule.Size.X + DefaultRadiusX, UseMask);
        return hit.Found ? new(hit.Point, 0) : Transform.Position;
    }

    internal override Vector3 MeetsAt(Collider2D part) => _phase == Phase.Splashes ? Vector3.Clamp(_burstsAt, part.Bounds.Min, part.Bounds.Max) : ImpactPoint();

    private void Impact(bool heard)
    {
        // A burst goes all around, whichever way the shot flew.
        bool bursts = _phase == Phase.Splashes;
        if (bursts) ShowHit(_burstsAt, Quaternion.Identity);
        else if (!HasGlanced()) ShowHit(ImpactPoint(), Transform.Rotation);
        if (heard) Sounds.Impact(bursts);
    }

    /// <summary>It strikes something, and flies on.</summary>
    protected void Knock()
    {
        ShowHit(ImpactPoint(), Transform.Rotation);
        Sounds.Blocked();
    }

    private void ShowHit(Vector3 at, Quaternion turned)
    {
        if (Row.s_HIT_FX is not ("" or "null")) FxManager.Instance.Play(Row.s_HIT_FX, at, Upright(turned));
    }

    /// <summary>What flies to the left is turned round, but its splashes still go up.</summary>
    private static Quaternion Upright(Quaternion turned) => Vector3.Transform(Vector3.UnitY, turned).Y < -0.01f ? turned * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI) : turned;

    private void EndHere()
    {
        if (Sounds.MetWall || Sounds.EndIsHeard) Sounds.Blocked();
        if (Row.s_VANISH_FX is not ("" or "null")) FxManager.Instance.Play(Row.s_VANISH_FX, Sounds.MetWall ? ImpactPoint() : Transform.Position, Upright(Transform.Rotation));
    }

    public override void BackToPool()
    {
        if (bIsEnd) return;
        UpdateManager.Instance.RemoveFixedUpdate(this);
        _capsule.ComponentEnabled = false;
        _body.Sleep();
        FreeDISTANCE = 0;
        base.BackToPool();
    }

    protected override void OnRemoved()
    {
        if (UpdateManager.HasInstance) UpdateManager.Instance.RemoveFixedUpdate(this);
        base.OnRemoved();
    }
}
