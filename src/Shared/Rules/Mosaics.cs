namespace Varno.Shared;

/// <summary>How the Mosaic counts: what a crew is worth there, and how likely it wins a tile.</summary>
public static class Mosaics
{
    /// <summary>What a guarded tile compares; these are its values of <see cref="RECORDGRID_TABLE.n_VALUE_X"/>.</summary>
    public enum HoldValType { Explore = 1, Battle = 2, Total = 3 }

    /// <summary>The answer to a walk over several tiles that was begun; it has no code of its own.</summary>
    public const int WalkTaken = 200;

    /// <summary>What a hero is worth. Constants are asked for by their names.</summary>
    public static int Worth(CHARACTER_TABLE hero, int star, RecordGridAbilityType kind, Func<string, int> constant) =>
        Weigh(hero.n_RECORD_BATTLE, hero.n_RECORD_EXPLORE, hero.n_RECORD_ACTION, kind, Weight("CHARACTER", kind, star, constant));

    /// <summary>What a weapon is worth.</summary>
    public static int Worth(WEAPON_TABLE weapon, int star, RecordGridAbilityType kind, Func<string, int> constant) =>
        Weigh(weapon.n_RECORD_BATTLE, weapon.n_RECORD_EXPLORE, weapon.n_RECORD_ACTION, kind, Weight("WEAPON", kind, star, constant));

    private static int Weigh(int battle, int explore, int action, RecordGridAbilityType kind, int percent)
    {
        int value = kind switch
        {
            RecordGridAbilityType.Battle => battle, RecordGridAbilityType.Explore => explore, RecordGridAbilityType.Action => action, _ => 0,
        };
        return (int)MathF.Floor(value * percent / 100f);
    }

    /// <summary>How much of a value counts at a number of stars, in percent. <paramref name="whose"/> is CHARACTER or WEAPON.</summary>
    public static int Weight(string whose, RecordGridAbilityType kind, int star, Func<string, int> constant) =>
        star is >= 1 and <= 5 && Enum.IsDefined(kind) ? constant($"{whose}_RECORD_{kind.ToString().ToUpperInvariant()}_{star}") : 100;

    /// <summary>The value that a tile compares with its own.</summary>
    public static int Tested(RECORDGRID_TABLE tile, int battle, int explore) => ((RecordGridLatticeType)tile.n_TYPE, (HoldValType)tile.n_VALUE_X) switch
    {
        (RecordGridLatticeType.Battle, _) or (RecordGridLatticeType.Hold, HoldValType.Battle) => battle,
        (RecordGridLatticeType.Explore, _) or (RecordGridLatticeType.Hold, HoldValType.Explore) => explore,
        (RecordGridLatticeType.Hold, HoldValType.Total) => (int)Math.Floor((explore + battle) * 0.5),
        _ => 0,
    };

    /// <summary>The chance to win a tile, in percent.</summary>
    public static int Chance(int suggested, int own, int extra, Func<string, int> constant)
    {
        float datum = constant("RECORD_DATUM_VALUE") / 100f, proportion = constant("RECORD_PROPORTION_VALUE") / 100f;
        float correction = constant("RECORD_CORRECTION_VALUE") / 100f;
        float ahead = correction * own - suggested, start = 100 - datum * suggested;
        return Math.Clamp((int)MathF.Floor(start + proportion * ahead) + extra, 0, 100);
    }

    /// <summary>How many steps lie between two tiles. Every odd row is shifted by half a tile.</summary>
    public static int Distance(NetCommonCoordinateInfo a, NetCommonCoordinateInfo b)
    {
        int x = a.X - a.Y / 2 - (b.X - b.Y / 2), y = a.Y - b.Y;
        return (Math.Abs(x) + Math.Abs(x + y) + Math.Abs(y)) / 2;
    }
}
