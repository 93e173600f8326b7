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

/// <summary>Charged shots: how long a key is held, and what is seen and heard of it.</summary>
public sealed class Charge(VarnoCharacter hero)
{
    /// <summary>Lets a skill's charge go; -1 stands for all.</summary>
    public void StopCharge(int slot)
    {
        for (int i = 0; i < hero.PlayerSkills.Length; i++)
            if (slot == -1 || slot == i) hero.PlayerSkills[i].ChargeTimer.TimerStop();
    }
}
