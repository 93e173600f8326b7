namespace Varno.Battle;

/// <summary>What happens to a fighter, as his passive skills hear of it. The callback fires the shot of a row.</summary>
public sealed partial class RefPassiveskill
{
    private readonly PassiveTriggers _triggers;

    /// <summary>A shot of his has hit.</summary>
    public void HitSkillTrigger(SKILL_TABLE pData, int nWeaponCheck, PerBuffManager? refPBMShoter, PerBuffManager? targetBuffManager, int nAtkParam, int nAtk, bool bPetBullet, Action<SKILL_TABLE>? tCB) => Later.Call();
    /// <summary>A shot of his has ended.</summary>
    public void BulletEndTrigger(BulletBase tBB, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call();
    /// <summary>He has used a slot; the skill is 0 for weapons.</summary>
    public void UseSkillTrigger(int id, int ntriggerskillid, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call();
    /// <summary>He is about to take a hit.</summary>
    public void HurtTrigger(int nDmg, int nWC, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call();
    /// <summary>A tick has passed.</summary>
    public void PerSecTrigger(bool isMoving, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call();
    /// <summary>His player has pressed a button.</summary>
    public void UseKeyTrigger(int buttonId, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call();
    /// <summary>A buff of his goes.</summary>
    public void DelBuffTrigger(int buffId, int triggerType, PerBuffManager selfBuffManager) => Later.Call();
    /// <summary>A pet of his has left.</summary>
    public void PetDeactiveTrigger(int petId, int triggerType, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call();
    /// <summary>He is tied to a target. Tells whether a passive that answers has acted.</summary>
    public bool LineSkillTrigger(float distance, int nWeaponCheck, PerBuffManager? refPBMShoter, PerBuffManager? targetBuffManager, Action<SKILL_TABLE>? pcb) => Later.Call<bool>();

    /// <summary>Percentage points that his passives add to a hit of his. Ask once a hit: they use themselves up.</summary>
    public int GetSkillDmgBuff(SKILL_TABLE tSKILL_TABLE, int nWeaponCheck, int nWeaponType, PerBuffManager? refPBMShoter, PerBuffManager? targetBuffManager, bool bPetBullet) => Later.Call<int>();
    /// <summary>Percentage points that his passives take off a hit on him. Ask once a hit: they use themselves up.</summary>
    public int GetSkillResistanceSPBuff(SKILL_TABLE tSTShooter, int nWeaponCheck, int hp, int maxhp, PerBuffManager? refPBMShooter, PerBuffManager? refPBMTarget, bool isPetBullet) => Later.Call<int>();
    /// <summary>His passives let a hit of that skill pass through him this time.</summary>
    public bool CheclIgnoreSkill(SKILL_TABLE tSKILL_TABLE, int nWC) => Later.Call<bool>();

    /// <summary>Does what a row does.</summary>
    public static void TriggerSkill(SKILL_TABLE skill, int nSkillLevel, int nWeaponCheck, PerBuffManager? shooter, PerBuffManager? hit, int nAtkParam) => Later.Call();
}
