namespace Varno.Game.Tests;

public sealed class AnswerCacheTests : EngineFixture
{
    [Fact]
    public void Records_replace_the_cached_ones_wherever_an_answer_holds_them()
    {
        Net.Cache.Take(new WeaponUnlockRes
        {
            WeaponInfo = new() { WeaponID = 7, Exp = 1 }, WeaponExpertList = [new() { WeaponID = 7, ExpertType = 1, ExpertLevel = 2 }], ItemList = [new() { ItemID = 1, Stack = 50 }],
        });
        Net.Cache.Take(new ReceiveMissionRewardRes
        {
            PlayerInfo = new() { Nickname = "Umi" }, MissionProgressList = [new() { CounterID = 9, Count = 3 }],
            RewardEntities = new() { ItemList = [new() { ItemID = 1, Stack = 80 }], WeaponList = [new() { WeaponID = 7, Exp = 5 }], CharacterList = [new() { CharacterID = 2 }] },
        });
        Assert.Equal((80, 5, 2, "Umi", 3), (Net.dicItem[1].netItemInfo!.Stack, Net.dicWeapon[7].netInfo!.Exp, Net.dicWeapon[7].netExpertInfos![0].ExpertLevel,
            Net.playerInfo.netPlayerInfo!.Nickname, Net.dicMissionProgress[9].netMissionProgressInfo!.Count));
        Assert.True(Net.dicCharacter.ContainsKey(2));

        // An answer that leaves the player out leaves the player as they were.
        Net.Cache.Take(new WeaponWieldRes());
        Assert.Equal("Umi", Net.playerInfo.netPlayerInfo.Nickname);
    }

    [Fact]
    public void Some_fields_mean_something_else()
    {
        Net.Cache.Take(new EquipmentListRes { EquipmentList = [new() { EquipmentID = 1 }, new() { EquipmentID = 2 }] });
        Net.Cache.Take(new DecomposeEquipmentRes { EquipmentList = [new() { EquipmentID = 1 }] });
        Assert.Equal([2], Net.dicEquip.Keys);

        Net.Cache.Take(new RetrieveGachaRecordRes { GachaGuaranteeRecordList = [new() { GroupID = 4, Value = 10 }] });
        Net.Cache.Take(new GachaRes { GachaGuaranteeRecord = new() { GroupID = 4, Value = 11 }, GachaEventRecord = new() { GachaEventID = 3 } });
        Assert.Equal((10, true), (Net.dicGachaGuaranteeRecord[4], Net.dicGacha.ContainsKey(3)));

        // A whole list leaves nothing of the old one; claimed mail moves to the other.
        Net.Cache.Take(new RetrieveMailListRes { MailList = [new() { MailID = 1 }, new() { MailID = 2 }] });
        Net.Cache.Take(new RetrieveMailListRes { MailList = [new() { MailID = 2 }, new() { MailID = 3 }] });
        Net.Cache.Take(new RetrieveMailItemRes { MailIDList = [3], ReservedTime = 99 });
        Assert.Equal([2], Net.dicMail.Keys);
        Assert.Equal(99, Net.dicReservedMail[3].netMailInfo!.ReservedTime);
    }
}
