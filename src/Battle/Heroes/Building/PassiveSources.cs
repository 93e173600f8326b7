using Varno.Game.Guild;

namespace Varno.Battle;

/// <summary>Collects all that works for a hero by itself: from his weapons, chips, cards, gear and skills, and from the stage's rule.</summary>
internal static class PassiveSources
{
    /// <summary>The slots that a source counts for, as bits.</summary>
    private const int Suits = 64, Everything = RefPassiveskill.AllSlots, OwnSkills = 0xFFFFFF;

    private static STAGE_RULE_TABLE? Rule => Data.STAGE_RULE_TABLE_DICT.GetValueOrDefault(StageHelper.Instance.nLastStageRuleID_Status);

    /// <summary>From the player's own belongings.</summary>
    public static RefPassiveskill OfLocalPlayer(PlayerBuilder.PlayerBuildParam request)
    {
        var all = new RefPassiveskill { AddsApart = true };
        for (int i = 0; i < 2; i++) AddWeapon(all, request.WeaponList[i], i == 0 ? HeroGear.MainWeapon : HeroGear.SubWeapon);
        if (Net.dicCharacter.GetValueOrDefault(request.CharacterID) is { } own)
        {
            foreach (NetCharacterSkillInfo skill in own.netSkillDic.Values) all.AddPassivesSkill(skill, OwnSkills, false);
            CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[request.CharacterID];
            Add(all, Everything, row.n_INITIAL_SKILL1, row.n_INITIAL_SKILL2, row.n_INITIAL_SKILL3);
            Add(all, Everything, [.. VarnoBattleServerManager.Instance.GetCharacterCardSkillList(request.CharacterID, null, null)]);
            Add(all, Everything, [.. Net.GetCharacterDNASkillIDList(request.CharacterID)]);
        }
        if (Rule is null) AddSuits(all, Net.dicEquip.Values.Select(piece => piece.netEquipmentInfo).OfType<NetEquipmentInfo>());
        return all;
    }

    /// <summary>From what a member of the room has brought.</summary>
    public static RefPassiveskill OfMember(NetSealBattleSettingInfo has, int hero, bool isDuel)
    {
        var all = new RefPassiveskill { AddsApart = true };
        (NetWeaponInfo Weapon, int Slot)[] hands = [(has.MainWeaponInfo, HeroGear.MainWeapon), (has.SubWeaponInfo, HeroGear.SubWeapon)];
        bool isHarder = !isDuel && VarnoBattleServerManager.Instance.bCurrentCoopChallengeMode && Rule is not null;
        foreach ((NetWeaponInfo weapon, int slot) in hands)
        {
            if (weapon.WeaponID == 0) continue;
            foreach (NetWeaponSkillInfo skill in has.WeaponSkillList)
                if (skill.WeaponID == weapon.WeaponID)
                    all.AddPassivesSkill(skill, slot, isDuel ? 1 : isHarder ? StageHelper.Instance.StatusCorrection(skill.Level, StageHelper.STAGE_RULE_STATUS.SKILL_LV) : skill.Level, false);
            foreach (NetWeaponLiRKSkillInfo drawn in has.WeaponLiRKSkillList)
                if (drawn.WeaponID == weapon.WeaponID) Add(all, slot, drawn.SkillID);
            if (weapon.Chip > 0 && has.TotalChipList.Find(chip => chip.ChipID == weapon.Chip) is { } mounted) all.AddPassivesSkill(mounted, slot, 1, true);
        }
        foreach (NetCharacterSkillInfo skill in has.CharacterSkillList)
            if (skill.CharacterID == hero) all.AddPassivesSkill(isDuel ? new() { CharacterID = hero, Slot = skill.Slot, Level = 1, Extra = skill.Extra } : skill, OwnSkills, false);
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[hero];
        Add(all, Everything, row.n_INITIAL_SKILL1, row.n_INITIAL_SKILL2, row.n_INITIAL_SKILL3);
        foreach (NetCharacterPassiveSkillInfo more in has.ExtraPassiveSkillInfoList)
            if (more.CharacterID == hero && more.SkillID > 0) all.AddPassivesSkill(more.SkillID, Everything, more.Level, false);
        Add(all, Everything, [.. VarnoBattleServerManager.Instance.GetCharacterCardSkillList(hero, has.CardInfoList, has.CharacterCardSlotInfoList)]);
        if (!isDuel && Rule is null) AddSuits(all, has.EquipmentList);
        return all;
    }

    private static void AddWeapon(RefPassiveskill all, int id, int slot)
    {
        if (Net.dicWeapon.GetValueOrDefault(id) is not { } weapon) return;
        foreach (NetWeaponSkillInfo skill in weapon.netSkillInfos ?? [])
            all.AddPassivesSkill(skill, slot, StageHelper.Instance.StatusCorrection(skill.Level, StageHelper.STAGE_RULE_STATUS.SKILL_LV), false);
        if (weapon.netLirkSkillInfo is { } trigger) Add(all, slot, trigger.SkillID);
        if (weapon.netInfo?.Chip is { } chip and > 0 && Net.dicChip.GetValueOrDefault(chip)?.netChipInfo is { } known) all.AddPassivesSkill(known, slot, 1, true);
    }

    /// <summary>Pieces that belong together help more the more of them he wears.</summary>
    private static void AddSuits(RefPassiveskill all, IEnumerable<NetEquipmentInfo> gear)
    {
        int[] worn = [.. gear.Where(piece => piece.Equip == 1).Select(piece => piece.EquipItemID)];
        if (worn.Length == 0) return;
        foreach (SUIT_TABLE suit in Data.SUIT_TABLE_DICT.Values)
        {
            int count = new[] { suit.n_EQUIP_1, suit.n_EQUIP_2, suit.n_EQUIP_3, suit.n_EQUIP_4, suit.n_EQUIP_5, suit.n_EQUIP_6 }.Sum(part => worn.Count(id => id == part));
            if (count >= suit.n_SUIT_1) Add(all, Suits, suit.n_EFFECT_1);
            if (count >= suit.n_SUIT_2) Add(all, Suits, suit.n_EFFECT_2);
            if (count >= suit.n_SUIT_3) Add(all, Suits, suit.n_EFFECT_3);
        }
    }

    /// <summary>Adds the rule's own, lets them change each other, and readies what they fire and show.</summary>
    public static void Ready(VarnoCharacter hero, bool isOwn)
    {
        RefPassiveskill all = hero.tRefPassiveskill!;
        // Whoever comes back gets these once more.
        all.AddsApart = false;
        if (Rule is { } rule) Add(all, Everything, rule.n_PASSIVE_SKILL1, rule.n_PASSIVE_SKILL2, rule.n_PASSIVE_SKILL3);
        if (isOwn || hero.SetPBP.GuildOres is not null) AddGuildFires(hero, all);
        // Against the giant before the guild's gate a beaten guard lends a hand.
        if (isOwn && StageRun.Current.Mode == StageMode.Contribute && StageHelper.Instance.LastStage is { n_TYPE: (int)StageType.Crusade })
            Add(all, Everything, CrusadeSystem.Instance.PassiveSkillID);
        all.ReCalcPassiveskillSelf();
        all.PreloadAllPassiveskill(row => StageResManager.LoadBulletBySkillTable(row), effect => StageResManager.LoadFx(effect, 10));
        ShowChip(hero, all.tMainPassiveskillStatus, 0);
        ShowChip(hero, all.tSubPassiveskillStatus, 1);
    }

    /// <summary>What burns in the guild's chimney helps its members in the stages that the ores are for.</summary>
    private static void AddGuildFires(VarnoCharacter hero, RefPassiveskill all)
    {
        STAGE_TABLE? stage = StageHelper.Instance.LastStage;
        // In company everybody's game knows the same of him.
        IEnumerable<OreInfoData> ores = hero.SetPBP.GuildOres is { } told
            ? told.Select(id => Data.ORE_TABLE_DICT.GetValueOrDefault(id)).OfType<ORE_TABLE>().Select(row => new OreInfoData(row)).Where(ore => PowerTowerSystem.Helps(ore, stage))
            : PowerTowerSystem.Instance.GetEffectivePowerPillarInfoDataList(stage).Select(fire => fire.OreInfo!);
        foreach (SKILL_TABLE skill in ores.SelectMany(ore => ore.SkillAttrDataList))
        {
            if ((SkillEffect)skill.n_EFFECT != SkillEffect.ADD_FS_MAGAZINE) Add(all, Suits, skill.n_ID);
            else
                foreach (WeaponStruct strike in hero.PlayerFSkills)
                    if (strike.MagazineRemainMax > 0) strike.MagazineRemainMax += skill.f_EFFECT_X;
        }
    }

    private static void ShowChip(VarnoCharacter hero, PassiveskillStatus? chip, int slot)
    {
        if (chip?.tSKILL_TABLE.s_USE_MOTION is not { } effect || effect is "" or "null") return;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("prefab/fx/chipeffect/" + effect, effect, template =>
        {
            if (template is null || !EngineObject.Exists(hero)) return;
            ChipSystem made = template.Copy(hero.Transform.Find("model")).GetOrAdd<ChipSystem>();
            (hero.PlayerWeapons[slot].ChipEfx, hero.PlayerWeapons[slot].chip_switch) = (made, true);
        });
    }

    private static void Add(RefPassiveskill all, int slots, params ReadOnlySpan<int> ids)
    {
        foreach (int id in ids)
            if (id > 0) all.AddPassivesSkill(id, slots, 1, false);
    }
}
