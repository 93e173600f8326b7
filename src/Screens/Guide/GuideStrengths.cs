using Varno.Screens.Heroes;
using Varno.Screens.Items;
using Varno.Screens.Weapons;

namespace Varno.Screens.Guide;

/// <summary>One line of the guide.</summary>
/// <param name="IsOpen">The player's level is high enough for it.</param>
/// <param name="Go">Leads to where it can be improved or found; null when there is no way.</param>
public sealed record GuideEntry(GUIDE_TABLE Row, int Value, int Wanted, bool IsOpen, Callback? Go)
{
    /// <summary>The type of the entries about strength; the others are of a <see cref="GuideUI.ToggleType"/>.</summary>
    public const int Power = 0;
}

/// <summary>Weighs the player's strengths against what the level asks for, and knows the ways to more.</summary>
/// <param name="refresh">Runs when a screen closes that was opened from here.</param>
internal sealed class GuideStrengths(Callback refresh)
{
    private const int LevelPage = 1, ExpertPage = 2;
    private const ItemType GearTab = (ItemType)1, GearUpgradeTab = (ItemType)2;

    private readonly int _level = PlayerHelper.Instance.GetLV();

    private static Dictionary<int, BPGUIDE_TABLE> Levels => VarnoDataManager.Instance.BPGUIDE_TABLE_DICT;
    private static PlayerHelper Player => PlayerHelper.Instance;
    private static PlayerNetManager Net => PlayerNetManager.Instance;

    /// <summary>What the player's level asks for; the last row goes for all above.</summary>
    public BPGUIDE_TABLE? Level { get; } = Levels.GetValueOrDefault(Math.Min(PlayerHelper.Instance.GetLV(), Levels.Count));

    /// <summary>Strengths are listed from the start, ways to things only when they are open.</summary>
    public List<GuideEntry> List()
    {
        var entries = new List<GuideEntry>();
        foreach (GUIDE_TABLE row in VarnoDataManager.Instance.GUIDE_TABLE_DICT.Values)
        {
            bool isOpen = _level >= row.n_PLAYER_RANK;
            if (row.n_TYPE != GuideEntry.Power)
            {
                if (isOpen) entries.Add(new(row, 0, 0, true, () => UILinkHelper.LoadUI(row.n_UILINK)));
                continue;
            }
            (int value, int? wanted, Callback? go) = isOpen ? Weigh(row.n_ID) : default;
            entries.Add(new(row, value, wanted ?? 0, isOpen, go));
        }
        return entries;
    }

    private (int Value, int? Wanted, Callback? Go) Weigh(int strength) => strength switch
    {
        1 => OfWeapon(Net.playerInfo.netPlayerInfo?.MainWeaponID, LevelPage),
        2 => OfWeapon(Net.playerInfo.netPlayerInfo?.MainWeaponID, ExpertPage),
        3 => OfWeapon(Net.playerInfo.netPlayerInfo?.SubWeaponID, LevelPage),
        4 => OfWeapon(Net.playerInfo.netPlayerInfo?.SubWeaponID, ExpertPage),
        5 => (Player.GetChipPower(), Level?.n_DISC, () => Open<VarnoUIBase>("UI_CHIPMAIN")),
        6 => (Player.GetFsPower(), Level?.n_FS, () => Open<FinalStrikeMain>("UI_FinalStrikeMain", ui => ui.Setup())),
        7 => (Player.GetEquipPower(), Level?.n_EQUIP_MAIN, () => Open<ItemBoxUI>("UI_ItemBox", ui => ui.Setup(GearTab))),
        8 => (Player.GetEquipEnhancePower(), Level?.n_EQUIP_POWERUP, () => Open<ItemBoxUI>("UI_ItemBox", ui => ui.Setup(GearUpgradeTab))),
        _ => default,
    };

    private (int, int?, Callback?) OfWeapon(int? id, int page)
    {
        if (id is not { } weapon || Net.dicWeapon.GetValueOrDefault(weapon) is not { netInfo: { } own } info) return default;
        Callback go = () => Open<WeaponInfoUI>("UI_WEAPONINFO", ui =>
        {
            (ui.bNeedInitList, ui.nTargetWeaponID) = (true, weapon);
            ui.initalization_data();
            ui.OnInfoBtnCB(page);
        });
        return page == LevelPage
            ? (Player.GetCurrentWeaponLvUpPower(own), Level?.n_WEAPON_LVUP, go)
            : (Player.GetCurrentWeaponExpertPower(info.netExpertInfos), Level?.n_WEAPON_UPGRADE, go);
    }

    private void Open<T>(string screen, Action<T>? setup = null) where T : VarnoUIBase
    {
        if (!UIManager.HasScreen(screen))
        {
            UIManager.Instance.NotOpenMsgUI();
            return;
        }
        UIManager.Instance.LoadUI<T>(screen, ui =>
        {
            ui.closeCB += refresh;
            setup?.Invoke(ui);
        });
    }
}
