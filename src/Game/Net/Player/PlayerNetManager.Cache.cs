/*
 * Teaches the cache where each kind of record goes, so that a call to Cache.Take spreads a whole
 * answer over the manager's dictionaries and lists. The constructor registers everything through
 * the Keep methods. For one answer the First action runs first and can empty old data, then the
 * records are kept in the order of registration, and the Except actions come last, so removals win
 * over records. Records that count as a change to the player's belongings set _isBoxChanged, which
 * TellOfBox later turns into one event.
 */
namespace Varno.Game;

/// <summary>Where each kind of record is kept, and the few fields that mean something else.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>The player has got, used or paid something, and the pages don't know yet.</summary>
    private bool _isBoxChanged;

    /// <summary>Features that keep records of their own add them here.</summary>
    public AnswerCache Cache { get; } = new();

    /// <summary>
    /// The order of these calls is the order in which an answer's records are kept, so a record
    /// that needs another must be registered after it. First takes one action per answer type and
    /// Except one per field; a second one for the same key throws.
    /// </summary>
    public PlayerNetManager()
    {
        Cache.On<NetPlayerInfo>(player => playerInfo.netPlayerInfo = player);
        Cache.On<NetItemInfo>(item =>
        {
            // Going through the property matters: its setter also raises the marks that tell of
            // moonstrikes to work out again.
            dicItem.Value(item.ItemID).netItemInfo = item;
            _isBoxChanged = true;
        });
        Cache.On<NetChargeInfo>(charge => dicCharge.Value(charge.ChargeType).netChargeInfo = charge);
        Cache.On<NetPlayerServiceInfo>(service => dicService.Value(service.ServiceID).netServiceInfo = service);
        Cache.On<NetMissionInfo>(mission => dicMission.Value(mission.MissionID).netMissionInfo = mission);
        Cache.On<NetMissionProgressInfo>(progress => dicMissionProgress.Value(progress.CounterID).netMissionProgressInfo = progress);
        KeepHeroes();
        KeepWeapons();
        KeepCards();
        KeepStages();
        KeepRest();
        KeepShops();
        KeepLogin();
        // A reward holds records of many kinds.
        Cache.On<NetRewardsEntity>(rewards =>
        {
            // Runs the same rules on the reward's own fields. Since rewards are registered last
            // here, their records overwrite those that stand directly in the answer: an item with
            // count 5 there and 7 in the reward ends at 7.
            Cache.Take(rewards);
            _isBoxChanged = true;
        });
    }

    /// <summary>Whoever has asked shows by now what came of it; all others hear that it has changed what the player has. A login brings everything anew, in shares.</summary>
    private void TellOfBox()
    {
        // The mark stays set while the player isn't logged in, so changes from before that are
        // told by the first call afterwards.
        if (!_isBoxChanged || !VarnoGameManager.Instance.IsLogin) return;
        // Cleared before the event goes out, so a change that a listener brings about sets it anew
        // and isn't lost. Several changes since the last call make one event.
        _isBoxChanged = false;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_PLAYER_BOX);
    }

    private void KeepHeroes()
    {
        Cache.On<NetCharacterInfo>(hero => dicCharacter.Value(hero.CharacterID).netInfo = hero);
        // Keyed by slot, so a new level or another skill in the same slot replaces the old record.
        Cache.On<NetCharacterSkillInfo>(skill => dicCharacter.Value(skill.CharacterID).netSkillDic[(CharacterSkillSlot)skill.Slot] = skill);
        Cache.On<NetCharacterDNAInfo>(line => dicCharacter.Value(line.CharacterID).netDNAInfoDic[line.SlotID] = line);
        Cache.On<NetCharacterDNALinkInfo>(link => dicCharacter.Value(link.CharacterID).netDNALinkInfo = link);
        Cache.On<NetCharacterSkinInfo>(skin =>
        {
            List<int> own = dicCharacter.Value(skin.CharacterID).netSkinList;
            // mmapSkin only gets a skin that the hero's list doesn't know yet. A repeated record
            // is ignored, and the first one stays.
            if (own.Contains(skin.SkinId)) return;
            own.Add(skin.SkinId);
            mmapSkin.Add(skin.CharacterID, skin);
        });
        Cache.On<NetFinalStrikeInfo>(strike => dicFinalStrike.Value(strike.FinalStrikeID).netFinalStrikeInfo = strike);
    }

    /// <summary>
    /// Both must go together. With only the heroes gone, their skins would be added to mmapSkin a
    /// second time; with only mmapSkin gone, the id lists would keep the skins from coming back.
    /// </summary>
    private void ForgetHeroes()
    {
        dicCharacter.Clear();
        mmapSkin.Clear();
    }

    private void KeepWeapons()
    {
        Cache.On<NetWeaponInfo>(weapon => dicWeapon.Value(weapon.WeaponID).netInfo = weapon);
        // Must stay below the line for NetWeaponInfo: an expert level is dropped while its weapon
        // has no record, and at login both may come in one answer.
        Cache.On<NetWeaponExpertInfo>(expert => dicWeapon.Value(expert.WeaponID).AddNetWeaponExpertInfo(expert));
        Cache.On<NetWeaponSkillInfo>(skill => dicWeapon.Value(skill.WeaponID).AddNetWeaponSkillInfo(skill));
        Cache.On<NetWeaponLiRKSkillInfo>(skill => dicWeapon.Value(skill.WeaponID).netLirkSkillInfo = skill);
        Cache.On<NetBenchInfo>(bench => dicBenchWeaponInfo.Value(bench.BenchSlot).netBenchInfo = bench);
        Cache.On<NetChipInfo>(chip => dicChip.Value(chip.ChipID).netChipInfo = chip);
        Cache.On<NetEquipmentInfo>(piece => dicEquip.Value(piece.EquipmentID).netEquipmentInfo = piece);
        Cache.On<NetPlayerEquipInfo>(part => dicEquipEnhance.Value((EquipPartType)part.Slot).netPlayerEquipInfo = part);
        // The pieces listed here are gone, and kept as ordinary records they would be put back. As
        // an exception runs after the records, a piece that also appears elsewhere in the answer
        // ends up removed.
        Cache.Except<DecomposeEquipmentRes>(nameof(DecomposeEquipmentRes.EquipmentList), answer => answer.EquipmentList.ForEach(gone => dicEquip.Remove(gone.EquipmentID)));
    }

    private void KeepCards()
    {
        Cache.On<NetCardInfo>(card => dicCard.Value(card.CardSeqID).netCardInfo = card);
        // Slots have records of the cache's own: screens change them before the server has answered.
        Cache.On<NetCharacterCardSlotInfo>(slot =>
        {
            // Values are copied into the cache's own record, so a screen that holds it sees the
            // server's word, and later changes by a screen don't touch the answer.
            NetCharacterCardSlotInfo own = dicCharacterCardSlotInfo.Value(slot.CharacterID).Value(slot.CharacterCardSlot);
            (own.CharacterID, own.CharacterCardSlot, own.CardSeqID) = (slot.CharacterID, slot.CharacterCardSlot, slot.CardSeqID);
        });
        Cache.On<NetCardDeployInfo>(slot =>
        {
            NetCardDeployInfo own = dicCardDeployInfo.Value(slot.DeployId).Value(slot.CardSlot);
            (own.DeployId, own.CardSlot, own.CardSeqID) = (slot.DeployId, slot.CardSlot, slot.CardSeqID);
        });
        Cache.On<NetCardDeployNameInfo>(name => dicCardDeployNameInfo[name.DeployId] = name.SlotName);
        // The name is a bare field and not a record, so no On line would find it; an exception is
        // the way to attach an action to it.
        Cache.Except<SetCardDeployNameRes>(nameof(SetCardDeployNameRes.SlotName), answer => dicCardDeployNameInfo[answer.DeployId] = answer.SlotName);
        Cache.Except<CardSellRes>(nameof(CardSellRes.CardSeqIDList), answer => answer.CardSeqIDList.ForEach(gone => dicCard.Remove(gone)));
        // The ids are removed after the answer's cards have been kept, so a card record in the
        // same answer stays unless its id is in this list.
        Cache.Except<CardFusionRes>(nameof(CardFusionRes.CardSeqIDList), answer => answer.CardSeqIDList.ForEach(gone => dicCard.Remove(gone)));
    }

    private void KeepStages()
    {
        Cache.On<NetStageInfo>(stage => dicStage.Value(stage.StageID).netStageInfo = stage);
        Cache.On<NetStageSecretInfo>(secret => dicStage.Value(secret.StageID).AddStageSecretToList(secret.SecretID));
        Cache.On<NetTowerBossInfo>(boss =>
        {
            // This list is the map's own and is changed in place. A stage holds several bosses,
            // and only the one with the same id is replaced.
            List<NetTowerBossInfo> known = mmapTowerBossInfoMap[boss.TowerStageID];
            known.RemoveAll(b => b.TowerBossID == boss.TowerBossID);
            known.Add(boss);
        });
        // Here the list is the whole state of the stages it names. If stage 40 had bosses 1 and 2
        // and the answer brings only 2, boss 1 disappears, since the records are added again after
        // this. Stages that aren't named keep theirs, and other answers merge boss by boss.
        Cache.First<StageEndRes>(answer => answer.TowerBossInfoList.ForEach(boss => mmapTowerBossInfoMap.Remove(boss.TowerStageID)));
        Cache.First<RetrieveRaidBossInfoRes>(answer => nRaidBossScore = answer.RBPlayerInfo?.Score ?? 0);
        // A front without a battle record gets 0, so no score of an earlier answer stays behind.
        Cache.First<RetrieveTotalWarInfoRes>(answer =>
        {
            int Score(StageType front) => answer.BattleRecordList.Find(r => r.StageType == (int)front)?.StageScore ?? 0;
            (nTWSuppressScore, nTWLightningScore, nTWCrusadeScore) = (Score(StageType.TWSuppress), Score(StageType.TWLightning), Score(StageType.TWCrusade));
        });
        Cache.On<NetBREventInfo>(rush => dicBossRushInfo.Value(rush.EventID).netBRInfo = rush);
    }

    private void KeepRest()
    {
        Cache.On<NetGalleryInfo>(entry => Replace(galleryInfo.GalleryList, entry, e => e.GalleryID == entry.GalleryID));
        Cache.On<NetGalleryExpInfo>(exp => Replace(galleryInfo.GalleryExpList, exp, e => e.GalleryType == exp.GalleryType));
        Cache.On<NetGalleryMainIdInfo>(card =>
        {
            // Card ids are united, not replaced: a known [1, 2] and a new [2, 3] give [1, 2, 3].
            // An answer may therefore bring just the new ids, but it can't take one away.
            if (galleryInfo.GalleryCardList.Find(c => c.GalleryMainID == card.GalleryMainID) is { } known) known.GalleryIDList = [.. known.GalleryIDList.Union(card.GalleryIDList)];
            else galleryInfo.GalleryCardList.Add(card);
        });

        // Keyed by slot, so a new research pushes out the one that ran there, while the two lists
        // below go by ResearchID.
        Cache.On<NetResearchInfo>(research => researchInfo.dicResearch[research.Slot] = research);
        Cache.On<NetResearchRecord>(record => Replace(researchInfo.listResearchRecord, record, r => r.ResearchID == record.ResearchID));
        Cache.On<NetFreeResearchInfo>(free => Replace(researchInfo.listFreeResearch, free, f => f.ResearchID == free.ResearchID));

        Cache.On<NetExtraSystemContext>(text => dicSystemContext.Value(text.SystemTextID).Value((Language)text.Language).netSystemContext = text);
        Cache.On<NetMailInfo>(mail => dicMail.Value(mail.MailID).netMailInfo = mail);
        // The list comes whole, so old mails go first, and with them the placeholder under key 0.
        Cache.First<RetrieveMailListRes>(_ => dicMail.Clear());
        Cache.Except<RetrieveMailItemRes>(nameof(RetrieveMailItemRes.MailIDList), answer =>
        {
            foreach (int id in answer.MailIDList)
            {
                // Fetched mails move from dicMail to dicReservedMail with the time from the
                // answer. An id that isn't in dicMail is skipped, and an entry that is already
                // reserved stays as it is.
                if (!dicMail.Remove(id, out MailInfo? mail)) continue;
                if (mail.netMailInfo is { } record) record.ReservedTime = answer.ReservedTime;
                dicReservedMail.TryAdd(id, mail);
            }
        });
        // One empty entry stands for all mails that wait, until somebody fetches them.
        Cache.First<RetrieveNewMailCountRes>(answer => MarkMail(answer.Count));

        // Without a player record the name is dropped.
        Cache.Except<ChangeNicknameRes>(nameof(ChangeNicknameRes.Nickname), answer => playerInfo.netPlayerInfo?.Nickname = answer.Nickname);
        Cache.Except<SetTutorialFlagRes>(nameof(SetTutorialFlagRes.Flag), answer =>
        {
            // The check keeps a flag from being listed twice, and sorting keeps the ascending
            // order that the list is given at login.
            if (!TutorialList.Contains(answer.Flag)) TutorialList.Add(answer.Flag);
            TutorialList.Sort();
        });
    }

    private void MarkMail(int count)
    {
        // Known mails are dropped as well. A count of 3 leaves one entry under key 0 whose record
        // is null; a count of 0 leaves the box empty.
        dicMail.Clear();
        if (count >= 1) dicMail[0] = new();
    }

    private static void Replace<T>(List<T> list, T record, Predicate<T> isOld)
    {
        // The new record goes to the end, so the place in these lists says nothing lasting about
        // an entry.
        list.RemoveAll(isOld);
        list.Add(record);
    }

    private void KeepShops()
    {
        Cache.On<NetGachaEventRecord>(record => dicGacha.Value(record.GachaEventID).netGachaEventRecord = record);
        Cache.On<NetGachaGuaranteeRecord>(record => dicGachaGuaranteeRecord[record.GroupID] = record.Value);
        Cache.On<NetFunctionSwitch>(row => dicGachaSwitchInfo.Value(row.switchID).netFunctionSwitch = row);
        // Only adds and doesn't look for an earlier record, so whoever brings a full list must
        // remove the old one first, as the First action for RetrieveMultiPlayGachaRecordRes does.
        Cache.On<NetMultiPlayerGachaInfo>(record => mmapMultiPlayGachaRecord.Add((MultiPlayGachaType)record.MultiPlayGachaType, record));
        Cache.On<NetBoxGachaStatus>(status => dicBoxGachaStatus.Value(status.EventID).netBoxGachaStatus = status);
        Cache.On<NetShopRecord>(record => dicShop.Value(record.ShopID).netShopRecord = record);
        // What the operators have added to the tables.
        Cache.On<NetShopInfoEx>(row => dicShopEx.Value(row.n_ID).netShopExInfo = row);
        Cache.On<NetBannerEx>(row => dicBannerEx.Value(row.n_ID).netBannerExInfo = row);
        Cache.On<NetGachaInfoEx>(row => dicGachaEx.Value(row.n_ID).netGachaExInfo = row);
        Cache.On<NetGachaEventInfoEx>(row => dicGachaEventEx.Value(row.n_ID).netGachaEventExInfo = row);
        Cache.On<NetEventEx>(row => dicEventEx.Value(row.n_ID).netEventExInfo = row);
        Cache.On<NetItemInfoEx>(row => dicItemEx.Value(row.n_ID).netItemExInfo = row);

        // Switches are taken as a full set: one that the answer no longer names is gone
        // afterwards.
        Cache.First<RetrieveGachaRecordRes>(_ => dicGachaSwitchInfo.Clear());
        Cache.First<RetrieveMultiPlayGachaRecordRes>(answer => answer.MultiPlayGachaRecordList.ForEach(record => mmapMultiPlayGachaRecord.Remove((MultiPlayGachaType)record.MultiPlayGachaType)));
        // A draw tells its counters for the screen alone, and the shared one what it gave.
        Cache.Except<GachaRes>(nameof(GachaRes.GachaGuaranteeRecord));
        // Without this exception each draw would add its records to mmapMultiPlayGachaRecord on
        // top of those already there.
        Cache.Except<MultiPlayGachaRes>(nameof(MultiPlayGachaRes.MultiPlayGachaRecord));
    }

    /// <summary>At login everything comes whole: first the player with all progress, then the rest in four shares.</summary>
    private void KeepLogin()
    {
        Cache.First<RetrievePlayerInfoRes>(_ => dicMissionProgress.Clear());
        Cache.First<LoginRetrieveCollector1Res>(answer =>
        {
            // Emptying has to come before the records of the same answer, which First ensures;
            // otherwise things the server no longer lists would survive a new login.
            Clear(dicItem, dicCard, dicCharacterCardSlotInfo, dicCardDeployInfo, dicCardDeployNameInfo);
            ForgetHeroes();
            // Each of the four shares adds its part, so taking one twice would add that part
            // twice.
            RawExtData += answer.RawExtData;
        });
        Cache.First<LoginRetrieveCollector2Res>(answer =>
        {
            Clear(dicWeapon, dicEquip, dicEquipEnhance, dicFinalStrike, dicChip, dicCharge, dicService, dicBenchWeaponInfo);
            TutorialList = answer.TutorialList;
            TutorialList.Sort();
            RawExtData += answer.RawExtData;
        });
        Cache.First<LoginRetrieveCollector3Res>(answer =>
        {
            Clear(dicStage, dicReservedMail, dicSystemContext, dicMission);
            // Multi-maps are emptied on their own, apart from the dictionaries handed to Clear.
            // The gallery and research become new objects, so code mustn't hold on to the old
            // ones; the handlers read the members anew on each record.
            mmapTowerBossInfoMap.Clear();
            (galleryInfo, researchInfo) = (new(), new());
            // Also empties dicMail, which is why it is missing from the Clear call above.
            MarkMail(answer.MailListCount);
            RawExtData += answer.RawExtData;
        });
        // These are mail records too and would land in dicMail by the general rule. The exception
        // sends them to dicReservedMail, which the First action has emptied by then.
        Cache.Except<LoginRetrieveCollector3Res>(nameof(LoginRetrieveCollector3Res.ReservedMailList),
            answer => answer.ReservedMailList.ForEach(mail => dicReservedMail.Value(mail.MailID).netMailInfo = mail));
        Cache.First<LoginRetrieveCollector4Res>(answer =>
        {
            Clear(dicGacha, dicGachaGuaranteeRecord, dicShop, dicShopEx, dicBannerEx, dicGachaEx, dicGachaEventEx, dicEventEx, dicItemEx, dicBoxGachaStatus, dicBossRushInfo);
            mmapMultiPlayGachaRecord.Clear();
            RawExtData += answer.RawExtData;
        });
    }

    /// <summary>
    /// The non-generic interface lets dictionaries with different key and value types be emptied in
    /// one call.
    /// </summary>
    private static void Clear(params ReadOnlySpan<System.Collections.IDictionary> maps)
    {
        foreach (System.Collections.IDictionary map in maps) map.Clear();
    }
}
