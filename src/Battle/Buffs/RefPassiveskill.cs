namespace Varno.Battle;

/// <summary>The passive skills of one fighter.</summary>
public partial class RefPassiveskill
{
    public bool bUsePassiveskill;
    public PassiveskillStatus? AddPassivesSkill(int nID, int tWeaponCheck, int nSetSkillLV, bool bCheckUse, bool bIsChipSkill) => Later.Call<PassiveskillStatus?>();
    public void RemovePassiveSkill(int nID) => Later.Call();
    public int GetAddStatus(int nType, int nWType) => Later.Call<int>();
    public float GetRatioStatus(int nType, int nWType) => Later.Call<float>();
    public void ReCalcuSkill(ref SKILL_TABLE row) => Later.Call();
    public void ReCalcuPassiveskillSelf() => Later.Call();
    public void PreloadAllPassiveskill(Action<SKILL_TABLE> loadBullet, Action<string> loadFx) => Later.Call();
    public bool HaveFlyMode() => Later.Call<bool>();
    public bool GetFlyParam(out SKILL_TABLE? row)
    {
        row = default!;
        return Later.Call<bool>();
    }
    public bool CheckPreventBuffPS(int debuffEffectId) => Later.Call<bool>();
    public static void TriggerSkill(SKILL_TABLE skill, int nSkillLevel, int nWeaponCheck, PerBuffManager? shooter, PerBuffManager? hit, int nAtkParam) => Later.Call();

    public float GetWeaponChipSkillCD(int weaponCheck) => Later.Call<float>();
    public float GetWeaponChipUseCD(int weaponCheck) => Later.Call<float>();
    public float GetWeaponChipBulletPercent(int weaponCheck) => Later.Call<float>();
    public static void BulletEndTrigger(BulletBase bullet) => Later.Call();
}
