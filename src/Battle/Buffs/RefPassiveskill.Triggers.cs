namespace Varno.Battle;

/// <summary>What happens to a fighter, as his passive skills hear of it. The callback fires the shot of a row.</summary>
public sealed partial class RefPassiveskill
{
    private readonly PassiveFiring _firing;
    private readonly PassivesOnUse _onUse;
    private readonly PassivesOnHit _onHit;
    private readonly PassivesInHit _inHit;
    private readonly PassivesOnHurt _onHurt;
    private readonly PassivesInTime _inTime;
    private readonly PassivesOnLoss _onLoss;

    /// <summary>He has used a slot; the skill is 0 for weapons.</summary>
    public void UseSkillTrigger(int id, int ntriggerskillid, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) =>
        _onUse.Use(id, ntriggerskillid, tWeaponStatus, selfBuffManager, pcb);

    /// <summary>A shot of his has hit.</summary>
    public void HitSkillTrigger(SKILL_TABLE pData, int nWeaponCheck, PerBuffManager? refPBMShooter, PerBuffManager? targetBuffManager,
        int nAtkParam, int nAtk, bool bPetBullet, Action<SKILL_TABLE>? tCB) =>
        _onHit.Hit(new(pData, nWeaponCheck, 0, refPBMShooter, targetBuffManager, bPetBullet), nAtkParam, nAtk, tCB);

    /// <summary>A shot of his has ended.</summary>
    public void BulletEndTrigger(BulletBase tBB, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => _onHit.BulletEnds(tBB, selfBuffManager, pcb);

    /// <summary>He is tied to a target. Tells whether a passive that answers has acted.</summary>
    public bool LineSkillTrigger(float distance, int nWeaponCheck, PerBuffManager? refPBMShooter, PerBuffManager? targetBuffManager, Action<SKILL_TABLE>? pcb) =>
        _onHit.Tie(distance, nWeaponCheck, refPBMShooter, targetBuffManager, pcb);

    /// <summary>He is about to take a hit.</summary>
    public void HurtTrigger(int nWC, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) => _onHurt.Hurt(nWC, selfBuffManager, pcb);

    /// <summary>A tick has passed.</summary>
    public void PerSecTrigger(bool isMoving, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) =>
        _inTime.Tick(isMoving, tWeaponStatus, selfBuffManager, pcb);

    /// <summary>His player has pressed a button.</summary>
    public void UseKeyTrigger(int buttonId, WeaponStatus tWeaponStatus, PerBuffManager selfBuffManager, Action<SKILL_TABLE>? pcb) =>
        _inTime.Press(buttonId, tWeaponStatus, selfBuffManager, pcb);

    /// <summary>A buff of his goes.</summary>
    public void DelBuffTrigger(int buffId, PerBuffManager.DEL_BUFF_TYPE why, PerBuffManager selfBuffManager) => _onLoss.BuffGoes(buffId, why, selfBuffManager);

    /// <summary>A companion of his has left.</summary>
    public void PetDeactiveTrigger(int petId, int triggerType, PerBuffManager selfBuffManager) => _onLoss.PetLeaves(petId, triggerType, selfBuffManager);

    /// <summary>Percentage points that his passives add to a hit of his. Ask once a hit: they use themselves up.</summary>
    public int GetSkillDmgBuff(SKILL_TABLE tSKILL_TABLE, int nWeaponCheck, int nWeaponType, PerBuffManager? refPBMShooter, PerBuffManager? targetBuffManager,
        bool bPetBullet) => _inHit.More(new(tSKILL_TABLE, nWeaponCheck, nWeaponType, refPBMShooter, targetBuffManager, bPetBullet));

    /// <summary>Percentage points that his passives take off a hit on him. Ask once a hit: they use themselves up.</summary>
    public int GetSkillResistanceSPBuff(SKILL_TABLE tSTShooter, int nWeaponCheck, int hp, int maxhp, PerBuffManager? refPBMShooter,
        PerBuffManager? refPBMTarget, bool isPetBullet) => _inHit.Less(new(tSTShooter, nWeaponCheck, 0, refPBMShooter, refPBMTarget, isPetBullet), hp, maxhp);

    /// <summary>His passives let a hit of that skill pass through him this time.</summary>
    public bool CheckIgnoreSkill(SKILL_TABLE tSKILL_TABLE, int nWC) => _onHurt.Ignores(tSKILL_TABLE, nWC);

    /// <summary>Does what a row does, beside or in place of harm.</summary>
    public static void TriggerSkill(SKILL_TABLE skill, int nSkillLevel, int nWeaponCheck, PerBuffManager? shooter, PerBuffManager? hit, int nAtkParam) =>
        PassiveEffects.Do(skill, nSkillLevel, nWeaponCheck, shooter, hit, nAtkParam);
}
