/*
 * Builds one snapshot of the player's fighting strength out of the cached records and sends it to
 * be sealed; the callback gets the sealed string. The shorter SealBattleSettingReq overloads fill
 * in a list and the controller setting and end in the longest one, which settles the weapons and
 * calls GetNetSealBattleSettingInfo. That method first fixes the heroes and weapon ids, then lets
 * the small getters collect what belongs to them. Nothing is fetched here, so the snapshot is only
 * as complete as the cache, and ids without a record are mostly left out.
 */
using Varno.Game.Gallery;
using Varno.Game.Rooms;

namespace Varno.Game;

/// <summary>The whole picture of what a player fights with, which the server seals for battles with others.</summary>
public sealed partial class PlayerNetManager
{
    public void SealBattleSettingReq(int characterId, Action<string>? p_cb, int nMainWeaponID = 0, int nSubWeaponID = 0) => SealBattleSettingReq([characterId], p_cb, nMainWeaponID, nSubWeaponID);

    public void SealBattleSettingReq(List<int> p_characterIds, Action<string>? p_cb, int nMainWeaponID = 0, int nSubWeaponID = 0) =>
        SealBattleSettingReq(p_characterIds, VarnoPlayerLocalData.Instance.GetControllerSetting(), p_cb, nMainWeaponID, nSubWeaponID);

    /// <summary>Without weapons, those count that the player carries.</summary>
    public void SealBattleSettingReq(List<int> p_characterIds, NetControllerSetting netController, Action<string>? p_cb, int nMainWeaponID, int nSubWeaponID, Action<bool>? completed = null)
    {
        // Without a player record nothing is sent and p_cb isn't called; only completed hears of
        // it, with false.
        if (playerInfo.netPlayerInfo is not { } player)
        {
            completed?.Invoke(false);
            return;
        }
        // The main weapon alone decides. With (0, 7) both ids come from the player record and the
        // 7 is dropped; with (12, 0) both stay, and the setting has no sub weapon.
        if (nMainWeaponID == 0) (nMainWeaponID, nSubWeaponID) = (player.MainWeaponID, player.SubWeaponID);
        Send(new SealBattleSettingReq { BattleSetting = GetNetSealBattleSettingInfo(p_characterIds, netController, nMainWeaponID, nSubWeaponID, false) },
            res => p_cb.CheckTargetToInvoke(res.SealedBattleSetting), completed: completed);
    }

    /// <summary>With <paramref name="bGenerate"/> also heroes and weapons that the player doesn't have get a place.</summary>
    public NetSealBattleSettingInfo GetNetSealBattleSettingInfo(List<int> p_characterIds, NetControllerSetting netController, int nMainWeaponID, int nSubWeaponID, bool bGenerate)
    {
        // GetEquipWeapons puts the main and sub weapon at positions 0 and 1, even when they are 0,
        // and the rack after them. WeaponOf relies on those two places, while the skill and expert
        // lists use the whole array.
        int[] heroes = [.. p_characterIds], weapons = GetEquipWeapons(nMainWeaponID, nSubWeaponID);
        List<NetCharacterInfo> characters = GetNetCharacterInfos(heroes, bGenerate);
        List<NetBenchInfo> bench = [.. dicBenchWeaponInfo.Values.Select(b => b.netBenchInfo).OfType<NetBenchInfo>()];
        // Goes by the heroes found, not those asked for, so a hero who was left out brings no card
        // slots either.
        List<NetCharacterCardSlotInfo> slots = [.. characters.SelectMany(c => dicCharacterCardSlotInfo.GetValueOrDefault(c.CharacterID)?.Values.AsEnumerable() ?? [])];
        GalleryHelper shelf = GalleryHelper.Instance;
        // Cards and rack weapons are looked up from their slots, and one without a cached record
        // is skipped, so these lists can be shorter than the slot lists. Equipment counts only
        // with Equip above 0, while strikes, chips and enhanced parts go in whole.
        // GalleryLevelList is read by position: 0, then the levels for characters, weapons and
        // cards. The lists are new but hold the cached records themselves, so changing a record
        // here changes the cache.
        return new()
        {
            CharacterList = characters, MainWeaponInfo = WeaponOf(weapons[0]), SubWeaponInfo = WeaponOf(weapons[1]),
            EquipmentList = [.. dicEquip.Values.Select(e => e.netEquipmentInfo).OfType<NetEquipmentInfo>().Where(e => e.Equip > 0)],
            CharacterSkillList = GetNetCharacterAllSkillInfos(heroes), WeaponExpertList = GetNetWeaponExpertInfos(weapons), WeaponSkillList = GetNetWeaponSkillInfos(weapons),
            WeaponLiRKSkillList = GetNetWeaponLiRKSkillInfos(weapons), PlayerInfo = playerInfo.netPlayerInfo ?? new(), ControllerInfo = netController,
            PlayerEquipList = [.. dicEquipEnhance.Values.Select(e => e.netPlayerEquipInfo).OfType<NetPlayerEquipInfo>()],
            BenchSlotInfoList = bench, BenchWeaponInfoList = [.. bench.Select(b => dicWeapon.GetValueOrDefault(b.WeaponID)?.netInfo).OfType<NetWeaponInfo>()],
            CharacterCardSlotInfoList = slots, CardInfoList = [.. slots.Select(s => dicCard.GetValueOrDefault(s.CardSeqID)?.netCardInfo).OfType<NetCardInfo>()],
            ExtraPassiveSkillInfoList = GetExtraPassiveSkillInfoList(heroes), TotalCharacterSkinList = GetNetCharacterSkins(),
            TotalFSList = [.. dicFinalStrike.Values.Select(s => s.netFinalStrikeInfo).OfType<NetFinalStrikeInfo>()],
            TotalChipList = [.. dicChip.Values.Select(c => c.netChipInfo).OfType<NetChipInfo>()],
            GalleryLevelList = [0, shelf.GalleryGetCharactersExp().m_lv, shelf.GalleryGetWeaponsExp().m_lv, shelf.GalleryGetCardsExp().m_lv],
            PVPScore = VarnoBattleServerManager.Instance.CurrentScore,
        };

        // A weapon that isn't cached still gets a record, so the field is never null. For a
        // missing id 30 it carries WeaponID 30 with bGenerate and 0 without.
        NetWeaponInfo WeaponOf(int id) => dicWeapon.GetValueOrDefault(id)?.netInfo ?? new() { WeaponID = bGenerate ? id : 0 };
    }

    /// <summary>The two in hand, and those on the rack.</summary>
    public int[] GetEquipWeapons(int nMainWeaponID, int nSubWeaponID) =>
        [nMainWeaponID, nSubWeaponID, .. dicBenchWeaponInfo.Values.Select(b => b.netBenchInfo?.WeaponID ?? 0).Where(id => id > 0 && dicWeapon.ContainsKey(id))];

    /// <summary>
    /// Keeps the order of the ids asked for. If only hero 3 of [3, 9] has a record, the result is
    /// hero 3 alone, or hero 3 and a blank record for 9 with bGenerate.
    /// </summary>
    public List<NetCharacterInfo> GetNetCharacterInfos(int[] characterIds, bool bGenerate) =>
        [.. characterIds.Select(id => dicCharacter.GetValueOrDefault(id)?.netInfo ?? (bGenerate ? new() { CharacterID = id } : null)).OfType<NetCharacterInfo>()];

    public List<NetCharacterSkillInfo> GetNetCharacterAllSkillInfos(int[] characterIds) => [.. characterIds.SelectMany(id => dicCharacter.GetValueOrDefault(id)?.netSkillDic.Values.AsEnumerable() ?? [])];

    /// <summary>
    /// The empty list stands in both for a weapon that isn't cached and for one that has had no
    /// expert level yet.
    /// </summary>
    public List<NetWeaponExpertInfo> GetNetWeaponExpertInfos(int[] weaponIds) => [.. weaponIds.SelectMany(id => dicWeapon.GetValueOrDefault(id)?.netExpertInfos ?? [])];
    public List<NetWeaponSkillInfo> GetNetWeaponSkillInfos(int[] weaponIds) => [.. weaponIds.SelectMany(id => dicWeapon.GetValueOrDefault(id)?.netSkillInfos ?? [])];
    public List<NetWeaponLiRKSkillInfo> GetNetWeaponLiRKSkillInfos(int[] weaponIds) => [.. weaponIds.Select(id => dicWeapon.GetValueOrDefault(id)?.netLirkSkillInfo).OfType<NetWeaponLiRKSkillInfo>()];
    /// <summary>
    /// Covers the cached heroes, not just those in the battle. Heroes without skins are filtered
    /// out before mmapSkin is indexed.
    /// </summary>
    public List<NetCharacterSkinInfo> GetNetCharacterSkins() => [.. dicCharacter.Keys.Where(mmapSkin.ContainKey).SelectMany(id => mmapSkin[id])];

    /// <summary>
    /// Turns each recipe skill into a passive skill at level 1, whether it is the hero's own or
    /// comes through the link.
    /// </summary>
    public List<NetCharacterPassiveSkillInfo> GetExtraPassiveSkillInfoList(int[] characterIds) =>
        [.. characterIds.SelectMany(id => GetCharacterDNASkillIDList(id).Select(skill => new NetCharacterPassiveSkillInfo { CharacterID = id, SkillID = skill, Level = 1 }))];

    /// <summary>The lines of a hero's recipe, and those shared by another.</summary>
    public List<int> GetCharacterDNASkillIDList(int nCharacterID)
    {
        if (!dicCharacter.TryGetValue(nCharacterID, out CharacterInfo? hero)) return [];
        List<int> skills = [.. hero.netDNAInfoDic.Values.Select(line => line.SkillID)];
        // Shared lines are found by slot in the other hero's recipe. If the link names slots 1 and
        // 3 and the other hero has only slot 1, with skill 700, just 700 is added. The other
        // hero's own link isn't followed, so two heroes linked to each other cause no endless
        // loop.
        if (hero.netDNALinkInfo is { } link && dicCharacter.TryGetValue(link.LinkedCharacterID, out CharacterInfo? other))
            foreach (sbyte slot in link.LinkedSlotID)
                if (other.netDNAInfoDic.TryGetValue(slot, out NetCharacterDNAInfo? line)) skills.Add(line.SkillID);
        return skills;
    }
}
