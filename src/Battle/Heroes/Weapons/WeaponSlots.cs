using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>A hero's weapons, skills and Moonstrikes, and which of them he uses.</summary>
public sealed class WeaponSlots(VarnoCharacter hero)
{
    /// <summary>Stands for the Moonstrike where a skill's slot is told.</summary>
    public const int Strike = 100;
    /// <summary>Timers stop here, in milliseconds.</summary>
    private const int LongestTime = 599_999;

    private int _markers;

    public WeaponStruct[] PlayerWeapons = [], PlayerSkills = [], PlayerFSkills = [];
    public int[] PlayerFSkillsID = new int[2];
    /// <summary>The weapon in hand.</summary>
    public int WeaponCurrent;
    /// <summary>The skill that runs, <see cref="Strike"/> or -1.</summary>
    public int CurrentActiveSkill = -1;

    private static readonly WeaponStruct Empty = new();

    public bool CheckCurrentWeaponIndex => (uint)WeaponCurrent < (uint)PlayerWeapons.Length;
    /// <summary>The slot in hand; an empty one when he carries nothing.</summary>
    public WeaponStruct Weapon => CheckCurrentWeaponIndex ? PlayerWeapons[WeaponCurrent] : Empty;
    /// <summary>One of several slots; none where there are fewer.</summary>
    internal static WeaponStruct? At(WeaponStruct[] slots, int index) => (uint)index < (uint)slots.Length ? slots[index] : null;
    /// <summary>The slot of the skill that runs.</summary>
    public WeaponStruct GetCurrentSkillObj() => PlayerSkills[CurrentActiveSkill];

    /// <summary>Where shots come from, whatever he holds.</summary>
    public Transform Muzzle => Weapon.Muzzle ?? hero.Transform.Find("aim") ?? hero.Transform;

    /// <summary>The hero's own copy of a row, as his passive skills change it.</summary>
    /// <param name="first">The skill that it belongs to: what he has learnt for that counts for it, too.</param>
    public SKILL_TABLE? Own(int id, SKILL_TABLE? first = null)
    {
        if (!Data.SKILL_TABLE_DICT.TryGetValue(id, out SKILL_TABLE? row)) return null;
        SKILL_TABLE? own = VarnoGameUtility.GetSkillTableByValue(row);
        Adjust(ref own);
        return own is null || first is null ? own : RefPassiveskill.TakeAfter(own, first);
    }

    internal void Adjust(ref SKILL_TABLE? row)
    {
        if (row is not null) hero.tRefPassiveskill?.ReCalcSkill(ref row);
    }

    internal int NextMarker() => ++_markers;

    /// <summary>Builds all slots that the hero was given.</summary>
    internal void InitWeaponStruct()
    {
        for (int i = 0; i < 2; i++)
        {
            if (i < PlayerWeapons.Length) PlayerWeapons[i].Initialize(WeaponStruct.AbilityType.WEAPON, i, hero);
            if (i < PlayerSkills.Length) PlayerSkills[i].Initialize(WeaponStruct.AbilityType.SKILL, i, hero);
            if (i < PlayerFSkills.Length) PlayerFSkills[i].Initialize(WeaponStruct.AbilityType.FS, i, hero);
        }
    }

    internal void PassTime()
    {
        foreach (WeaponStruct slot in PlayerWeapons) PassTime(slot, true);
        foreach (WeaponStruct slot in PlayerSkills) PassTime(slot, true);
        foreach (WeaponStruct slot in PlayerFSkills) PassTime(slot, false);
    }

    private static void PassTime(WeaponStruct slot, bool charges)
    {
        if (charges && slot.ChargeTimer.GetMillisecond() <= LongestTime) slot.ChargeTimer += m_fFrameLenMS;
        if (slot.LastUseTimer.GetMillisecond() <= LongestTime) slot.LastUseTimer += m_fFrameLenMS;
    }

    internal void Refill()
    {
        foreach (WeaponStruct slot in PlayerSkills) slot.UpdateMagazine();
        foreach (WeaponStruct slot in PlayerWeapons) slot.UpdateMagazine();
    }

    /// <summary>Adds uses to one slot: 1 and 2 are the skills, 4 and 8 the weapons.</summary>
    internal void AddMagazine(int bit, int amount)
    {
        WeaponStruct? slot = bit switch
        {
            1 or 2 => At(PlayerSkills, bit - 1),
            4 or 8 => At(PlayerWeapons, bit / 8),
            _ => null,
        };
        if (slot?.BulletData is { } row) slot.MagazineRemain = Math.Min(slot.MagazineRemain + amount, row.n_MAGAZINE);
    }

    /// <summary>Points each skill at the combo step that the present buffs open.</summary>
    internal void ChooseCombos()
    {
        for (int s = 0; s < PlayerSkills.Length; s++)
        {
            WeaponStruct slot = PlayerSkills[s];
            bool open = false;
            foreach (ComboCheckData step in slot.ComboCheckDatas)
            {
                if (!step.CheckHasAllBuff(hero.selfBuffManager)) continue;
                open = true;
                int before = slot.Reload_index, row = Array.FindIndex(slot.FastBulletDatas, 1, r => r.n_ID == step.nComboSkillID);
                if (row > 0) slot.Reload_index = row;
                if (slot.Reload_index != before) hero.UpdateComboSkill(true, s, slot.Reload_index);
            }
            if (open || slot.ComboCheckDatas.Length == 0 || slot.Reload_index == 0) continue;
            slot.Reload_index = 0;
            hero.UpdateComboSkill(false, s, 0);
        }
    }
}
