namespace Varno.Game.Home;

/// <summary>Which player level opens which feature.</summary>
public static class UIOpenChk
{
    /// <summary>Each is named like the constant that holds its level.</summary>
    public enum ChkUIEnum
    {
        OPENRANK_SKILL_LVUP, OPENRANK_STARUP, OPENRANK_WEAPON_LVUP, OPENRANK_WEAPON_UPGRADE, OPENRANK_DISC, OPENRANK_EQUIP, OPENRANK_EQUIP_LVUP, OPENRANK_RESEARCH,
        OPENRANK_FS, OPENRANK_STAGE_CHALLENGE, OPENRANK_STAGE_CORP, OPENRANK_STAGE_EVENT, OPENRANK_PVP, OPENRANK_PVP_RANKING, OPENRANK_DAILY_MISSION,
        OPENRANK_MONTHLY_ACTIVE, OPENRANK_BACKUP, OPENRANK_GUILD,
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
        _ => 0,
    };

    public static OpenStateEnum GetOpenState(ChkUIEnum feature, out int openRank)
    {
        openRank = GetOpenRank(feature);
        return Player.GetLV() >= openRank ? OpenStateEnum.OPEN : OpenStateEnum.LOCK;
    }
}
