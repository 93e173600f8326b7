namespace Varno.Shared;

public class GuildCheckGuildStateReq : VarnoGameRequest;

public class GuildCheckGuildStateRes : VarnoGameResponse
{
    public int GuildId;
    public sbyte HasInviteGuild;
    public sbyte HasZuquakReward;
}

public class GuildGetGuildInfoReq : VarnoGameRequest;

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

public class GuildGetGuildMemberListReq : VarnoGameRequest;

public class GuildGetGuildMemberListRes : VarnoGameResponse
{
    public List<NetMemberInfo> MemberInfo = [];
}

public class GuildGetInvitePlayerListReq : VarnoGameRequest;

public class GuildGetInvitePlayerListRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

public class GuildGetApplyPlayerListReq : VarnoGameRequest;

public class GuildGetApplyPlayerListRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
}

public class GuildAgreePlayerJoinReq : VarnoGameRequest
{
    public List<string> PlayerIDList = [];
}

public class GuildAgreePlayerJoinRes : VarnoGameResponse
{
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<string> PlayerIDList = [];
}

public class GuildRefusePlayerJoinReq : VarnoGameRequest
{
    public List<string> PlayerIDList = [];
}

public class GuildRefusePlayerJoinRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<string> PlayerIDList = [];
}

public class GuildEditBadgeReq : VarnoGameRequest
{
    public int Badge;
    public int BadgeColor;
}

public class GuildEditBadgeRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildCreateGuildReq : VarnoGameRequest
{
    public string GuildName = "";
    public string Introduction = "";
    public string Board = "";
    public int Badge;
    public int BadgeColor;
    public int ApplyType;
    public int PowerDemand;
}

public class GuildCreateGuildRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetBuildingInfo> BuildingInfo = [];
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPowerPillarInfo> PillarInfo = [];
    public List<NetOreInfo> OreInfo = [];
    public List<NetItemInfo> ItemList = [];
}

public class GuildJoinGuildReq : VarnoGameRequest
{
    public int GuildID;
    public string ApplyMessage = "";
    public int TotalPower;
}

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

public class GuildCancelJoinGuildReq : VarnoGameRequest
{
    public int GuildID;
}

public class GuildCancelJoinGuildRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
}

public class GuildRankUpReq : VarnoGameRequest;

public class GuildRankUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildLeaveGuildReq : VarnoGameRequest;

public class GuildLeaveGuildRes : VarnoGameResponse
{
    public string NewLeaderID = "";
}

public class GuildRemoveGuildReq : VarnoGameRequest;

public class GuildRemoveGuildRes : VarnoGameResponse
{
    public List<string> PlayerIDList = [];
}

public class GuildSearchGuildReq : VarnoGameRequest
{
    public string SearchName = "";
    public int Offset;
    public int TotalPower;
}

public class GuildSearchGuildRes : VarnoGameResponse
{
    public List<NetGuildInfo> GuildInfoList = [];
    public int TotalCount;
}

public class GuildChangeNameReq : VarnoGameRequest
{
    public string GuildName = "";
}

public class GuildChangeNameRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildChangePowerDemandReq : VarnoGameRequest
{
    public int PowerDemand;
}

public class GuildChangePowerDemandRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildChangeApplyTypeReq : VarnoGameRequest
{
    public int ApplyType;
}

public class GuildChangeApplyTypeRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildChangeBoardReq : VarnoGameRequest
{
    public string Board = "";
}

public class GuildChangeBoardRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildChangeIntroductionReq : VarnoGameRequest
{
    public string Introduction = "";
}

public class GuildChangeIntroductionRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildGetApplyGuildListReq : VarnoGameRequest;

public class GuildGetApplyGuildListRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
}

public class GuildKickMemberReq : VarnoGameRequest
{
    public string PlayerID = "";
}

public class GuildKickMemberRes : VarnoGameResponse
{
    public string PlayerID = "";
    public List<NetMemberInfo> MemberInfo = [];
}

public class GuildChangePrivilegeReq : VarnoGameRequest
{
    public string PlayerID = "";
    public int Privilege;
}

public class GuildChangePrivilegeRes : VarnoGameResponse
{
    public NetGuildInfo? GuildInfo;
    public List<NetMemberInfo> ChangedMemberInfo = [];
}

public class GuildChangeHeaderPowerReq : VarnoGameRequest
{
    public int HeaderPower;
}

public class GuildChangeHeaderPowerRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildInvitePlayerReq : VarnoGameRequest
{
    public string PlayerID = "0";
    public string InviteMessage = "";
}

public class GuildInvitePlayerRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

public class GuildCancelInvitePlayerReq : VarnoGameRequest
{
    public List<string> PlayerIDList = [];
}

public class GuildCancelInvitePlayerRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

public class GuildGetInviteGuildListReq : VarnoGameRequest;

public class GuildGetInviteGuildListRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

public class GuildAgreeGuildInviteReq : VarnoGameRequest
{
    public int GuildID;
}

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

public class GuildRefuseGuildInviteReq : VarnoGameRequest
{
    public int GuildID;
}

public class GuildRefuseGuildInviteRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

public class GuildGetLogReq : VarnoGameRequest;

public class GuildGetLogRes : VarnoGameResponse
{
    public List<NetGuildLog> GuildLog = [];
}

public class GuildDonateReq : VarnoGameRequest
{
    public int MoneyCount;
}

public class GuildDonateRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildZuquakDonateReq : VarnoGameRequest
{
    public int MoneyCount;
}

public class GuildZuquakDonateRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildRetrieveZuquakBoxGachaRecordReq : VarnoGameRequest;

public class GuildRetrieveZuquakBoxGachaRecordRes : VarnoGameResponse
{
    public int ZuquakMoneyRecord;
    public int GuildRankRecord;
    public string MVPPlayerID = "";
    public List<NetZuquakBoxGachaRecord> ZuquakBoxGachaRecordList = [];
}

public class GuildReceiveZuquakRewardReq : VarnoGameRequest;

public class GuildReceiveZuquakRewardRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
}

public class GuildCheckReplaceLeaderReq : VarnoGameRequest;

public class GuildCheckReplaceLeaderRes : VarnoGameResponse
{
    public string NewLeaderID = "";
    public string OldLeaderID = "";
}

public class GuildGetReadGuildRankReq : VarnoGameRequest;

public class GuildGetReadGuildRankRes : VarnoGameResponse
{
    public int ReadGuildRank;
}

public class GuildSetReadGuildRankReq : VarnoGameRequest
{
    public int ReadGuildRank;
}

public class GuildSetReadGuildRankRes : VarnoGameResponse
{
    public int ReadGuildRank;
}
