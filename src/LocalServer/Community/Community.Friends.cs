/*
 * Answers requests about friends, chat and contacts by their type alone; neither their content nor
 * any player's state is read. List requests get a success code with empty lists, while inviting,
 * agreeing and blocking get a failure code through Failed.
 */
using Google.FlatBuffers;

namespace Varno.LocalServer;

/// <summary>Friends, chat and contacts. No rule makes friends yet: the lists are empty, and who tries hears that it failed.</summary>
internal sealed partial class Community
{
    /// <summary>
    /// Null means the request is not one of these, and FindAnswer then goes on to the next group of
    /// rules. A type listed here never reaches those, so a rule for it must replace its line.
    /// </summary>
    private static SendProtocol? AnswerFriends(IFlatbufferObject request) => request switch
    {
        RQFriendGetList => FlatBufferCCHelper.CreateRSFriendGetList((int)Code.COMMUNITY_FRIEND_GET_LIST_SUCCESS, [], [], [], [], []),
        RQBlackGetList => FlatBufferCCHelper.CreateRSBlackGetList((int)Code.COMMUNITY_BLACK_GET_LIST_SUCCESS, [], [], []),
        RQFriendInviteGetRequestList => FlatBufferCCHelper.CreateRSFriendInviteGetRequestList((int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS, [], []),
        RQFriendInviteGetReceiveList => FlatBufferCCHelper.CreateRSFriendInviteGetReceiveList((int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS, [], [], [], []),
        RQGetPlayerContactList => FlatBufferCCHelper.CreateRSGetPlayerContactList((int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS, [], [], []),
        RQFriendGetGaveRewardList => FlatBufferCCHelper.CreateRSFriendGetGaveRewardList((int)Code.COMMUNITY_FRIEND_GET_GAVE_REWARD_LIST_SUCCESS, []),
        RQFriendGetRewardList => FlatBufferCCHelper.CreateRSFriendGetRewardList((int)Code.COMMUNITY_FRIEND_GET_REWARD_LIST_SUCCESS, [], []),
        RQChatGetMessage => FlatBufferCCHelper.CreateRSChatGetMessage((int)Code.COMMUNITY_CHAT_GET_MESSAGE_SUCCESS, [], [], [], [], []),
        RQFriendInvite => Failed(Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL),
        RQFriendInviteAgree => Failed(Code.COMMUNITY_FRIEND_AGREE_FAIL),
        RQBlackAdd => Failed(Code.COMMUNITY_BLACK_ADD_FAIL),
        _ => null,
    };

    /// <summary>
    /// The refused requests share this one message type; only the code tells them apart.
    /// </summary>
    private static SendProtocol Failed(Code why) => FlatBufferCCHelper.CreateRSFriendMessage((int)why);
}
