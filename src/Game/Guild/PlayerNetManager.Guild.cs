namespace Varno.Game;

/// <summary>The calls of guilds. What they tell belongs to the guild's own systems; only what the player pays and gets goes into the cache.</summary>
public sealed partial class PlayerNetManager
{
    // The guild itself

    public void GuildReqCheckGuildState(Action<GuildCheckGuildStateRes>? p_cb = null, Action<bool>? completed = null) => Pass(new GuildCheckGuildStateReq(), p_cb, completed);
    public void GuildReqGetGuildInfo(Action<GuildGetGuildInfoRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetGuildInfoReq(), p_cb, completed);
    public void GuildReqCreateGuild(string guildName, string introduction, string board, int badgeIndex, int badgeColor, int applyType, int powerDemand, Action<GuildCreateGuildRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildCreateGuildReq
        {
            GuildName = guildName, Introduction = introduction, Board = board, Badge = badgeIndex, BadgeColor = badgeColor, ApplyType = applyType, PowerDemand = powerDemand,
        }, res => UpdateItemInfoList(res.ItemList), p_cb, completed);
    public void GuildReqRankupGuild(Action<GuildRankUpRes>? p_cb = null, Action<bool>? completed = null) => Pass(new GuildRankUpReq(), p_cb, completed);
    public void GuildReqLeaveGuild(Action<GuildLeaveGuildRes>? p_cb = null, Action<bool>? completed = null) => Pass(new GuildLeaveGuildReq(), p_cb, completed);
    public void GuildReqRemoveGuild(Action<GuildRemoveGuildRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildRemoveGuildReq(), p_cb, completed);
    public void GuildReqGetLog(Action<GuildGetLogRes>? p_cb = null, Action<bool>? completed = null) => Pass(new GuildGetLogReq(), p_cb, completed);
    public void GuildReqGetGuildRankRead(Action<GuildGetReadGuildRankRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetReadGuildRankReq(), p_cb, completed);
    public void GuildReqSetGuildRankRead(int rank, Action<GuildSetReadGuildRankRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildSetReadGuildRankReq { ReadGuildRank = rank }, p_cb, completed);

    // What its leaders decide

    public void GuildReqEditBadge(int badgeIndex, int badgeColor, Action<GuildEditBadgeRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildEditBadgeReq { Badge = badgeIndex, BadgeColor = badgeColor }, res => UpdateItemInfoList(res.ItemList), p_cb, completed);
    public void GuildReqChangeGuildName(string guildName, Action<GuildChangeNameRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangeNameReq { GuildName = guildName }, res => UpdateItemInfoList(res.ItemList), p_cb, completed);
    public void GuildReqChangeGuildPowerDemand(int powerDemand, Action<GuildChangePowerDemandRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangePowerDemandReq { PowerDemand = powerDemand }, p_cb, completed);
    public void GuildReqChangeApplyType(int applyType, Action<GuildChangeApplyTypeRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangeApplyTypeReq { ApplyType = applyType }, p_cb, completed);
    public void GuildReqChangeAnnouncement(string announcement, Action<GuildChangeBoardRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangeBoardReq { Board = announcement }, p_cb, completed);
    public void GuildReqChangeIntroduction(string introduction, Action<GuildChangeIntroductionRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangeIntroductionReq { Introduction = introduction }, p_cb, completed);
    public void GuildReqChangeHeaderPower(int headerPower, Action<GuildChangeHeaderPowerRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangeHeaderPowerReq { HeaderPower = headerPower }, p_cb, completed);
    public void GuildReqCheckReplaceLeader(Action<GuildCheckReplaceLeaderRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildCheckReplaceLeaderReq(), p_cb, completed);

    // Who belongs to it

    public void GuildReqGetMemberInfoList(Action<GuildGetGuildMemberListRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetGuildMemberListReq(), p_cb, completed);
    public void GuildReqKickMember(string playerId, Action<GuildKickMemberRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildKickMemberReq { PlayerID = playerId }, p_cb, completed);
    public void GuildReqChangeMemberPrivilege(string playerId, int privilege, Action<GuildChangePrivilegeRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildChangePrivilegeReq { PlayerID = playerId, Privilege = privilege }, p_cb, completed);
    public void GuildReqGetApplyPlayerList(Action<GuildGetApplyPlayerListRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetApplyPlayerListReq(), p_cb, completed);
    public void GuildReqAgreePlayerApply(List<string> playerIdList, Action<GuildAgreePlayerJoinRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildAgreePlayerJoinReq { PlayerIDList = playerIdList }, p_cb, completed);
    public void GuildReqRefusePlayerApply(List<string> playerIdList, Action<GuildRefusePlayerJoinRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildRefusePlayerJoinReq { PlayerIDList = playerIdList }, p_cb, completed);
    public void GuildReqGetInvitePlayerList(Action<GuildGetInvitePlayerListRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetInvitePlayerListReq(), p_cb, completed);
    public void GuildReqInvitePlayer(string playerId, string inviteMsg, Action<GuildInvitePlayerRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildInvitePlayerReq { PlayerID = playerId, InviteMessage = inviteMsg }, p_cb, completed);
    public void GuildReqCancelInvitePlayer(List<string> playerIdList, Action<GuildCancelInvitePlayerRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildCancelInvitePlayerReq { PlayerIDList = playerIdList }, p_cb, completed);

    // Finding one

    public void GuildReqSearchGuild(string nam, int offset, int maxPower, Action<GuildSearchGuildRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildSearchGuildReq { SearchName = nam, Offset = offset, TotalPower = maxPower }, p_cb, completed);
    public void GuildReqJoinGuild(int guildId, int power, string applyMsg, Action<GuildJoinGuildRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildJoinGuildReq { GuildID = guildId, ApplyMessage = applyMsg, TotalPower = power }, p_cb, completed);
    public void GuildReqCancelJoinGuild(int guildId, Action<GuildCancelJoinGuildRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildCancelJoinGuildReq { GuildID = guildId }, p_cb, completed);
    public void GuildReqGetApplyGuildList(Action<GuildGetApplyGuildListRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetApplyGuildListReq(), p_cb, completed);
    public void GuildReqGetInviteGuildList(Action<GuildGetInviteGuildListRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetInviteGuildListReq(), p_cb, completed);
    public void GuildReqAgreeGuildInvite(int guildId, Action<GuildAgreeGuildInviteRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildAgreeGuildInviteReq { GuildID = guildId }, p_cb, completed);
    public void GuildReqRefuseGuildInvite(int guildId, Action<GuildRefuseGuildInviteRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildRefuseGuildInviteReq { GuildID = guildId }, p_cb, completed);

    // Giving to it

    public void GuildReqDonate(int amount, Action<GuildDonateRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildDonateReq { MoneyCount = amount }, res => UpdateItemInfoList(res.ItemList), p_cb, completed);
    public void GuildReqZuquakDonate(int amount, Action<GuildZuquakDonateRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildZuquakDonateReq { MoneyCount = amount }, res => UpdateItemInfoList(res.ItemList), p_cb, completed);
    public void GuildReqRetrieveZuquakBoxGachaRecord(Action<GuildRetrieveZuquakBoxGachaRecordRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildRetrieveZuquakBoxGachaRecordReq(), p_cb, completed);
    public void GuildReqReceiveZuquakReward(Action<GuildReceiveZuquakRewardRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildReceiveZuquakRewardReq(), res => Rewards(res.RewardEntities), p_cb, completed);
}
