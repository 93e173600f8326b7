namespace Varno.Battle;

/// <summary>A hit while it is worked out, as passive skills look at it.</summary>
internal readonly record struct HitInQuestion(SKILL_TABLE Skill, int Slots, int WeaponType, PerBuffManager? Shooter, PerBuffManager? Target, bool ByPet);

/// <summary>Passive skills that strengthen their owner's hits, or weaken hits on him. Each that counts starts its own cooldown.</summary>
internal sealed class PassivesInHit(RefPassiveskill passives, PassiveFiring firing)
{
    private const int FirstSkill = 1, SecondSkill = 2;
    /// <summary>Half of each hit is left, however much somebody has gathered against it.</summary>
    private const int MostOff = 50;

    public int More(in HitInQuestion hit)
    {
        int own = (hit.Shooter?.SOB as VarnoCharacter)?.GetCurrentWeaponCheck() ?? 0, sum = 0;
        List<PassiveskillStatus> all = passives.listEquipPassiveskill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            if (status.Effect != SkillEffect.ADDITIONAL_DMG_BUFF || !firing.IsReady(status, own | hit.Slots, hit.Slots)) continue;
            if (WaitsForHit(status, hit)) sum += Take(status);
        }
        return sum;
    }

    public int Less(in HitInQuestion hit, int hp, int maxHp)
    {
        // A hero's protection belongs to the weapon in his hand, not to the one that hits him.
        var hero = hit.Target?.SOB as VarnoCharacter;
        int own = hero?.GetCurrentWeaponCheck() ?? hit.Slots, asked = hero is null ? hit.Slots : 0, sum = 0;
        List<PassiveskillStatus> all = passives.listEquipPassiveskill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            if (status.Effect != SkillEffect.ADDITIONAL_REDMG_BUFF || !firing.IsReady(status, own, asked)) continue;
            if (WaitsForHurt(status, hit, hero, own, hp, maxHp)) sum += Take(status);
        }
        return Math.Min(sum, MostOff);
    }

    private int Take(PassiveskillStatus status)
    {
        if (status.GetNowLeftTime(firing.Now) < status.tSKILL_TABLE.n_RELOAD || !PassiveFiring.Rolls(status)) return 0;
        status.UpdateUseTime(firing.Now);
        return (int)MathF.Round(status.tSKILL_TABLE.f_EFFECT_X);
    }

    private static bool WaitsForHit(PassiveskillStatus status, in HitInQuestion hit)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        (int x, int y, int z) = (row.n_TRIGGER_X, row.n_TRIGGER_Y, row.n_TRIGGER_Z);
        var hero = hit.Shooter?.SOB as VarnoCharacter;
        return status.Trigger switch
        {
            Trigger.EQUIP_WPCONDITION_BUFF => hero is null ? (hit.WeaponType & x) != 0 : HasWeapons(hero, x, y),
            Trigger.EQUIP_HPCONDITION_BUFF => hit.Shooter is { sBuffStatus: var s } && IsHealthIn(s.nHP, s.nMAXHP, x, y),
            Trigger.EQUIP_BUFFCHECK_BUFF => hit.Target?.CheckHasEffect(x) == true,
            Trigger.NO_WEAPON_ENERGY_RIGHT_NOW => hero is not null && HeroSlots.Of(hero, hit.Slots) is { MagazineRemain: <= 0 },
            Trigger.WEAPON_ENERGY_RIGHT_NOW => hero is not null && hit.Slots is 4 or 8 && HeroSlots.IsLeft(HeroSlots.Of(hero!, hit.Slots), x, y),
            Trigger.MEASUREVALUE_RIGHT_NOW => hit.Shooter is { nMeasureNow: var gauge } && gauge >= x && (z == 0 || gauge <= z),
            Trigger.USE_SKILL_AND_HIT_SP_STATUS => hit.Skill.n_ID == x && PassivesOnHit.Carries(hit.Target, y, z),
            Trigger.TRIGGER_HIT_TARGET_TYPE_RIGHT_NOW => IsKind(hit.Target?.SOB, x, hit.ByPet, forPets: false) && (x == Small || y == 0 || y == hit.Skill.n_ID),
            // What makes a skill stronger counts for companions whom it calls, too.
            Trigger.HIT_EX4_RIGHT_NOW => (!hit.ByPet || x is FirstSkill or SecondSkill) && PassivesOnHit.IsFor(x, hit.Slots) && PassivesOnHit.IsAway(hit.Shooter, hit.Target, y, z),
            Trigger.TRIGGER_CALU_DMG => HasBuffs(hit.Shooter, x, y),
            Trigger.TRIGGER_PET_ON_STAGE => hero is null || HasPet(hero, x) || HasPet(hero, y) || HasPet(hero, z),
            _ => false,
        };
    }

    private static bool WaitsForHurt(PassiveskillStatus status, in HitInQuestion hit, VarnoCharacter? hero, int own, int hp, int maxHp)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        (int x, int y, int z) = (row.n_TRIGGER_X, row.n_TRIGGER_Y, row.n_TRIGGER_Z);
        return status.Trigger switch
        {
            Trigger.EQUIP_WPCONDITION_BUFF => hero is null || HasWeapons(hero, x, y),
            Trigger.EQUIP_HPCONDITION_BUFF => IsHealthIn(hp, maxHp, x, y),
            Trigger.NO_WEAPON_ENERGY_RIGHT_NOW => hero is not null && HeroSlots.Of(hero, own) is { MagazineRemain: <= 0 },
            Trigger.WEAPON_ENERGY_RIGHT_NOW => hero is not null && HeroSlots.IsLeft(HeroSlots.Of(hero, own), x, y),
            Trigger.MEASUREVALUE_RIGHT_NOW => hit.Target is { nMeasureNow: var gauge } && gauge >= x && gauge <= y,
            Trigger.TRIGGER_RESISTANCE_TARGET_TYPE_RIGHT_NOW => IsKind(hit.Shooter?.SOB, x, hit.ByPet, forPets: true) && (y == 0 || y == hit.Skill.n_ID),
            Trigger.HIT_EX4_RIGHT_NOW =>
                !hit.ByPet && (hero is null ? x == 0 : PassivesOnHit.IsFor(x, own)) && PassivesOnHit.IsAway(hit.Shooter, hit.Target, y, z),
            Trigger.TRIGGER_CALU_DMG => HasBuffs(hit.Target, x, y),
            Trigger.TRIGGER_PET_ON_STAGE => hero is null || HasPet(hero, x) || HasPet(hero, y) || HasPet(hero, z),
            _ => false,
        };
    }

    private const int Pets = 3, Small = 4;

    private static bool IsKind(StageObjBase? fighter, int kind, bool byPet, bool forPets) => kind switch
    {
        1 or 2 => PassivesOnHit.IsKind(fighter, kind),
        Pets => forPets && byPet,
        Small => fighter is EnemyControllerBase { EnemyData: { } row } && VarnoTableHelper.Instance.IsZakoSP(row),
        _ => false,
    };

    internal static bool IsHealthIn(int hp, int maxHp, int from, int to)
    {
        int percent = maxHp < 1 ? 0 : (int)(Math.Max(0, hp) * 100L / maxHp);
        return percent >= from && percent <= to;
    }

    /// <summary>Two kinds ask for both weapons, in whichever hand; one for the weapon in use.</summary>
    private static bool HasWeapons(VarnoCharacter hero, int one, int other)
    {
        if (one == 0 || other == 0) return (HeroSlots.TypeOf(hero, hero.WeaponCurrent) & one) != 0;
        int main = HeroSlots.TypeOf(hero, 0), sub = HeroSlots.TypeOf(hero, 1);
        return (main & one) != 0 && (sub & other) != 0 || (sub & one) != 0 && (main & other) != 0;
    }

    private static bool HasBuffs(PerBuffManager? buffs, int effect, int id) =>
        buffs is not null && (effect == 0 || buffs.CheckHasEffect(effect)) && (id == 0 || buffs.CheckHasEffectByCONDITIONID(id, 0));

    private static bool HasPet(VarnoCharacter hero, int pet) => pet != 0 && hero.Control?.HasPet(pet) == true;
}
