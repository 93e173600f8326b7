using Varno.Game.Heroes;
using Varno.Game.Home;
using Varno.Game.Weapons;

namespace Varno.Screens.Guide;

/// <summary>One line of the guide.</summary>
/// <param name="IsOpen">The player's level is high enough for it.</param>
/// <param name="Go">Leads to where it can be improved or found; null when there is no way.</param>
/// <param name="IsReady">The player has all that it takes to improve it now.</param>
public sealed record GuideEntry(GUIDE_TABLE Row, int Value, int Wanted, bool IsOpen, Callback? Go, bool IsReady = false)
{
    /// <summary>The type of the entries about strength; the others are of a <see cref="GuideUI.ToggleType"/>.</summary>
    public const int Power = 0;
}

/// <summary>Weighs the player's strengths against what the level asks for, and knows the ways to more.</summary>
internal sealed class GuideStrengths
{
    private const ItemType GearTab = (ItemType)1;

    private readonly int _level = Player.GetLV();

    private static Dictionary<int, BPGUIDE_TABLE> Levels => Data.BPGUIDE_TABLE_DICT;

    /// <summary>What the player's level asks for; the last row goes for all above.</summary>
    public BPGUIDE_TABLE? Level { get; } = Levels.GetValueOrDefault(Math.Min(Player.GetLV(), Levels.Count));

    /// <summary>Strengths are listed from the start, ways to things only when they are open. What can be improved at once comes first.</summary>
    public List<GuideEntry> List()
    {
        var entries = new List<GuideEntry>();
        foreach (GUIDE_TABLE row in Data.GUIDE_TABLE_DICT.Values)
        {
            bool isOpen = _level >= row.n_PLAYER_RANK;
            if (row.n_TYPE != GuideEntry.Power)
            {
                if (isOpen) entries.Add(new(row, 0, 0, true, () => UILinkHelper.LoadUI(row.n_UILINK)));
                continue;
            }
            (int value, int? wanted, Callback? go) = isOpen ? Weigh(row.n_ID) : default;
            entries.Add(new(row, value, wanted ?? 0, isOpen, go, isOpen && IsReady(row.n_ID)));
        }
        return [.. entries.OrderByDescending(static entry => entry.IsReady)];
    }

    private static bool IsReady(int strength)
    {
        (EquipHelper gear, int first, int second) = (EquipHelper.Instance, Net.playerInfo.netPlayerInfo?.MainWeaponID ?? 0, Net.playerInfo.netPlayerInfo?.SubWeaponID ?? 0);
        return strength switch
        {
            1 => gear.CanPolish(first), 2 => gear.CanPractise(first), 3 => gear.CanPolish(second), 4 => gear.CanPractise(second),
            5 => gear.IsAnyChipCanUp(), 6 => HintHelper.Instance.IsAnyFinalStrikeCanStrengthen(), 7 => gear.CanWearMore(), 8 => gear.CanHammer(), _ => false,
        };
    }

    private (int Value, int? Wanted, Callback? Go) Weigh(int strength) => strength switch
    {
        1 => OfWeapon(Net.playerInfo.netPlayerInfo?.MainWeaponID, WeaponPage.Level),
        2 => OfWeapon(Net.playerInfo.netPlayerInfo?.MainWeaponID, WeaponPage.Expert),
        3 => OfWeapon(Net.playerInfo.netPlayerInfo?.SubWeaponID, WeaponPage.Level),
        4 => OfWeapon(Net.playerInfo.netPlayerInfo?.SubWeaponID, WeaponPage.Expert),
        5 => (Player.GetChipPower(), Level?.n_DISC, () => UI.Open(WeaponScreens.Chips)),
        6 => (Player.GetFsPower(), Level?.n_FS, () => UI.Open(HeroScreens.Moonstrikes)),
        7 => (Player.GetEquipPower(), Level?.n_EQUIP_MAIN, OpenGear),
        8 => (Player.GetEquipEnhancePower(), Level?.n_EQUIP_POWERUP, OpenGear),
        _ => default,
    };

    /// <summary>Gear is made, worn and hammered from one page.</summary>
    private static void OpenGear() => UI.Open(ItemScreens.Box, static box => box.Setup(GearTab));

    private (int, int?, Callback?) OfWeapon(int? id, WeaponPage page)
    {
        if (id is not { } weapon || Net.dicWeapon.GetValueOrDefault(weapon) is not { netInfo: { } own } info) return default;
        Callback go = () => UI.Open(WeaponScreens.Weapon, shown => shown.Setup(weapon, page));
        return page == WeaponPage.Level
            ? (Player.GetCurrentWeaponLvUpPower(own), Level?.n_WEAPON_LVUP, go)
            : (Player.GetCurrentWeaponExpertPower(info.netExpertInfos), Level?.n_WEAPON_UPGRADE, go);
    }
}
