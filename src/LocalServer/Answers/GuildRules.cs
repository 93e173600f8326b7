namespace Varno.LocalServer;

/// <summary>What players without a guild hear. No rule founds one yet.</summary>
internal sealed class GuildRules : AnswerRules
{
    public GuildCheckGuildStateRes Answer(GuildCheckGuildStateReq _, Call call) => new() { Code = (int)Code.GUILD_CHECK_GUILD_STATE_SUCCESS };
    public GuildGetGuildInfoRes Answer(GuildGetGuildInfoReq _, Call call) => new() { Code = (int)Code.GUILD_GET_INFO_NO_ADD_GUILD_SUCCESS };
    public GuildSearchGuildRes Answer(GuildSearchGuildReq _, Call call) => new() { Code = (int)Code.GUILD_SEARCH_SUCCESS };
    public GuildGetApplyGuildListRes Answer(GuildGetApplyGuildListReq _, Call call) => new() { Code = (int)Code.GUILD_GET_JOIN_APPLY_LIST_BY_PLAYER_SUCCESS };
    public GuildGetInviteGuildListRes Answer(GuildGetInviteGuildListReq _, Call call) => new() { Code = (int)Code.GUILD_GET_INVITE_LIST_BY_PLAYER_SUCCESS };
    public GuildGetReadGuildRankRes Answer(GuildGetReadGuildRankReq _, Call call) => new() { Code = (int)Code.GUILD_GET_READ_GUILD_RANK_SUCCESS };
    public RetrieveWantedInfoRes Answer(RetrieveWantedInfoReq _, Call call) => new() { Code = (int)Code.WANTED_GET_INFO_SUCCESS };
}
