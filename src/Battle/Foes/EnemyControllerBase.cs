namespace Varno.Battle;

/// <summary>What all foes have in common.</summary>
public abstract partial class EnemyControllerBase : StageNetSyncObj, ILogicUpdate
{
    public int EnemyID;
    public MOB_TABLE? EnemyData;
    public bool InGame, DisableMoveFall, bDeadShock;
    public Controller2D Controller = null!;
    public WeaponStruct[] EnemyWeapons = [];
    public VarnoCharacter? Target;
    public VInt3 TargetPos;
    public int[]? PartHp;
    public Callback? DeadCallback;
    public Action? IntroCallBack;
    /// <summary>The sheet and cue of a hit that does nothing.</summary>
    public string[] GuardSE = [];
    public virtual void UpdateEnemyID(int id) => Later.Call();
    public virtual void SetActive(bool active) => Later.Call();
    public virtual void SetPositionAndRotation(Vector3 position, bool back) => Later.Call();
    public virtual void DeadBehavior(HurtPassParam hit) => Later.Call();
    public virtual void BossIntro(Action done) => Later.Call();
    public virtual void enemylock() => Later.Call();
    public virtual void Unlock() => Later.Call();
    public virtual void ObjCtrl(SceneObject? target, StageCtrlInsTruction instruction) => Later.Call();
    public virtual void EventPlayerSpawn(VarnoCharacter player) => Later.Call();
    public virtual bool IsImmunityDeadArea() => Later.Call<bool>();
    public virtual void SetPatrolPath(bool loop, int speed, Vector3[] points) => Later.Call();
    public virtual void SetEventCtrlID(int id) => Later.Call();
    public virtual void SetFloatParameter(float value) => Later.Call();
    public virtual void SetSummonEventID(int id) => Later.Call();
    public virtual void SetStageCustomParams(int type, int[] values) => Later.Call();
    public void SetAimRange(float fSet, float fSetY, float fOffsetX, float fOffsetY) => Later.Call();
    public void AddForce(VInt3 v) => Later.Call();
    public void AddShift(VInt3 v) => Later.Call();
    public EnemyControllerBase? SpawnSubMob(int id, Vector3 position, int direction) => Later.Call<EnemyControllerBase?>();

    public virtual void LogicUpdate() => Later.Call();
    public virtual void OnTargetEnter(VarnoCharacter hero) => Later.Call();
    public virtual void OnTargetExit(VarnoCharacter hero) => Later.Call();
}
