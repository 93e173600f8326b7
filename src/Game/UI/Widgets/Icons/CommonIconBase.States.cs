using Varno.Game.Weapons;

namespace Varno.Game;

/// <summary>The state of a thing whose picture is already there: held or to be unlocked, worn, upgraded, used.</summary>
public sealed partial class CommonIconBase
{
    /// <summary>The small pictures of chips by their numbers.</summary>
    private static readonly Dictionary<int, string> ChipBadges = [];
    /// <summary>Stands for a weapon where there is none.</summary>
    private static readonly WEAPON_TABLE NoWeapon = new() { n_RARITY = 1, w_NAME = "NoEquip" };

    /// <summary>An own weapon, or an empty place. Without an expertise of its own it shows what the player has practised.</summary>
    public void SetOtherInfo(NetWeaponInfo? p_netWeapon, WeaponEquipType p_weaponEquipType, bool bHasWeapon = false, int nSetExpertLV = -1, bool bShowBackup = true, bool bUsed = false,
        bool bShowRedDot = false, bool bFavoriteSet = false)
    {
        NetWeaponInfo weapon = p_netWeapon ?? new();
        WEAPON_TABLE row = p_netWeapon is null ? NoWeapon : Data.WEAPON_TABLE_DICT[weapon.WeaponID];
        WeaponInfo? own = Net.dicWeapon.GetValueOrDefault(weapon.WeaponID);
        bool held = bHasWeapon || own is not null, pinned = weapon.Favorite != 0 && bFavoriteSet, taken = bUsed || pinned;
        if (held)
        {
            ShowWeapon(weapon, p_weaponEquipType, nSetExpertLV, own, bShowBackup, Player.GetExp());
            imgFavorite.Show(weapon.Favorite != 0);
        }
        else ShowLocked(p_netWeapon is null, row.n_UNLOCK_ID, row.n_UNLOCK_COUNT);
        EnableRedDot(held && bShowRedDot && EquipHelper.Instance.IsWeaponWorthALook(weapon));
        Dress(row.n_RARITY, held, VarnoTextDataManager.Instance.WEAPONTEXT_TABLE_DICT, row.w_NAME);
        ShowChip(weapon, taken ? grey : white);
        tipUsed.Show(bUsed);
        TipFavorite.Show(pinned);
        imgPlaying.Show(false);
    }

    /// <summary>Another player's weapon.</summary>
    public void SetPlayerWeaponInfo(WeaponInfo? tWeaponInfo, NetWeaponInfo? p_netWeapon, WeaponEquipType p_weaponEquipType, int ownerExp, int nSetExpertLV = -1, bool bShowBackup = true)
    {
        NetWeaponInfo weapon = p_netWeapon ?? new();
        ShowWeapon(weapon, p_weaponEquipType, nSetExpertLV, tWeaponInfo, bShowBackup, ownerExp);
        DressWeapon(p_netWeapon?.WeaponID);
        ShowChip(weapon, imgChip?.Color ?? white);
        imgPlaying.Show(false);
    }

    /// <summary>A weapon of a recorded battle.</summary>
    public void SetOtherInfoRB(RBWeaponInfo? tRBWeaponInfo, WeaponEquipType p_weaponEquipType)
    {
        RBWeaponInfo weapon = tRBWeaponInfo ?? new();
        ShowWeapon(new() { WeaponID = weapon.WeaponID, Exp = weapon.Exp, Star = weapon.Star }, p_weaponEquipType, weapon.ExpertNum, null, false, Player.GetExp());
        DressWeapon(tRBWeaponInfo?.WeaponID);
        imgPlaying.Show(false);
    }

    /// <summary>A weapon as a team or a battle shows it.</summary>
    public void SetOtherInfoWeaponFB(NetWeaponInfo netWeaponInfo, WeaponEquipType p_weaponEquipType, int ownerExp)
    {
        ShowStars(true);
        SetStar(netWeaponInfo.Star);
        ShowWeaponBadges(p_weaponEquipType == WeaponEquipType.Main, p_weaponEquipType == WeaponEquipType.Sub, false);
        ShowWeaponLevel(netWeaponInfo, ownerExp);
        EnableWeaponRank(false, 1);
        DressWeapon(netWeaponInfo.WeaponID);
    }

    /// <summary>A weapon that somebody has brought, with its picture, or an empty place.</summary>
    public void SetDeepRecordWeaponInfo(NetWeaponInfo? netWeaponInfo, int ownerExp = 0)
    {
        if (netWeaponInfo is { WeaponID: > 0 } && Data.WEAPON_TABLE_DICT.TryGetValue(netWeaponInfo.WeaponID, out WEAPON_TABLE? row))
        {
            Setup(0, Paths.m_iconWeapon, row.s_ICON);
            SetOtherInfoWeaponFB(netWeaponInfo, WeaponEquipType.UnEquip, ownerExp);
        }
        else
        {
            Setup(0, "", "");
            SetOtherInfo((NetWeaponInfo?)null, WeaponEquipType.UnEquip);
        }
        EnableIsPlayingBadge(false);
    }

    /// <summary>What somebody brings into a shared battle, and how much he has practised it.</summary>
    public void SetMemberWeapon(NetSealBattleSettingInfo set, NetWeaponInfo weapon)
    {
        SetDeepRecordWeaponInfo(weapon, set.PlayerInfo.Exp);
        EnableWeaponRank(weapon.WeaponID > 0, set.WeaponExpertList.Where(e => e.WeaponID == weapon.WeaponID).Sum(e => e.ExpertLevel));
    }

    public void SetOtherInfo(NetCharacterInfo p_netCharacter, bool isPlaying, bool isTest = false, bool bUsed = false)
    {
        ShowHeroState(p_netCharacter.CharacterID, p_netCharacter.Star, isPlaying, isTest);
        tipUsed.Show(bUsed);
        imgFavorite.Show(p_netCharacter.Favorite != 0);
    }

    /// <summary>A hero of a recorded battle.</summary>
    public void SetOtherInfoRB(RBCharacterInfo tRBCharacterInfo, bool isPlaying, bool isTest = false) => ShowHeroState(tRBCharacterInfo.CharacterID, tRBCharacterInfo.Star, isPlaying, isTest);

    public void SetOtherInfo(NetChipInfo p_netChip, bool bShowRedDot = false)
    {
        DISC_TABLE row = Data.DISC_TABLE_DICT[p_netChip.ChipID];
        bool held = Net.dicChip.ContainsKey(p_netChip.ChipID);
        if (!held) ShowLocked(false, row.n_UNLOCK_ID, row.n_UNLOCK_COUNT);
        EnableRedDot(held && bShowRedDot && (EquipHelper.Instance.IsCanChipUpgradeStart(p_netChip) || EquipHelper.Instance.IsCanChipAnalyse(p_netChip)));
        ShowChipState(p_netChip, row, held);
    }

    /// <summary>Another player's chip.</summary>
    public void SetPlayerChipInfo(NetChipInfo p_netChip) => ShowChipState(p_netChip, Data.DISC_TABLE_DICT[p_netChip.ChipID], true);

    public void SetCardInfo(NetCardInfo p_netCardInfo)
    {
        CARD_TABLE row = Data.CARD_TABLE_DICT[p_netCardInfo.CardID];
        Dress(row.n_RARITY, true, VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, row.w_NAME);
        ShowHeroMarks(true, p_netCardInfo.Star, false);
        EnableWeaponRank(false, 1);
        EnableLevel(true, Tables.GetCardRank(p_netCardInfo.Exp));
        ShowCardColor(row);
        imgFavorite.Show(p_netCardInfo.Favorite != 0);
        Tint(true);
    }

    /// <summary>A weapon that somebody holds: stars, how it is worn, level and expertise.</summary>
    private void ShowWeapon(NetWeaponInfo weapon, WeaponEquipType worn, int expert, WeaponInfo? practised, bool showBench, int ownerExp)
    {
        ShowStars(true);
        CheckUnlockable(true, 1, 1);
        SetStar(weapon.Star);
        if (worn == WeaponEquipType.UnEquip) ShowWeaponBadges(false, false, showBench && EquipHelper.Instance.GetWeaponBenchSlot(weapon.WeaponID) != 0);
        else if (worn is WeaponEquipType.Main or WeaponEquipType.Sub) ShowWeaponBadges(worn == WeaponEquipType.Main, worn == WeaponEquipType.Sub, false);
        ShowWeaponLevel(weapon, ownerExp);
        EnableWeaponRank(true, expert >= 0 ? expert : practised?.netExpertInfos?.Sum(e => e.ExpertLevel) ?? 0);
    }

    /// <summary>The last cloth may be too much; the rest of it counts when the weapon's owner has grown.</summary>
    private void ShowWeaponLevel(NetWeaponInfo weapon, int ownerExp) => EnableLevel(true, WeaponGrowth.Level(Data.EXP_TABLE_DICT, weapon.Exp, ownerExp).n_ID);

    private void DressWeapon(int? id)
    {
        WEAPON_TABLE row = id is { } known ? Data.WEAPON_TABLE_DICT[known] : NoWeapon;
        Dress(row.n_RARITY, true, VarnoTextDataManager.Instance.WEAPONTEXT_TABLE_DICT, row.w_NAME);
    }

    /// <summary>The chip set into a weapon, which only the large icon has room for.</summary>
    private void ShowChip(NetWeaponInfo weapon, Color color)
    {
        if (SmallVer || imgChip is null) return;
        imgChip.Show(false);
        chipWanted = weapon.Chip;
        if (chipWanted == 0) return;
        if (!ChipBadges.TryGetValue(chipWanted, out string? badge)) ChipBadges[chipWanted] = badge = Data.DISC_TABLE_DICT[chipWanted].s_ICON + "_m";
        if (AssetsBundleManager.Instance.IsAtHand(Paths.m_iconChip)) PutChip(AssetsBundleManager.Instance.GetAssetSync<Sprite>(Paths.m_iconChip, badge), color);
        else LoadChip(chipWanted, badge, color);
    }

    private void LoadChip(int chip, string badge, Color color) => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(Paths.m_iconChip, badge, sprite =>
    {
        if (Exists(imgChip) && chipWanted == chip) PutChip(sprite, color);
    });

    private void PutChip(Sprite? badge, Color color)
    {
        (imgChip!.Sprite, imgChip.Color) = (badge, color);
        imgChip.Show(true);
    }

    private void ShowChipState(NetChipInfo chip, DISC_TABLE row, bool held)
    {
        if (held)
        {
            ShowStars(true);
            CheckUnlockable(true, 1, 1);
            SetStar(chip.Star);
            EnableLevel(true, Tables.GetChipRank(chip.Exp));
        }
        Dress(row.n_RARITY, held, VarnoTextDataManager.Instance.DISCTEXT_TABLE_DICT, row.w_NAME);
        HideWeaponBadges();
        EnableWeaponRank(false, 1);
        imgPlaying.Show(false);
    }

    private void ShowLocked(bool isPlace, int unlockItem, int need)
    {
        ShowStars(false);
        HideMarks();
        CheckUnlockable(isPlace, Player.GetItemValue(unlockItem), need);
    }

    private void ShowHeroState(int id, int star, bool playing, bool isTest)
    {
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[id];
        Dress(row.n_RARITY, true, VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT, row.w_NAME);
        imgPlaying.Show(playing);
        ShowStars(!isTest);
        imgTest.Show(isTest);
        HideWeaponBadges();
        SetStar(star);
        EnableWeaponRank(false, 1);
    }
}
