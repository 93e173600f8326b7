using Varno.Game.Heroes;
using Varno.Game.Rooms;

namespace Varno.Screens.Rooms;

/// <summary>How strong another player is, from everything that he brings into the battle.</summary>
internal static class MemberPower
{
    public static int Of(Raw_MemberInfo member, NetSealBattleSettingInfo set)
    {
        StatusHelper stats = StatusHelper.Instance;
        int exp = set.PlayerInfo.Exp;
        PlayerStatus all = stats.GetPlayerStatusX(exp) + stats.GetMemberEquipStatus(member) + stats.GetIllustrationStatus(set)
            + stats.GetBackupWeaponStatus(false, set.BenchSlotInfoList, set.BenchWeaponInfoList, set.WeaponExpertList, set.WeaponSkillList, exp)
            + stats.GetSkinStatus(set.TotalCharacterSkinList) + stats.GetMemberChipStatus(member, exp);
        foreach (NetFinalStrikeInfo strike in set.TotalFSList) all += stats.GetFinalStrikeStatusX(new() { netFinalStrikeInfo = strike });
        if (set.CharacterList.FirstOrDefault() is { } hero)
            all += stats.GetCardSystemStatus(false, hero.CharacterID, set.CharacterList, set.CardInfoList, set.CharacterCardSlotInfoList, exp);
        return Player.GetBattlePower(Weapon(set.MainWeaponInfo), Weapon(set.SubWeaponInfo), all);

        WeaponStatus Weapon(NetWeaponInfo weapon) => stats.GetWeaponStatusX(new()
        {
            netInfo = weapon, netExpertInfos = [.. set.WeaponExpertList.Where(e => e.WeaponID == weapon.WeaponID)],
        }, NetplayerExp: exp);
    }
}
