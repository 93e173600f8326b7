namespace Varno.Battle;

/// <summary>One of a hero's slots: a weapon, a skill or a Moonstrike, with what is left in it.</summary>
public partial class WeaponStruct
{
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
