/*
 * Carries guild traffic: founding, joining, membership, settings, donations and rewards. Each
 * request binds its response type through its base class. There are two ways into a guild: a
 * player applies and the guild agrees or refuses, or the guild invites and the player agrees or
 * refuses. NetPlayerJoinMessageInfo lists the players on the guild's side of this, and
 * NetGuildJoinMessageInfo lists the guilds on the player's side. Many responses return whole lists
 * or a whole guild record, which a client can put in place of its own copy.
 */
namespace Varno.Shared;

/// <summary>
/// Declares no fields, like the other requests about one's own guild, so the guild has to be found
/// from who is asking.
/// </summary>
public class GuildCheckGuildStateReq : VarnoGameRequest<GuildCheckGuildStateRes>;

public class GuildCheckGuildStateRes : VarnoGameResponse
{
    /// <summary>
    /// Spelled GuildId here but GuildID in the other guild messages. It is 0 until set.
    /// </summary>
    public int GuildId;
    /// <summary>
    /// A number and not a bool, as is the reward flag after it, so compare it with 0.
    /// </summary>
    public sbyte HasInviteGuild;
    public sbyte HasZuquakReward;
}

public class GuildGetGuildInfoReq : VarnoGameRequest<GuildGetGuildInfoRes>;

public class GuildGetGuildInfoRes : VarnoGameResponse
{
    /// <summary>
    /// Null until set, whereas the lists beside it are empty; a reader must handle a reply with no
    /// guild.
    /// </summary>
    public NetGuildInfo? GuildInfo;
    public List<NetMemberInfo> MemberInfo = [];
    /// <summary>
    /// Players the guild has invited; those who applied on their own are in ApplyInfoList. An entry
    /// in one list says nothing about the other.
    /// </summary>
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
}

public class GuildGetGuildMemberListReq : VarnoGameRequest<GuildGetGuildMemberListRes>;

public class GuildGetGuildMemberListRes : VarnoGameResponse
{
    public List<NetMemberInfo> MemberInfo = [];
}

public class GuildGetInvitePlayerListReq : VarnoGameRequest<GuildGetInvitePlayerListRes>;

public class GuildGetInvitePlayerListRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

public class GuildGetApplyPlayerListReq : VarnoGameRequest<GuildGetApplyPlayerListRes>;

public class GuildGetApplyPlayerListRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
}

public class GuildAgreePlayerJoinReq : VarnoGameRequest<GuildAgreePlayerJoinRes>
{
    /// <summary>
    /// Takes several applicants at once. The response has a PlayerIDList of its own, so read that
    /// one for the outcome instead of assuming that all those asked for are in it.
    /// </summary>
    public List<string> PlayerIDList = [];
}

public class GuildAgreePlayerJoinRes : VarnoGameResponse
{
    public List<NetMemberInfo> MemberInfo = [];
    /// <summary>
    /// Comes with the member list because agreeing moves a player from one to the other; update
    /// both from the same reply.
    /// </summary>
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<string> PlayerIDList = [];
}

public class GuildRefusePlayerJoinReq : VarnoGameRequest<GuildRefusePlayerJoinRes>
{
    public List<string> PlayerIDList = [];
}

public class GuildRefusePlayerJoinRes : VarnoGameResponse
{
    /// <summary>
    /// There is no member list here, since a refusal adds nobody to the guild.
    /// </summary>
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    public List<string> PlayerIDList = [];
}

public class GuildEditBadgeReq : VarnoGameRequest<GuildEditBadgeRes>
{
    public int Badge;
    public int BadgeColor;
}

public class GuildEditBadgeRes : VarnoGameResponse
{
    /// <summary>
    /// Starts as an empty record and not as null, so a null test cannot tell whether the server
    /// filled it; an untouched one has GuildID 0.
    /// </summary>
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildCreateGuildReq : VarnoGameRequest<GuildCreateGuildRes>
{
    public string GuildName = "";
    public string Introduction = "";
    public string Board = "";
    public int Badge;
    public int BadgeColor;
    /// <summary>
    /// This and PowerDemand can also be changed later, each by its own request, as can the texts,
    /// the name and the badge.
    /// </summary>
    public int ApplyType;
    public int PowerDemand;
}

public class GuildCreateGuildRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetItemInfo> ItemList = [];
}

public class GuildJoinGuildReq : VarnoGameRequest<GuildJoinGuildRes>
{
    public int GuildID;
    public string ApplyMessage = "";
    /// <summary>
    /// Supplied by the caller, as in the guild search; if it is not filled in, the request says 0.
    /// </summary>
    public int TotalPower;
}

public class GuildJoinGuildRes : VarnoGameResponse
{
    /// <summary>
    /// Nullable, unlike in the agreement to an invitation, because a join request may end in an
    /// application instead of membership. In that case the pending applications are in
    /// ApplyGuildInfoList.
    /// </summary>
    public NetGuildInfo? GuildInfo;
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
}

public class GuildCancelJoinGuildReq : VarnoGameRequest<GuildCancelJoinGuildRes>
{
    public int GuildID;
}

public class GuildCancelJoinGuildRes : VarnoGameResponse
{
    /// <summary>
    /// The player's own applications, the same kind of list that the join response returns.
    /// </summary>
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
}

public class GuildRankUpReq : VarnoGameRequest<GuildRankUpRes>;

public class GuildRankUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildLeaveGuildReq : VarnoGameRequest<GuildLeaveGuildRes>;

public class GuildLeaveGuildRes : VarnoGameResponse
{
    /// <summary>
    /// Empty by default, so a reader can tell a departure that names a new leader from one that
    /// does not.
    /// </summary>
    public string NewLeaderID = "";
}

public class GuildRemoveGuildReq : VarnoGameRequest<GuildRemoveGuildRes>;

public class GuildRemoveGuildRes : VarnoGameResponse
{
    /// <summary>
    /// Ids only, with no guild record, because the guild is what has been removed.
    /// </summary>
    public List<string> PlayerIDList = [];
}

public class GuildSearchGuildReq : VarnoGameRequest<GuildSearchGuildRes>
{
    public string SearchName = "";
    /// <summary>
    /// Goes with TotalCount in the response: the list holds one part of the result and Offset picks
    /// where that part starts.
    /// </summary>
    public int Offset;
    public int TotalPower;
}

public class GuildSearchGuildRes : VarnoGameResponse
{
    public List<NetGuildInfo> GuildInfoList = [];
    /// <summary>
    /// Separate from GuildInfoList.Count, which covers only the guilds in this reply; use this one
    /// to decide whether more can be fetched.
    /// </summary>
    public int TotalCount;
}

public class GuildChangeNameReq : VarnoGameRequest<GuildChangeNameRes>
{
    public string GuildName = "";
}

public class GuildChangeNameRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    /// <summary>
    /// Present here and in the badge and donation responses, but not in those for power demand,
    /// apply type, board or introduction, which return only the guild.
    /// </summary>
    public List<NetItemInfo> ItemList = [];
}

public class GuildChangePowerDemandReq : VarnoGameRequest<GuildChangePowerDemandRes>
{
    public int PowerDemand;
}

public class GuildChangePowerDemandRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildChangeApplyTypeReq : VarnoGameRequest<GuildChangeApplyTypeRes>
{
    public int ApplyType;
}

public class GuildChangeApplyTypeRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildChangeBoardReq : VarnoGameRequest<GuildChangeBoardRes>
{
    public string Board = "";
}

public class GuildChangeBoardRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildChangeIntroductionReq : VarnoGameRequest<GuildChangeIntroductionRes>
{
    public string Introduction = "";
}

public class GuildChangeIntroductionRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildGetApplyGuildListReq : VarnoGameRequest<GuildGetApplyGuildListRes>;

public class GuildGetApplyGuildListRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> ApplyGuildInfoList = [];
}

public class GuildKickMemberReq : VarnoGameRequest<GuildKickMemberRes>
{
    public string PlayerID = "";
}

public class GuildKickMemberRes : VarnoGameResponse
{
    /// <summary>
    /// Repeats the id from the request, so the reply can be handled without keeping the request at
    /// hand.
    /// </summary>
    public string PlayerID = "";
    public List<NetMemberInfo> MemberInfo = [];
}

public class GuildChangePrivilegeReq : VarnoGameRequest<GuildChangePrivilegeRes>
{
    public string PlayerID = "";
    public int Privilege;
}

public class GuildChangePrivilegeRes : VarnoGameResponse
{
    public NetGuildInfo? GuildInfo;
    /// <summary>
    /// A list although the request names one player, because one change can touch others, as when
    /// leadership passes from one member to another. It holds the changed members only; merge it,
    /// do not replace the member list with it.
    /// </summary>
    public List<NetMemberInfo> ChangedMemberInfo = [];
}

public class GuildChangeHeaderPowerReq : VarnoGameRequest<GuildChangeHeaderPowerRes>
{
    public int HeaderPower;
}

public class GuildChangeHeaderPowerRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
}

public class GuildInvitePlayerReq : VarnoGameRequest<GuildInvitePlayerRes>
{
    /// <summary>
    /// Starts as "0" where the other player ids start empty, so a test for an empty string does not
    /// catch an unset one.
    /// </summary>
    public string PlayerID = "0";
    public string InviteMessage = "";
}

public class GuildInvitePlayerRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

public class GuildCancelInvitePlayerReq : VarnoGameRequest<GuildCancelInvitePlayerRes>
{
    /// <summary>
    /// A list, whereas an invitation is sent to one player at a time.
    /// </summary>
    public List<string> PlayerIDList = [];
}

public class GuildCancelInvitePlayerRes : VarnoGameResponse
{
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
}

public class GuildGetInviteGuildListReq : VarnoGameRequest<GuildGetInviteGuildListRes>;

public class GuildGetInviteGuildListRes : VarnoGameResponse
{
    /// <summary>
    /// Guilds that have invited this player. InviteInfoList is the opposite view, the players a
    /// guild has invited.
    /// </summary>
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

public class GuildAgreeGuildInviteReq : VarnoGameRequest<GuildAgreeGuildInviteRes>
{
    public int GuildID;
}

public class GuildAgreeGuildInviteRes : VarnoGameResponse
{
    /// <summary>
    /// Never null by default, since agreeing to an invitation is meant to end inside a guild. The
    /// member, invitation and application lists then give the new member the state that
    /// GuildGetGuildInfoRes gives.
    /// </summary>
    public NetGuildInfo GuildInfo = new();
    public List<NetMemberInfo> MemberInfo = [];
    public List<NetPlayerJoinMessageInfo> InviteInfoList = [];
    public List<NetPlayerJoinMessageInfo> ApplyInfoList = [];
    /// <summary>
    /// The player's remaining invitations, which differ from InviteInfoList above, the guild's own.
    /// </summary>
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

public class GuildRefuseGuildInviteReq : VarnoGameRequest<GuildRefuseGuildInviteRes>
{
    public int GuildID;
}

public class GuildRefuseGuildInviteRes : VarnoGameResponse
{
    public List<NetGuildJoinMessageInfo> InviteGuildInfoList = [];
}

public class GuildGetLogReq : VarnoGameRequest<GuildGetLogRes>;

public class GuildGetLogRes : VarnoGameResponse
{
    public List<NetGuildLog> GuildLog = [];
}

public class GuildDonateReq : VarnoGameRequest<GuildDonateRes>
{
    public int MoneyCount;
}

public class GuildDonateRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildZuquakDonateReq : VarnoGameRequest<GuildZuquakDonateRes>
{
    /// <summary>
    /// The same shape as in GuildDonateReq, so only the message type decides which donation is
    /// made. NetGuildInfo likewise keeps Money and ZuquakMoney apart.
    /// </summary>
    public int MoneyCount;
}

public class GuildZuquakDonateRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class GuildRetrieveZuquakBoxGachaRecordReq : VarnoGameRequest<GuildRetrieveZuquakBoxGachaRecordRes>;

public class GuildRetrieveZuquakBoxGachaRecordRes : VarnoGameResponse
{
    /// <summary>
    /// A record of its own, beside the guild's rank in the next field; the current values are in
    /// NetGuildInfo.
    /// </summary>
    public int ZuquakMoneyRecord;
    public int GuildRankRecord;
    public string MVPPlayerID = "";
    public List<NetZuquakBoxGachaRecord> ZuquakBoxGachaRecordList = [];
}

public class GuildReceiveZuquakRewardReq : VarnoGameRequest<GuildReceiveZuquakRewardRes>;

public class GuildReceiveZuquakRewardRes : VarnoGameResponse
{
    /// <summary>
    /// Null until set, so a reader must cope with a reply that brings no reward.
    /// </summary>
    public NetRewardsEntity? RewardEntities;
}

public class GuildCheckReplaceLeaderReq : VarnoGameRequest<GuildCheckReplaceLeaderRes>;

public class GuildCheckReplaceLeaderRes : VarnoGameResponse
{
    /// <summary>
    /// Both ids start empty, so check for that before treating the reply as a change of leader.
    /// </summary>
    public string NewLeaderID = "";
    public string OldLeaderID = "";
}

public class GuildGetReadGuildRankReq : VarnoGameRequest<GuildGetReadGuildRankRes>;

public class GuildGetReadGuildRankRes : VarnoGameResponse
{
    public int ReadGuildRank;
}

public class GuildSetReadGuildRankReq : VarnoGameRequest<GuildSetReadGuildRankRes>
{
    /// <summary>
    /// Kept on the server's side through this pair of get and set messages; the set response
    /// returns the value again, so a client can take it from there.
    /// </summary>
    public int ReadGuildRank;
}

public class GuildSetReadGuildRankRes : VarnoGameResponse
{
    public int ReadGuildRank;
}
