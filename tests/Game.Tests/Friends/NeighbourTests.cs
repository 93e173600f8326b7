using System.Text;
using Varno.Game.Friends;

namespace Varno.Game.Tests;

/// <summary>The people of the local server, as a player meets them.</summary>
public sealed class NeighbourTests : Street
{
    private static T Read<T>(string? packed) => JsonHelper.Deserialize<T>(Encoding.UTF8.GetString(LZ4Helper.DecodeWithHeader(Convert.FromBase64String(packed!))))!;

    [Fact]
    public void They_ask_agree_bring_energy_and_answer()
    {
        BeginAs("Umi");
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin && Community.dicChatLog.Count > 0);
        FriendHelper friends = FriendHelper.Instance;
        Until(() => Community.dicChatLog[ChatChannel.ZoneChannel].Count == 3);
        Assert.Contains("Menders", Community.dicChatLog[ChatChannel.ZoneChannel][2].MessageInfo);

        Clock.Ahead += TimeSpan.FromSeconds(30);
        Until(() => Community.dicFriendInviteReceive.Count == 1);
        string asking = Community.dicFriendInviteReceive.Keys.Single();
        // It is there for whoever changes his language, too.
        Assert.Contains("Freunde", Community.dicFriendInviteReceive[asking].InviteMessage);
        string asked = "900007";
        Send(FlatBufferCCHelper.CreateRQFriendInviteAgree(asking));
        Send(FlatBufferCCHelper.CreateRQFriendInvite(asked, "Hello"));
        Frames(10);
        Clock.Ahead += TimeSpan.FromSeconds(30);
        Until(() => friends.IsFriend(asked));
        Clock.Ahead += TimeSpan.FromSeconds(30);
        Until(() => Community.EnergyWaiting.Contains(asked) && Community.EnergyWaiting.Contains(asking));

        Send(FlatBufferCCHelper.CreateRQFriendGiveReward(asked));
        Frames(10);
        Clock.Ahead += TimeSpan.FromSeconds(30);
        Until(() => Community.dicChatLog[ChatChannel.FriendChannel].Any(line => line.PlayerID == asked));
        Assert.DoesNotContain(Said, l => l.Contains("rror"));
    }

    [Fact]
    public void They_dont_repeat_what_somebody_has_just_said()
    {
        BeginAs("Umi");
        EnterCommunity();
        Until(() => VarnoGameManager.Instance.IsLogin && Community.dicChatLog.Count > 0);
        List<SocketChatLogInfo> street = Community.dicChatLog[ChatChannel.ZoneChannel];
        Until(() => street.Count == 3);
        for (int i = 0; street.Count < 8 && i < 60; i++)
        {
            Clock.Ahead += TimeSpan.FromMinutes(15);
            Frames(20);
        }
        Assert.Equal(8, street.Select(line => JsonHelper.Deserialize<MessageStruct>(line.MessageInfo)!.RichText).Distinct().Count());
    }

    [Fact]
    public void Their_records_read_like_those_of_a_game()
    {
        using Neighbour guest = Meet("Tiko");
        RSFriendSearchByName all = guest.Hear<RSFriendSearchByName>(FlatBufferCCHelper.CreateRQFriendSearchByName("o"));
        Assert.True(all.PlayerIDLength > 5);
        for (int i = 0; i < all.PlayerIDLength; i++)
        {
            RSGetTargetInfo told = guest.Hear<RSGetTargetInfo>(FlatBufferCCHelper.CreateRQGetTargetInfo(all.PlayerID(i)));
            SocketPlayerHUD hud = JsonHelper.Deserialize<SocketPlayerHUD>(told.PlayerHUD)!;
            var heroes = Read<Better.Dictionary<int, CharacterInfo>>(told.CharJSON);
            var weapons = Read<Better.Dictionary<int, WeaponInfo>>(told.WeaponJSON);
            var chips = Read<Better.Dictionary<int, ChipInfo>>(told.ChipJSON);
            Assert.Equal(hud.m_StandbyCharSkin, heroes[hud.m_StandbyCharID].netInfo!.Skin);
            Assert.Equal(2, heroes[hud.m_StandbyCharID].netSkillDic.Count);
            foreach (int hand in new[] { hud.m_MainWeaponID, hud.m_SubWeaponID })
                Assert.True(weapons[hand].netInfo!.Chip == 0 || chips.ContainsKey(weapons[hand].netInfo!.Chip));
            Assert.True(Read<Better.Dictionary<int, EquipInfo>>(told.EquipJSON).Values.All(e => e.netEquipmentInfo!.Equip == 1));
            Assert.All(Read<Better.Dictionary<int, FinalStrikeInfo>>(told.FinalStrikeJSON), strike => Assert.Equal(strike.Key, strike.Value.netFinalStrikeInfo!.FinalStrikeID));
            Assert.True(hud.m_Power > 1500 && JsonHelper.Deserialize<SocketPlayerInfo>(told.InfoJSON)!.m_HP > 1000);
        }
    }
}
