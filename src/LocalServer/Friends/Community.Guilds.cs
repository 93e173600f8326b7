using Google.FlatBuffers;

namespace Varno.LocalServer.Friends;

/// <summary>Guilds. No rule founds one yet, so every question and report hears that it failed; those who wait for an answer get it.</summary>
internal sealed partial class Community
{
    private static SendProtocol? AnswerGuilds(IFlatbufferObject request) => request switch
    {
        RQSetGuildId => FlatBufferCCHelper.CreateRSSetGuildId((int)Code.COMMUNITY_SET_GUILD_ID_FAIL),
        RQSetGuildInfo => FlatBufferCCHelper.CreateRSSetGuildInfo((int)Code.COMMUNITY_SET_GUILD_INFO_FAIL),
        RQGetGuildInfo => FlatBufferCCHelper.CreateRSGetGuildInfo((int)Code.COMMUNITY_GET_GUILD_INFO_FAIL, []),
        RQSetGuildMemberInfo => FlatBufferCCHelper.CreateRSSetGuildMemberInfo((int)Code.COMMUNITY_SET_GUILD_MEMBER_INFO_FAIL),
        RQGetGuildMemberInfo => FlatBufferCCHelper.CreateRSGetGuildMemberInfo((int)Code.COMMUNITY_GET_GUILD_MEMBER_INFO_FAIL, []),
        RQSetGuildPlayerId => FlatBufferCCHelper.CreateRSSetGuildPlayerId((int)Code.COMMUNITY_SET_GUILD_PLAYER_ID_FAIL),
        RQGetGuildPlayerIdList => FlatBufferCCHelper.CreateRSGetGuildPlayerIdList((int)Code.COMMUNITY_GET_GUILD_PLAYER_ID_LIST_FAIL, []),
        _ => null,
    };
}
