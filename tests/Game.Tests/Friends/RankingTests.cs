using Varno.Game.Friends;

namespace Varno.Game.Tests;

public sealed class RankingTests : Street
{
    [Fact]
    public void Rankings_of_the_zone_of_friends_and_around_the_player_come_after_the_login()
    {
        using Neighbour tiko = Grown("Tiko", Data.EXP_TABLE_DICT.Keys.Max() - 1), stranger = Grown("Ono", 90);
        BeginAs("Umi");
        string umi = Game.PlayerIdentify;
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin);
        tiko.Say(FlatBufferCCHelper.CreateRQFriendInvite(umi, ""));
        Until(() => VarnoCommunityManager.Instance.dicFriendInviteReceive.ContainsKey(tiko.Id));
        Send(FlatBufferCCHelper.CreateRQFriendInviteAgree(tiko.Id));
        Until(() => Community.tmpPlayerInfo.PlayerHUD is not null);
        Community.RankingUIFlag = false;
        Community.UpdateRankingInfo();
        Until(() => Community.RankingUIFlag && Community.dicPersonalRankingList.Count == 10);

        // Thirty-six neighbours stand around those two, and before the newcomer.
        (int Place, string Player)[] all = Places(Community.dicRankingList);
        Assert.Equal([tiko.Id, stranger.Id, umi], all.Select(one => one.Player));
        Assert.True(all[0].Place > 1 && all[1].Place > all[0].Place + 1 && all[2].Place == 38, string.Join(", ", all));
        Assert.Equal([(0, tiko.Id), (1, umi)], Places(Community.dicFriendRankingList));
        Assert.Equal([(38, umi)], Places(Community.dicPersonalRankingList));
        SocketRankingTypeInfo own = Community.dicPlayerRank[RankType.TopPower], among = Community.dicPlayerFriendRank[RankType.TopPower];
        Assert.Equal((38, 1), (own.m_Rank, among.m_Rank));
        bool isArmed = false;
        Net.Send(new LoginRetrieveCollector2Req(), _ => isArmed = true);
        Until(() => isArmed);
        Assert.Equal(PlayerHelper.Instance.GetBattlePower(), own.m_Score);
    }

    /// <summary>Somebody of a level. He says more of himself, but nobody believes it.</summary>
    private Neighbour Grown(string name, int level)
    {
        Neighbour who = Meet(name);
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level].n_TOTAL_RANKEXP);
        who.Say(FlatBufferCCHelper.CreateRQSetPlayerRankInfos([0, 99_000_000 - level, 9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], 9, 2, 0));
        return who;
    }

    private static (int, string)[] Places(Dictionary<RankType, List<SocketRankingInfo>> lists) =>
        [.. lists[RankType.TopPower].Where(r => r.m_PlayerId.Length == 1).Select(r => (r.m_Rank, r.m_PlayerId))];
}
