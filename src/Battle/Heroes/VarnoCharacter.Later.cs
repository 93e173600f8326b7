namespace Varno.Battle;

/// <summary>What heroes will be able to.</summary>
public abstract partial class VarnoCharacter
{
    public void PlayerPressGigaAttack() => Later.Call();
    internal void PlayerDoSlash(WeaponStruct slot, int step) => Later.Call();
    private void CheckSlashEnd() => Later.Call();
    public virtual bool EnterRideArmor(RideBaseObj ride) => Later.Call<bool>();
    public virtual void LeaveRideArmor(RideBaseObj ride) => Later.Call();
}
