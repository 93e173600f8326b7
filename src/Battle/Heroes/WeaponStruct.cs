namespace Varno.Battle;

/// <summary>One of a hero's slots: a weapon, a skill or a Moonstrike, with what is left in it.</summary>
public partial class WeaponStruct
{
    public enum AbilityType
    {
        WEAPON, SKILL, FS
    }
    public UpdateTimer ChargeTimer = null!;
    public sbyte ChargeLevel;
    public int[] ChargeTime = [];
    public CharacterMaterial?[] WeaponMesh = [];
    public Transform[] ShootTransform = [], ShootTransform2 = [];
    public MeleeBullet? MeleeBullet;
    public int SkillLV, EnhanceEXIndex;
    public void Initialize(AbilityType type, int idx, VarnoCharacter refCharacter) => Later.Call();
    public void UpdateMagazine() => Later.Call();
    public void ReCaluBulletData(int skillId, VarnoCharacter refCharacter) => Later.Call();

    public WEAPON_TABLE? WeaponData;
    public SKILL_TABLE? BulletData;
    /// <summary>All rows of the slot; <see cref="Reload_index"/> tells the one in use.</summary>
    public SKILL_TABLE[] FastBulletDatas = [];
    public int Reload_index;
    /// <summary>Overheated: it must cool down first.</summary>
    public bool ForceLock;
    public float MagazineRemain, MagazineRemainMax;
    public UpdateTimer LastUseTimer = new();
    public WeaponStatus? weaponStatus;
}
