namespace Varno.Shared;

/// <summary>Asks: guild check guild state.</summary>
public class GuildCheckGuildStateReq : VarnoGameRequest<GuildCheckGuildStateRes>;

/// <summary>Answers: guild check guild state.</summary>
public class GuildCheckGuildStateRes : VarnoGameResponse
{
    public int GuildId;
    public sbyte HasInviteGuild;
    public sbyte HasZuquakReward;
}

/// <summary>Asks: guild get guild info.</summary>
public class GuildGetGuildInfoReq : VarnoGameRequest<GuildGetGuildInfoRes>;

/// <summary>Answers: guild get guild info.</summary>
public class GuildGetGuildInfoRes : VarnoGameResponse
{
    public NetGuildInfo? GuildInfo;
    public List<NetBuildingInfo> BuildingInfo = [];
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<NetPowerPillarInfo> PillarInfo = [];
    public List<NetOreInfo> OreInfo = [];
}

/// <summary>Asks: guild get guild member list.</summary>
public class GuildGetGuildMemberListReq : VarnoGameRequest<GuildGetGuildMemberListRes>;

/// <summary>Answers: guild get guild member list.</summary>
public class GuildGetGuildMemberListRes : VarnoGameResponse
{
    public List<NetMemberInfo> MemberInfo = [];
}

/// <summary>Asks: guild get invite player list.</summary>
public class GuildGetInvitePlayerListReq : VarnoGameRequest<GuildGetInvitePlayerListRes>;

/// <summary>Answers: guild get invite player list.</summary>
public class GuildGetInvitePlayerListRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

/// <summary>Asks: guild get apply player list.</summary>
public class GuildGetApplyPlayerListReq : VarnoGameRequest<GuildGetApplyPlayerListRes>;

/// <summary>Answers: guild get apply player list.</summary>
public class GuildGetApplyPlayerListRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
}

/// <summary>Asks: guild agree player join.</summary>
public class GuildAgreePlayerJoinReq : VarnoGameRequest<GuildAgreePlayerJoinRes>
{
    public List<string> PlayerIDList = [];
}

/// <summary>Answers: guild agree player join.</summary>
public class GuildAgreePlayerJoinRes : VarnoGameResponse
{
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<string> PlayerIDList = [];
}

/// <summary>Asks: guild refuse player join.</summary>
public class GuildRefusePlayerJoinReq : VarnoGameRequest<GuildRefusePlayerJoinRes>
{
    public List<string> PlayerIDList = [];
}

/// <summary>Answers: guild refuse player join.</summary>
public class GuildRefusePlayerJoinRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<string> PlayerIDList = [];
}

/// <summary>Asks: guild edit badge.</summary>
public class GuildEditBadgeReq : VarnoGameRequest<GuildEditBadgeRes>
{
    public int Badge;
    public int BadgeColor;
}

/// <summary>Answers: guild edit badge.</summary>
public class GuildEditBadgeRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: guild create guild.</summary>
public class GuildCreateGuildReq : VarnoGameRequest<GuildCreateGuildRes>
{
    public string GuildName = "";
    public string Introduction = "";
    public string Board = "";
    public int Badge;
    public int BadgeColor;
    public int ApplyType;
    public int PowerDemand;
}

/// <summary>Answers: guild create guild.</summary>
public class GuildCreateGuildRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetBuildingInfo> BuildingInfo = [];
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPowerPillarInfo> PillarInfo = [];
    public List<NetOreInfo> OreInfo = [];
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: guild join guild.</summary>
public class GuildJoinGuildReq : VarnoGameRequest<GuildJoinGuildRes>
{
    public int GuildID;
    public string ApplyMessage = "";
    public int TotalPower;
}

/// <summary>Answers: guild join guild.</summary>
public class GuildJoinGuildRes : VarnoGameResponse
{
    public NetGuildInfo? GuildInfo;
    public List<NetBuildingInfo> BuildingInfo = [];
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<NetPowerPillarInfo> PillarInfo = [];
    public List<NetOreInfo> OreInfo = [];
}

/// <summary>Asks: guild cancel join guild.</summary>
public class GuildCancelJoinGuildReq : VarnoGameRequest<GuildCancelJoinGuildRes>
{
    public int GuildID;
}

/// <summary>Answers: guild cancel join guild.</summary>
public class GuildCancelJoinGuildRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
}

/// <summary>Asks: guild rank up.</summary>
public class GuildRankUpReq : VarnoGameRequest<GuildRankUpRes>;

/// <summary>Answers: guild rank up.</summary>
public class GuildRankUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

/// <summary>Asks: guild leave guild.</summary>
public class GuildLeaveGuildReq : VarnoGameRequest<GuildLeaveGuildRes>;

/// <summary>Answers: guild leave guild.</summary>
public class GuildLeaveGuildRes : VarnoGameResponse
{
    public string NewLeaderID = "";
}

/// <summary>Asks: guild remove guild.</summary>
public class GuildRemoveGuildReq : VarnoGameRequest<GuildRemoveGuildRes>;

/// <summary>Answers: guild remove guild.</summary>
public class GuildRemoveGuildRes : VarnoGameResponse
{
    public List<string> PlayerIDList = [];
}

/// <summary>Asks: guild search guild.</summary>
public class GuildSearchGuildReq : VarnoGameRequest<GuildSearchGuildRes>
{
    public string SearchName = "";
    public int Offset;
    public int TotalPower;
}

/// <summary>Answers: guild search guild.</summary>
public class GuildSearchGuildRes : VarnoGameResponse
{
    public List<NetGuildInfo> GuildInfoList = [];
    public int TotalCount;
}

/// <summary>Asks: guild change name.</summary>
public class GuildChangeNameReq : VarnoGameRequest<GuildChangeNameRes>
{
    public string GuildName = "";
}

/// <summary>Answers: guild change name.</summary>
public class GuildChangeNameRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: guild change power demand.</summary>
public class GuildChangePowerDemandReq : VarnoGameRequest<GuildChangePowerDemandRes>
{
    public int PowerDemand;
}

/// <summary>Answers: guild change power demand.</summary>
public class GuildChangePowerDemandRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

/// <summary>Asks: guild change apply type.</summary>
public class GuildChangeApplyTypeReq : VarnoGameRequest<GuildChangeApplyTypeRes>
{
    public int ApplyType;
}

/// <summary>Answers: guild change apply type.</summary>
public class GuildChangeApplyTypeRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

/// <summary>Asks: guild change board.</summary>
public class GuildChangeBoardReq : VarnoGameRequest<GuildChangeBoardRes>
{
    public string Board = "";
}

/// <summary>Answers: guild change board.</summary>
public class GuildChangeBoardRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

/// <summary>Asks: guild change introduction.</summary>
public class GuildChangeIntroductionReq : VarnoGameRequest<GuildChangeIntroductionRes>
{
    public string Introduction = "";
}

/// <summary>Answers: guild change introduction.</summary>
public class GuildChangeIntroductionRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

/// <summary>Asks: guild get apply guild list.</summary>
public class GuildGetApplyGuildListReq : VarnoGameRequest<GuildGetApplyGuildListRes>;

/// <summary>Answers: guild get apply guild list.</summary>
public class GuildGetApplyGuildListRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
}

/// <summary>Asks: guild kick member.</summary>
public class GuildKickMemberReq : VarnoGameRequest<GuildKickMemberRes>
{
    public string PlayerID = "";
}

/// <summary>Answers: guild kick member.</summary>
public class GuildKickMemberRes : VarnoGameResponse
{
    public string PlayerID = "";
    public List<NetMemberInfo> MemberInfo = [];
}

/// <summary>Asks: guild change privilege.</summary>
public class GuildChangePrivilegeReq : VarnoGameRequest<GuildChangePrivilegeRes>
{
    public string PlayerID = "";
    public int Privilege;
}

/// <summary>Answers: guild change privilege.</summary>
public class GuildChangePrivilegeRes : VarnoGameResponse
{
    public NetGuildInfo? GuildInfo;
    public List<NetMemberInfo> ChangedMemberInfo = [];
}

/// <summary>Asks: guild change header power.</summary>
public class GuildChangeHeaderPowerReq : VarnoGameRequest<GuildChangeHeaderPowerRes>
{
    public int HeaderPower;
}

/// <summary>Answers: guild change header power.</summary>
public class GuildChangeHeaderPowerRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

/// <summary>Asks: guild invite player.</summary>
public class GuildInvitePlayerReq : VarnoGameRequest<GuildInvitePlayerRes>
{
    public string PlayerID = "0";
    public string InviteMessage = "";
}

/// <summary>Answers: guild invite player.</summary>
public class GuildInvitePlayerRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

/// <summary>Asks: guild cancel invite player.</summary>
public class GuildCancelInvitePlayerReq : VarnoGameRequest<GuildCancelInvitePlayerRes>
{
    public List<string> PlayerIDList = [];
}

/// <summary>Answers: guild cancel invite player.</summary>
public class GuildCancelInvitePlayerRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

/// <summary>Asks: guild get invite guild list.</summary>
public class GuildGetInviteGuildListReq : VarnoGameRequest<GuildGetInviteGuildListRes>;

/// <summary>Answers: guild get invite guild list.</summary>
public class GuildGetInviteGuildListRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

/// <summary>Asks: guild agree guild invite.</summary>
public class GuildAgreeGuildInviteReq : VarnoGameRequest<GuildAgreeGuildInviteRes>
{
    public int GuildID;
}

/// <summary>Answers: guild agree guild invite.</summary>
public class GuildAgreeGuildInviteRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetBuildingInfo> BuildingInfo = [];
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<NetPowerPillarInfo> PillarInfo = [];
    public List<NetOreInfo> OreInfo = [];
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

/// <summary>Asks: guild refuse guild invite.</summary>
public class GuildRefuseGuildInviteReq : VarnoGameRequest<GuildRefuseGuildInviteRes>
{
    public int GuildID;
}

/// <summary>Answers: guild refuse guild invite.</summary>
public class GuildRefuseGuildInviteRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

/// <summary>Asks: guild get log.</summary>
public class GuildGetLogReq : VarnoGameRequest<GuildGetLogRes>;

/// <summary>Answers: guild get log.</summary>
public class GuildGetLogRes : VarnoGameResponse
{
    public List<NetGuildLog> GuildLog = [];
}

/// <summary>Asks: guild donate.</summary>
public class GuildDonateReq : VarnoGameRequest<GuildDonateRes>
{
    public int MoneyCount;
}

/// <summary>Answers: guild donate.</summary>
public class GuildDonateRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: guild zuquak donate.</summary>
public class GuildZuquakDonateReq : VarnoGameRequest<GuildZuquakDonateRes>
{
    public int MoneyCount;
}

/// <summary>Answers: guild zuquak donate.</summary>
public class GuildZuquakDonateRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: guild retrieve zuquak box gacha record.</summary>
public class GuildRetrieveZuquakBoxGachaRecordReq : VarnoGameRequest<GuildRetrieveZuquakBoxGachaRecordRes>;

/// <summary>Answers: guild retrieve zuquak box gacha record.</summary>
public class GuildRetrieveZuquakBoxGachaRecordRes : VarnoGameResponse
{
    public int ZuquakMoneyRecord;
    public int GuildRankRecord;
    public string MVPPlayerID = "";
    public List<NetZuquakBoxGachaRecord> ZuquakBoxGachaRecordList = [];
}

/// <summary>Asks: guild receive zuquak reward.</summary>
public class GuildReceiveZuquakRewardReq : VarnoGameRequest<GuildReceiveZuquakRewardRes>;

/// <summary>Answers: guild receive zuquak reward.</summary>
public class GuildReceiveZuquakRewardRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: guild check replace leader.</summary>
public class GuildCheckReplaceLeaderReq : VarnoGameRequest<GuildCheckReplaceLeaderRes>;

/// <summary>Answers: guild check replace leader.</summary>
public class GuildCheckReplaceLeaderRes : VarnoGameResponse
{
    public string NewLeaderID = "";
    public string OldLeaderID = "";
}

/// <summary>Asks: guild get read guild rank.</summary>
public class GuildGetReadGuildRankReq : VarnoGameRequest<GuildGetReadGuildRankRes>;

/// <summary>Answers: guild get read guild rank.</summary>
public class GuildGetReadGuildRankRes : VarnoGameResponse
{
    public int ReadGuildRank;
}

/// <summary>Asks: guild set read guild rank.</summary>
public class GuildSetReadGuildRankReq : VarnoGameRequest<GuildSetReadGuildRankRes>
{
    public int ReadGuildRank;
}

/// <summary>Answers: guild set read guild rank.</summary>
public class GuildSetReadGuildRankRes : VarnoGameResponse
{
    public int ReadGuildRank;
}
