namespace Varno.Battle;

/// <summary>Whatever carries a hit: shots, blades, areas. It comes out of the pool of its row's model, whose own class decides how it moves.</summary>
public abstract partial class BulletBase : PoolBaseObject
{
    [Flags]
    public enum BulletFlag
    {
        None = 0, ThroughWall = 1, CollideBullet = 2, Break = 32, IsPlayer = 64, CollideBulletExit = 128, Ignore_StageHurtObj = 4096,
    }

    /// <summary>Farther than that nothing flies in a step: it has been put elsewhere.</summary>
    private const float Leap = 1;
    private const string NoModel = "DUMMY", Pieces = "fxhit_thrown_000";
    private static readonly SKILL_TABLE NoRow = new();

    private protected ParticleSystem[] _looks = [];
    private Routine? _move;
    /// <summary>Seconds until it is heard. One that ends before that is silent.</summary>
    [TemplateField] public float SoundDelay;
    /// <summary>Where it was after the last two steps, and where it is while it is drawn elsewhere.</summary>
    private Vector3 _stood, _stands, _place;
    private bool _isAhead;
    private readonly HitResolver _hits;
    internal readonly BulletSounds Sounds;
    /// <summary>It bursts, and hits all who are near.</summary>
    protected internal virtual bool IsBursting => false;

    protected BulletBase() => (_hits, Sounds) = (new(this), new(this));

    public int nRecordID, nNetID, BulletLevel = 1;
    /// <summary>Shots that have followed from it, and others that came with it.</summary>
    private int _followers, _twins;
    /// <summary>What it is called in notes to the others: by the numbers of the first one of its volley, and its place in that.</summary>
    private (int Net, int Record, int Place) _name;
    /// <summary>Who shot, in words.</summary>
    public string Owner = "";
    /// <summary>The shooter's values at the shot, with what his passives add.</summary>
    public int nHp, nAtk, nZor, nHit, nZorDmgPercent, nReduceBlockPercent, nWeaponCheck, nWeaponType;
    /// <summary>The same two without it, for shots that follow from this one.</summary>
    public int nOriginalATK, nOriginalZOR;
    /// <summary>In percent.</summary>
    public float fDmgFactor = 100, fZorFactor = 100, fZorDmgFactor = 100, fMissFactor;
    public PerBuffManager? refPBMShooter;
    public RefPassiveskill? refPSShooter;
    public bool isPetBullet, isSubBullet, isForceSE, isMuteSE, UseExtraCollider;
    /// <summary>It may call an event of the stage.</summary>
    public bool bCanUseInEventBullet = true;
    /// <summary>How many it can still pass through.</summary>
    public int nThrough;
    public CallbackObj? HitCallback, BackCallback;

    /// <summary>The row it flies by.</summary>
    public SKILL_TABLE GetBulletData { get; private set; } = NoRow;
    public TRACKING_TABLE? GetTrackingData { get; private set; }
    public IAimTarget? Target { get; protected set; }
    public Vector3 Direction { get; protected set; } = Vector3.UnitX;
    public Transform? MasterTransform { get; private set; }
    public Vector3 MasterPosition { get; private set; }
    /// <summary>Where the last one stood whom it hit; nowhere else does a shot begin that follows from it.</summary>
    public Vector3? LastTarget { get; internal set; }
    public SoundEmitter SoundSource { get => Sounds.Source; set => Sounds.Source = value; }
    public bool bIsEnd { get; protected set; } = true;
    /// <summary>The last thing that it met was a wall.</summary>
    public bool isHitBlock => Sounds.MetWall;

    internal int BlockMask { get; set; }
    protected internal int TargetMask { get; set; }
    protected int UseMask => BlockMask | TargetMask;
    protected float Speed { get; set; }
    /// <summary>Times that it may bounce off walls.</summary>
    protected int Rebounds { get; set; }
    protected bool Seeks { get; private set; }
    protected NeutralAutoAimSystem? Finder;

    /// <summary>More of it still comes out of the muzzle.</summary>
    internal virtual bool Flows { get; private protected set; }
    /// <summary>The shooter, when a hero has shot.</summary>
    protected internal VarnoCharacter? Shooter => refPBMShooter?.SOB as VarnoCharacter;
    internal HurtPassParam HitRecord => _hits.Record;

    protected override void OnCreated()
    {
        _looks = SceneObject.GetAllBelow<ParticleSystem>(includeOff: true);
        Looks(false);
    }

    /// <summary>One out of the pool of the row's model; none when there is no such pool.</summary>
    public static BulletBase? Take(SKILL_TABLE row) =>
        row.s_MODEL is "" or "null" or NoModel || !PoolManager.Instance.IsPreload(row.s_MODEL) ? null : PoolManager.Instance.GetPoolObj<BulletBase>(row.s_MODEL);

    /// <summary>Loads it with a row. The first of the steps of a shot: this, the shooter's values, callbacks, then the start.</summary>
    public virtual void UpdateBulletData(SKILL_TABLE row, string owner = "", int nInRecordID = 0, int nInNetID = 0, int nDirection = 1)
    {
        (GetBulletData, Owner, nRecordID, nNetID, _followers, _twins, _name) = (row, owner, nInRecordID, nInNetID, 0, 0, (nInNetID, nInRecordID, 0));
        BlockMask = BulletScriptableObject.Instance.BulletLayerMaskObstacle;
        int comma = row.s_REBOUND.IndexOf(',');
        Rebounds = int.TryParse(comma < 0 ? row.s_REBOUND : row.s_REBOUND.AsSpan(0, comma), out int rebounds) ? rebounds : 0;
        GetTrackingData = row.n_TRACKING > 0 ? Data.TRACKING_TABLE_DICT.GetValueOrDefault(row.n_TRACKING) : null;
        Seeks = GetTrackingData is not null;
        if (Seeks && !Exists(Finder)) VarnoBattleUtility.AddNeutralAutoAimSystem(Transform, out Finder!);
        Sounds.Load(row);
    }

    internal bool Has(BulletFlag flag) => (GetBulletData.n_FLAG & (int)flag) != 0;

    /// <summary>Takes over what the shooter is worth at this moment: a hero's slot, or a foe's row.</summary>
    public void SetBulletAtk(WeaponStatus? status, PerBuffManager.BuffStatus? buffs, MOB_TABLE? mob = null)
    {
        if (mob is not null)
        {
            (nHp, nAtk, nZor, nHit, nZorDmgPercent, nReduceBlockPercent) = (mob.n_HP, mob.n_ATK, mob.n_ZOR, mob.n_HIT, mob.n_CRIDMG, mob.n_PARRY_RESIST);
            (nWeaponCheck, nWeaponType, BulletLevel, Owner) = (SlotOf(mob), 0, 0, LocalizationManager.Instance.GetStr("COMMON_MOB_NAME"));
        }
        else if (status is not null)
            (nHp, nAtk, nZor, nHit, nZorDmgPercent, nReduceBlockPercent, nWeaponCheck, nWeaponType) =
                (status.nHP, status.nATK, status.nZOR, status.nHIT, status.nZorDmgPercent, status.nReduceBlockPercent, status.nWeaponCheck, status.nWeaponType);
        fDmgFactor = (buffs?.fAtkDmgPercent ?? 0) + 100;
        fZorFactor = (buffs?.fZorPercent ?? 0) + 100;
        fZorDmgFactor = (buffs?.fZorDmgPercent ?? 0) + 100;
        fMissFactor = buffs?.fMissPercent ?? 0;
        (refPBMShooter, refPSShooter) = (buffs?.refPBM, buffs?.refPS);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_BULLET_REGISTER, this);
        (nOriginalATK, nOriginalZOR) = (nAtk, nZor);
        PassiveValues.Add(this);
    }

    /// <summary>The bit of the foe's slot that holds this row.</summary>
    private int SlotOf(MOB_TABLE mob)
    {
        ReadOnlySpan<int> slots = [mob.n_SKILL_1, mob.n_SKILL_2, mob.n_SKILL_3, mob.n_SKILL_4, mob.n_SKILL_5, mob.n_SKILL_6,
            mob.n_SKILL_7, mob.n_SKILL_8, mob.n_SKILL_9, mob.n_SKILL_10, mob.n_SKILL_11, mob.n_SKILL_12];
        int at = slots.LastIndexOf(GetBulletData.n_ID);
        return at < 0 ? 0 : 1 << at;
    }

    /// <summary>Starts from a place.</summary>
    public virtual void Active(Vector3 pPos, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null) => Start(null, pPos, pDirection, pTargetMask);

    /// <summary>Starts from a muzzle, as the row's line of fire wants.</summary>
    public virtual void Active(Transform pTransform, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null) =>
        Start(pTransform, pTransform.Position, isSubBullet ? pDirection : AlongLine(pDirection), pTargetMask);

    private Vector3 AlongLine(Vector3 direction) => (ShotLine)GetBulletData.n_SHOTLINE switch
    {
        ShotLine.WideTwin or ShotLine.FlatFan => new(direction.X >= 0 ? 1 : -1, 0, 0),
        ShotLine.Falls => -Vector3.UnitY,
        _ => direction,
    };

    private void Start(Transform? master, Vector3 from, Vector3 direction, int mask)
    {
        (MasterTransform, MasterPosition, Speed) = (master, from, GetBulletData.n_SPEED);
        Transform.SetParent(null);
        (Transform.Position, Transform.Rotation) = (from, Quaternion.Identity);
        Turn(direction);
        TargetMask = mask;
        if ((mask & BulletScriptableObject.Instance.BulletLayerMaskPlayer) != 0) UseExtraCollider = false;
        SceneObject.IsOn = true;
        OnStart();
        BeginMove();
        Looks(true);
        Sounds.Begin();
    }

    protected void BeginMove()
    {
        (_stood, _stands, _isAhead) = (Transform.Position, Transform.Position, false);
        StopRoutine(_move);
        _move = OnStartMove() is { } run ? StartRoutine(run) : null;
    }

    /// <summary>It sets out once more.</summary>
    protected void SoundsAnew() => Sounds.Begin();

    /// <summary>Flies and looks that way from now on, but never out of the street: hands are before or behind it. Its upper side stays up.</summary>
    protected void Turn(Vector3 direction)
    {
        if (direction is { Z: not 0 } and not { X: 0, Y: 0 }) direction = Vector3.Normalize(direction with { Z = 0 });
        Direction = direction;
        if (!PointsAhead) return;
        Transform.Euler = new(0, 0, FloatMath.SignedAngle(Vector2.UnitX, new(direction.X, direction.Y)));
        Vector3 size = Transform.LocalScale;
        Transform.LocalScale = size with { Y = MathF.CopySign(size.Y, IsMirrored ? -1 : 1) };
    }

    /// <summary>It is so many times its size now.</summary>
    protected void Swell(float times) => Transform.LocalScale = new(times, IsMirrored ? -times : times, times);

    /// <summary>Where it pushes somebody.</summary>
    internal virtual Vector3 PushOn(StageObjBase target) => Direction;

    /// <summary>It turns with its way.</summary>
    protected virtual bool PointsAhead => true;
    /// <summary>Its upper side would be below. Whatever flies straight up or down keeps the side that it had.</summary>
    protected virtual bool IsMirrored => MathF.Abs(Direction.X) > Upright ? Direction.X < 0 : Transform.LocalScale.Y < 0;
    private const float Upright = 0.01f;

    protected virtual void OnStart()
    {
        bIsEnd = false;
        _hits.Record.BulletFlg = BulletFlag.None;
    }

    /// <summary>What it does by itself, frame after frame.</summary>
    public virtual IEnumerator<Wait?>? OnStartMove() => null;
    /// <summary>Something touches it.</summary>
    public abstract void Hit(Collider2D col);

    /// <summary>Works out a hit on whatever stands there. True when it fell.</summary>
    protected bool CalcDmg(SKILL_TABLE row, Transform hit, float x = 0, float y = 0) => _hits.Hit(row, hit, new(x, y));

    /// <summary>Where it has met that part of somebody: on the side from which it came.</summary>
    internal virtual Vector3 MeetsAt(Collider2D part) => Vector3.Clamp(MasterPosition, part.Bounds.Min, part.Bounds.Max);

    /// <summary>The last hit bounced off, which looks the same whatever has hit. It is asked once for each.</summary>
    protected bool HasGlanced()
    {
        bool glanced = _hits.HasGlanced;
        _hits.HasGlanced = false;
        return glanced;
    }

    /// <summary>Somebody who lives, or scenery that breaks.</summary>
    protected bool CanHurt(Collider2D col)
    {
        StageObjBase? who = (1 << col.SceneObject.Layer & BlockMask) == 0 ? col.SceneObject.Get<StageObjParam>()?.tLinkSOB : null;
        return who is not null ? who.Hp > 0
            : !Has(BulletFlag.Ignore_StageHurtObj) && col.SceneObject.GetAbove<StageHurtObj>() is not null;
    }

    /// <summary>What is seen at the muzzle.</summary>
    protected void ShowUse()
    {
        if (isSubBullet || MasterTransform is not { } muzzle || GetBulletData.s_USE_FX is "" or "null") return;
        if (GetBulletData.n_USE_FX_FOLLOW != 0) FxManager.Instance.PlayWithOffset<FxBase>(GetBulletData.s_USE_FX, muzzle, Quaternion.Inverse(muzzle.Rotation) * Transform.Rotation, Vector3.Zero);
        else FxManager.Instance.Play(GetBulletData.s_USE_FX, muzzle.Position, Transform.Rotation);
    }

    /// <summary>A step is over.</summary>
    internal void Remember() => (_stood, _stands) = (_stands, Transform.Position);

    /// <summary>Pictures come between its steps: it is drawn on its way to the next one.</summary>
    internal void ShowAhead(float part)
    {
        Vector3 way = _stands - _stood;
        if (way == default || bIsEnd || Transform.Parent is not null || way.LengthSquared() > Leap * Leap) return;
        (_place, _isAhead) = (Transform.Position, true);
        Transform.Position += way * part;
    }

    /// <summary>The picture is drawn.</summary>
    internal void GoBack()
    {
        if (_isAhead && !bIsEnd) Transform.Position = _place;
        _isAhead = false;
    }

    protected void Looks(bool on)
    {
        if (_looks.Length > 0) FxManager.Instance.UpdateFx(_looks, on);
    }

    public void PauseUseSE(bool bPause) => Sounds.Pause(bPause);

    /// <summary>It is a thing that was thrown: whoever whirls strikes it out of the air.</summary>
    public virtual bool CanBeStruck => false;

    internal void FallApart()
    {
        FxManager.Instance.Play(Pieces, Transform.Position, Quaternion.Identity);
        BackToPool();
    }

    /// <summary>Hears how it goes on in another player's stage.</summary>
    public virtual void SyncBulletStatus(string smsg) { }

    public override void BackToPool()
    {
        if (bIsEnd) return;
        bIsEnd = true;
        CallbackObj? back = BackCallback;
        (BackCallback, HitCallback) = (null, null);
        back?.Invoke(this);
        Sounds.End();
        // Whoever fires it next stands elsewhere.
        Sounds.Source = null;
        Looks(false);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_BULLET_UNREGISTER, this);
        (LastTarget, Target, isPetBullet, isSubBullet, isForceSE, isMuteSE, UseExtraCollider) = (null, null, false, false, false, false, false);
        Leave();
    }

    /// <summary>Where it waits for its next shot.</summary>
    protected virtual void Leave()
    {
        SceneObject.IsOn = false;
        base.BackToPool();
    }
}
