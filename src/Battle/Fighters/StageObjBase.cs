namespace Varno.Battle;

/// <summary>Whatever fights or can be boarded in a stage.</summary>
public abstract partial class StageObjBase : PoolBaseObject, IAimTarget
{
    public enum SOB_TYPE
    {
        SOB_TYPE_NONE, SOB_TYPE_PLAYER, SOB_TYPE_ENEMY, SOB_TYPE_RIDEOBJ, SOB_TYPE_PET
    }
    public Transform? _transform, ModelTransform;
    public string sNetSerialID = "";
    public int Hp, MaxHp, HealHp, DmgHp;
    public bool IsInvincible, IsHidden, bIsNpcCpy;
    public List<int>? GuardTransform;
    public CharacterDirection direction;
    public RefPassiveskill? tRefPassiveskill;
    public PerBuffManager selfBuffManager = new();
    public List<BulletBase.DmgStack> listDmgStack = [];
    public Callback? tAnimationCB;
    public virtual Transform? GetFXShowTrans() => Later.Call<Transform?>();
    public virtual bool CheckIsLocalPlayer() => Later.Call<bool>();
    public virtual bool IsAlive() => Later.Call<bool>();
    public virtual bool IsCanTriggerEvent() => Later.Call<bool>();
    public virtual SOB_TYPE GetSOBType() => Later.Call<SOB_TYPE>();
    public virtual bool CheckActStatus(int mainstatus, int substatus) => Later.Call<bool>();
    public virtual void UpdateStatus(int nSet, string smsg, Callback? tCB) => Later.Call();
    public virtual void BuffChangeCheck() => Later.Call();
    public virtual bool IsUnBreakX() => Later.Call<bool>();
    public virtual bool IsUnBreak() => Later.Call<bool>();
    public virtual string GetSOBName() => Later.Call<string>();
    public virtual int GetCurrentWeapon() => Later.Call<int>();
    public virtual int GetCurrentWeaponCheck() => Later.Call<int>();
    public virtual int GetDOD(int weapon) => Later.Call<int>();
    public virtual int GetDEF(int weapon) => Later.Call<int>();
    public virtual int GetReduceZorPercent(int weapon) => Later.Call<int>();
    public virtual int GetReduceZorDmgPercent(int weapon) => Later.Call<int>();
    public virtual int GetBlock() => Later.Call<int>();
    public virtual int GetBlockDmgPercent() => Later.Call<int>();
    public virtual int Hurt(HurtPassParam hit) => Later.Call<int>();
    public virtual int Heal(int nHeal) => Later.Call<int>();
    public virtual int GetNowRecordNO() => Later.Call<int>();
    public virtual void CheckDmgStackByRecordNO() => Later.Call();
    public virtual void CheckDmgStack(int nRecordID, int nNetID) => Later.Call();
    public virtual bool RunDmgStack(BulletBase.DmgStack tDS) => Later.Call<bool>();
    public virtual Vector3 HitBack(int BackPos, Vector3 dir) => Later.Call<Vector3>();
    public virtual void HitBackV3(Vector3 vHitBackNet) => Later.Call();
    public virtual Vector2 GetDamageTextPos() => Later.Call<Vector2>();
    public virtual Vector3 GetTargetPoint() => Later.Call<Vector3>();
    public virtual int GetSOBLayerMask() => Later.Call<int>();
    public virtual void LockAnimator(bool bLock) => Later.Call();
    public virtual void SetStun(bool enable, bool bCheckOtherObj) => Later.Call();
    public virtual void SetNoMove(bool enable, bool bCheckOtherObj) => Later.Call();
    public virtual void SetBanWeapon(bool enable) => Later.Call();
    public virtual void SetBanSkill(bool enable) => Later.Call();
    public virtual void SetReverseRightAndLeft(bool enable) => Later.Call();
    public virtual void SetBanAutoAim(bool enable) => Later.Call();
    public virtual void PlaySE(string s_acb, string cueName, float delay, bool ForceTrigger, bool UseDisCheck) => Later.Call();
    public event Action<StageObjBase>? HurtActions;
    public void UpdateHurtAction() => Later.Call();
    public void NullHurtAction() => Later.Call();
    public bool CheckHurtAction() => Later.Call<bool>();
    public virtual void ClearDmgStack() => Later.Call();

    public virtual Transform? AimTransform { get; set; }
    public virtual Vector3 AimPoint { get; set; }
    public virtual Vector3 AimPosition { get => Later.Call<Vector3>(); set { } }
    public virtual bool Activate { get; set; }
    public virtual bool AllowAutoAim { get; set; }
    public virtual bool VanishStatus { get; set; }
    public AimTargetType AutoAimType { get; set; }
    public PerBuffManager? BuffManager { get => selfBuffManager; set { } }
}
