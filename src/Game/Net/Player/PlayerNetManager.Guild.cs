/*
 * Turns each thing a player can do with a guild into one request and hands it to Pass together
 * with the caller's callback. Most calls give Pass nothing else, so their answers leave no trace
 * here and the caller must keep what it needs. Where the player pays, a step between request and
 * callback writes the answer's ItemList into the cache through UpdateItemInfoList; where he is
 * rewarded, that step is Rewards. A new call that costs or brings something needs such a step too,
 * or the cache goes on showing the old state.
 */
namespace Varno.Game;

/// <summary>The calls of guilds. What they tell belongs to the guild's own systems; only what the player pays and gets goes into the cache.</summary>
public sealed partial class PlayerNetManager
{
    // The guild itself

    public void GuildReqCheckGuildState(Action<GuildCheckGuildStateRes>? p_cb = null, Action<bool>? completed = null) => Pass(new GuildCheckGuildStateReq(), p_cb, completed);
    /// <summary>
    /// Nothing is kept from the answer here: asking again sends a new request, and without a
    /// callback the answer is of no use to anyone.
    /// </summary>
    public void GuildReqGetGuildInfo(Action<GuildGetGuildInfoRes>? p_cb = null) => Pass(new GuildGetGuildInfoReq(), p_cb);
    /// <summary>
    /// Badge takes badgeIndex, the other fields their namesakes. The price isn't worked out here:
    /// the answer's ItemList carries the item records as they stand afterwards, and an answer
    /// without that list changes no items.
    /// </summary>
    public void GuildReqCreateGuild(string guildName, string introduction, string board, int badgeIndex, int badgeColor, int applyType, int powerDemand, Action<GuildCreateGuildRes>? p_cb = null) =>
        Pass(new GuildCreateGuildReq
        {
            GuildName = guildName, Introduction = introduction, Board = board, Badge = badgeIndex, BadgeColor = badgeColor, ApplyType = applyType, PowerDemand = powerDemand,
        }, res => UpdateItemInfoList(res.ItemList), p_cb);
    public void GuildReqRankupGuild(Action<GuildRankUpRes>? p_cb = null) => Pass(new GuildRankUpReq(), p_cb);
    public void GuildReqLeaveGuild(Action<GuildLeaveGuildRes>? p_cb = null) => Pass(new GuildLeaveGuildReq(), p_cb);
    public void GuildReqRemoveGuild(Action<GuildRemoveGuildRes>? p_cb = null) => Pass(new GuildRemoveGuildReq(), p_cb);
    public void GuildReqGetLog(Action<GuildGetLogRes>? p_cb = null) => Pass(new GuildGetLogReq(), p_cb);
    public void GuildReqGetGuildRankRead(Action<GuildGetReadGuildRankRes>? p_cb = null) => Pass(new GuildGetReadGuildRankReq(), p_cb);
    /// <summary>
    /// The counterpart of GuildReqGetGuildRankRead. Neither call stores the number here, so the
    /// caller holds on to it or asks again.
    /// </summary>
    public void GuildReqSetGuildRankRead(int rank, Action<GuildSetReadGuildRankRes>? p_cb = null) => Pass(new GuildSetReadGuildRankReq { ReadGuildRank = rank }, p_cb);

    // What its leaders decide

    public void GuildReqEditBadge(int badgeIndex, int badgeColor, Action<GuildEditBadgeRes>? p_cb = null) =>
        Pass(new GuildEditBadgeReq { Badge = badgeIndex, BadgeColor = badgeColor }, res => UpdateItemInfoList(res.ItemList), p_cb);
    /// <summary>
    /// Renaming is paid for, so the answer's items go into the cache. The new name doesn't: whoever
    /// shows it must take it over himself.
    /// </summary>
    public void GuildReqChangeGuildName(string guildName, Action<GuildChangeNameRes>? p_cb = null) =>
        Pass(new GuildChangeNameReq { GuildName = guildName }, res => UpdateItemInfoList(res.ItemList), p_cb);
    public void GuildReqChangeGuildPowerDemand(int powerDemand, Action<GuildChangePowerDemandRes>? p_cb = null) => Pass(new GuildChangePowerDemandReq { PowerDemand = powerDemand }, p_cb);
    public void GuildReqChangeApplyType(int applyType, Action<GuildChangeApplyTypeRes>? p_cb = null) => Pass(new GuildChangeApplyTypeReq { ApplyType = applyType }, p_cb);
    /// <summary>
    /// The announcement travels as Board, the same field that GuildReqCreateGuild fills from its
    /// board. The introduction is a text of its own with its own call.
    /// </summary>
    public void GuildReqChangeAnnouncement(string announcement, Action<GuildChangeBoardRes>? p_cb = null) => Pass(new GuildChangeBoardReq { Board = announcement }, p_cb);
    public void GuildReqChangeIntroduction(string introduction, Action<GuildChangeIntroductionRes>? p_cb = null) => Pass(new GuildChangeIntroductionReq { Introduction = introduction }, p_cb);
    public void GuildReqChangeHeaderPower(int headerPower, Action<GuildChangeHeaderPowerRes>? p_cb = null) => Pass(new GuildChangeHeaderPowerReq { HeaderPower = headerPower }, p_cb);
    public void GuildReqCheckReplaceLeader(Action<GuildCheckReplaceLeaderRes>? p_cb = null) => Pass(new GuildCheckReplaceLeaderReq(), p_cb);

    // Who belongs to it

    public void GuildReqGetMemberInfoList(Action<GuildGetGuildMemberListRes>? p_cb = null) => Pass(new GuildGetGuildMemberListReq(), p_cb);
    public void GuildReqKickMember(string playerId, Action<GuildKickMemberRes>? p_cb = null) => Pass(new GuildKickMemberReq { PlayerID = playerId }, p_cb);
    /// <summary>
    /// The privilege goes out as a plain number. A member list fetched earlier isn't touched by
    /// this; GuildReqGetMemberInfoList brings a new one.
    /// </summary>
    public void GuildReqChangeMemberPrivilege(string playerId, int privilege, Action<GuildChangePrivilegeRes>? p_cb = null) =>
        Pass(new GuildChangePrivilegeReq { PlayerID = playerId, Privilege = privilege }, p_cb);
    public void GuildReqGetApplyPlayerList(Action<GuildGetApplyPlayerListRes>? p_cb = null) => Pass(new GuildGetApplyPlayerListReq(), p_cb);
    /// <summary>
    /// Takes several applicants at once; a single one is a list with one ID.
    /// </summary>
    public void GuildReqAgreePlayerApply(List<string> playerIdList, Action<GuildAgreePlayerJoinRes>? p_cb = null) => Pass(new GuildAgreePlayerJoinReq { PlayerIDList = playerIdList }, p_cb);
    public void GuildReqRefusePlayerApply(List<string> playerIdList, Action<GuildRefusePlayerJoinRes>? p_cb = null) => Pass(new GuildRefusePlayerJoinReq { PlayerIDList = playerIdList }, p_cb);
    public void GuildReqGetInvitePlayerList(Action<GuildGetInvitePlayerListRes>? p_cb = null) => Pass(new GuildGetInvitePlayerListReq(), p_cb);
    /// <summary>
    /// Invitations go out one by one, but are withdrawn by list: inviting three players takes three
    /// calls, while GuildReqCancelInvitePlayer takes back all three in one.
    /// </summary>
    public void GuildReqInvitePlayer(string playerId, string inviteMsg, Action<GuildInvitePlayerRes>? p_cb = null) =>
        Pass(new GuildInvitePlayerReq { PlayerID = playerId, InviteMessage = inviteMsg }, p_cb);
    public void GuildReqCancelInvitePlayer(List<string> playerIdList, Action<GuildCancelInvitePlayerRes>? p_cb = null) => Pass(new GuildCancelInvitePlayerReq { PlayerIDList = playerIdList }, p_cb);

    // Finding one

    public void GuildReqSearchGuild(string nam, int offset, int maxPower, Action<GuildSearchGuildRes>? p_cb = null) =>
        Pass(new GuildSearchGuildReq { SearchName = nam, Offset = offset, TotalPower = maxPower }, p_cb);
    /// <summary>
    /// TotalPower carries the power given for the applicant here, whereas GuildReqSearchGuild puts
    /// its maxPower into the field of that name.
    /// </summary>
    public void GuildReqJoinGuild(int guildId, int power, string applyMsg, Action<GuildJoinGuildRes>? p_cb = null) =>
        Pass(new GuildJoinGuildReq { GuildID = guildId, ApplyMessage = applyMsg, TotalPower = power }, p_cb);
    public void GuildReqCancelJoinGuild(int guildId, Action<GuildCancelJoinGuildRes>? p_cb = null) => Pass(new GuildCancelJoinGuildReq { GuildID = guildId }, p_cb);
    /// <summary>
    /// Applications seen from the player's side, as guilds; GuildReqGetApplyPlayerList shows the
    /// guild's side, as players.
    /// </summary>
    public void GuildReqGetApplyGuildList(Action<GuildGetApplyGuildListRes>? p_cb = null) => Pass(new GuildGetApplyGuildListReq(), p_cb);
    public void GuildReqGetInviteGuildList(Action<GuildGetInviteGuildListRes>? p_cb = null) => Pass(new GuildGetInviteGuildListReq(), p_cb);
    /// <summary>
    /// Answers one invitation, known by the guild that sent it, so several invitations need a call
    /// each.
    /// </summary>
    public void GuildReqAgreeGuildInvite(int guildId, Action<GuildAgreeGuildInviteRes>? p_cb = null) => Pass(new GuildAgreeGuildInviteReq { GuildID = guildId }, p_cb);
    public void GuildReqRefuseGuildInvite(int guildId, Action<GuildRefuseGuildInviteRes>? p_cb = null) => Pass(new GuildRefuseGuildInviteReq { GuildID = guildId }, p_cb);

    // Giving to it

    public void GuildReqDonate(int amount, Action<GuildDonateRes>? p_cb = null) => Pass(new GuildDonateReq { MoneyCount = amount }, res => UpdateItemInfoList(res.ItemList), p_cb);
    /// <summary>
    /// The amount isn't subtracted on the client. Whoever has 1000 and gives 300 sees what the
    /// record in the answer's ItemList says, not a 700 worked out here.
    /// </summary>
    public void GuildReqZuquakDonate(int amount, Action<GuildZuquakDonateRes>? p_cb = null) => Pass(new GuildZuquakDonateReq { MoneyCount = amount }, res => UpdateItemInfoList(res.ItemList), p_cb);
    public void GuildReqRetrieveZuquakBoxGachaRecord(Action<GuildRetrieveZuquakBoxGachaRecordRes>? p_cb = null) => Pass(new GuildRetrieveZuquakBoxGachaRecordReq(), p_cb);
    /// <summary>
    /// The answer brings a reward instead of a price, so it goes to Rewards and not to
    /// UpdateItemInfoList, which takes items only.
    /// </summary>
    public void GuildReqReceiveZuquakReward(Action<GuildReceiveZuquakRewardRes>? p_cb = null) => Pass(new GuildReceiveZuquakRewardReq(), res => Rewards(res.RewardEntities), p_cb);
}
