namespace Varno.Battle;

/// <summary>
/// A machine on legs. It stands empty until a hero walks into it; then it walks, jumps and dashes by his keys, fires weapons of its own
/// and takes the hits that are meant for him. Every player's game moves it alike, by the pilot's keys.
/// </summary>
public sealed class RideArmorController : RideBaseObj, ILogicUpdate, IManagedFixedUpdateBehavior, IManagedLateUpdateBehavior
{
    public enum MainStatus { Empty, BootUp, Shutdown, Idle, Walk, AirDash, Dash, Jump, Fall, Attack, Skill0, Skill1, MAX_STATUS, HURT }

    /// <summary>Thousandths of a unit a second; the row's speed is a percentage of the first two.</summary>
    private const int WalkSpeed = 5600, DashSpeed = 12000, JumpSpeed = 16000, Heaviest = 28750;
    private const float Upright = 0.05f, DashTime = 0.7f, Fires = 0.45f, DoubleTap = 0.2f;
    /// <summary>Up to where the ground is level, half of its stance, and units a second by which it is seen to sink.</summary>
    private const float Level = 0.95f, Stance = 0.3f, Sinking = 8;
    /// <summary>The armour's share of a weapon's check bits.</summary>
    private const int WeaponCheck = 128;
    private const string Pieces = "ride_pieces", Jumps = "fxuse_ride_jump", Wakes = "fxuse_ride_wake", Dashes = "fxduring_ride_dash", Bursts = "FX_MOB_EXPLODE0";
    private enum BattleSE { Boot = 20, Land = 22, Dash = 23, Jump = 24 }

    /// <summary>What the model plays in each status.</summary>
    private static readonly string[] Clips =
        ["asleep_loop", "wakes", "sleeps", "idle_loop", "run_loop", "dash_loop", "dash_loop", "jump_loop", "fall_loop", "shot", "skill_01", "skill_02"];

    private VEHICLE_TABLE _row = null!;
    private Animator? _animator;
    private CharacterMaterial? _look;
    private readonly WeaponStatus _strength = new();
    private VInt3 _velocity, _force;
    private MainStatus _status;
    private float _dashed, _sinceDown = float.MaxValue;
    private bool _isHeldDash, _isJump, _hasFired, _isScaled, _isDown;
    private int _dashChance = 1;
    /// <summary>What its pilot wanted in the middle of a shot. It comes as soon as that is over, before the next shot of a held key.</summary>
    private Callback? _next;
    /// <summary>For the others it woke up long ago.</summary>
    private bool _isAwake;

    /// <summary>Its gun and its two skills.</summary>
    public WeaponStruct[] RASkills { get; } = [new(), new(), new()];
    /// <summary>What goes where the pilot's stick points; none where two spouts find their target themselves.</summary>
    internal WeaponStruct? AimedGun => _spouts.Length == 0 ? RASkills[0] : null;
    /// <summary>Where the shots of each come from.</summary>
    [Part("SkillShotPt1")] private readonly Transform _first = null!;
    [Part("SkillShotPt2")] private readonly Transform _second = null!;
    [Part("SkillShotPt3")] private readonly Transform _third = null!;

    /// <summary>Sheet and cue of a dash, when it has one of its own.</summary>
    [TemplateField] public string DashSE = "";
    /// <summary>Some fire two shots at a time, from here.</summary>
    private Transform[] _spouts = [];
    /// <summary>All that is seen of it, with its seat and muzzles, where they are on level ground.</summary>
    private (Transform Part, Vector3 Place)[] _parts = [];
    private float _sunk;

    private int Side => direction == CharacterDirection.LEFT ? -1 : 1;
    private bool Grounded => Controller.Collisions.below;
    private bool IsInAir => !Controller.BelowInBypassRange.Found && !Grounded;
    private float Played => _animator?.Current().NormalizedTime ?? 1;
    private float Tick => GameLogicUpdateManager.m_fFrameLen;

    public void Init(int ride, string sync, bool back)
    {
        (nRideID, sNetSerialID, _row) = (ride, sync, Data.VEHICLE_TABLE_DICT[ride]);
        Controller = SceneObject.Get<Controller2D>()!;
        PartAttribute.Fill(this);
        if (Transform.FindDeep("ShootPoint_L") is { } left && Transform.FindDeep("ShootPoint_R") is { } right) _spouts = [left, right];
        SeatTransform = Transform.FindDeep("SeatPoint");
        _parts = [.. Enumerable.Range(0, Transform.ChildCount).Select(Transform.Child).Select(static part => (part, part.LocalPosition))];
        ModelTransform = Transform.FindDeep("model");
        AimTransform = ModelTransform?.FindDeep("Bip") ?? Transform;
        (_animator, _look) = (SceneObject.GetBelow<Animator>(), SceneObject.GetBelow<CharacterMaterial>(includeOff: true));
        SceneObject.GetOrAdd<StageObjParam>().tLinkSOB = this;
        tRefPassiveskill ??= new();
        foreach (int habit in (int[])[_row.n_INITIAL_SKILL1, _row.n_INITIAL_SKILL2, _row.n_INITIAL_SKILL3])
            if (habit != 0) tRefPassiveskill.AddPassivesSkill(habit, RefPassiveskill.AllSlots, 1, false);
        int[] skills = [_row.n_SKILL_1, _row.n_SKILL_2, _row.n_SKILL_3];
        for (int i = 0; i < RASkills.Length; i++)
        {
            WeaponStruct slot = RASkills[i];
            SKILL_TABLE row = Data.SKILL_TABLE_DICT.GetValueOrDefault(skills[i]) ?? new();
            (slot.BulletData, slot.FastBulletDatas, slot.MagazineRemain, slot.weaponStatus) = (row, [row], row.n_MAGAZINE, _strength);
            slot.LastUseTimer.TimerStart();
        }
        RASkills[0].ShootTransform = [_first];
        BeginLife(_row.n_HP);
        selfBuffManager.Init(this);
        FxManager.Instance.PreloadFx(Dashes, 1);
        Activate = true;
        if (ModelTransform is { } model) EnemyDieCollider.Prepare(Pieces + ride, model);
        Face(back ? -1 : 1);
        SetStatus(MainStatus.Empty);
        StageUpdate.RegisterStageObjBase(this);
        GameLogicUpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddFixedUpdate(this);
        UpdateManager.Instance.AddLateUpdate(this);
    }

    private void Face(int side)
    {
        direction = side < 0 ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        if (ModelTransform is { } model) model.LocalEuler = new(0, AnimatorBase.SideView * side, 0);
    }

    private void SetStatus(MainStatus status)
    {
        (_status, _hasFired, _next) = (status, false, null);
        Jet(Dashes, IsDashing);
        if (_animator is not { } animator) return;
        animator.Speed = status is MainStatus.Walk or MainStatus.AirDash or MainStatus.Dash ? _row.n_SPEED / 100f : 1;
        animator.Play(NameHash.Of(Clips[(int)status]), 0, 0);
    }

    private void Look(MainStatus like)
    {
        if (_animator is { } animator && !animator.Current().IsNamed(Clips[(int)like])) animator.Play(NameHash.Of(Clips[(int)like]), 0, 0);
    }

    // Ticks. With a pilot they are a part of his.

    public void LogicUpdate()
    {
        if (MasterPilot is not null || Hp < 1) return;
        LogicUpdatePrepare();
        LogicUpdateCall();
    }

    public override void LogicUpdatePrepare()
    {
        selfBuffManager.UpdateBuffTime();
        foreach (WeaponStruct slot in RASkills) slot.LastUseTimer += Tick * 1000;
        (_dashed, _sinceDown) = (_dashed + Tick, _sinceDown + Tick);
        bool over = Played >= 1;
        switch (_status)
        {
            case MainStatus.Empty when MasterPilot is not null && _isAwake:
                _isAwake = false;
                SetStatus(MainStatus.Idle);
                break;
            case MainStatus.Empty when MasterPilot is not null:
                SetStatus(MainStatus.BootUp);
                FxManager.Instance.Play(Wakes, Transform, Quaternion.Identity);
                Sound(BattleSE.Boot);
                break;
            case MainStatus.BootUp when over && Grounded: SetStatus(MainStatus.Idle); break;
            case MainStatus.Shutdown when over && Grounded: SetStatus(MainStatus.Empty); break;
            case MainStatus.Idle when IsInAir: SetStatus(MainStatus.Fall); break;
            // Off a ledge it goes on by the same keys, but there is nothing for its feet.
            case MainStatus.Walk: Look(IsInAir ? MainStatus.Fall : MainStatus.Walk); break;
            case MainStatus.AirDash or MainStatus.Dash when _dashed > DashTime:
                SoundSource.PlaySE("BattleSE", "bt_ridearmor05");
                EndDash();
                break;
            case MainStatus.Jump when _velocity.y <= 0: SetStatus(MainStatus.Fall); break;
            case MainStatus.Fall when Grounded:
                Sound(BattleSE.Land);
                Land();
                break;
            case MainStatus.Attack or MainStatus.Skill0 or MainStatus.Skill1:
                if (!_hasFired && Played > Fires) Fire((int)_status - (int)MainStatus.Attack);
                if (!over) break;
                Callback? next = _next;
                SetStatus(MainStatus.Idle);
                next?.Invoke();
                break;
        }
    }

    private void Land()
    {
        (_isJump, _dashChance) = (false, 1);
        SetStatus(MainStatus.Idle);
    }

    private void EndDash()
    {
        if (Grounded) Land();
        else SetStatus(MainStatus.Fall);
    }

    public override void LogicUpdateCall()
    {
        if (MasterPilot is null && _status is not (MainStatus.Empty or MainStatus.BootUp or MainStatus.Shutdown or MainStatus.Jump or MainStatus.Fall))
            SetStatus(Grounded ? MainStatus.Shutdown : MainStatus.Fall);
        _velocity.x = _status switch
        {
            MainStatus.Walk => Side * WalkSpeed * _row.n_SPEED / 100,
            MainStatus.Dash or MainStatus.AirDash => Side * DashSpeed * _row.n_SPEED / 100,
            MainStatus.Jump or MainStatus.Fall when MasterPilot is not null => _velocity.x,
            _ => 0,
        };
        Fall();
        Controller.Move((_velocity + VarnoBattleUtility.GlobalVelocityExtra + _force) * Tick);
        _force = VInt3.zero;
        if (MasterPilot is not { } pilot) return;
        // Foes look for his own body.
        (pilot.Controller.LogicPosition, pilot.Controller.Collisions) = (Controller.LogicPosition, Controller.Collisions);
        pilot.direction = direction;
        pilot.UpdateDirection();
        foreach (WeaponStruct slot in RASkills) slot.UpdateMagazine();
    }

    private void Fall()
    {
        if (_velocity.y < 0 && Grounded || _velocity.y > 0 && Controller.Collisions.above || _status == MainStatus.AirDash) _velocity.y = 0;
        if (_status == MainStatus.AirDash) return;
        _velocity.y += (int)((long)VarnoBattleUtility.FP_Gravity.i * GameLogicUpdateManager.g_fixFrameLenFP.i / 1000);
        _velocity.y = Math.Clamp(_velocity.y, -Heaviest, Heaviest);
    }

    public override void AddForce(VInt3 force) => _force += force;

    public override void StopRideObj()
    {
        // Nobody holds a key any more.
        (_velocity.x, _isDown, _isHeldDash) = (0, false, false);
        if (Hp > 0 && _status is not (MainStatus.Empty or MainStatus.BootUp or MainStatus.Shutdown)) EndDash();
    }

    public void FixedUpdateFunc()
    {
        if (Hp > 0) Controller.Place();
    }

    public void LateUpdateFunc()
    {
        if (Hp < 1) return;
        Controller.Show();
        StandOnSlope();
        StandWithPilot();
        if (MasterPilot is null && IsAtRest && FindRider() is { } hero) Take(hero);
    }

    /// <summary>On a slope only a corner of its wide box touches the ground: it is seen so much lower that its feet do.</summary>
    private void StandOnSlope()
    {
        Bounds box = Controller.Collider2D.Bounds;
        float half = box.Size.X / 2;
        Hit2D middle = Below(0);
        bool slopes = Grounded && middle.Found && (IsSlope(middle) || IsSlope(Below(-half)) || IsSlope(Below(half)));
        float wanted = slopes ? MathF.Max(0, box.Min.Y - middle.Point.Y - Stance) : 0, step = Sinking * GameTime.Delta;
        if (wanted == _sunk) return;
        _sunk += Math.Clamp(wanted - _sunk, -step, step);
        foreach ((Transform part, Vector3 place) in _parts) part.LocalPosition = place - Vector3.UnitY * _sunk;

        Hit2D Below(float aside) => Physics2D.Ray(new(box.Center.X + aside, box.Min.Y + half), -Vector2.UnitY, 2 * half + Upright, Controller.collisionMask);
        static bool IsSlope(in Hit2D hit) => hit.Found && hit.Normal.Y < Level;
    }

    // The pilot.

    internal override bool IsAtRest => _status == MainStatus.Empty && bCanRide;

    protected override bool Board(VarnoCharacter pilot)
    {
        if (!(pilot.Control?.Board(this) ?? pilot.EnterRideArmor(this))) return false;
        if (!_isScaled) BeginLife((int)(_row.n_HP / 100f * pilot.MaxHp));
        _isScaled = true;
        BindKeys(pilot.Hooks);
        if (pilot.IsLocalPlayer) Follow(Controller);
        _strength.CopyWeaponStatus(pilot.Slots.Weapon.weaponStatus!, WeaponCheck);
        TakeRange(pilot);
        if (StageResManager.CreateInfoBar(Transform, Controller.Collider2D, false, pilot) is not { } bar) return true;
        tObjInfoBar = bar;
        HurtActions += bar.HurtCB;
        // What works on him in there is seen on it.
        pilot.selfBuffManager.UpdateBuffBar += bar.UpdateBuffCB;
        bar.SetPlayBar(MaxHp, Hp, pilot.sPlayerName, pilot.SetPBP.tPlayerStatus?.nLV ?? 1, StageResManager.ColorOf(pilot));
        bar.UpdateBuffCB(pilot.selfBuffManager);
        return true;
    }

    private void BindKeys(HeroHooks keys)
    {
        Callback none = HeroHooks.DoNothingCB;
        (keys.PlayerPressLeftCB, keys.PlayerHeldLeftCB, keys.PlayerReleaseLeftCB) = (() => Press(-1), () => Hold(-1), Halt);
        (keys.PlayerPressRightCB, keys.PlayerHeldRightCB, keys.PlayerReleaseRightCB) = (() => Press(1), () => Hold(1), Halt);
        (keys.PlayerPressDashCB, keys.PlayerReleaseDashCB) = (_ => PressDash(), ReleaseDash);
        (keys.PlayerPressDownCB, keys.PlayerHeldDownCB, keys.PlayerReleaseDownCB) = (PressDown, none, () => _isDown = false);
        (keys.PlayerPressJumpCB, keys.PlayerReleaseJumpCB) = (PressJump, none);
        (keys.PlayerHeldShootCB, keys.PlayerReleaseShootCB) = (() => Use(0), none);
        (keys.PlayerPressSelectCB, keys.PlayerPressGigaAttackCB, keys.PlayerPressChipCB) = (() => UnRide(false), none, none);
        (keys.PlayerPressSkillCB, keys.PlayerHeldSkillCB, keys.PlayerReleaseSkillCB) = (static _ => { }, static _ => { }, id => UseSkill(id + 1));
    }

    private bool Walled(int side) => side < 0 ? Controller.Collisions.left : Controller.Collisions.right;

    private void Press(int side)
    {
        if (_status is MainStatus.Jump or MainStatus.Fall)
        {
            Face(side);
            _velocity.x = side * Math.Max(Math.Abs(_velocity.x), WalkSpeed * _row.n_SPEED / 100);
        }
        else if (IsShooting) Face(side);
        else Hold(side);
    }

    private void Hold(int side)
    {
        // It has jumped before it walked.
        if (_status is MainStatus.Jump or MainStatus.Fall && _velocity.x == 0) Press(side);
        if ((_status != MainStatus.Walk || Side == side) && (_status != MainStatus.Idle || Walled(side))) return;
        Face(side);
        SetStatus(MainStatus.Walk);
    }

    private void Halt()
    {
        if (_status == MainStatus.Walk) SetStatus(MainStatus.Idle);
    }

    private bool IsDashing => _status is MainStatus.Dash or MainStatus.AirDash;
    private bool IsShooting => _status is MainStatus.Attack or MainStatus.Skill0 or MainStatus.Skill1;
    private bool IsBusy => IsShooting || _status is MainStatus.Empty or MainStatus.BootUp;
    private bool StandsOnLedge => Grounded && Controller.Collisions.JSB_below;

    private void PressJump()
    {
        if (IsShooting) _next = PressJump;
        if (IsBusy || _status == MainStatus.Fall) return;
        if (_isDown && StandsOnLedge)
        {
            Drop();
            return;
        }
        if (_isJump) return;
        if (_isHeldDash || IsDashing) _dashChance--;
        _isJump = true;
        _velocity = new(_status == MainStatus.Idle ? 0 : _velocity.x, JumpSpeed, 0);
        FxManager.Instance.Play(Jumps, Transform.Position, Quaternion.Identity);
        SetStatus(MainStatus.Jump);
        Sound(BattleSE.Jump);
    }

    private void Drop() => Controller.JumpThrough = !LockRangeEvent.EndsBelow(Controller.LogicPosition.vec3);

    private void PressDown()
    {
        if (MasterPilot is { PlayerSetting.DoubleTapThrough: 1 } && _sinceDown < DoubleTap && StandsOnLedge) Drop();
        (_sinceDown, _isDown) = (0, true);
    }

    private void PressDash()
    {
        _isHeldDash = true;
        if (IsShooting) _next = () => { if (_isHeldDash) PressDash(); };
        if (IsBusy || Walled(Side)) return;
        bool flies = !Grounded || _isJump;
        if (flies ? _dashChance < 1 || _status is not (MainStatus.Jump or MainStatus.Fall) : IsDashing) return;
        if (flies) _dashChance--;
        _dashed = 0;
        SetStatus(flies ? MainStatus.AirDash : MainStatus.Dash);
        if (DashSE.Split(',') is [var sheet, var cue]) SoundSource.PlaySE(sheet, cue);
        else Sound(BattleSE.Dash);
    }

    private void ReleaseDash()
    {
        _isHeldDash = false;
        if (IsDashing) EndDash();
    }

    // Weapons.

    private void Use(int n)
    {
        WeaponStruct slot = RASkills[n];
        if (_status is not (MainStatus.Idle or MainStatus.Walk or MainStatus.Dash) || slot.LastUseTimer.GetMillisecond() < slot.BulletData!.n_FIRE_SPEED || slot.MagazineRemain <= 0 || slot.ForceLock) return;
        VarnoBattleUtility.UpdateSkillCD(slot);
        SetStatus(MainStatus.Attack + n);
    }

    private void UseSkill(int n)
    {
        if (IsShooting) _next = () => Use(n);
        else Use(n);
    }

    /// <summary>His aim, its strength.</summary>
    private void Fire(int n)
    {
        _hasFired = true;
        if (MasterPilot is not { } pilot) return;
        if (_spouts.Length > 0 && (BulletType)RASkills[n].BulletData!.n_TYPE == BulletType.Basic)
        {
            foreach (Transform spout in _spouts) Pour(pilot, n, spout);
            return;
        }
        Transform muzzle = n switch { 0 => _first, 1 => _second, _ => _third };
        // His stick comes first. Without it and without a target he aims level ahead.
        Vector3 way = n > 0 ? new(Side, 0, 0)
            : pilot.Aim.UseAutoAim && pilot.PlayerAutoAimSystem?.AutoAimTarget is { } target ? Vector3.Normalize((target.AimPosition - muzzle.Position) with { Z = 0 }) : pilot.ShootDirection;
        pilot.Shots.PushBulletDetail(RASkills[n].BulletData!, _strength, muzzle.Position, pilot.Slots.Weapon.SkillLV, way);
    }

    /// <summary>At his target, and without one level ahead. Whoever is behind it makes it turn round.</summary>
    private void Pour(VarnoCharacter pilot, int n, Transform spout)
    {
        Vector3 way = pilot.PlayerAutoAimSystem?.AutoAimTarget is { } target ? Vector3.Normalize((target.AimPosition - spout.Position) with { Z = 0 }) : new(Side, 0, 0);
        if (way.X * Side < -Upright) Face(-Side);
        pilot.Shots.PushBulletDetail(RASkills[n].BulletData!, _strength, spout.Position, pilot.Slots.Weapon.SkillLV, way);
    }

    public override void Update_AutoAim(PlayerAutoAimSystem aim) => aim.UpdateAimRange(RASkills.Max(slot => slot.BulletData!.f_DISTANCE));

    private void Sound(BattleSE cue)
    {
        if (Hp > 0) AudioManager.Instance.PlayBattleSE((int)cue);
    }

    // Hits. Its pilot's defences count.

    public override int GetDOD(int weapon) => MasterPilot?.GetDOD(weapon) ?? 0;
    public override int GetDEF(int weapon) => MasterPilot?.GetDEF(weapon) ?? 0;
    public override int GetReduceZorPercent(int weapon) => MasterPilot?.GetReduceZorPercent(weapon) ?? 0;
    public override int GetReduceZorDmgPercent(int weapon) => MasterPilot?.GetReduceZorDmgPercent(weapon) ?? 0;
    public override int GetBlock() => MasterPilot?.GetBlock() ?? 0;
    public override int GetBlockDmgPercent() => MasterPilot?.GetBlockDmgPercent() ?? 0;

    public override int Hurt(HurtPassParam hit)
    {
        if (MasterPilot is { } pilot)
        {
            pilot.Wounds.Feel(_strength);
            hit.dmg = pilot.selfBuffManager.ReduceDmgByEnergyShield(hit.dmg);
        }
        Hp -= hit.dmg;
        UpdateHurtAction();
        SoundSource.PlaySE("HitSE", "ht_ridearmor");
        if (Hp > 0) _look?.Hurt();
        else PlayerDead();
        return Hp;
    }

    public override void ComeBack(Vector3 place, int percent)
    {
        Hurt(new() { dmg = MaxHp * percent / 100 });
        if (Hp < 1) return;
        Controller.ComeBack(place + Vector3.UnitY);
        _velocity = VInt3.zero;
        SetStatus(MainStatus.Fall);
    }

    public override void Pass(StateText state)
    {
        _isScaled = state.Pass(_isScaled);
        bool awake = state.Pass(MasterPilot is not null && _status is not (MainStatus.Empty or MainStatus.BootUp));
        int side = state.Pass(Side);
        if (state.IsTold)
        {
            _isAwake = awake;
            Face(side);
        }
        base.Pass(state);
    }

    /// <summary>Falls apart. Whoever drove it jumps out.</summary>
    public override void PlayerDead()
    {
        if (!Activate) return;
        (Activate, Hp) = (false, 0);
        Jet(Dashes, false);
        FxManager.Instance.Play(Bursts, AimPosition, Quaternion.Identity);
        SoundSource.PlaySE("HitSE", "ht_dead03");
        if (ModelTransform is { } model)
        {
            PoolManager.Instance.GetPoolObj<EnemyDieCollider>(Pieces + nRideID)?.ActiveExplosion(model, Controller.collisionMask | Controller.collisionMaskThrough);
            model.SceneObject.IsOn = false;
        }
        UnRide(false);
        Controller.Collider2D.ComponentEnabled = false;
        StageUpdate.UnRegisterStageObjBase(this);
    }

    public override void UnRide(bool bDisable)
    {
        if (MasterPilot is not { } pilot) return;
        (_isHeldDash, _isJump, _isDown, _next) = (false, false, false, null);
        if (tObjInfoBar is { } bar)
        {
            HurtActions -= bar.HurtCB;
            pilot.selfBuffManager.UpdateBuffBar -= bar.UpdateBuffCB;
            StageResManager.RemoveInfoBar(bar);
            tObjInfoBar = null;
        }
        ForgetRange();
        pilot.LeaveRideArmor(this);
    }

    protected override void OnRemoved()
    {
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveFixedUpdate(this);
        UpdateManager.Instance.RemoveLateUpdate(this);
        base.OnRemoved();
    }
}
