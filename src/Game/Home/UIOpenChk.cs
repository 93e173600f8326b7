namespace Varno.Game.Home;

/// <summary>Which player level opens which feature.</summary>
public static class UIOpenChk
{
    /// <summary>Each is named like the constant that holds its level.</summary>
    public enum ChkUIEnum
    {
        OPENRANK_SKILL_LVUP, OPENRANK_STARUP, OPENRANK_WEAPON_LVUP, OPENRANK_WEAPON_UPGRADE, OPENRANK_DISC, OPENRANK_EQUIP, OPENRANK_EQUIP_LVUP, OPENRANK_RESEARCH,
        OPENRANK_FS, OPENRANK_STAGE_CHALLENGE, OPENRANK_STAGE_CORP, OPENRANK_STAGE_EVENT, OPENRANK_PVP, OPENRANK_PVP_RANKING, OPENRANK_DAILY_MISSION,
        OPENRANK_MONTHLY_ACTIVE, OPENRANK_BACKUP, OPENRANK_GUILD, GUILD_FOUND_LEVEL,
    }

    public enum OpenStateEnum { LOCK, OPEN }

    public static int GetOpenRank(ChkUIEnum feature) => feature switch
    {
        ChkUIEnum.OPENRANK_SKILL_LVUP => VarnoConst.OPENRANK_SKILL_LVUP,
        ChkUIEnum.OPENRANK_STARUP => VarnoConst.OPENRANK_STARUP,
        ChkUIEnum.OPENRANK_WEAPON_LVUP => VarnoConst.OPENRANK_WEAPON_LVUP,
        ChkUIEnum.OPENRANK_WEAPON_UPGRADE => VarnoConst.OPENRANK_WEAPON_UPGRADE,
        ChkUIEnum.OPENRANK_DISC => VarnoConst.OPENRANK_DISC,
        ChkUIEnum.OPENRANK_EQUIP => VarnoConst.OPENRANK_EQUIP,
        ChkUIEnum.OPENRANK_EQUIP_LVUP => VarnoConst.OPENRANK_EQUIP_LVUP,
        ChkUIEnum.OPENRANK_RESEARCH => VarnoConst.OPENRANK_RESEARCH,
        ChkUIEnum.OPENRANK_FS => VarnoConst.OPENRANK_FS,
        ChkUIEnum.OPENRANK_STAGE_CHALLENGE => VarnoConst.OPENRANK_STAGE_CHALLENGE,
        ChkUIEnum.OPENRANK_STAGE_CORP => VarnoConst.OPENRANK_STAGE_CORP,
        ChkUIEnum.OPENRANK_STAGE_EVENT => VarnoConst.OPENRANK_STAGE_EVENT,
        ChkUIEnum.OPENRANK_PVP => VarnoConst.OPENRANK_PVP,
        ChkUIEnum.OPENRANK_PVP_RANKING => VarnoConst.OPENRANK_PVP_RANKING,
        ChkUIEnum.OPENRANK_DAILY_MISSION => VarnoConst.OPENRANK_DAILY_MISSION,
        ChkUIEnum.OPENRANK_MONTHLY_ACTIVE => VarnoConst.OPENRANK_MONTHLY_ACTIVE,
        ChkUIEnum.OPENRANK_BACKUP => VarnoConst.OPENRANK_BACKUP,
        ChkUIEnum.OPENRANK_GUILD => VarnoConst.OPENRANK_GUILD,
        ChkUIEnum.GUILD_FOUND_LEVEL => VarnoConst.GUILD_FOUND_LEVEL,
        _ => 0,
    };

    /// <summary>What a player's level opens, by the names that stand on its buttons.</summary>
    private static (int Level, string Name)[] Openings =>
    [
        (VarnoConst.OPENRANK_SKILL_LVUP, "HERO_SKILLS"), (VarnoConst.OPENRANK_DAILY_MISSION, "HOME_DAILY_TASKS"), (VarnoConst.OPENRANK_RESEARCH, "HOME_TESTS"), (VarnoConst.OPENRANK_STARUP, "SORT_STAR"),
        (VarnoConst.OPENRANK_EQUIP, "HOME_GEAR"), (VarnoConst.OPENRANK_STAGE_EVENT, "HOMETOP_EVENT"), (VarnoConst.OPENRANK_WEAPON_UPGRADE, "SORT_PRACTICE"), (VarnoConst.OPENRANK_STAGE_CORP, "HOME_COOP"),
        (VarnoConst.OPENRANK_DISC, "HOME_CHIPS"), (VarnoConst.OPENRANK_STAGE_CHALLENGE, "HOME_CHALLENGES"), (VarnoConst.OPENRANK_GUILD, "CHANNEL_TYPE_GUILD"), (VarnoConst.OPENRANK_PVP, "HOME_SPARRING"),
        (VarnoConst.OPENRANK_FS, "HOME_MOONSTRIKES"), (VarnoConst.OPENRANK_BACKUP, "HOME_RACK"), (VarnoConst.OPENRANK_PVP_RANKING, "HOME_SEASON"), (VarnoConst.DNA_LV_LIMIT, "HERO_RECIPE"),
        (VarnoConst.OPENRANK_SPEEDRUN, "HOME_CANDLE"), (VarnoConst.OPENRANK_TOWER, "HOME_STAIRS"), (VarnoConst.RECORD_OPEN_LV, "HOME_MOSAIC"), (VarnoConst.TOTALWAR_LV_LIMIT, "EVENT_FRONTS"),
    ];

    /// <summary>The names of what has opened since an earlier level.</summary>
    public static IEnumerable<string> OpenedSince(int before) => Openings.Where(one => one.Level > before && one.Level <= Player.GetLV()).Select(one => Texts.GetStr(one.Name));

    public static OpenStateEnum GetOpenState(ChkUIEnum feature, out int openRank)
    {
        openRank = GetOpenRank(feature);
        return Player.GetLV() >= openRank ? OpenStateEnum.OPEN : OpenStateEnum.LOCK;
    }
}
