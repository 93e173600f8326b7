namespace Varno.Battle;

/// <summary>What heroes will be able to.</summary>
public abstract partial class VarnoCharacter
{
    // Skills and Moonstrikes.
    public void PlayerPressSkill(int skillID) => Later.Call();
    public bool CanPlayerPressSkill(int skillID, bool checkActiveSkill) => Later.Call<bool>();
    public void PlayerHeldSkill(int skillID) => Later.Call();
    public void PlayerReleaseSkill(int skillID) => Later.Call();
    public void PlayerPressGigaAttack() => Later.Call();
    public void CDSkill(int skillId) => Later.Call();
    public void CDSkillEx(int skillId, int milliseconds) => Later.Call();
    public void AddMagazine(int slotBit, int amount) => Later.Call();
    public virtual void UpdateSkillIcon(WeaponStruct[] skills) { }
    public virtual void ForceChangeSkillIcon(int id, Sprite? picture) { }
    public virtual void ForceChangeSkillIcon(int id, string sIcon) { }

    // Blades.
    internal void PlayerDoSlash(WeaponStruct slot, int step) => Later.Call();
    private void CheckSlashEnd() => Later.Call();

    // Passive skills, combos and chips.
    private void CheckPerSecTriggerPassiveSkill() => Later.Call();
    public void CheckUsePassiveSkill(int slot, WeaponStatus status, Transform? shoot, Vector3? direction = null, int? row = null) => Later.Call();
    public void CheckBuffGainPassiveSkill(int skillId) => Later.Call();
    public void PlayerPressChip() => Later.Call();
    internal void CloseChipEfx() => Later.Call();
    public virtual void UpdateComboSkill(bool hasCombo, int slot, int row) => Hooks.ChangeComboSkillEventEvt?.Invoke(slot, hasCombo ? row : 0);

    // Another weapon.
    public virtual void PlayerPressSelect() => Later.Call();
    internal virtual bool IsVirtualButtonReloading(int id, WeaponStruct slot) => false;
    internal virtual void UpdateManualShoot(bool isManual) { }
    internal virtual bool HasDashButton => false;

    // Coming and going.
    public void TeleportIn() => Later.Call();
    public virtual void TeleportOut() => Later.Call();
    internal void PlayTeleportEffect() => Later.Call();
    public void SetTeleportOutPose() => Later.Call();
    public void SetWinPose(Callback? done) => Later.Call();
    public virtual void ClosePadAndPlayerUI() => Later.Call();
    public void RemovePlayerObjInfoBar() => Later.Call();

    // Whoever holds him.
    public void SetCatched(bool enable, int enemyDir) => Later.Call();
    public IEnumerator<Wait?> CatchCheckWall(int enemyDir)
    {
        Later.Call();
        yield break;
    }
    public override void SetStun(bool enable, bool bCheckOtherObj) => Later.Call();
    public override void SetNoMove(bool enable, bool bCheckOtherObj) => Later.Call();
    public override void SetBanAutoAim(bool enable) => Later.Call();

    // Rides.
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
