namespace Varno.Battle;

/// <summary>What one hero can do beyond what all can.</summary>
public abstract partial class CharacterControlBase : Component
{
    public VarnoCharacter? _refEntity;
    public void LinkEntityReference() => Later.Call();
    public virtual void Setup() => Later.Call();
    public virtual void OverrideDelegateEvent() => Later.Call();
    public abstract void CheckSkill();
    public virtual void ClearSkill() => Later.Call();
    public virtual void PlayerPressSkillCharacterCall(int skillID) => Later.Call();
    public virtual void PlayerReleaseSkillCharacterCall(int skillID) => Later.Call();
    public virtual void ControlCharacterDead() => Later.Call();
    public virtual void ControlCharacterContinue() => Later.Call();
    public virtual void ExtraVariableInit() => Later.Call();
    public virtual void RemovePet() => Later.Call();
    public virtual bool CheckMyShield(Transform hit) => Later.Call<bool>();
    public virtual PlayerCollider? GetMyShield(bool checkUsing) => Later.Call<PlayerCollider?>();
    public virtual int ShieldDmgReduce(HurtPassParam hit) => Later.Call<int>();
    public virtual bool GuardCalculate(HurtPassParam hit) => Later.Call<bool>();
    public virtual float GetCurrentAimRange() => Later.Call<float>();
    public virtual void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null) => Later.Call();
    public virtual void PlayMeasureSE(int nAdd) { }
    public virtual void SetStun(bool enable) => Later.Call();
    public virtual int JumpSpeed() => Motion.JumpSpeed;
    public virtual int DashSpeed() => Motion.DashSpeed;
    public virtual int WallSlideGravity() => Motion.MaxWallSlideGravity;
}
