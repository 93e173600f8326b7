using Varno.Game.Gallery;
using Varno.Game.Rooms;

namespace Varno.Game.Heroes;

/// <summary>The stats of a whole player, added up from everything owned.</summary>
public sealed partial class StatusHelper
{
    /// <summary>What the level alone gives.</summary>
    public PlayerStatus GetPlayerStatusX(int nExp)
    {
        EXP_TABLE level = Tables.GetExpTable(nExp);
        return new() { nLV = level.n_ID, nHP = level.n_RANK_HP, nATK = level.n_RANK_ATK, nDEF = level.n_RANK_DEF, nDOD = level.n_RANK_DOD };
    }

    public PlayerStatus GetPlayerStatus() => GetPlayerStatusX(Player.GetExp());

    /// <summary>What the three galleries give. A level of 0 stands for the local player's own.</summary>
    public PlayerStatus GetIllustrationStatus(int characterGalleryLevel, int weaponGalleryLevel, int cardGalleryLevel)
    {
        GalleryHelper galleries = GalleryHelper.Instance;
        int[] levels =
        [
            characterGalleryLevel != 0 ? characterGalleryLevel : galleries.GalleryGetCharactersExp().m_lv,
            weaponGalleryLevel != 0 ? weaponGalleryLevel : galleries.GalleryGetWeaponsExp().m_lv,
            cardGalleryLevel != 0 ? cardGalleryLevel : galleries.GalleryGetCardsExp().m_lv,
        ];
        PlayerStatus status = new();
        foreach (int level in levels)
        {
            if (!Data.EXP_TABLE_DICT.TryGetValue(level, out EXP_TABLE? row)) continue;
            status.nATK += row.n_GALLERY_ATK;
            status.nHP += row.n_GALLERY_HP;
            status.nDEF += row.n_GALLERY_DEF;
        }
        return status;
    }

    /// <summary>What a room member's galleries give; nothing when the member tells none.</summary>
    public PlayerStatus GetIllustrationStatus(NetSealBattleSettingInfo? netSealedInfo)
    {
        if (netSealedInfo?.GalleryLevelList is not { Count: > 1 } levels) return new();
        return GetIllustrationStatus(Level(GalleryType.Character), Level(GalleryType.Weapon), Level(GalleryType.Card));
        int Level(GalleryType type) => (int)type < levels.Count ? levels[(int)type] : 0;
    }

    /// <summary>What the weapon rack lends: the local player's own, or another player's from the given lists.</summary>
    public PlayerStatus GetBackupWeaponStatus(bool bOwner, List<NetBenchInfo>? NetBenchInfoList = null, List<NetWeaponInfo>? NetWeaponInfoList = null,
        List<NetWeaponExpertInfo>? NetWeaponExpertInfoList = null, List<NetWeaponSkillInfo>? NetWeaponSkillInfoList = null, int NetplayerExp = -1)
    {
        PlayerStatus status = new();
        IEnumerable<NetBenchInfo>? slots = bOwner ? Net.dicBenchWeaponInfo.Values.Select(b => b.netBenchInfo).OfType<NetBenchInfo>() : NetBenchInfoList;
        foreach (NetBenchInfo slot in slots ?? [])
        {
            if (slot.WeaponID <= 0 || Tables.GetBackupTable(slot.BenchSlot, slot.Level) is not { } row) continue;
            WeaponInfo? info = bOwner ? Net.dicWeapon.GetValueOrDefault(slot.WeaponID) : new()
            {
                netInfo = NetWeaponInfoList?.Find(w => w.WeaponID == slot.WeaponID),
                netExpertInfos = NetWeaponExpertInfoList?.FindAll(e => e.WeaponID == slot.WeaponID),
                netSkillInfos = NetWeaponSkillInfoList?.FindAll(s => s.WeaponID == slot.WeaponID),
            };
            WeaponStatus weapon = GetWeaponStatusX(info, NetplayerExp: NetplayerExp);
            status.nATK += ItemStats.Share(weapon.nATK, row.n_STATUS_RATE);
            status.nHP += ItemStats.Share(weapon.nHP, row.n_STATUS_RATE);
            status.nDEF += ItemStats.Share(weapon.nDEF, row.n_STATUS_RATE);
        }
        return status;
    }

    /// <summary>What the cards that a hero carries give: from the local player's cards, or another player's from the given lists.</summary>
    public PlayerStatus GetCardSystemStatus(bool bOwner, int CharacterID, List<NetCharacterInfo>? NetCharacterInfoList = null,
        List<NetCardInfo>? NetCardInfoList = null, List<NetCharacterCardSlotInfo>? NetCharacterCardSlotInfoList = null, int NetplayerExp = -1)
    {
        PlayerStatus status = new();
        if (bOwner)
        {
            if (!Net.dicCharacter.ContainsKey(CharacterID) || !Net.dicCharacterCardSlotInfo.TryGetValue(CharacterID, out var slots)) return status;
            foreach (NetCharacterCardSlotInfo slot in slots.Values) Add(Net.dicCard.GetValueOrDefault(slot.CardSeqID)?.netCardInfo);
        }
        else if (NetCharacterInfoList is not null && NetCardInfoList is not null && NetCharacterCardSlotInfoList is not null)
        {
            // Of several records for one slot the last counts, and so it is for cards.
            var slots = new Dictionary<int, int>();
            foreach (NetCharacterCardSlotInfo slot in NetCharacterCardSlotInfoList)
                if (slot.CharacterID == CharacterID) slots[slot.CharacterCardSlot] = slot.CardSeqID;
            foreach (int card in slots.Values) Add(NetCardInfoList.FindLast(c => c.CardSeqID == card));
        }
        return status;

        void Add(NetCardInfo? card)
        {
            if (card is not null && Data.CARD_TABLE_DICT.TryGetValue(card.CardID, out CARD_TABLE? row))
                status += ItemStats.Card(row, NetplayerExp < 0 ? Tables.GetCardExpTable(card.Exp) : Tables.GetCardExpTable(card.Exp, NetplayerExp), card.Star);
        }
    }

    /// <summary>What skins give, whoever wears them.</summary>
    public PlayerStatus GetSkinStatus(List<NetCharacterSkinInfo>? tNetCharacterSkinInfo)
    {
        PlayerStatus status = new();
        foreach (NetCharacterSkinInfo skin in tNetCharacterSkinInfo ?? [])
        {
            if (!Data.SKIN_TABLE_DICT.TryGetValue(skin.SkinId, out SKIN_TABLE? row)) continue;
            status.nHP += row.n_HP;
            status.nATK += row.n_ATK;
            status.nDEF += row.n_DEF;
        }
        return status;
    }

    public WeaponStatus GetAllChipStatus() => Net.dicChip.Values.Aggregate(new WeaponStatus(), (sum, chip) => sum + GetChipStatusX(chip));
    public WeaponStatus GetAllFSStatus() => Net.dicFinalStrike.Values.Aggregate(new WeaponStatus(), (sum, strike) => sum + GetFinalStrikeStatusX(strike));

    /// <summary>The gear that is worn.</summary>
    public PlayerStatus GetAllEquipStatus()
    {
        PlayerStatus status = new();
        foreach (EquipInfo piece in Net.dicEquip.Values)
            if (piece.netEquipmentInfo is { Equip: not 0 } worn && Tables.GetEquip(worn.EquipItemID, out EQUIP_TABLE? row))
                status += GetEquipStatusX(piece, EnhancementOf(row));
        return status;
    }

    public WeaponStatus GetMemberChipStatus(Raw_MemberInfo memberInfo, int NetplayerExp)
    {
        WeaponStatus status = new();
        if (memberInfo.netSealBattleSettingInfo is not { } setting) return status;
        foreach (NetChipInfo chip in setting.TotalChipList)
        {
            bool mounted = setting.MainWeaponInfo?.Chip == chip.ChipID || setting.SubWeaponInfo?.Chip == chip.ChipID;
            status += GetChipStatusX(new() { netChipInfo = chip }, refbIsMainSubChip: mounted, NetplayerExp: NetplayerExp);
        }
        return status;
    }

    public WeaponStatus GetMemberEquipStatus(Raw_MemberInfo p_memberInfo)
    {
        WeaponStatus status = new();
        if (p_memberInfo.netSealBattleSettingInfo is not { } setting) return status;
        foreach (NetEquipmentInfo piece in setting.EquipmentList)
        {
            NetPlayerEquipInfo? part = Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)
                ? setting.PlayerEquipList.Find(e => e.Slot == row.n_PARTS) : null;
            status += GetEquipStatusX(new() { netEquipmentInfo = piece }, new() { netPlayerEquipInfo = part });
        }
        return status;
    }

    /// <summary>The player with everything, as battle power and the player's page count it.</summary>
    public PlayerStatus GetPlayerFinalStatus()
    {
        NetPlayerInfo? player = Net.playerInfo.netPlayerInfo;
        return GetPlayerStatusWithEquip() + GetWeaponStatus(player?.MainWeaponID ?? 0) + GetWeaponStatus(player?.SubWeaponID ?? 0) + GetAllChipStatus();
    }

    /// <summary>The player without weapons and chips, which a battle keeps apart.</summary>
    public PlayerStatus GetPlayerStatusWithEquip() =>
        GetPlayerStatus() + GetIllustrationStatus(0, 0, 0) + GetAllFSStatus() + GetAllEquipStatus() + GetBackupWeaponStatus(true) +
        GetCardSystemStatus(true, Net.playerInfo.netPlayerInfo?.StandbyChara ?? 0) + GetSkinStatus(Net.mmapSkin.Values());
}
