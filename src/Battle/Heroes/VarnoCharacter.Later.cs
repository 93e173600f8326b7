namespace Varno.Battle;

/// <summary>What heroes will be able to.</summary>
public abstract partial class VarnoCharacter
{
    public void PlayerPressGigaAttack() => Later.Call();
    public virtual bool EnterRideArmor(RideBaseObj ride) => Later.Call<bool>();
    public virtual void LeaveRideArmor(RideBaseObj ride) => Later.Call();
}
