namespace Varno.Game;

/// <summary>The client of the community server: friends, chat, guilds and rankings.</summary>
public sealed class CCSocketClient : SocketClientEx<CCSocketClient>
{
    // Reports of state, and questions that are always the same. What a player does or says must arrive, each time.
    private static readonly CC[] OnlyNewest =
    [
        CC.RQSetPlayerInfo, CC.RQSetPlayerHUD, CC.RQSetBusyStatus, CC.RQSetPlayerRankInfos, CC.RQChatSetShield, CC.RQSetGuildId, CC.RQSetGuildInfo,
        CC.RQFriendGetList, CC.RQFriendInviteGetReceiveList, CC.RQFriendInviteGetRequestList, CC.RQBlackGetList,
        CC.RQFriendGetGaveRewardList, CC.RQFriendGetRewardList, CC.RQGetPlayerContactList,
    ];

    public CCSocketClient() => listAllowContinuousTransmission.AddRange(Enum.GetValues<CC>().Except(OnlyNewest).Select(type => (int)type));

    protected override SocketConnection CreateConnection() => new SocketConnectionSync();

    protected override (object Key, object? Message) Decode(short type, byte[] data) =>
        ((CC)(byte)type, FlatBufferCCDeserializer.Deserialize((CC)(byte)type, data));
}
