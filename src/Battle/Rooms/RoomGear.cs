namespace Varno.Battle;

/// <summary>What a member of the room is worth, worked out alike on every device. Against each other only the choice counts, not how far somebody has come.</summary>
internal static class RoomGear
{
    private static StatusHelper Worth => StatusHelper.Instance;

    public static PlayerBuilder.PlayerBuildParam Of(Raw_MemberInfo member, bool looksBack)
    {
        NetSealBattleSettingInfo has = member.netSealBattleSettingInfo!;
        bool isDuel = VarnoBattleServerManager.Instance.IsPvp;
        NetCharacterInfo hero = has.CharacterList[Math.Min(member.nNowCharacterID, has.CharacterList.Count - 1)];
        NetWeaponInfo main = has.MainWeaponInfo, sub = has.SubWeaponInfo;
        int practice = has.PlayerInfo.Exp;
        var param = new PlayerBuilder.PlayerBuildParam
        {
            sPlayerID = member.PlayerId, sPlayerName = member.Nickname, CharacterID = hero.CharacterID, CharacterSkinID = hero.Skin,
            WeaponList = [main.WeaponID, sub.WeaponID], WeaponChipList = [main.Chip, sub.Chip], netControllerSetting = has.ControllerInfo,
            GuildOres = has.GuildOreList, tSetCharacterDir = looksBack ? CharacterDirection.LEFT : CharacterDirection.RIGHT,
            mainWStatus = Weapon(main), subWStatus = Weapon(sub), chipStatus = Chips(),
            tRefPassiveskill = PassiveSources.OfMember(has, hero.CharacterID, isDuel), tPlayerStatus = Worth.GetPlayerStatusX(isDuel ? 1 : practice),
        };
        foreach (NetCharacterSkillInfo skill in has.CharacterSkillList)
            if (skill.CharacterID == hero.CharacterID && (CharacterSkillSlot)skill.Slot is CharacterSkillSlot.ActiveSkill1 or CharacterSkillSlot.ActiveSkill2)
            {
                int slot = skill.Slot - (int)CharacterSkillSlot.ActiveSkill1;
                (param.SkillLv[slot], param.EnhanceEXIndex[slot]) = (isDuel ? 1 : skill.Level, skill.Extra);
            }
        if (isDuel) return param;
        param.tPlayerStatus += Worth.GetMemberEquipStatus(member);
        param.tPlayerStatus += Worth.GetIllustrationStatus(has) + Worth.GetSkinStatus(has.TotalCharacterSkinList);
        param.tPlayerStatus += Worth.GetBackupWeaponStatus(false, has.BenchSlotInfoList, has.BenchWeaponInfoList, has.WeaponExpertList, has.WeaponSkillList, practice);
        param.tPlayerStatus += Worth.GetCardSystemStatus(false, has.CharacterList[0].CharacterID, has.CharacterList, has.CardInfoList, has.CharacterCardSlotInfoList, practice);
        foreach (NetFinalStrikeInfo strike in has.TotalFSList)
        {
            var own = new FinalStrikeInfo { netFinalStrikeInfo = strike };
            param.tPlayerStatus += Worth.GetFinalStrikeStatusX(own);
            if (strike.FinalStrikeID == has.PlayerInfo.MainWeaponFSID) param.FSkillList[0] = own;
            if (strike.FinalStrikeID == has.PlayerInfo.SubWeaponFSID) param.FSkillList[1] = own;
        }
        return param;

        WeaponStatus Weapon(NetWeaponInfo weapon) => isDuel
            ? Worth.GetWeaponStatusX(new() { netInfo = weapon }, -weapon.Exp, NetplayerExp: practice)
            : Worth.GetWeaponStatusX(new() { netInfo = weapon, netExpertInfos = [.. has.WeaponExpertList.Where(e => e.WeaponID == weapon.WeaponID)] }, NetplayerExp: practice);

        WeaponStatus Chips()
        {
            WeaponStatus all = new();
            foreach (NetChipInfo chip in has.TotalChipList)
                all += Worth.GetChipStatusX(new() { netChipInfo = chip }, isDuel ? -chip.Exp : 0, refbIsMainSubChip: chip.ChipID == main.Chip || chip.ChipID == sub.Chip, NetplayerExp: practice);
            return all;
        }
    }
}
