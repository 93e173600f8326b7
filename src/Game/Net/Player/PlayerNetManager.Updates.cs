/*
 * Overwrites single records on cache entries that Value finds or makes. Nothing here clears, so
 * what an answer doesn't name stays as it was. The login's collectors clear first and then use the
 * same methods, and ComposeRewardEntities runs through several of them for a whole reward.
 */
namespace Varno.Game;

/// <summary>Writes what answers carry into the cache, the same way for every call.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>Takes over everything that a reward has changed.</summary>
    public void ComposeRewardEntities(NetRewardsEntity entities)
    {
        UpdateItemInfoList(entities.ItemList);
        UpdateWeaponInfoList(entities.WeaponList);
        foreach (NetWeaponExpertInfo expert in entities.WeaponExpertList) dicWeapon.Value(expert.WeaponID).AddNetWeaponExpertInfo(expert);
        UpdateCharacterInfoList(entities.CharacterList);
        foreach (NetCharacterSkillInfo skill in entities.CharacterSkillList) UpdateSkill(skill);
        foreach (NetEquipmentInfo equip in entities.EquipmentList) dicEquip.Value(equip.EquipmentID).netEquipmentInfo = equip;
        foreach (NetChipInfo chip in entities.ChipList) dicChip.Value(chip.ChipID).netChipInfo = chip;
        foreach (NetCardInfo card in entities.CardList) dicCard.Value(card.CardSeqID).netCardInfo = card;
        // Told last, so that listeners find all the lists above already taken over.
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_PLAYER_BOX);
    }

    public void SetMissionProgress(VarnoGameResponse res)
    {
        // Kept by counter, not by mission.
        foreach (NetMissionProgressInfo progress in res.MissionProgressList) dicMissionProgress.Value(progress.CounterID).netMissionProgressInfo = progress;
    }

    /// <summary>
    /// The record is replaced whole, not merged; null keeps the present one.
    /// </summary>
    public void UpdatePlayerInfo(NetPlayerInfo? netPlayerInfo) => playerInfo.netPlayerInfo = netPlayerInfo ?? playerInfo.netPlayerInfo;

    /// <summary>
    /// A new record takes the old one's place and nothing is summed; null counts as an empty list.
    /// </summary>
    public void UpdateItemInfoList(List<NetItemInfo>? items)
    {
        foreach (NetItemInfo item in items ?? []) dicItem.Value(item.ItemID).netItemInfo = item;
    }

    public void UpdateCharacterInfoList(List<NetCharacterInfo>? characters)
    {
        // Only netInfo changes: skills, DNA and skins on the same entry stay.
        foreach (NetCharacterInfo character in characters ?? []) dicCharacter.Value(character.CharacterID).netInfo = character;
    }

    public void UpdateWeaponInfoList(List<NetWeaponInfo>? weapons)
    {
        foreach (NetWeaponInfo weapon in weapons ?? []) dicWeapon.Value(weapon.WeaponID).netInfo = weapon;
    }

    /// <summary>
    /// Null is skipped, and secrets already noted on the stage stay.
    /// </summary>
    public void UpdateStageInfo(NetStageInfo? stageInfo)
    {
        if (stageInfo is not null) dicStage.Value(stageInfo.StageID).netStageInfo = stageInfo;
    }

    public void UpdateChargeInfo(NetChargeInfo? chargeInfo)
    {
        if (chargeInfo is not null) dicCharge.Value(chargeInfo.ChargeType).netChargeInfo = chargeInfo;
    }

    /// <summary>
    /// One skill for each slot of a hero: a new record for slot 1 replaces the former.
    /// </summary>
    private void UpdateSkill(NetCharacterSkillInfo skill) => dicCharacter.Value(skill.CharacterID).netSkillDic[(CharacterSkillSlot)skill.Slot] = skill;
}
