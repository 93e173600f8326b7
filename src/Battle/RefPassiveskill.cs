namespace Varno.Battle;

/// <summary>The passive skills of one fighter.</summary>
public partial class RefPassiveskill
{
    /// <summary>The chip switch.</summary>
    public bool bUsePassiveskill;

    public float GetWeaponChipSkillCD(int weaponCheck) => Later.Call<float>();
    public float GetWeaponChipUseCD(int weaponCheck) => Later.Call<float>();
    public float GetWeaponChipBulletPercent(int weaponCheck) => Later.Call<float>();
}
