using Trigger = Varno.Battle.RefPassiveskill.TYPE101_TRIGGER_DESC;
using Effect = Varno.Battle.RefPassiveskill.PS_NEFFECT_CHECK;

namespace Varno.Battle;

/// <summary>Passive skills that act when their owner uses something, is hurt, presses a key or loses a buff or a pet, and those that act by themselves.</summary>
internal sealed class PassivesOfHero(RefPassiveskill passives, PassiveFiring firing)
{
    /// <summary>Rows with these ids act as one of the chain that they link to, chosen anew at every use.</summary>
    private const int FirstOfChance = 14701, LastOfChance = 14800;
    /// <summary>Seconds in which one press counts once.</summary>
    private const float SamePress = 0.09f;
    private const int AllSlots = 0xFFF;

    private static readonly WeaponStatus NoWeapon = new();
    private readonly List<SKILL_TABLE> _chain = [];

    /// <summary>The values of the weapon in hand.</summary>
    internal static WeaponStatus WeaponOf(VarnoCharacter hero) =>
        (uint)hero.WeaponCurrent < hero.PlayerWeapons.Length && hero.PlayerWeapons[hero.WeaponCurrent].weaponStatus is { } status ? status : NoWeapon;

    /// <summary>A hero's slot by its bit.</summary>
    internal static WeaponStruct? SlotOf(VarnoCharacter hero, int bit) => bit switch
    {
        1 => At(hero.PlayerSkills, 0),
        2 => At(hero.PlayerSkills, 1),
        4 => At(hero.PlayerWeapons, 0),
        8 => At(hero.PlayerWeapons, 1),
        _ => null,
    };

    private static WeaponStruct? At(WeaponStruct[] slots, int index) => index < slots.Length ? slots[index] : null;

    /// <summary>Whether what is left in a slot lies between two percentages.</summary>
    internal static bool IsLeft(WeaponStruct? slot, int from, int to) =>
        slot?.BulletData is { n_MAGAZINE: > 0 } row && slot.MagazineRemain * 100 / row.n_MAGAZINE is var percent && percent >= from && percent <= to;

    public void Use(int slot, int skill, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        int gauge = owner.nMeasureNow;
        List<PassiveskillStatus> all = passives.listUsePassiveskill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            if ((status.tCACHE_SKILL_TABLE ?? status.tSKILL_TABLE).n_ID is >= FirstOfChance and <= LastOfChance) Choose(status);
            if (!firing.IsReady(status, weapon.nWeaponCheck, slot, skill) || !Waits(status, slot, skill, owner, gauge)) continue;
            if (!PassiveFiring.CanPay(status, owner, gauge) || !PassiveFiring.Rolls(status)) continue;
            PassiveFiring.Pay(status, owner);
            firing.Fire(status, weapon, owner, shoot);
        }
    }

    private void Choose(PassiveskillStatus status)
    {
        SKILL_TABLE own = status.tCACHE_SKILL_TABLE ?? status.tSKILL_TABLE;
        _chain.Clear();
        for (SKILL_TABLE? row = own; row is not null && !_chain.Contains(row); row = VarnoDataManager.Instance.SKILL_TABLE_DICT.GetValueOrDefault(row.n_LINK_SKILL)) _chain.Add(row);
        SKILL_TABLE chosen = _chain[VarnoBattleUtility.Random(0, _chain.Count)];
        (status.tSKILL_TABLE, status.tCACHE_SKILL_TABLE) = (chosen, ReferenceEquals(chosen, own) ? null : own);
    }

    private static bool Waits(PassiveskillStatus status, int slot, int skill, PerBuffManager owner, int gauge)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        var hero = owner.SOB as VarnoCharacter;
        return status.Trigger switch
        {
            Trigger.NO_WEAPON_ENERGY_RIGHT_NOW => hero is null || SlotOf(hero, slot) is { MagazineRemain: <= 0 },
            Trigger.WEAPON_ENERGY_RIGHT_NOW => hero is null || IsLeft(SlotOf(hero, slot), row.n_TRIGGER_X, row.n_TRIGGER_Y),
            Trigger.MEASUREVALUE_RIGHT_NOW => gauge >= row.n_TRIGGER_X && gauge <= row.n_TRIGGER_Y,
            Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW => hero is not null && skill == 0 && (hero.PlayerWeapons[hero.WeaponCurrent].WeaponData?.n_TYPE & row.n_TRIGGER_X) > 0 &&
                !(row.n_TRIGGER_Y == 1 && hero.Controller.Collisions.below),
            _ => true,
        };
    }

    public void Hurt(int slots, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        var hero = owner.SOB as VarnoCharacter;
        if (hero is not null) hero.UseHitSE = true;
        List<PassiveskillStatus> all = passives.listHurtPassiveskill;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            PassiveskillStatus status = all[i];
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (status.Trigger != Trigger.HURT_RIGHT_NOW || !firing.IsReady(status, slots, slots) || !PassiveFiring.Rolls(status)) continue;
            if (row.n_TRIGGER_X == 1)
            {
                status.UpdateUseTime(firing.Now);
                shoot?.Invoke(row);
            }
            else if (row.n_TRIGGER_X == 0) Answer(status, hero, slots, owner, shoot);
        }
    }

    private void Answer(PassiveskillStatus status, VarnoCharacter? hero, int slots, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        int attack = hero is null ? 0 : WeaponOf(hero).nATK;
        if (row.n_CONDITION_RATE > 0 && VarnoBattleUtility.Roll(row.n_CONDITION_RATE))
        {
            status.UpdateUseTime(firing.Now);
            if (row.n_CONDITION_TARGET == 1)
                owner.AddBuff(row.n_CONDITION_ID, attack, hero?.MaxHp ?? 0, row.n_ID, false, owner.SOB?.sNetSerialID ?? "", (int)PerBuffManager.ADD_BUFF_BIT_PARAM.playSE);
            if (hero is not null && VarnoDataManager.Instance.CONDITION_TABLE_DICT.GetValueOrDefault(row.n_CONDITION_ID)?.n_IGNORE_HITSE == 1) hero.UseHitSE = false;
        }
        bool local = hero?.CheckIsLocalPlayer() == true;
        switch (status.Effect)
        {
            case Effect.none when local && row.n_TYPE == PassiveFiring.AreaShot:
            case Effect.NORMAL_DMG when local:
                status.UpdateUseTime(firing.Now);
                shoot?.Invoke(row);
                break;
            case Effect.NORMAL_HEAL when local:
                status.UpdateUseTime(firing.Now);
                RefPassiveskill.TriggerSkill(row, status.nSkillLevel, AllSlots, owner, owner, attack);
                break;
            // These may answer every hit.
            case Effect.CDSKILL or Effect.CDSKILL_EX or Effect.ADDMAGAZINE: RefPassiveskill.TriggerSkill(row, status.nSkillLevel, slots, owner, owner, attack); break;
            case Effect.ADDMEASUREVALUE:
                status.UpdateUseTime(firing.Now);
                owner.AddMeasure((int)MathF.Round(row.f_EFFECT_X), true);
                break;
            case Effect.CALL_PET when hero is not null:
                status.UpdateUseTime(firing.Now);
                hero.SceneObject.Get<CharacterControlBase>()?.CallPet((int)row.f_EFFECT_X, true);
                break;
        }
    }

    public void Tick(bool moving, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        List<PassiveskillStatus> all = passives.listPerSecPassiveSkill;
        for (int i = 0; i < all.Count; i++)
        {
            PassiveskillStatus status = all[i];
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (row.n_TRIGGER_X == 1 && moving)
            {
                status.UpdateUseTime(firing.Now);
                continue;
            }
            if ((row.n_TRIGGER_Y | row.n_TRIGGER_Z) != 0 && !PassivesInHit.IsHealthIn(owner.sBuffStatus.nHP, owner.sBuffStatus.nMAXHP, row.n_TRIGGER_Y, row.n_TRIGGER_Z)) continue;
            if (!firing.IsReady(status, weapon.nWeaponCheck, weapon.nWeaponCheck) || !PassiveFiring.Rolls(status)) continue;
            if (OncePerGame.Applies(row) && !OncePerGame.Take(status, owner.SOB)) status.UpdateUseTime(firing.Now);
            else firing.Fire(status, weapon, owner, shoot);
        }
    }

    public void Press(int button, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        var hero = owner.SOB as VarnoCharacter;
        List<PassiveskillStatus> all = passives.listUseKeyPassiveskill;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            PassiveskillStatus status = all[i];
            SKILL_TABLE row = status.tSKILL_TABLE;
            if (!firing.IsReady(status, weapon.nWeaponCheck, weapon.nWeaponCheck) || (row.n_TRIGGER_X & 1 << button) == 0 || row.n_TRIGGER_Y != 0 && hero?.UsingVehicle == true) continue;
            // Some wait for the second jump, or another one, in the air.
            if (row.n_TRIGGER_Z != 0 && !(button == (int)ButtonId.JUMP && hero?.GetJumpCount() is > 0 and int jump && (row.n_TRIGGER_Z & 1 << jump - 1) != 0)) continue;
            if (firing.Now - status.fLastKeyTriggerTime < SamePress) continue;
            status.fLastKeyTriggerTime = firing.Now;
            if (!PassiveFiring.Rolls(status)) continue;
            PassiveFiring.Pay(status, owner);
            firing.Fire(status, weapon, owner, shoot);
        }
    }

    public void BuffGoes(int id, int why, PerBuffManager owner)
    {
        if (passives.listBuffPassiveskill.Count == 0 || !IsMine(owner, out VarnoCharacter? hero) || !VarnoDataManager.Instance.CONDITION_TABLE_DICT.TryGetValue(id, out CONDITION_TABLE? buff)) return;
        int slots = hero.GetCurrentWeaponCheck();
        Walk(passives.listBuffPassiveskill, Trigger.TRIGGER_DEL_BUFF_NOW, slots, hero, owner, hero.CreateBulletByLastWSTranform,
            row => (row.n_TRIGGER_X == 0 || row.n_TRIGGER_X == buff.n_EFFECT) && (row.n_TRIGGER_Y == 0 || row.n_TRIGGER_Y == id) && IsReason(row.n_TRIGGER_Z, why));
    }

    public void PetLeaves(int pet, int why, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        if (pet > 0 && IsMine(owner, out VarnoCharacter? hero))
            Walk(passives.listEquipPassiveskill, Trigger.TRIGGER_PET_DEACTIVE, weapon.nWeaponCheck, hero, owner, shoot,
                row => (row.n_TRIGGER_X == 0 || row.n_TRIGGER_X == pet) && IsReason(row.n_TRIGGER_Y, why) && row.n_TRIGGER_Z == 0);
    }

    private static bool IsReason(int wanted, int why) => wanted == 0 || why > 0 && (wanted & 1 << why - 1) != 0;

    private static bool IsMine(PerBuffManager owner, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out VarnoCharacter? hero)
    {
        hero = owner.SOB as VarnoCharacter;
        return hero is { Hp: > 0 } && hero.CheckIsLocalPlayer();
    }

    private void Walk(List<PassiveskillStatus> all, Trigger trigger, int slots, VarnoCharacter hero, PerBuffManager owner, Action<SKILL_TABLE>? shoot, Func<SKILL_TABLE, bool> waits)
    {
        int gauge = owner.nMeasureNow;
        for (int i = 0, end = all.Count; i < Math.Min(end, all.Count); i++)
        {
            PassiveskillStatus status = all[i];
            if (status.Trigger != trigger || !waits(status.tSKILL_TABLE) || !firing.IsReady(status, slots, slots)) continue;
            if (!PassiveFiring.Rolls(status) || !PassiveFiring.CanPay(status, owner, gauge)) continue;
            PassiveFiring.Pay(status, owner);
            firing.Fire(status, WeaponOf(hero), owner, shoot);
        }
    }
}
