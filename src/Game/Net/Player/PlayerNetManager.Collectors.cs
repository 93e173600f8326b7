/*
 * Rebuilds the cache from four answers of the server. Each callback empties the collections it
 * owns and fills them through Value, which yields the entry of a key and makes one where there is
 * none. No collection is filled by two shares, so they meet only in RawExtData, where their texts
 * pile up. Within a share order matters: several lists write onto the same hero, weapon or stage
 * entry, so its dictionary is cleared before the first of them. Each share ends in Collected, so
 * that the caller's callback finds it complete.
 */
namespace Varno.Game;

/// <summary>Fills the whole cache at login, in four shares.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>Items, heroes and cards.</summary>
    public void LoginRetrieveCollector1Req(NetDeviceInfo? deviceInfo, Callback? p_cb) =>
        Ask<LoginRetrieveCollector1Res>(new LoginRetrieveCollector1Req { HasDeviceInfo = (sbyte)(deviceInfo is null ? 0 : 1), DeviceInfo = deviceInfo }, res =>
        {
            // UpdateItemInfoList adds and overwrites but never removes, so without the Clear items
            // that the player no longer has would stay.
            dicItem.Clear();
            UpdateItemInfoList(res.ItemList);
            dicCharacter.Clear();
            // Skills, DNA, links and skins below go onto the same entries. Clearing dicCharacter
            // any later would throw them away.
            UpdateCharacterInfoList(res.CharacterList);
            res.CharacterSkillList.ForEach(UpdateSkill);
            // Kept by slot within the hero: a record of hero 5 and slot 2 lands in
            // dicCharacter[5].netDNAInfoDic[2], and a second one for that slot replaces it.
            foreach (NetCharacterDNAInfo dna in res.CharacterDNAInfoList) dicCharacter.Value(dna.CharacterID).netDNAInfoDic[dna.SlotID] = dna;
            foreach (NetCharacterDNALinkInfo link in res.CharacterDNALinkInfoList) dicCharacter.Value(link.CharacterID).netDNALinkInfo = link;
            dicCard.Clear();
            foreach (NetCardInfo card in res.CardList) dicCard.Value(card.CardSeqID).netCardInfo = card;

            // Slots get records of the cache's own: screens change them before the server has answered.
            dicCharacterCardSlotInfo.Clear();
            foreach (NetCharacterCardSlotInfo slot in res.CharacterCardSlotInfoList)
                dicCharacterCardSlotInfo.Value(slot.CharacterID)[slot.CharacterCardSlot] = new() { CharacterID = slot.CharacterID, CharacterCardSlot = slot.CharacterCardSlot, CardSeqID = slot.CardSeqID };
            dicCardDeployInfo.Clear();
            foreach (NetCardDeployInfo slot in res.CardDeployInfoList)
                dicCardDeployInfo.Value(slot.DeployId)[slot.CardSlot] = new() { DeployId = slot.DeployId, CardSlot = slot.CardSlot, CardSeqID = slot.CardSeqID };
            dicCardDeployNameInfo.Clear();
            foreach (NetCardDeployNameInfo name in res.CardDeployNameInfoList) dicCardDeployNameInfo[name.DeployId] = name.SlotName;

            mmapSkin.Clear();
            foreach (NetCharacterSkinInfo skin in res.CharacterSkinList)
            {
                // Each skin is kept twice, as a record here and as a bare ID on the hero. Both
                // steps only add, which is why mmapSkin and dicCharacter have to be cleared
                // before.
                mmapSkin.Add(skin.CharacterID, skin);
                dicCharacter.Value(skin.CharacterID).netSkinList.Add(skin.SkinId);
            }
            Collected(res.RawExtData, p_cb);
        });

    /// <summary>Weapons, gear, chips and moonstrikes.</summary>
    public void LoginRetrieveCollector2Req(Callback? p_cb) => Ask<LoginRetrieveCollector2Res>(new LoginRetrieveCollector2Req(), res =>
    {
        dicWeapon.Clear();
        UpdateWeaponInfoList(res.WeaponList);
        foreach (NetWeaponExpertInfo expert in res.WeaponExpertList) dicWeapon.Value(expert.WeaponID).AddNetWeaponExpertInfo(expert);
        foreach (NetWeaponSkillInfo skill in res.WeaponSkillList) dicWeapon.Value(skill.WeaponID).AddNetWeaponSkillInfo(skill);
        foreach (NetWeaponLiRKSkillInfo skill in res.WeaponLiRKSkillList) dicWeapon.Value(skill.WeaponID).netLirkSkillInfo = skill;
        dicEquip.Clear();
        foreach (NetEquipmentInfo equip in res.EquipmentList) dicEquip.Value(equip.EquipmentID).netEquipmentInfo = equip;
        dicEquipEnhance.Clear();
        // The cast checks nothing: a slot number without a name in EquipPartType becomes a key of
        // its own.
        foreach (NetPlayerEquipInfo slot in res.PlayerEquipList) dicEquipEnhance.Value((EquipPartType)slot.Slot).netPlayerEquipInfo = slot;
        dicFinalStrike.Clear();
        foreach (NetFinalStrikeInfo strike in res.FSList) dicFinalStrike.Value(strike.FinalStrikeID).netFinalStrikeInfo = strike;
        dicChip.Clear();
        foreach (NetChipInfo chip in res.ChipList) dicChip.Value(chip.ChipID).netChipInfo = chip;
        dicCharge.Clear();
        res.ChargeInfoList.ForEach(UpdateChargeInfo);
        dicService.Clear();
        foreach (NetPlayerServiceInfo service in res.PlayerServiceInfoList) dicService.Value(service.ServiceID).netServiceInfo = service;
        dicBenchWeaponInfo.Clear();
        foreach (NetBenchInfo bench in res.BenchWeaponInfoList) dicBenchWeaponInfo.Value(bench.BenchSlot).netBenchInfo = bench;
        // The answer's own list is taken over and sorted in place, so 7, 2, 5 becomes 2, 5, 7.
        // Whoever still holds the former list sees no change.
        TutorialList = res.TutorialList;
        TutorialList.Sort();
        Collected(res.RawExtData, p_cb);
    });

    /// <summary>Stages, the Shelf, mail, missions and the Lab.</summary>
    public void LoginRetrieveCollector3Req(Callback? p_cb) => Ask<LoginRetrieveCollector3Res>(new LoginRetrieveCollector3Req(), res =>
    {
        dicStage.Clear();
        res.StageClearList.ForEach(UpdateStageInfo);
        // A new object, not a refill: references to the earlier galleryInfo go stale here, as they
        // do with researchInfo below.
        galleryInfo = new() { GalleryExpList = res.GalleryExpList, GalleryList = res.GalleryList, GalleryCardList = res.GalleryCardList };
        // With three mails waiting dicMail has one entry, under key 0: its count tells whether
        // there is mail, not how much.
        dicMail.Clear();
        if (res.MailListCount >= 1) dicMail[0] = new();      // only a mark that there is mail; the list comes when it is opened
        dicReservedMail.Clear();
        foreach (NetMailInfo mail in res.ReservedMailList) dicReservedMail.Value(mail.MailID).netMailInfo = mail;
        dicSystemContext.Clear();
        UpdateSystemContext(res.SystemContextList);
        dicMission.Clear();
        foreach (NetMissionInfo mission in res.CompletedMissionList) dicMission.Value(mission.MissionID).netMissionInfo = mission;
        researchInfo = new() { listFreeResearch = res.FreeResearchInfoList, listResearchRecord = res.ResearchRecordList };
        foreach (NetResearchInfo research in res.ResearchInfoList) researchInfo.dicResearch[research.Slot] = research;
        // Secrets hang on the stage entries, so this has to follow the Clear of dicStage above. A
        // stage with a secret but no record in StageClearList gets its entry here.
        foreach (NetStageSecretInfo secret in res.StageSecretList) dicStage.Value(secret.StageID).AddStageSecretToList(secret.SecretID);
        mmapTowerBossInfoMap.Clear();
        foreach (NetTowerBossInfo boss in res.TowerBossInfoList) mmapTowerBossInfoMap.Add(boss.TowerStageID, boss);
        Collected(res.RawExtData, p_cb);
    });

    /// <summary>The kiln, the shop and what the operators have added to the tables.</summary>
    public void LoginRetrieveCollector4Req(string idfa, string pushToken, Callback? p_cb) =>
        Ask<LoginRetrieveCollector4Res>(new LoginRetrieveCollector4Req { IDFA = idfa, PushToken = pushToken }, res =>
        {
            dicGacha.Clear();
            foreach (NetGachaEventRecord record in res.GachaEventRecordList) dicGacha.Value(record.GachaEventID).netGachaEventRecord = record;
            dicGachaGuaranteeRecord.Clear();
            // Value is a property of the record here, not the lookup; a bare number is kept for
            // each GroupID.
            foreach (NetGachaGuaranteeRecord record in res.GachaGuaranteeRecordList) dicGachaGuaranteeRecord[record.GroupID] = record.Value;
            mmapMultiPlayGachaRecord.Clear();
            foreach (NetMultiPlayerGachaInfo record in res.MultiPlayGachaRecordList) mmapMultiPlayGachaRecord.Add((MultiPlayGachaType)record.MultiPlayGachaType, record);
            dicShop.Clear();
            foreach (NetShopRecord record in res.ShopRecordList) dicShop.Value(record.ShopID).netShopRecord = record;
            dicShopEx.Clear();
            // Added rows stay apart from the player's records: a row with n_ID 900 goes to
            // dicShopEx[900] and leaves dicShop alone. The five kinds of rows after it work alike.
            foreach (NetShopInfoEx row in res.ExShopInfoList) dicShopEx.Value(row.n_ID).netShopExInfo = row;
            dicBannerEx.Clear();
            foreach (NetBannerEx row in res.ExBannerList) dicBannerEx.Value(row.n_ID).netBannerExInfo = row;
            dicGachaEx.Clear();
            foreach (NetGachaInfoEx row in res.ExGachaInfoList) dicGachaEx.Value(row.n_ID).netGachaExInfo = row;
            dicGachaEventEx.Clear();
            foreach (NetGachaEventInfoEx row in res.ExGachaEventInfoList) dicGachaEventEx.Value(row.n_ID).netGachaEventExInfo = row;
            dicEventEx.Clear();
            foreach (NetEventEx row in res.ExEventList) dicEventEx.Value(row.n_ID).netEventExInfo = row;
            dicItemEx.Clear();
            foreach (NetItemInfoEx row in res.ExItemList) dicItemEx.Value(row.n_ID).netItemExInfo = row;
            dicBoxGachaStatus.Clear();
            foreach (NetBoxGachaStatus status in res.BoxGachaStatusList) dicBoxGachaStatus.Value(status.EventID).netBoxGachaStatus = status;
            dicBossRushInfo.Clear();
            foreach (NetBREventInfo info in res.BREventInfoList) dicBossRushInfo.Value(info.EventID).netBRInfo = info;
            Collected(res.RawExtData, p_cb);
        });

    private void UpdateSystemContext(List<NetExtraSystemContext> texts)
    {
        // Text first, then language: text 12 in two languages is one outer entry with two inner
        // ones, and the same text and language again replaces the earlier record.
        foreach (NetExtraSystemContext text in texts) dicSystemContext.Value(text.SystemTextID).Value((Language)text.Language).netSystemContext = text;
    }

    /// <summary>
    /// The texts are joined in the order in which the answers arrive, and only Reset empties them.
    /// A repeated login needs Reset first, or the same rows stand in RawExtData twice.
    /// </summary>
    private void Collected(string rawExtData, Callback? p_cb)
    {
        RawExtData += rawExtData;
        p_cb.CheckTargetToInvoke();
    }
}
