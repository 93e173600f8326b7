namespace Varno.Battle;

/// <summary>Whatever carries a hit.</summary>
public abstract partial class BulletBase : PoolBaseObject
{
    [Flags]
    public enum BulletFlag
    {
        None = 0, ThroughWall = 1, CollideBullet = 2, Through = 4, Splash = 8, HitShield = 16, Break = 32, IsPlayer = 64, CollideBulletExit = 128, Ignore_StageHurtObj = 4096
    }
    public static BulletBase? Take(SKILL_TABLE row) => Later.Call<BulletBase?>();
    public static void PreloadBullet<T>(SKILL_TABLE row) where T : BulletBase => Later.Call();
    public static BulletBase? TryShotBullet(ShotBullerParam param) => Later.Call<BulletBase?>();
    public int nRecordID, nNetID, BulletLevel;
    public int nHp, nAtk, nZor, nHit, nZorDmgPercent, nReduceBlockPercent, nWeaponCheck, nWeaponType;
    public PerBuffManager refPBMShoter = null!;
    public RefPassiveskill refPSShoter = null!;
    public VarnoZorSource SoundSource = null!;
    public bool isForceSE, isMuteSE, UseExtraCollider, isSubBullet;
    public SKILL_TABLE GetBulletData = null!;
    public CallbackObj? HitCallback, BackCallback, HitBlockCallback;
    public virtual void UpdateBulletData(SKILL_TABLE row, string owner = "", int nInRecordID = 0, int nInNetID = 0, int nDirection = 1) => Later.Call();
    public void SetBulletAtk(WeaponStatus? status, PerBuffManager.BuffStatus buffs, MOB_TABLE? mob = null) => Later.Call();
    public virtual void Active(Vector3 pPos, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null) => Later.Call();
    public virtual void Active(Transform pTransform, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null) => Later.Call();
    public abstract IEnumerator<Wait?> OnStartMove();
    public abstract void Hit(Collider2D col);
    public virtual int Hurt(int dmg, WeaponType type) => Later.Call<int>();
    public virtual void BackToPoolByDisconnet() => Later.Call();
    public virtual void SyncBulletStatus(int nSet, string smsg) => Later.Call();
    public void SetTartget(IAimTarget? target) => Later.Call();
    public void SetPetBullet() => Later.Call();
    public void PauseUseSE(bool bPause) => Later.Call();
    public void CreateBulletDetail(SKILL_TABLE row) => Later.Call();
}
