namespace Varno.Battle;

/// <summary>What passive skills ask about a hero's weapons and skills.</summary>
internal static class HeroSlots
{
    private static readonly WeaponStatus None = new();

    /// <summary>A slot by its bit.</summary>
    public static WeaponStruct? Of(VarnoCharacter hero, int bit) => bit switch
    {
        1 => At(hero.PlayerSkills, 0),
        2 => At(hero.PlayerSkills, 1),
        4 => At(hero.PlayerWeapons, 0),
        8 => At(hero.PlayerWeapons, 1),
        _ => null,
    };

    private static WeaponStruct? At(WeaponStruct[] slots, int index) => (uint)index < slots.Length ? slots[index] : null;

    /// <summary>The values of the weapon in hand.</summary>
    public static WeaponStatus StatusOf(VarnoCharacter hero) => At(hero.PlayerWeapons, hero.WeaponCurrent)?.weaponStatus ?? None;

    /// <summary>The kind of a weapon, one bit.</summary>
    public static int TypeOf(VarnoCharacter hero, int weapon) => At(hero.PlayerWeapons, weapon)?.WeaponData?.n_TYPE ?? 0;

    /// <summary>Whether what is left in a slot lies between two percentages.</summary>
    public static bool IsLeft(WeaponStruct? slot, int from, int to) =>
        slot?.BulletData is { n_MAGAZINE: > 0 } row && slot.MagazineRemain * 100 / row.n_MAGAZINE is var percent && percent >= from && percent <= to;
}
