namespace Varno.Battle;

/// <summary>The one class of heroes who fight.</summary>
public abstract partial class VarnoCharacter : StageObjBase, ILogicUpdate, IManagedUpdateBehavior, IManagedLateUpdateBehavior
{
    public int CharacterID;
    public CHARACTER_TABLE? CharacterData;
    public string UserID = "", sPlayerID = "", sPlayerName = "";
    public PlayerBuilder.PlayerBuildParam SetPBP = null!;
    public Setting PlayerSetting = null!;
    public bool IsLocalPlayer;
    public Controller2D Controller = null!;
    public AnimatorBase Animator = null!;
    public CharacterMaterial? CharacterMaterials;
    public CollideBullet? BulletCollider;
    public PlayerAutoAimSystem PlayerAutoAimSystem = null!;
    public WeaponStruct[] PlayerWeapons = [], PlayerSkills = [], PlayerFSkills = [];
    public int WeaponCurrent, CurrentActiveSkill, TargetMask, nLockInputCtrl;
    public IAimTarget? IAimTargetLogicUpdate;
    public MainStatus CurMainStatus;
    public SubStatus CurSubStatus;
    public bool SkillEnd, IgnoreGravity, Dashing, UseAutoAim, LockInput, bNeedUpdateAlways, UsingVehicle, IsJacking, ReleaseJack;
    public bool EventLockInputing, EventLockInputingNet, DeadAreaLockInputing, bLockInputCtrl, IsTeleporting;
    public VInt3 Velocity;
    public Vector3 ShootDirection, vLastStandPt, vLastMovePt;
    public sbyte IsShoot;
    public bool UseHitSE = true;
    public Transform[]? ExtraTransforms;
    public RideBaseObj? refRideBaseObj;
    public ObjInfoBar? objInfoBar;
    public void SetStatus(MainStatus main, SubStatus sub) => Later.Call();
    public void SetAnimateId(HumanBase.AnimateId id) => Later.Call();
    public void UpdateDirection() => Later.Call();
    public void StopPlayer() => Later.Call();
    public void LockControl() => Later.Call();
    public bool IsInGround() => Later.Call<bool>();
    public bool IsDead() => Later.Call<bool>();
    public virtual void PlayerDead(bool bJustRemove) => Later.Call();
    public void ContinueCall(string playerId, bool setPos, float posX, float posY) => Later.Call();
    public void TeleportIn() => Later.Call();
    public void SetTeleportOutPose() => Later.Call();
    public void SetWinPose(Callback? done) => Later.Call();
    public virtual void ClosePadAndPlayerUI() => Later.Call();
    public void ObjCtrl(SceneObject? target, StageCtrlInsTruction instruction) => Later.Call();
    public int HurtPercent(float percent, WeaponType type, string owner) => Later.Call<int>();
    public IEnumerator<Wait?> SetKnockOutWithAttacker(VarnoCharacter attacker)
    {
        Later.Call();
        yield break;
    }
    public virtual void ForceChangeSkillIcon(int id, string sIcon) => Later.Call();
    public int GetJumpCount() => Later.Call<int>();
    public void ReStartInvicibleTimer() => Later.Call();
    public void SetCatched(bool enable, int enemyDir) => Later.Call();
    public IEnumerator<Wait?> CatchCheckWall(int enemyDir)
    {
        Later.Call();
        yield break;
    }
    public void AddForce(VInt3 v) => Later.Call();
    public void AddShift(VInt3 v) => Later.Call();
    public void AddForceFieldProxy(VInt3 v) => Later.Call();
    public void SetSpeed(int x, int y) => Later.Call();
    public void SetHorizontalSpeed(int v) => Later.Call();
    public void SetVerticalSpeed(int v) => Later.Call();
    public void CDSkill(int skillId) => Later.Call();
    public void CDSkillEx(int skillId, int milliseconds) => Later.Call();
    public void AddMagazine(int slotBit, int amount) => Later.Call();
    public void CheckBuffGainPassiveSkill(int skillId) => Later.Call();
    public void CheckUsePassiveSkill(int slot, WeaponStatus status, Transform? shoot, Vector3? direction = null, int? row = null) => Later.Call();
    public void CreateBulletByLastWSTranform(SKILL_TABLE row) => Later.Call();
    public void PushBulletDetail(SKILL_TABLE row, WeaponStatus status, Transform shoot, int level, Vector3? shotDir = null, bool useExtraCollider = true, int? nSetDir = null, CallbackObj? onHit = null) => Later.Call();
    public void EnableCurrentWeapon() => Later.Call();
    public void DisableCurrentWeapon() => Later.Call();
    public void EnableSkillWeapon(int skillId, Callback? done) => Later.Call();
    public void CreateCharacterControl(Type type) => Later.Call();
    public void ConnectStandardCtrlCB() => Later.Call();
    public void RemoveSelfLRCB() => Later.Call();
    public void RemoveSelfJumpCB() => Later.Call();
    public void RemovePlayerObjInfoBar() => Later.Call();
    public void StopAllLoopSE() => Later.Call();
    public Callback? PlayerPressSelectCB, PlayerPressJumpCB, PlayerReleaseLeftCB, PlayerReleaseRightCB, PlayerReleaseDownCB, CheckSkillEvt, ClearSkillEvt;
    public Callback? StageTeleportInCharacterDependEvt, StageTeleportOutCharacterDependEvt;
    public Func<int, int, bool>? CheckActStatusEvt;
    public Func<RideBaseObj, bool>? EnterRideArmorEvt;
    public Action<RideBaseObj>? LeaveRideArmorEvt;
    public Func<bool>? CheckAvalibaleForRideArmorEvt;
    public Func<int, bool>? CheckPetActiveEvt;
    public Callback<bool>? DeadAreaLockEvt;

    /// <summary>An empty magazine refills by itself after so many milliseconds, in this part of the usual time.</summary>
    public static int AutoReloadDelay => VarnoConst.AUTO_RELOAD;
    public static float AutoReloadPercent => VarnoConst.AUTO_RELOAD_PERCENT * 0.01f;

    public bool LockSkill { get; set; }
    public bool LockWeapon { get; set; }

    public virtual void LogicUpdate() => Later.Call();
    public virtual void UpdateFunc() => Later.Call();
    public virtual void LateUpdateFunc() => Later.Call();
}
