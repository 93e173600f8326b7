using Varno.Game.Friends;

namespace Varno.Game.Tests;

public sealed class RankingTests : Street
{
    [Fact]
    public void Rankings_of_the_zone_of_friends_and_around_the_player_come_after_the_login()
    {
        using Neighbour tiko = Meet("Tiko"), stranger = Meet("Ono");
        foreach ((Neighbour who, int power) in new[] { (tiko, 900_000), (stranger, 700_000) })
            who.Say(FlatBufferCCHelper.CreateRQSetPlayerRankInfos([0, power, 9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], 9, 2, 0));
        BeginAs("Umi");
        string umi = Game.PlayerIdentify;
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin);
        tiko.Say(FlatBufferCCHelper.CreateRQFriendInvite(umi, ""));
        Until(() => FriendHelper.Instance.IsFriendInviteReceive(tiko.Id));
        Send(FlatBufferCCHelper.CreateRQFriendInviteAgree(tiko.Id));
        Until(() => Community.tmpPlayerInfo.PlayerHUD is not null);
        Community.RankingUIFlag = false;
        Community.UpdateRankingInfo();
        Until(() => Community.RankingUIFlag && Community.dicPersonalRankingList.Count == 10);

        // Twenty neighbours stand between those two and the newcomer.
        Assert.Equal([(0, tiko.Id), (1, stranger.Id), (22, umi)], Places(Community.dicRankingList));
        Assert.Equal([(0, tiko.Id), (1, umi)], Places(Community.dicFriendRankingList));
        Assert.Equal([(22, umi)], Places(Community.dicPersonalRankingList));
        SocketRankingTypeInfo own = Community.dicPlayerRank[RankType.TopPower], among = Community.dicPlayerFriendRank[RankType.TopPower];
        Assert.Equal((22, 23, 1), (own.m_Rank, own.m_TotalCount, among.m_Rank));
        Assert.Equal(PlayerHelper.Instance.GetBattlePower(), own.m_Score);
    }

    private static (int, string)[] Places(Dictionary<RankType, List<SocketRankingInfo>> lists) =>
        [.. lists[RankType.TopPower].Where(r => r.m_PlayerId.Length == 1).Select(r => (r.m_Rank, r.m_PlayerId))];
}
