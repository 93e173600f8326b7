using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle;

/// <summary>What stages and foes ask of a hero. Each line leads to the part that answers; whoever knows that part asks it.</summary>
public abstract partial class VarnoCharacter
{
    /// <summary>What is left of a magazine refills after so many milliseconds, in this part of the usual time.</summary>
    public static int AutoReloadDelay => VarnoConst.AUTO_RELOAD;
    /// <inheritdoc cref="AutoReloadDelay"/>
    public static float AutoReloadPercent => VarnoConst.AUTO_RELOAD_PERCENT * 0.01f;

    public string sPlayerID { get => sNetSerialID; set => sNetSerialID = value; }
    public WeaponStruct[] PlayerWeapons { get => Slots.PlayerWeapons; set => Slots.PlayerWeapons = value; }
    public WeaponStruct[] PlayerSkills { get => Slots.PlayerSkills; set => Slots.PlayerSkills = value; }
    public WeaponStruct[] PlayerFSkills { get => Slots.PlayerFSkills; set => Slots.PlayerFSkills = value; }
    public int WeaponCurrent { get => Slots.WeaponCurrent; set => Slots.WeaponCurrent = value; }
    public int CurrentActiveSkill { get => Slots.CurrentActiveSkill; set => Slots.CurrentActiveSkill = value; }
    public bool IgnoreGravity { get => Motion.IgnoreGravity; set => Motion.IgnoreGravity = value; }
    public bool Dashing { get => Dash.IsDash; set => Dash.IsDash = value; }
    public bool UseAutoAim { get => Aim.UseAutoAim; set => Aim.UseAutoAim = value; }
    public VInt3 Velocity { get => Motion.Velocity; set => Motion.Velocity = value; }
    public Vector3 ShootDirection { get => Aim.ShootDirection; set => Aim.ShootDirection = value; }
    public sbyte ShootLevel { get => Shots.ShootLevel; set => Shots.ShootLevel = value; }

    /// <summary>Somebody other than the player holds the keys.</summary>
    public bool bLockInputCtrl => nLockInputCtrl != 0 || StageSyncManager.HoldsPlayers;
    public bool EventLockInputNet { get => Locks(NetEvent); set => Lock(NetEvent, value); }
    public bool EventLockInput { get => Locks(StageEvent); set => Lock(StageEvent, value); }
    public bool DeadAreaLockInput { get => Locks(DeadArea); set => Lock(DeadArea, value); }
    private bool Locks(int bit) => (nLockInputCtrl & bit) != 0;
    private void Lock(int bit, bool on) => nLockInputCtrl = on ? nLockInputCtrl | bit : nLockInputCtrl & ~bit;

    // Hooks that others take over or call.
    public Callback PlayerPressSelectCB { get => Hooks.PlayerPressSelectCB; set => Hooks.PlayerPressSelectCB = value; }
    public Callback PlayerPressJumpCB { get => Hooks.PlayerPressJumpCB; set => Hooks.PlayerPressJumpCB = value; }
    public Callback PlayerReleaseLeftCB { get => Hooks.PlayerReleaseLeftCB; set => Hooks.PlayerReleaseLeftCB = value; }
    public Callback PlayerReleaseRightCB { get => Hooks.PlayerReleaseRightCB; set => Hooks.PlayerReleaseRightCB = value; }
    public Callback PlayerReleaseDownCB { get => Hooks.PlayerReleaseDownCB; set => Hooks.PlayerReleaseDownCB = value; }
    public void RemoveSelfLRCB() => Hooks.RemoveSelfLRCB();

    // Moving.
    public bool IsInGround() => Motion.IsInGround;
    public void AddForce(VInt3 v) => Motion.AddForce(v);
    public void AddForceFieldProxy(VInt3 v) => Motion.AddForceField(v);
    public void SetSpeed(int x, int y) => Motion.SetSpeed(x, y);
    public void SetHorizontalSpeed(int v) => Motion.Velocity.x = v;

    // Weapons.
    /// <summary>Takes the other weapon.</summary>
    public virtual void PlayerPressSelect() => _switch.Next();
    public virtual void UpdateComboSkill(bool hasCombo, int slot, int row) => Control?.ChangeComboSkill(slot, hasCombo ? row : 0);
    public override int GetCurrentWeapon() => WeaponCurrent;
    public override int GetCurrentWeaponCheck() => Slots.Weapon.weaponStatus?.nWeaponCheck ?? 0;
    public override void BuffChangeCheck() => Slots.ChooseCombos();

    // Hits.
    public override bool IsInvincible => Wounds.IsSafe;
    public override int Hurt(HurtPassParam hit) => Wounds.Take(hit);
    public int HurtPercent(float percent, WeaponType type, string owner) => Wounds.TakePercent(percent, owner);
    public override int GetDOD(int weapon) => new Defence(this).Dodge(weapon);
    public override int GetDEF(int weapon) => new Defence(this).Armour(weapon);
    public override int GetReduceZorPercent(int weapon) => new Defence(this).CritResistance(weapon);
    public override int GetReduceZorDmgPercent(int weapon) => new Defence(this).CritDamageResistance(weapon);
    public override int GetBlock() => new Defence(this).Block();
    public override int GetBlockDmgPercent() => new Defence(this).BlockDamage();
    public override Vector2 GetDamageTextPos() => new(Transform.Position.X, Transform.Position.Y + 1.5f);

    // Life.
    /// <summary>Without health, or neither there nor on a ride nor on his way out.</summary>
    public bool IsDead() => Hp < 1 || !Controller.Collider2D.ComponentEnabled && !Exit.IsTeleportOut && CurMainStatus != MainStatus.RIDE_ARMOR;
    public override bool IsAlive() => !IsDead();
    /// <summary>A hit has taken the last of his health.</summary>
    internal virtual void TriggerDeadAfterHurt(string killer) => PlayerDead(false);

    /// <summary>He lies on the ground, and his own game has said so.</summary>
    internal virtual bool HasFallen => Hp < 1;
    /// <summary>His player wants to run or fight already.</summary>
    internal virtual bool IsEager => IsLocalPlayer && Keys.IsEager;

    /// <summary>He falls, or just leaves.</summary>
    public virtual void PlayerDead(bool bJustRemove)
    {
        selfBuffManager.StopLoopSE();
        if (bJustRemove) Death.Remove();
        else Death.Begin();
        Control?.ControlCharacterDead();
    }

    /// <summary>Brings him back when he is meant and has fallen.</summary>
    public void ContinueCall(string playerId, bool setPos, float posX, float posY)
    {
        if (Hp <= 0 && playerId == sNetSerialID) Death.Continue(setPos ? new(posX, posY) : null);
    }

    internal virtual void DerivedContinueCall() => InputStorage.Instance.ResetPlayerInput(UserID);
    /// <summary>Another player's grab carries him along.</summary>
    public IEnumerator<Wait?> SetKnockOutWithAttacker(VarnoCharacter attacker) => KnockOut.Run(this, attacker);

    public void TeleportIn() => Exit.Come();
    public virtual void TeleportOut() => StartRoutine(Exit.Leave());
    public void SetTeleportOutPose() => Exit.Pose();
    public void SetWinPose(Callback? done) => Exit.Win(done);
    public virtual void ClosePadAndPlayerUI()
    {
        RemovePlayerObjInfoBar();
        refRideBaseObj?.tObjInfoBar?.Appear(false);
    }

    /// <summary>Takes name and health off him.</summary>
    public void RemovePlayerObjInfoBar()
    {
        if (objInfoBar is not { } bar) return;
        // The next fighter may get it.
        bar.RemoveBar(this);
        StageResManager.RemoveInfoBar(bar);
        objInfoBar = null;
    }

    // What holds him. A rider's ride takes stuns in his stead.
    public bool IsStun => Holds.IsStun;
    public override void SetStun(bool enable, bool bCheckOtherObj)
    {
        if (!bCheckOtherObj) Holds.Stun(enable);
        else if (refRideBaseObj is { } ride) ride.SetStun(enable, true);
        else SetStun(enable, false);
    }
    public override void SetNoMove(bool enable, bool bCheckOtherObj)
    {
        if (!bCheckOtherObj) Holds.Nail(enable);
        else if (refRideBaseObj is { } ride) ride.SetNoMove(enable, true);
        else SetNoMove(enable, false);
    }
    public override void SetBanWeapon(bool enable) => LockWeapon = Holds.Stays(enable, DEBUFF_BAN_WEAPON);
    public override void SetBanSkill(bool enable) => LockSkill = Holds.Stays(enable, DEBUFF_BAN_SKILL);
    public override void SetReverseRightAndLeft(bool enable) =>
        ReverseRightAndLeft = Holds.Stays(enable, DEBUFF_REVERSE_RIGHT_AND_LEFT);
    public override void SetBanAutoAim(bool enable) => Holds.BanAutoAim(enable);

    /// <summary>A hard blow of his own holds him for a moment.</summary>
    public bool IsHitStop;
    /// <inheritdoc cref="IsHitStop"/>
    /// <remarks>The picture in which it ends is slow only as long as it lasts: a stroke takes the same time at every frame rate.</remarks>
    public IEnumerator<Wait?> HitStop()
    {
        const float Slow = 0.1f;
        for (float left = VarnoBattleUtility.HitStopTime / 2; ;)
        {
            float passed = StageUpdate.Passed;
            Animator.animator.Speed = passed < left ? Slow : 1 - (1 - Slow) * left / passed;
            if ((left -= passed) <= 0) break;
            yield return null;
        }
        IsHitStop = false;
        yield return null;
        // The next blow may hold him already.
        if (!IsHitStop) Animator.animator.Speed = 1;
    }

    // What only the local player's hero answers.
    public virtual void UpdateSkillIcon(WeaponStruct[] skills) { }
    /// <summary>His machine's gun takes the place of what he holds.</summary>
    internal virtual void SitInMachine(bool on) { }
    public virtual void ForceChangeSkillIcon(int id, Sprite? picture) { }
    public virtual void ForceChangeSkillIcon(int id, string sIcon) { }
    internal virtual bool IsVirtualButtonReloading(int id, WeaponStruct slot) => false;
    internal virtual void UpdateManualShoot(bool isManual) { }

    // Who and where he is.
    public override bool CheckIsLocalPlayer() => IsLocalPlayer;
    /// <summary>He is in the fight and in no machine: the ground and what stands there feels him.</summary>
    internal bool IsOnFoot => refRideBaseObj is null && !bIsNpcCpy && Hp >= 1 && Controller.Collider2D.ComponentEnabled;
    public bool IsCanTriggerEvent() => !bIsNpcCpy && Hp >= 1 && SceneObject.IsOnInHierarchy && Controller.Collider2D.ComponentEnabled;
    public override string GetSOBName() => sPlayerName;
    public override int GetNowRecordNO() => InputStorage.Instance.GetInputRecordNO(sNetSerialID);
    public override Vector3 AimPosition => (AimTransform ?? Transform).Position + Vector3.Transform(AimPoint, Transform.LocalRotation);
    public override void PlaySE(string s_acb, string cueName, float delay = 0, bool ForceTrigger = false) =>
        Sounds.SoundSource.PlaySE(s_acb, cueName, delay);
    public void StopAllLoopSE() => Sounds.StopAllLoopSE();

    /// <summary>A step of a stage's script for him.</summary>
    public void ObjCtrl(SceneObject? target, StageCtrlInsTruction instruction)
    {
        if (target == SceneObject) Script.Add(instruction);
    }

    /// <summary>Lets go of all keys and stands.</summary>
    public void StopPlayer()
    {
        if (CurMainStatus is not (MainStatus.TELEPORT_IN or MainStatus.RIDE_ARMOR))
        {
            InitImportantVar();
            Hooks.PlayerReleaseLeftCB();
            Hooks.PlayerReleaseRightCB();
            Hooks.PlayerReleaseDashCB();
            Ways.PlayerReleaseDown();
            Hover.PlayerStopHovering(false);
            Motion.Halt();
            if (CurMainStatus != MainStatus.HURT) SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        }
        refRideBaseObj?.StopRideObj();
    }

    public void LockControl()
    {
        StopPlayer();
        LockInput = true;
    }
}
